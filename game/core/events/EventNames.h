#pragma once
#include <optional>
#include <string_view>

#include "game/core/events/GameEventType.h"

/// The kind of event that has this name; none when there is none. Sheets name events.
std::optional<GameEventType> EventOf(std::string_view name);
