#pragma once
#include <string>

#include "game/services/ads/AdPlaces.h"

/// What stands above a button that offers something for an ad: how many are left, and when the next one comes back.
/// `countsDown`: it changes from second to second.
std::string AdBand(Excel::ADType place, bool& countsDown);
