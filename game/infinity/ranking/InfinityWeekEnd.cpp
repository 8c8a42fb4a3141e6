// Everybody who has scored in a week of the infinity dungeon is paid for his place.
#include "game/hud/ranking/PlaceLetters.h"
#include "game/hud/ranking/Standings.h"
#include "game/infinity/ranking/InfinityServer.h"
#include "game/tables/sheets/ServerTable.h"

namespace {

void PayInfinityWeek(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment& now,
                     std::string_view branch, std::int64_t week) {
  using Reward = Excel::InfDungeonRakingReward;
  auto rewards = ServerTable<Excel::InfDungeonRakingRewardDic>(now, "InfDungeonRakingReward");
  PlaceLetters(rewards->Values(), &Reward::InfRewardMailTitle, &Reward::InfRewardMailBody)
      .PayAll(records, now, branch, fmt::format("InfinityWeek_{}", week),
              InfinityServer(records, now, branch).Ranking(week, week + GameWeek::Length));
}
const WeekEnd<PayInfinityWeek> infinityWeekEnd("InfinityWeekEnd");

}  // namespace
