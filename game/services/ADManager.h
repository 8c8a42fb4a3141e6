#pragma once
#include "game/services/ads/ADManager.h"
