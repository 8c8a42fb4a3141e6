#pragma once
// A place in a ranking. Places count from 1, and 0 is none.
//
// The ranking servers of the road, the raid, the arena and the stone dungeon tell them from 0, and so it must remain
// for games and rows that are older. It is turned here, and nowhere else: what travels so is a PlaceFromZero.
#include <cstdint>
#include <optional>

#include "engine/value/Value.h"

struct PlaceFromZero {
  std::int64_t place = 0;
  PlaceFromZero(std::int64_t place = 0) : place(place) {}
  operator std::int64_t() const { return place; }
};
engine::Value ToJson(PlaceFromZero place);  ///< none: as the first
bool FromJson(const engine::Value& value, PlaceFromZero& place);

/// The player's place among all, as such a server answers it in "MyRk" and "Total".
struct RankedPlace {
  std::int64_t own = 0, total = 0;

  engine::Map Answer() const;  ///< who has no place comes behind all others
  /// None when either number is missing.
  static std::optional<RankedPlace> Of(const engine::Value& answer);
};
