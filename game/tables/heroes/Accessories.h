#pragma once
// Accessories strengthen the heroes of one faction against another.
#include "game/core/Icon.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

struct AccessoryTab {
  COLUMNS((int, Idx), (int, TabMake_ID), (int, TabID), (LocalizeString, AcceTapName), (std::string, TabAtlasName),
          (std::string, TabIcon), (std::vector<std::string>, TabFaceAtlasName), (std::vector<std::string>, TabFaceIcon),
          (std::string, AreaGroupImeage), (int, TabAcceGroup))
};
class AccessoryTabDic : public CustomDic<int, AccessoryTab> {};

/// StatUpgrade_Count holds the level at which each band of growth ends, StatUpgrade_Value its step per level.
struct AccessoryList {
  COLUMNS((int, ID), (int, AcceTapID), (LocalizeString, AcceName), (LocalizeString, AcceDesc),
          (LocalizeString, AcceEffDesc), (std::string, AcceAtlasName), (std::string, AcceIcon), (int, Stat_TargetGroup),
          (int, AccStatType), (float, StatBase_Value), (std::vector<int>, StatUpgrade_Count),
          (std::vector<float>, StatUpgrade_Value), (int, MaxLevel), (int, contains), (int, ReinforceRatioGroupID),
          (int, ReinforceCostType), (int, ReinforceCostValue), (int, ReinforceCostCount))
};
class AccessoryListDic : public CustomDic<int, AccessoryList> {};

/// The chance (`contains`) of a reinforcement while the level lies in a band, which excludes its upper end.
struct AccessoryReinforceRatio {
  COLUMNS((int, ID), (int, ReinforceRatioGroupID), (int, ReinforceRatioMinusMinValue),
          (int, ReinforceRatioMinusMaxValue), (float, contains))
};
class AccessoryReinforceRatioDic : public CustomDic<int, AccessoryReinforceRatio> {
 public:
  float GetRatio(int group, int level) const;  ///< of the group's first band that holds the level
};

struct AccessoryCost {
  COLUMNS((int, ID), (int, ReinforceCostType), (int, ReinforceCostValue), (LocalizeString, Name),
          (std::string, iconPath), (std::string, icon), (std::string, ButtonIconPath), (std::string, ButtonIcon))
};
class AccessoryCostDic : public CustomDic<int, AccessoryCost> {};
inline Icon IconOf(const AccessoryCost& row) { return {row.iconPath, row.icon}; }

}  // namespace Excel
