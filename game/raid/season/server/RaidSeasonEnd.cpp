// How the server ends a raid season by itself: the best hundred stay to be looked at, and every player who has fought
// is paid for his place. A battle that comes later moves nobody. After some more seasons all of it is forgotten.
#include "engine/cloud/local/Errand.h"
#include "engine/cloud/local/ServerWork.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/hud/ranking/OldRows.h"
#include "game/hud/ranking/PlaceLetters.h"
#include "game/raid/season/RaidTables.h"
#include "game/raid/season/server/RaidServer.h"
#include "game/tables/sheets/ServerTable.h"

using engine::cloud::local::Errand;
using engine::cloud::local::Records;
using engine::cloud::local::ServerMoment;
using engine::cloud::local::ServerWork;
using Excel::BossRaidMain;
using Excel::BossRaidReward_Result;

namespace {

constexpr std::ptrdiff_t seasonsKept = 3;

std::string Results(std::string_view branch, const BossRaidMain& season) {
  return fmt::format("{}_RAID/{}/BattleResult", branch, season.OpenDay);
}

bool HasRows(Records& records, const ServerMoment& now, std::string_view branch, const BossRaidMain& season) {
  return !records.find(Results(branch, season), {.limit = 1}).empty() ||
         !records.find(RaidServer(records, now, branch).Folder(season), {.limit = 1}).empty();
}

/// `isKept`: its list can still be looked at.
void Pay(Records& records, const ServerMoment& now, std::string_view branch, const BossRaidMain& season, bool isKept) {
  RaidServer server(records, now, branch);
  auto ranking = server.Ranking(season);
  if (isKept)
    for (auto& record : ranking.Best(RaidServer::Best))
      records.set(fmt::format("{}/{}", Results(branch, season), record.account), NJson::ToValue(record).map());
  auto rewards = ServerTable<Excel::BossRaidReward_ResultDic>(now, "BossRaidReward_Result");
  PlaceLetters(rewards->Values(), &BossRaidReward_Result::BossRaidRewardMailTitle,
               &BossRaidReward_Result::BossRaidRewardMailBody)
      .PayAll(records, now, branch, fmt::format("RaidSeason_{}", season.idx), ranking);
}

void Forget(Records& records, const ServerMoment& now, std::string_view branch, const BossRaidMain& season) {
  ForgetRows(records, Results(branch, season));
  ForgetRows(records, RaidServer(records, now, branch).Folder(season));
}

/// Each season ends by itself: in a group others are answered in between.
const Errand end("RaidSeason", [](Records& records, const ServerMoment& now, const engine::Map& what) {
  const std::string branch = what["branch"].text();
  const BossRaidMain& season = RaidServer(records, now, branch).Season(int(what["season"].integer()));
  Pay(records, now, branch, season, what["isKept"].boolean());
  if (!what["isKept"].boolean()) Forget(records, now, branch, season);
});

const ServerWork seasonEnd(
    "RaidSeasonEnd",
    [](Records&, const ServerMoment& now, std::int64_t before) -> std::optional<std::int64_t> {
      for (const BossRaidMain& season : ServerTable<Excel::BossRaidMainDic>(now, "BossRaidMain")->Values())
        if (RaidServer::EndOf(season) > before) return RaidServer::EndOf(season);
      return {};
    },
    [](Records& records, const ServerWork::Turn& turn) {
      std::vector<const BossRaidMain*> ended;
      auto table = ServerTable<Excel::BossRaidMainDic>(turn, "BossRaidMain");
      for (const BossRaidMain& season : table->Values())
        if (RaidServer::EndOf(season) <= turn.moment) ended.push_back(&season);
      for (std::string_view branch : LiveBranches::All)
        for (auto season = ended.begin(); season != ended.end(); ++season) {
          bool isKept = ended.end() - season <= seasonsKept;
          // A clock that leaps ahead ends hundreds of seasons in which nobody fought.
          if (!isKept && !HasRows(records, turn, branch, **season)) continue;
          std::string name = fmt::format("{} {}", branch, (*season)->idx);
          if (RaidServer::EndOf(**season) > turn.since)
            end.owe(records, name, {{"branch", branch}, {"season", (*season)->idx}, {"isKept", isKept}});
          else if (!isKept && !end.isOwed(records, name))
            Forget(records, turn, branch, **season);
        }
    });

}  // namespace
