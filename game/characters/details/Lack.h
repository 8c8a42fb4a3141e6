#pragma once
#include <string>

#include "game/tables/REWARD_TYPE.h"

/// What a button says that is grey because of its price.
std::string TextOfLack(REWARD_TYPE currency);
