/*
 * Applies TABLE to the accessory sheets and looks up the chance of a reinforcement.
 */
#include "game/tables/heroes/Accessories.h"

TABLE(AccessoryTab)
TABLE(AccessoryList)
TABLE(AccessoryReinforceRatio)
TABLE(AccessoryCost)

float Excel::AccessoryReinforceRatioDic::GetRatio(int group, int level) const {
  for (auto& row : Values())
    if (row.ReinforceRatioGroupID == group && row.ReinforceRatioMinusMinValue <= level &&
        level < row.ReinforceRatioMinusMaxValue)
      return row.contains;
  // A level outside every band of the group gets 5 percent.
  return 0.05f;
}
