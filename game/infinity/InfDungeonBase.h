#pragma once
#include <vector>

#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// A floor of the infinity dungeon, and what clearing it brings.
struct InfDungeonBase {
  COLUMNS((int, idx), (int, Stage), (int, RoundCount), (std::vector<int>, RoundIndex), (std::vector<int>, RewardType),
          (std::vector<int>, RewardValue), (std::vector<int>, RewardCount))
};
class InfDungeonBaseDic : public CustomDic<int, InfDungeonBase> {};

}  // namespace Excel
