#pragma once
#include "game/tables/CustomDic.h"
#include "game/tables/LocalizeString.h"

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

}  // namespace Excel
