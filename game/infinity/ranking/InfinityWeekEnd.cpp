// How the server ends a week of the infinity dungeon by itself: on Monday at midnight everybody who has scored is paid
// for his place. Who stays away for long finds a letter for each week in which he has fought.
#include "engine/cloud/local/ServerWork.h"
#include "game/hud/ranking/PlaceLetters.h"
#include "game/infinity/InfinityWeek.h"
#include "game/infinity/ranking/InfinityServer.h"
#include "game/tables/sheets/ServerTable.h"

using engine::cloud::local::Records;
using engine::cloud::local::ServerMoment;
using engine::cloud::local::ServerWork;
using Excel::InfDungeonRakingReward;

namespace {

void End(Records& records, const ServerMoment& now, const char* branch, std::int64_t week) {
  auto rewards = ServerTable<Excel::InfDungeonRakingRewardDic>(now, "InfDungeonRakingReward");
  PlaceLetters letters(rewards->Values(), &InfDungeonRakingReward::InfRewardMailTitle,
                       &InfDungeonRakingReward::InfRewardMailBody);
  auto ranking = InfinityServer(records, now, branch).Ranking(week, week + InfinityWeek::Length);
  for (auto& entry : ranking)
    if (!entry.isRival)
      letters.Pay(records, now, branch, entry.record.account, fmt::format("InfinityWeek_{}", week), entry.record.rank,
                  ranking.size());
}

const ServerWork weekEnd(
    "InfinityWeekEnd",
    [](Records&, const ServerMoment&, std::int64_t before) { return std::optional(InfinityWeek::NextAfter(before)); },
    [](Records& records, const ServerWork::Turn& turn) {
      for (std::int64_t end = InfinityWeek::NextAfter(turn.since); end <= turn.moment; end += InfinityWeek::Length)
        for (const char* branch : {"LIVE", "LIVEESA"}) End(records, turn, branch, end - InfinityWeek::Length);
    });

}  // namespace
