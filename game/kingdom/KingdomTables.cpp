#include "game/kingdom/KingdomTables.h"

#include <algorithm>

#include "game/tables/sheets/TableReader.h"

namespace Excel {

TABLE(CapsuleKingdom)
TABLE(CapsuleKingdomWeekly)
TABLE(NineSnake_Now)
TABLE(NineSnake_Other)
TABLE(CapsuleKingdomReward)
TABLE(CapsuleKingdomRewardWeekly)
TABLE(NineSnake_Now_Reward)
TABLE(NineSnake_Other_Reward)
TABLE(CapsuleKingdomFirstReward)
TABLE(NineSnake_Now_FirstReward)
TABLE(NineSnake_Other_FirstReward)
TABLE(BuildingStageData)

std::vector<Column> Without(std::span<const Column> columns, std::initializer_list<std::string_view> names) {
  std::vector<Column> left(columns.begin(), columns.end());
  std::erase_if(left, [&](const Column& column) { return std::ranges::find(names, column.name) != names.end(); });
  return left;
}

}  // namespace Excel
