#pragma once
#include <vector>

#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// What the stone dungeon has on a day of the week (Sunday 0).
struct StoneDungeonData {
  COLUMNS((int, idx), (int, Day), (int, Area), (int, Open), (std::vector<int>, RewardStoneIdx),
          (std::vector<int>, RewardRatio), (int, Refresh_Ad), (int, Refresh_Gem), (int, Refresh_Gem_Count),
          (int, Refresh_Gem_Add), (int, Refresh_Double))
};
class StoneDungeonDataDic : public CustomDic<int, StoneDungeonData> {};

}  // namespace Excel
