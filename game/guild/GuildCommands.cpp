// For scripts: the player's guild as it stands now, and the moves that screens make.
#include "engine/cloud/Answered.h"
#include "game/account/Account.h"
#include "game/account/AccountLevel.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/guild/GuildControl.h"

using engine::cloud::answered;

namespace {

// MyGuildInfo must be loaded: it is read without a check, and the command below returns early when
// loading fails.
std::vector<std::string> Show(const GuildControl& guild) {
  const GuildControl::GuildInfo& info = *guild.MyGuildInfo;
  // The master is asked for first, since he may be a regular member as well.
  const char* standing = guild.isGuildMaster()         ? "its master"
                         : guild.IsMembershipRegular() ? "a member"
                                                       : "an applicant";
  std::vector<std::string> lines{fmt::format("{}, level {}, {} of {} members, led by {}; the player is {}",
                                             info.GuildName, GuildControl::GetLevelFromExp(info.GuildExp),
                                             info.MemberCount, GuildControl::GetMaxMemberFromExp(info.GuildExp),
                                             info.MasterName, standing)};
  for (auto& member : info.MemberList)
    lines.push_back(
        fmt::format("{}{}, {}", member.Membership == GuildControl::EMember ? "" : "waits: ", member.Nickname,
                    member.Ranking == GuildControl::NoRanking ? "no rank" : std::to_string(member.Ranking)));
  constexpr std::size_t last = 5;
  auto& stories = guild.ActiveStorys;
  // Only the newest five: with 8 stories it begins at 3. The comparison keeps the unsigned
  // difference from wrapping round when there are fewer than five.
  for (std::size_t i = stories.size() > last ? stories.size() - last : 0; i < stories.size(); i++)
    lines.push_back(fmt::format("news {}: {} ({})", stories[i].type, stories[i].data, stories[i].nick));
  return lines;
}

// Makes the move if one is given, then loads the guild again and shows it; without words it only
// shows. Each request is waited for through `answered`, where 0 means success.
const engine::DriverCommand guildCommand(
    "guild [found NAME|join NAME|leave]", [](engine::Driver& driver, engine::Words words) -> engine::Answer {
      if (!Account::isSetInst()) throw engine::DriverError("no account is loaded");
      GuildControl& guild = *Account::Inst->Guild;
      int outcome = 0;
      if (!words.empty()) {
        std::string move = words.next(), name = words.rest();
        if (move == "found") {
          answered(driver, guild.DBGetDataGuildTotalList());
          outcome =
              answered(driver, guild.DBUpdateDataGuildMake(AccountLevel::RandomString(30, true), name, "", 1, 0, {}));
        } else if (move == "join") {
          // The search leaves its finds in TotalGuildList, and the first of them is joined. It
          // must succeed before front() is read.
          if (answered(driver, guild.DBGetDataGuildByName(name))) return "there is no such guild";
          outcome = answered(driver, guild.DBUpdateDataGuildMemberJoin(guild.TotalGuildList->front().GuildUID));
        } else if (move == "leave") {
          outcome = answered(driver, guild.DBUpdateDataGuildMemberLeave());
        } else {
          throw engine::DriverError("found, join or leave");
        }
        // A refused move ends here, so what is shown below is always the state after a move that
        // went through.
        if (outcome) return fmt::format("refused: {}", outcome);
      }
      // This also catches a player who has just left: he gets the "no guild" line instead of Show.
      outcome = answered(driver, guild.DBGetDataGuildMyGuildInfo(false));
      if (outcome) return fmt::format("no guild ({})", outcome);
      // The outcome is not looked at, so the guild is shown even if its news cannot be had.
      answered(driver, guild.DBGetDataGuildActiveStory());
      return Show(guild);
    });

}  // namespace
