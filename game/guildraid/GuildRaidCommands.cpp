// For scripts: how things stand in the guild raid.
#include <algorithm>

#include "engine/cloud/Answered.h"
#include "game/account/Account.h"
#include "game/core/Game.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/tables/sheets/SheetList.h"

namespace {

// The account comes by value, so that the raid, which hangs at its guild, stays alive across the
// three waits. Two of the answers are dropped: when the ranking server has none, the report still
// comes, with the points known before.
engine::Task<int> Look(std::shared_ptr<Account> account) {
  GuildRaidControl& raid = *account->Guild->raid;
  co_await raid.GetAllRankListTo(-1);
  co_await raid.DBGetData_GuildRaid_AreaGuildList();
  co_return co_await raid.DBGetData_GuildRaid_MemberLogs();
}

const engine::DriverCommand guildRaid(
    "guildraid [server]\nthe guild raid; or the makers' own questions to its server",
    [](engine::Driver& driver, engine::Words words) -> engine::Answer {
      if (!words.empty()) {
        if (words.next() != "server") throw engine::DriverError("there is nothing else than the server");
        Game::World().loadScene("GuildRaidTest");
        driver.frames(2);
        return "the makers' questions to the server";
      }
      if (!Account::isSetInst()) throw engine::DriverError("no account is loaded");
      engine::cloud::answered(driver, Look(Account::Inst));
      // The phase's number is the index here, so the words must stand in the order of the enum,
      // and a further phase needs its word.
      constexpr const char* phases[] = {"no season", "areas are chosen", "battles", "over"};
      const Excel::GuildBattleDic& seasons = *Excel::SheetList::Inst->dic_GuildBattle;
      const GuildRaidControl& raid = *Account::Inst->Guild->raid;
      std::vector<std::string> lines{
          fmt::format("season {}: {}", seasons.GetCurrentOrder(), phases[int(seasons.GetCurrentSchedule())])};
      // An area without guilds gets its line too. The marks need no check of their own: where no
      // area is overrun or chosen the index is 0, and counting begins at 1.
      for (int area = 1; area <= GuildRaidControl::Areas; area++)
        lines.push_back(fmt::format("area {}: {} guilds, {} points{}{}", area, raid.GetRaidAreaChoiceGuildCount(area),
                                    raid.GetAreaTotalRankScore(area),
                                    area == raid.GetRaidOverheatAreaIndex() ? ", overrun" : "",
                                    area == raid.GetRaidChoiceAreaIndex() ? ", the player's" : ""));
      // The best stage is that of the whole guild, 0 with an empty log, while the wins of today
      // beside it are the player's own.
      int best = 0;
      for (auto& win : raid.TotalGuildRaidMembers) best = std::max(best, win.Stage);
      lines.push_back(fmt::format("{} wins today, {} in the log, the best against boss {}",
                                  raid.GetRaidTodayBattleWinCount(), raid.TotalGuildRaidMembers.size(), best));
      return lines;
    });

}  // namespace
