#pragma once
// How weapons grow: levels, passives, synthesis and transcendence.
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// The costs and caps of a weapon grade. Lv_Cap and ADH_Par go by the level of transcendence, from 0; the costs by the
/// weapon's level, from 1, and the last one stays.
struct ArmsLvUp {
  COLUMNS((int, Grade), (int, AssetType), (float, ValueInc_per_Lv), (std::vector<int>, Lv_Cap),
          (std::vector<float>, ADH_Par), (std::vector<int>, ArmsCost), (std::vector<int>, StoneCost))
};
class ArmsLvUpDic : public CustomDic<int, ArmsLvUp> {};

/// What a holy weapon needs to rise from WeaponLv. The levels of a weapon ascend.
struct ArmsLvUp_God {
  COLUMNS((int, Idx), (int, WeaponID), (int, WeaponLv), (int, NeedExp), (int, NeedType), (int, NeedValue),
          (int, NeedCount))
};
class ArmsLvUp_GodDic : public CustomDic<int, ArmsLvUp_God> {};

/// A bonus of the weapon armIdx, from its level OpenLevel on.
struct ArmsPassive {
  COLUMNS((int, ID), (int, armIdx), (int, OpenLevel), (int, Type), (int, Target), (int, EquipPossess),
          (std::vector<std::string>, Base_Value), (std::vector<std::string>, Upgrade_Value), (int, contains))

  BigIntegerExtend BaseValue, UpgradeValue;  ///< the first entries as numbers

  /// What it was worth when it was last asked for, for Status_Calculator::GetWeaponValue. Main thread only.
  struct Worth {
    int level = 0, realGrade = 0, transcendence = 0;
    BigIntegerExtend value;
  };
  mutable Worth worth;
};

/// Every weapon has passives: one without any cannot be owned.
class ArmsPassiveDic : public CustomDic<int, ArmsPassive> {
 public:
  /// From which level on a stat grows. StateName is the key of its name.
  struct LockInfo {
    std::string StateName;
    int lockLevel;
  };
  /// The passives of a weapon.
  struct ArmsPassiveList {
    std::vector<const ArmsPassive*> rows;
    std::vector<LockInfo> OpenSkillToLevel;  ///< ascending
    auto begin() const { return rows.begin(); }
    auto end() const { return rows.end(); }
  };

  // By the id of the weapon; none when it has no passive.
  const ArmsPassiveList* TryGetValue(int weaponID) const;         ///< with each stat once, at its lowest level
  const ArmsPassiveList* TryGetTooltipValue(int weaponID) const;  ///< with every row

 protected:
  void GenerateTableParse() override;

 private:
  std::unordered_map<int, ArmsPassiveList> keyValuePairs, keyValuePairsForTooltip;
};

/// Levels that a fine grade adds when the passives of a weapon are worked out.
struct ArmsPassiveMultifly {
  COLUMNS((int, ID), (int, WeaponGrade), (int, WeaponLevel), (int, WeaponAddLevel))
};
class ArmsPassiveMultiflyDic : public CustomDic<int, ArmsPassiveMultifly> {
 public:
  /// Beyond the listed levels the last one counts; a gap between them adds nothing.
  std::optional<int> TryGetValue(int realGrade, int weaponLevel) const;

 protected:
  void GenerateTableParse() override;

 private:
  std::unordered_map<int, std::vector<int>> UpdateObj;  // by fine grade, from level 1
};

/// UseArmsCount copies of the weapon ID become one of ResultID.
struct ArmsSynthesis {
  COLUMNS((int, ID), (int, ResultID), (int, UseArmsCount), (int, UseStoneCount))
};
class ArmsSynthesisDic : public CustomDic<int, ArmsSynthesis> {};

/// A weapon at a level of transcendence: what the next one costs, and what this one brings.
struct ArmsTranscendence {
  COLUMNS((int, Idx), (int, RealGrade), (int, TransendenceLv), (int, TransendenceBonus_Lv),
          (std::vector<int>, Arms_Transcendence_Price_type), (std::vector<int>, Arms_Transcendence_Price_Count),
          (std::vector<int>, Arms_Transcendence_Price_Value))
};
class ArmsTranscendenceDic : public CustomDic<int, ArmsTranscendence> {
 public:
  std::pair<int, int> GettypeAndCount(int realGrade, int lv) const;  ///< the price; zeros where there is no next level
  int GetBonusLevel(int realGrade, int lv) const;

 protected:
  void GenerateTableParse() override;

 private:
  std::map<std::pair<int, int>, const ArmsTranscendence*> dic;  // by fine grade and level
};

/// How often, and at what price, a day's offers of transcendence are drawn again. The last row counts.
struct RedrawPrice {
  COLUMNS((int, idx), (int, Refresh_Ad), (int, Refresh_Gem), (int, Refresh_Gem_Count), (int, Refresh_Gem_Add))
};
class RedrawPriceDic : public CustomDic<int, RedrawPrice> {};

}  // namespace Excel
