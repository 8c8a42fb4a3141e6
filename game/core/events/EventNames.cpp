/*
 * Compares the name with each listed kind in turn; upper and lower case differ.
 */
#include "game/core/events/EventNames.h"

std::optional<GameEventType> EventOf(std::string_view name) {
#define EVENT(known, number) \
  if (name == #known) return GameEventType::known;
#include "game/core/events/GameEventTypes.inc"
  return {};
}
