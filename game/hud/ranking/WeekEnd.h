#pragma once
// What a ranking server does on Monday at midnight: everybody who has a place in the week that began then is paid for
// it. Who stays away for long finds a letter for each week in which he has fought. After some more weeks a group's
// server forgets its rows.
//
//   const WeekEnd<StoneServer, Excel::StoneDungeonRankingRewardDic, &Reward::StoneRewardMailTitle,
//                 &Reward::StoneRewardMailBody>
//       weekEnd("StoneWeek", "StoneDungeonRankingReward");
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/cloud/local/Errand.h"
#include "engine/cloud/local/ServerWork.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/core/time/GameWeek.h"
#include "game/hud/ranking/OldRows.h"
#include "game/hud/ranking/PlaceLetters.h"
#include "game/tables/sheets/ServerTable.h"

/// `Rewards`: the table of what places earn, with the columns of the letter's title and body.
template <class Server, class Rewards, auto title, auto body>
class WeekEnd : engine::cloud::local::ServerWork {
 public:
  /// The server's work has the name of its letters, and "End" behind it. Both are stored.
  WeekEnd(const char* named, const char* rewards) : ServerWork((std::string(named) + "End").c_str(), Next, End) {
    letters = named, sheet = rewards;
    ended.emplace(named, Pay);
  }

 private:
  static std::optional<std::int64_t> Next(engine::cloud::local::Records&, const engine::cloud::local::ServerMoment&,
                                          std::int64_t before) {
    return GameWeek::NextAfter(before);
  }
  static void End(engine::cloud::local::Records& records, const Turn& turn) {
    for (std::int64_t end = GameWeek::NextAfter(turn.since); end <= turn.moment; end += GameWeek::Length)
      for (std::string_view branch : LiveBranches::All) {
        std::int64_t week = end - GameWeek::Length;
        ended->owe(records, NameOf(branch, week), {{"branch", branch}, {"week", week}});
      }
  }
  /// Each week is paid by itself: in a group others are answered in between.
  static void Pay(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment& now,
                  const engine::Map& what) {
    const std::string branch = what["branch"].text();
    const std::int64_t week = what["week"].integer(), old = week - weeksKept * GameWeek::Length;
    Server server(records, now, branch);
    if (!records.find(server.Folder(week), {.descending = true, .limit = 1}).empty()) {
      auto rewards = ServerTable<Rewards>(now, sheet);
      PlaceLetters(rewards->Values(), title, body)
          .PayAll(records, now, branch, fmt::format("{}_{}", letters, week),
                  server.Ranking(week, week + GameWeek::Length));
    }
    // On a player's own disk they are few, and his clock may come back to them from far ahead.
    if (records.isShared() && !ended->isOwed(records, NameOf(branch, old))) ForgetRows(records, server.Folder(old));
  }
  static std::string NameOf(std::string_view branch, std::int64_t week) { return fmt::format("{} {}", branch, week); }
  static constexpr int weeksKept = 8;
  static inline const char *letters = "", *sheet = "";
  static inline std::optional<engine::cloud::local::Errand> ended;
};
