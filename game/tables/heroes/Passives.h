#pragma once
// Lasting bonuses that are learned: each hero's own, and those of the whole party.
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

class SheetList;

/// A hero's passive. Its value is Parameter[0], and Parameter[1] more for each further level.
struct Passive {
  COLUMNS((int, ID), (int, charIdx), (int, OpenGrade), (LocalizeString, Name), (std::string, SkillIcon), (int, Type),
          (int, Target), (std::vector<float>, Parameter), (LocalizeString, Description), (int, MaxLevel),
          (int, UpgradePriceType), (int, UpgradePriceValue), (int, Price_Group), (int, StartPrice), (int, StartGrade))
};

class PassiveDic : public CustomDic<int, Passive> {
 public:
  /// What each character has, in the order in which it is shown and opens.
  std::unordered_map<int, std::vector<const Passive*>> PassiveList;
  void DataParsing(const SheetList& inst);
};

/// An effect of a party passive. Its growth has segments; one of the size n covers n - 1 steps.
struct PartyPassiveData {
  COLUMNS((int, ID), (int, Type), (int, Target), (float, ParameterBase), (std::vector<int>, ParameterValue),
          (std::vector<float>, ParameterAdd), (int, contains))
  /// The value at level + 1: the present one is asked for with the level below it. Main thread only.
  float GetParameter(int level) const;
};
class PartyPassiveDataDic : public CustomDic<int, PartyPassiveData> {};

/// The price of the step up to the level SkillLvUp.
struct PartyPassiveLvUp {
  COLUMNS((int, ID), (int, GroupID), (int, SkillLvUp), (int, SkillShardCount), (int, DrinkCount),
          (int, LabelTextCount_001), (int, LabelTextCount_002), (int, LabelTextCount_003))
};
class PartyPassiveLvUpDic : public CustomDic<int, PartyPassiveLvUp> {};

/// A passive of the whole party, opened by the grade of the touch-controlled hero.
struct PartyPassive {
  COLUMNS((int, ID), (int, charIdx), (int, OpenGrade), (LocalizeString, Name), (std::string, SkillIcon),
          (std::vector<int>, PassiveDataIndex), (LocalizeString, Description), (int, MaxLevel), (int, LevelUpGroup),
          (int, Sorting), (std::string, ShardImageAtlas), (std::string, ShardImage), (LocalizeString, ShardName))

  std::vector<const PartyPassiveData*> PassiveData;  ///< those that exist
  std::vector<const PartyPassiveLvUp*> PassiveLVUp;  ///< ascending
  void SetPassiveData(const SheetList& inst);
  /// What the step up from `level` takes; none at the end of the way.
  const PartyPassiveLvUp* GetCost(int level) const;
};

class PartyPassiveDic : public CustomDic<int, PartyPassive> {
 public:
  std::vector<int> AllKeyList;     ///< in the order in which they are shown and open
  std::vector<int> TopKeyList;     ///< those that stand above the list, in the order of the sheet
  std::vector<int> ScrollKeyList;  ///< all others
  void DataParsing(const SheetList& inst);
};

}  // namespace Excel
