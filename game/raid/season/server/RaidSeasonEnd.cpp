// How the server ends a raid season by itself: the best hundred stay to be looked at, and every player who has fought
// is paid for his place. A battle that comes later moves nobody.
#include "engine/cloud/local/ServerWork.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/hud/ranking/PlaceLetters.h"
#include "game/raid/season/RaidTables.h"
#include "game/raid/season/server/RaidServer.h"
#include "game/tables/sheets/ServerTable.h"

using engine::cloud::local::Records;
using engine::cloud::local::ServerMoment;
using engine::cloud::local::ServerWork;
using Excel::BossRaidMain;
using Excel::BossRaidReward_Result;

namespace {

void End(Records& records, const ServerMoment& now, std::string_view branch, const BossRaidMain& season) {
  auto ranking = RaidServer(records, now, branch).Ranking(season);
  for (auto& record : ranking.Best(RaidServer::Best))
    records.set(fmt::format("{}_RAID/{}/BattleResult/{}", branch, season.OpenDay, record.account),
                NJson::ToValue(record).map());
  auto rewards = ServerTable<Excel::BossRaidReward_ResultDic>(now, "BossRaidReward_Result");
  PlaceLetters(rewards->Values(), &BossRaidReward_Result::BossRaidRewardMailTitle,
               &BossRaidReward_Result::BossRaidRewardMailBody)
      .PayAll(records, now, branch, fmt::format("RaidSeason_{}", season.idx), ranking);
}

const ServerWork seasonEnd(
    "RaidSeasonEnd",
    [](Records&, const ServerMoment& now, std::int64_t before) -> std::optional<std::int64_t> {
      for (const BossRaidMain& season : ServerTable<Excel::BossRaidMainDic>(now, "BossRaidMain")->Values())
        if (RaidServer::EndOf(season) > before) return RaidServer::EndOf(season);
      return {};
    },
    [](Records& records, const ServerWork::Turn& turn) {
      for (const BossRaidMain& season : ServerTable<Excel::BossRaidMainDic>(turn, "BossRaidMain")->Values())
        if (RaidServer::EndOf(season) > turn.since && RaidServer::EndOf(season) <= turn.moment)
          for (std::string_view branch : LiveBranches::All) End(records, turn, branch, season);
    });

}  // namespace
