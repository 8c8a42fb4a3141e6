#pragma once
#include <string>

/// What goes on in the guild raid now, and how long: "Guild raid 9: time to fight", "47:59:12".
struct GuildRaidClock {
  std::string title, rest;
  static GuildRaidClock Now();
  /// Hours are not wrapped; nothing is left: "00:00:00".
  static std::string Countdown(std::int64_t seconds);
};
