#pragma once
// What the places of a ranking have earned when its week or season ends. The ranking server pays it by letter, once for
// ever:
//
//   PlaceLetters letters(sheet->Values(), &Row::StoneRewardMailTitle, &Row::StoneRewardMailBody);
//   letters.Pay(records, now, branch, account, fmt::format("StoneWeek_{}", week), place, ranking.size());
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"
#include "game/hud/ranking/RaidRewardStatus.h"

class PlaceLetters {
 public:
  /// `rows`: of the reward sheet, in any order.
  template <class Rows, class Row>
  PlaceLetters(Rows&& rows, std::string Row::* title, std::string Row::* body) {
    for (const Row& row : rows) tiers.push_back({RaidRewardStatus(row), row.*title, row.*body});
    Sort();
  }
  /// `place` counts from 1. Nothing goes out for one that earns nothing, nor a second time under the same name.
  void Pay(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment& now,
           std::string_view branch, std::string_view account, std::string name, std::int64_t place,
           std::size_t total) const;
  /// The same for all players of a ranking, which stands in its order; rivals earn nothing.
  template <class Entry>
  void PayAll(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment& now,
              std::string_view branch, const std::string& name, const std::vector<Entry>& ranking) const {
    for (std::size_t i = 0; i < ranking.size(); i++)
      if (!ranking[i].isRival)
        Pay(records, now, branch, ranking[i].record.account, name, std::int64_t(i + 1), ranking.size());
  }

 private:
  struct Tier : RaidRewardStatus {
    std::string title, body;
  };
  void Sort();
  std::vector<Tier> tiers;  // the best first
};
