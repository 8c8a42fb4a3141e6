#pragma once
// The relics: memorials that lift the whole account, opened one after the other.
#include "game/core/Icon.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

class SheetList;

/// An effect of a relic. Upgrade_Value is its step until the level Upgrade_Count, the last one without an end.
struct RelicData {
  COLUMNS((int, Idx), (int, Type), (int, Target), (float, Base_Value), (std::vector<int>, Upgrade_Count),
          (std::vector<float>, Upgrade_Value), (int, contains))
};
class RelicDataDic : public CustomDic<int, RelicData> {};

/// How the price of a relic's levels grows.
struct RelicLvUp {
  COLUMNS((int, LvupID), (int, Type), (int, StartValue), (int, contains), (float, AddValue))
};
class RelicLvUpDic : public CustomDic<int, RelicLvUp> {};

struct Relic {
  COLUMNS((int, ID), (LocalizeString, Name), (LocalizeString, Description), (LocalizeString, Stat_Description),
          (int, Order), (std::string, RelicAtlasName), (std::string, RelicIcon), (std::vector<int>, DataIdx),
          (int, MaxLevel), (int, RelicPriceGroupID), (int, OpenType), (int, OpenCount))

  int Step = 0;                              ///< its place in the sheet, from 0
  std::vector<const RelicData*> relicDatas;  ///< those that exist
  const RelicLvUp* relicLvUp = nullptr;      ///< always there: a relic without a price fails the whole load
  void SetPassiveData(const SheetList& inst, int step);
};
inline Icon IconOf(const Relic& row) { return {row.RelicAtlasName, row.RelicIcon}; }

class RelicDic : public CustomDic<int, Relic> {
 public:
  std::vector<int> AllKeyList;  ///< in the order in which they are shown and open
  void DataParsing(const SheetList& inst);
};

}  // namespace Excel
