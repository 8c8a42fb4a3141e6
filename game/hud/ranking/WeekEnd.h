#pragma once
// What a ranking server does on Monday at midnight: everybody who has a place in the week that began then is paid for
// it. Who stays away for long finds a letter for each week in which he has fought.
//
//   const WeekEnd<StoneServer, Excel::StoneDungeonRankingRewardDic, &Reward::StoneRewardMailTitle,
//                 &Reward::StoneRewardMailBody>
//       weekEnd("StoneWeek", "StoneDungeonRankingReward");
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/cloud/local/ServerWork.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/core/time/GameWeek.h"
#include "game/hud/ranking/PlaceLetters.h"
#include "game/tables/sheets/ServerTable.h"

/// `Rewards`: the table of what places earn, with the columns of the letter's title and body.
template <class Server, class Rewards, auto title, auto body>
class WeekEnd : engine::cloud::local::ServerWork {
 public:
  /// The server's work has the name of its letters, and "End" behind it. Both are stored.
  WeekEnd(const char* named, const char* rewards) : ServerWork((std::string(named) + "End").c_str(), Next, Pay) {
    letters = named, sheet = rewards;
  }

 private:
  static std::optional<std::int64_t> Next(engine::cloud::local::Records&, const engine::cloud::local::ServerMoment&,
                                          std::int64_t before) {
    return GameWeek::NextAfter(before);
  }
  static void Pay(engine::cloud::local::Records& records, const Turn& turn) {
    auto rewards = ServerTable<Rewards>(turn, sheet);
    PlaceLetters places(rewards->Values(), title, body);
    for (std::int64_t end = GameWeek::NextAfter(turn.since); end <= turn.moment; end += GameWeek::Length) {
      std::int64_t week = end - GameWeek::Length;
      for (std::string_view branch : LiveBranches::All)
        places.PayAll(records, turn, branch, fmt::format("{}_{}", letters, week),
                      Server(records, turn, branch).Ranking(week, end));
    }
  }
  static inline const char *letters = "", *sheet = "";
};
