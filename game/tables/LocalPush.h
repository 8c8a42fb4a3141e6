#pragma once
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// A reminder of the device: of Type 1 it comes Value hours after the player left, of 3 when the reward for the time
/// away has reached its limit.
struct LocalPush {
  COLUMNS((int, idx), (int, Type), (LocalizeString, Push_Message), (int, Value), (int, Push_Nickname))
};
class LocalPushDic : public CustomDic<int, LocalPush> {};

}  // namespace Excel
