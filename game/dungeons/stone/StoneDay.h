#pragma once
// What the stone dungeon keeps of its day, as a part of the account's RouletteDungeon.
#include <cstdint>
#include <string>
#include <vector>

#include "game/core/OrderedMap.h"

class StoredFields;

class StoneDay {
 public:
  int StoneRouletteResult = 0;                    ///< how many stones each slot pays: a digit each, the first one last
  std::vector<int> BanList;                       ///< the heroes who stay at home
  std::vector<int> spawnList;                     ///< those who fight, by place; 0: nobody stands there
  OrderedMap<std::string, int> WeekendRanomArea;  ///< the weekday whose land "Saturday" or "Sunday" borrows, from 1
  int doubleCount = 0;                            ///< draws anew since the last double
  int priceBuyCount = 0;                          ///< those that were bought today
  std::int64_t lastUpdateTime = 0;                ///< when the day was made, or drawn anew; 0: never

 protected:
  void Fields(StoredFields& stored);
};
