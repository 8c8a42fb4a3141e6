#include "game/raid/season/RaidProgress.h"

#include <algorithm>
#include <charconv>

#include <fmt/format.h>

namespace {
constexpr std::int64_t latest = 99999999999;  // the greatest stamp
constexpr std::size_t tail = 15;              // the share and the stamp
}  // namespace

std::string RaidProgress::Key(std::size_t killed, std::int64_t now) {
  return fmt::format("{}0000{:011}", killed, latest - now);
}

std::string RaidProgress::Key(std::size_t killed, float rest, std::int64_t now) {
  std::string key = fmt::format("{:.4f}{:011}", 1 - rest + float(killed), latest - now);
  std::erase(key, '.');
  return key;
}

std::int64_t RaidProgress::Number(std::string_view key) {
  std::int64_t number = 0;
  auto [end, fault] = std::from_chars(key.data(), key.data() + key.size(), number);
  return fault == std::errc() && end == key.data() + key.size() ? std::max<std::int64_t>(number, 0) : 0;
}

std::int64_t RaidProgress::Killed(std::string_view key) {
  return Number(key.size() > tail ? key.substr(0, key.size() - tail) : key);
}
