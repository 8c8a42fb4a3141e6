// For scripts: what the members of the player's guild have done together, and his part of it.
#include "engine/cloud/Answered.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/SaveNow.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildMission.h"
#include "game/guild/GuildTables.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/sheets/SheetList.h"

using engine::cloud::answered;

namespace {

std::string ShowMissions(const GuildControl& guild) {
  std::string all;
  for (auto& mission : guild.MissionRewards)
    all += fmt::format("{}{}: {}/{}, taken {}", all.empty() ? "" : "; ", mission.Index, mission.Parameter,
                       Excel::SheetList::Inst->dic_GuildMission->GetCompleteValue(mission.Index),
                       mission.RewardMembers.size());
  return all.empty() ? "no missions" : all;
}

std::string ShowBox(const GuildControl& guild) {
  return fmt::format("box {}, {} points, then {}", guild.Box.Idx(), guild.Box.Points(), guild.Box.Next());
}

std::string ShowSkills(const GuildControl& guild) {
  std::string all = fmt::format("{} points", guild.MyGuildInfo->GuildSkillPoint);
  for (auto& learned : guild.Passives) all += fmt::format("; {}: level {}", learned.Index, learned.Level);
  return all;
}

/// What a player takes and gives on his daily visit.
std::string Claim(engine::Driver& driver, GuildControl& guild, int mission) {
  if (int outcome = answered(driver, guild.DBUpdateDataGuildMissionGetReward(mission)))
    return fmt::format("refused: {}", outcome);
  SaveNow();
  return fmt::format("{}, exp {}", ShowMissions(guild), guild.MyGuildInfo->GuildExp);
}

std::string Learn(engine::Driver& driver, GuildControl& guild, int passive) {
  auto* row = Excel::SheetList::Inst->dic_GuildPassive->TryGetValue(passive);
  if (!row) throw engine::DriverError("there is no such skill");
  int level = 0;
  for (auto& learned : guild.Passives)
    if (learned.Index == passive) level = learned.Level;
  auto price = Excel::SheetList::Inst->dic_SkillLvUp->GetCost(*row, level);
  if (!price) return "there is no further level";
  int outcome = answered(driver, guild.DBUpdateDataGuildPassiveSkill(passive, level + 1, *price));
  return outcome ? fmt::format("refused: {}", outcome) : ShowSkills(guild);
}

const engine::DriverCommand togetherCommand(
    "together [claim MISSION|box [free|paid|next BOX]|skills [PASSIVE]|ranking]",
    [](engine::Driver& driver, engine::Words words) -> engine::Answer {
      if (!Account::isSetInst()) throw engine::DriverError("no account is loaded");
      GuildControl& guild = *Account::Inst->Guild;
      if (!guild.IsMembershipRegular()) return "no guild";
      std::string what = words.empty() ? "" : words.next();
      if (what == "claim") return Claim(driver, guild, int(words.number()));
      if (what == "box") {
        int outcome = answered(driver, guild.LookAtBox());
        std::string how = words.empty() ? "" : words.next();
        if (how == "free" || how == "paid") outcome = answered(driver, guild.SupportBox(how == "paid"));
        if (how == "next") outcome = answered(driver, guild.ChooseNextBox(int(words.number())));
        driver.frames(5);  // the box tells of its change
        return outcome ? fmt::format("refused: {}; {}", outcome, ShowBox(guild)) : ShowBox(guild);
      }
      if (what == "skills") {
        if (!words.empty()) return Learn(driver, guild, int(words.number()));
        answered(driver, guild.DBGetDataGuildPassiveSkill());
        return ShowSkills(guild);
      }
      if (what == "ranking") {
        answered(driver, guild.DBGetDataGuildRankTotalList());
        for (auto& one : *guild.TotalGuildRankings)
          if (one.GuildUID == guild.GuildUID()) return fmt::format("{} points", one.TribePoint);
        return "no place";
      }
      answered(driver, guild.DBUpdateDataGuildMissionParameter());
      return ShowMissions(guild);
    });

}  // namespace
