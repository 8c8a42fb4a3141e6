#pragma once
#include <string>

#include "game/tables/REWARD_TYPE.h"

/// What a button says that is grey because of its price. Not everything can be bought.
std::string TextOfLack(REWARD_TYPE currency, bool shopHasMore = true);
