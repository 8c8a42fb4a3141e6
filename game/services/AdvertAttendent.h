#pragma once
#include "game/services/playtime/AdvertAttendent.h"
