#pragma once
// Random bonuses that are rolled into the slots of heroes and of their costumes.
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// How often an ability of a grade is drawn.
struct AbilityGradeRatio {
  COLUMNS((int, Idx), (int, AbilityGrade), (int, Ratio))
};
class AbilityGradeRatioDic : public CustomDic<int, AbilityGradeRatio> {};

/// An ability that a slot of a hero can hold.
struct AbilityPassiveList {
  COLUMNS((int, Idx), (int, AbilityGrade), (LocalizeString, AbilityName), (int, AbilityTarget), (int, AbilityType),
          (float, AbilityApplied_Value), (int, contains), (int, Ratio))
};
class AbilityPassiveListDic : public CustomDic<int, AbilityPassiveList> {};

/// One that a slot of a costume can hold.
struct AbilityPassiveList_Costume : AbilityPassiveList {};
class AbilityPassiveList_CostumeDic : public CustomDic<int, AbilityPassiveList_Costume> {};

/// A slot of every hero, open beyond the stage Slotunlock_Condition. Its first ability has a price: the first entries.
struct AbilitySlotUnlock {
  COLUMNS((int, Idx), (int, abilityslot_Count), (int, Slotunlock_Condition), (int, Slotunlock_Condition_text),
          (std::vector<int>, Unlock_Price_type), (std::vector<int>, Unlock_Price_Count),
          (std::vector<int>, Unlock_Price_Value))
};
class AbilitySlotUnlockDic : public CustomDic<int, AbilitySlotUnlock> {};

/// A slot that comes with the costume Slotunlock_Condition of a character.
struct AbilitySlotUnlock_Costume {
  COLUMNS((int, Idx), (int, abilityslot_Count), (int, CharacterID), (int, Slotunlock_Condition))
};
class AbilitySlotUnlock_CostumeDic : public CustomDic<int, AbilitySlotUnlock_Costume> {};

/// What keeping an ability of a grade adds to the price of a new roll. The first row of a grade counts.
struct AbilityGradePrice {
  COLUMNS((int, Idx), (int, AbilityGrade), (std::vector<int>, AbilitayGradeprice_type),
          (std::vector<int>, AbilitayGradeprice_Count), (std::vector<int>, AbilityGradeprice_Value))
};
class AbilityGradePriceDic : public CustomDic<int, AbilityGradePrice> {};

/// How that sum changes with the number of abilities that are kept.
struct AbilityLockPrice {
  COLUMNS((int, Idx), (int, lockability_Count), (float, Upgrade_Value), (int, contains))
};
class AbilityLockPriceDic : public CustomDic<int, AbilityLockPrice> {};

}  // namespace Excel
