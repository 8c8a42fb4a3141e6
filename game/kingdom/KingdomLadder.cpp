/*
 * Answers questions about one ladder from the three sheets that belong to its mode. The public
 * methods hand a small function to OnSheets, which picks the sheets and passes back the result, so
 * the choice of sheets stands in one place. Nothing is cached: a sheet that is replaced counts
 * from the next question on.
 */
#include "game/kingdom/KingdomLadder.h"

#include <algorithm>

#include "game/tables/sheets/SheetList.h"

/// Runs something on the ladder's three sheets: floors, rewards, first prizes.
template <class F>
auto KingdomLadder::OnSheets(F read) const {
  const Excel::SheetList& sheets = *Excel::SheetList::Inst;
  switch (mode) {
    case GAME_MODE::Basement:
      return read(*sheets.dic_NineSnake_Other, *sheets.dic_NineSnake_Other_Reward,
                  *sheets.dic_NineSnake_Other_FirstReward);
    case GAME_MODE::Kingdom:
      return read(*sheets.dic_CapsuleKingdom, *sheets.dic_CapsuleKingdomReward, *sheets.dic_CapsuleKingdomFirstReward);
    case GAME_MODE::NowKingdom:
      break;
  }
  return read(*sheets.dic_NineSnake_Now, *sheets.dic_NineSnake_Now_Reward, *sheets.dic_NineSnake_Now_FirstReward);
}

int KingdomLadder::Count() const {
  return OnSheets([](auto& floors, auto&, auto&) { return int(floors.Count()); });
}

const Excel::KingdomStage* KingdomLadder::Stage(int floor) const {
  // The result type is spelled out because OnSheets deduces one type from its three returns, while
  // each sheet may have a row type of its own.
  return OnSheets([&](auto& floors, auto&, auto&) -> const Excel::KingdomStage* { return floors.TryGetValue(floor); });
}

int KingdomLadder::Highest() const {
  return OnSheets([](auto& floors, auto&, auto&) {
    // Looks at each key, so the order of the sheet does not matter here, unlike in Rewards.
    int highest = 0;
    for (int floor : floors.Keys()) highest = std::max(highest, floor);
    return highest;
  });
}

/// The sheet is sorted, and nobody looks behind the first higher floor.
Excel::KingdomRewards KingdomLadder::Rewards(int floor) const {
  return OnSheets([&](auto&, auto& rewards, auto&) {
    Excel::KingdomRewards found;
    for (const Excel::KingdomReward& row : rewards.Values()) {
      if (row.RewardID > floor) break;
      if (row.RewardID == floor) found.push_back(&row);
    }
    return found;
  });
}

const Excel::KingdomReward* KingdomLadder::FirstReward(int floor) const {
  return OnSheets([&](auto&, auto&, auto& prizes) -> const Excel::KingdomReward* {
    for (const Excel::KingdomReward& row : prizes.Values())
      if (row.RewardID == floor) return &row;
    // The usual answer for a floor without a first prize; BookVictory then adds nothing.
    return nullptr;
  });
}

const Excel::KingdomRewards* KingdomLadder::Group(int reward) const {
  return OnSheets([&](auto&, auto& rewards, auto&) { return rewards.Group(reward); });
}
