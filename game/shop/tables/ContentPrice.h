#pragma once
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// A kind of ticket, by its REWARD_TYPE. Recover_Time: the seconds in which one grows back; -1 for all of them at
/// midnight; 0 for none. Product_Index is the shop's product that sells it. The other columns are not used.
struct ContentPrice {
  COLUMNS((int, Index), (int, Max), (int, Recover_Time), (int, Product_Index), (int, Price_Type), (int, Price),
          (int, Price_Inc), (int, Price_Max), (int, Buy_Max))
};
class ContentPriceDic : public CustomDic<int, ContentPrice> {};

}  // namespace Excel
