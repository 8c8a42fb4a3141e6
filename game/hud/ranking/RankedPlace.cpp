/*
 * Turns places between the count from 0 that travels and the count from 1 used elsewhere, and
 * packs a player's place together with the total.
 */
#include "game/hud/ranking/RankedPlace.h"

#include <algorithm>

#include "game/core/text/NJson.h"

engine::Value ToJson(PlaceFromZero place) { return std::max<std::int64_t>(place - 1, 0); }

bool FromJson(const engine::Value& value, PlaceFromZero& place) {
  constexpr std::int64_t last = 1'000'000'000;  // nobody is farther behind, whatever a server says
  std::int64_t told = 0;
  if (!NJson::FromValue(value, told)) return false;
  // What is below 0 ends as 0, which is none. The limit comes before the + 1, so the sum cannot
  // overflow.
  place = std::clamp<std::int64_t>(told, -1, last) + 1;
  return true;
}

engine::Map RankedPlace::Answer() const {
  // With 50 ranked, no place goes out as 50, which Of reads as 51; that is more than the total and
  // becomes 0 again.
  return {{"MyRk", ToJson(PlaceFromZero(own > 0 ? own : total + 1))}, {"Total", total}};
}

std::optional<RankedPlace> RankedPlace::Of(const engine::Value& answer) {
  PlaceFromZero own;
  std::int64_t total = 0;
  if (!FromJson(answer["MyRk"], own) || !NJson::FromValue(answer["Total"], total)) return std::nullopt;
  return RankedPlace{own.place <= total ? own.place : 0, total};
}
