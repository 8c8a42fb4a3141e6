// How the server ends a week of the stone dungeon by itself: on Monday at midnight everybody who has fought is paid for
// his place. Who stays away for long finds a letter for each week in which he has fought.
#include "engine/cloud/local/ServerWork.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/dungeons/stone/ranking/StoneServer.h"
#include "game/hud/ranking/PlaceLetters.h"
#include "game/tables/sheets/ServerTable.h"

using engine::cloud::local::Records;
using engine::cloud::local::ServerMoment;
using engine::cloud::local::ServerWork;
using Excel::StoneDungeonRankingReward;
using Excel::StoneDungeonRankingRewardDic;

namespace {

void End(Records& records, const ServerMoment& now, const char* branch, std::int64_t week) {
  auto rewards = ServerTable<StoneDungeonRankingRewardDic>(now, "StoneDungeonRankingReward");
  PlaceLetters letters(rewards->Values(), &StoneDungeonRankingReward::StoneRewardMailTitle,
                       &StoneDungeonRankingReward::StoneRewardMailBody);
  auto ranking = StoneServer(records, branch).Ranking(week, week + StoneWeek::Length);
  for (auto& entry : ranking)
    if (!entry.isRival)
      letters.Pay(records, now, branch, entry.record.account, fmt::format("StoneWeek_{}", week), entry.record.rank + 1,
                  ranking.size());
}

const ServerWork weekEnd(
    "StoneWeekEnd",
    [](Records&, const ServerMoment&, std::int64_t before) { return std::optional(StoneWeek::NextAfter(before)); },
    [](Records& records, const ServerWork::Turn& turn) {
      for (std::int64_t end = StoneWeek::NextAfter(turn.since); end <= turn.moment; end += StoneWeek::Length)
        for (const char* branch : {"LIVE", "LIVEESA"}) End(records, turn, branch, end - StoneWeek::Length);
    });

}  // namespace
