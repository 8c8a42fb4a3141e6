#pragma once
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// The gold that shops, boxes and ads give, by the stage that the player has reached (not by the wave).
class GoldProductDic : public CustomDic<int, float> {};

}  // namespace Excel
