// Everybody who has fought in a week of the stone dungeon is paid for his place.
#include "game/dungeons/stone/StoneTables.h"
#include "game/dungeons/stone/ranking/StoneServer.h"
#include "game/hud/ranking/PlaceLetters.h"
#include "game/hud/ranking/Standings.h"
#include "game/tables/sheets/ServerTable.h"

namespace {

// Standings are taken at the moment the week closes, not at `now`, so paying late changes no
// rival's damage and no place.
void PayStoneWeek(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment& now,
                  std::string_view branch, std::int64_t week) {
  using Reward = Excel::StoneDungeonRankingReward;
  auto rewards = ServerTable<Excel::StoneDungeonRankingRewardDic>(now, "StoneDungeonRankingReward");
  // The name handed to PayAll carries the week's start, as in StoneWeek_1767538800, so that no two
  // weeks share one.
  PlaceLetters(rewards->Values(), &Reward::StoneRewardMailTitle, &Reward::StoneRewardMailBody)
      .PayAll(records, now, branch, fmt::format("StoneWeek_{}", week),
              StoneServer(records, branch).Ranking(week, week + GameWeek::Length));
}
const WeekEnd<PayStoneWeek> stoneWeekEnd("StoneWeekEnd");

}  // namespace
