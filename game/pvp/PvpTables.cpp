/*
 * Invokes TABLE for the four arena sheets and finds a PvPCorrect row by its Position, the first
 * match winning.
 */
#include "game/pvp/PvpTables.h"

#include <algorithm>

namespace Excel {

TABLE(PvPAI)
TABLE(PvPCorrect)
TABLE(PvPReward_Fight)
TABLE(PvPReward_Weekly)

const PvPCorrect* PvPCorrectDic::Of(int position) const {
  auto rows = Values();
  auto found = std::ranges::find(rows, position, &PvPCorrect::Position);
  return found == rows.end() ? nullptr : &*found;
}

}  // namespace Excel
