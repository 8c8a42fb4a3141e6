/*
 * Keeps two maps of counts by id, the levels of accessories and the material that reinforces them,
 * and works out what an accessory yields at its level. The maps are stored under "_a" and "_h";
 * the getters read a missing id as 0 and do not add it. UpgradeLevel and AddMoney change a map and
 * then call UpdateFlagSet, but check neither price nor chance, which is left to the caller. The
 * attack and defence bonuses go through FirstOf to a row of the sheet, and from there to
 * GetBuffValue.
 */
#include "game/characters/collections/bonuses/AccessoryControl.h"

#include "game/characters/collections/Counts.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(AccessoryControl);

using Excel::SheetList;

namespace {

int CountOf(const OrderedMap<int, int>& counts, int id) {
  const int* count = counts.TryGetValue(id);
  return count ? *count : 0;
}

/// What is no number reads as 0.
void ReadCounts(const engine::Value& stored, OrderedMap<int, int>& counts) {
  for (auto& [key, value] : stored.map()) {
    int id = 0, count = 0;
    NJson::FromValue(engine::Value(key), id);
    NJson::FromValue(value, count);
    counts[id] = count;
  }
}

}  // namespace

AccessoryControl::AccessoryControl(std::string baseKey, const engine::Map& userData, bool isConverteJson)
    : AccessoryControl(std::move(baseKey)) {
  engine::Map opened = isConverteJson ? StoredFields::Opened(userData) : userData;
  ReadCounts(opened["_a"], _accessoryLevels);
  ReadCounts(opened["_h"], _haveCostMoney);
}

engine::Map AccessoryControl::GetAllData() {
  return {{"_a", NJson::ToValue(_accessoryLevels)}, {"_h", NJson::ToValue(_haveCostMoney)}};
}

int AccessoryControl::GetLevel(int accessoryIdx) const { return CountOf(_accessoryLevels, accessoryIdx); }
int AccessoryControl::GetHaveMoney(int ReinforceCostIdx) const { return CountOf(_haveCostMoney, ReinforceCostIdx); }

void AccessoryControl::UpgradeLevel(int accessoryIdx, int addValue) {
  _accessoryLevels[accessoryIdx] += addValue;
  UpdateFlagSet();
}

void AccessoryControl::AddMoney(int ReinforceCostIdx, int value) {
  int& money = _haveCostMoney[ReinforceCostIdx];
  // Stops at the limits of int instead of overflowing, but not at 0: paying more than is held
  // leaves a negative amount.
  money = AddedTo(money, value);
  UpdateFlagSet();
}

// Looks the chance up by the present level, so it has to be asked before UpgradeLevel.
float AccessoryControl::GetUpgradeRate(const Excel::AccessoryList& tableInfo) const {
  return SheetList::Inst->dic_AccessoryReinforceRatio->GetRatio(tableInfo.ReinforceRatioGroupID,
                                                                GetLevel(tableInfo.ID));
}

// The counts are the levels at which bands end, not their lengths, and level 1 is the base value.
// With base 5, counts 10 and 20, steps 2 and 3 and a row that adds, level 12 gives 5 + 9 * 2 + 2 *
// 3 = 29.
BigIntegerExtend AccessoryControl::GetBuffValue(const Excel::AccessoryList& table) const {
  int level = GetLevel(table.ID);
  if (level < 1) return {};
  BigIntegerExtend value = table.StatBase_Value;
  int from = 1;
  // Stopping once from reaches the level keeps the number of levels passed to grow from falling
  // below 0 in later bands.
  for (std::size_t band = 0; band < table.StatUpgrade_Count.size() && from < level; band++) {
    bool isLast = band + 1 == table.StatUpgrade_Count.size();
    float step = band < table.StatUpgrade_Value.size() ? table.StatUpgrade_Value[band] : 0;
    auto grow = [&](int levels) {
      if (table.contains)
        value *= Status_Unit::GetPow(step, levels);
      else
        value += BigIntegerExtend(step) * levels;
    };
    int to = table.StatUpgrade_Count[band];
    grow(std::min(to, level) - from);
    // In the example above, level 25 takes 10 levels of the last band and then 5 more with the
    // same step: 5 + 18 + 30 + 15 = 68.
    if (isLast && to < level) grow(level - to);  // the last step goes on
    from = to;
  }
  return value;
}

BigIntegerExtend AccessoryControl::GetBuffValue(int accessoryIdx) const {
  auto* row = SheetList::Inst->dic_AccessoryList->TryGetValue(accessoryIdx);
  return row ? GetBuffValue(*row) : BigIntegerExtend();
}

BigIntegerExtend AccessoryControl::GetAttackBuffVal(int baseGroup, int targetGroup) const {
  return FirstOf(baseGroup, targetGroup, AccStatType_Atk);
}
BigIntegerExtend AccessoryControl::GetDefenceBuffVal(int baseGroup, int targetGroup) const {
  return FirstOf(baseGroup, targetGroup, AccStatType_Def);
}

BigIntegerExtend AccessoryControl::FirstOf(int baseGroup, int targetGroup, int statType) const {
  // The first match in the order of the sheet decides, even when the player does not own it and it
  // yields 0; later matches are not looked at.
  for (auto& row : SheetList::Inst->dic_AccessoryList->Values())
    if (row.AcceTapID == baseGroup && row.Stat_TargetGroup == targetGroup && row.AccStatType == statType)
      return GetBuffValue(row);
  return {};
}
