#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/frame/Task.h"
#include "engine/value/Value.h"

/// What the arena asks of the ranking server.
struct PvpConnect {
  /// None when the server did not answer, for whatever reason. The answer comes on the main thread.
  static engine::Task<std::optional<std::string>> Ask(std::string_view command, engine::Map body);
  /// Nobody waits for what becomes of it.
  static void Tell(std::string_view command, engine::Map body);
  /// What every command begins with: who asks, about which season.
  static engine::Map Head(std::int64_t season);
};
