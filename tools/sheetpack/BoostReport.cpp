#include "tools/sheetpack/BoostReport.h"

#include <fmt/format.h>

#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/PointShops.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageRewards.h"

void sheetpack::PrintLastingBoosts(const Excel::SheetList& sheets) {
  int count = 0;
  auto reward = [&count](const char* sheet, int row, int type, int boost, const BigIntegerExtend& seconds) {
    if (REWARD_TYPE(type) != REWARD_TYPE::SHOP_BUFF || seconds >= 1) return;
    if (!count++) fmt::print("\nBoosts that last for ever:\n");
    fmt::print("{} {}: boost {}\n", sheet, row, boost);
  };
  for (auto& [id, row] : *sheets.dic_ArmsBox)
    if (row.Class_Type.size() > 1) reward("ArmsBox", id, row.EventType, row.Class_Type[0], row.Class_Type[1]);
  for (auto& [id, row] : *sheets.dic_StageReward3)
    reward("StageReward3", id, row.EventType, row.Class_Type, row.RewardCount);
  for (auto& [id, row] : *sheets.dic_StageReward_S2)
    for (std::size_t i = 0; i < row.StageRewardType.size(); i++)
      if (i < row.StageRewardValue.size() && i < row.StageRewardCount.size())
        reward("StageReward_S2", id, row.StageRewardType[i], row.StageRewardValue[i], row.StageRewardCount[i]);
  auto shop = [&reward](const char* sheet, auto& table) {
    for (auto& [id, row] : table) reward(sheet, id, row.Reward_Type, row.Reward_Value, row.Reward_Count);
  };
  shop("Vipshop", *sheets.dic_Vipshop);
  shop("CKshop", *sheets.dic_CKshop);
  shop("TribeShop", *sheets.dic_TribeShop);
  shop("RaidShop", *sheets.dic_RaidShop);
  shop("InfShop", *sheets.dic_InfShop);
  if (!count) fmt::print("\nNo reward is a boost that lasts for ever.\n");
}
