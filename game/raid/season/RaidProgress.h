#pragma once
// The key that orders the players of a season, as a decimal text: how many bosses somebody has killed, four digits for
// the share of the next one that he has taken off, and eleven that are larger the earlier he did it.
#include <cstdint>
#include <string>
#include <string_view>

namespace RaidProgress {

/// Nothing is taken off the next boss.
std::string Key(std::size_t killed, std::int64_t now);
/// `rest`: the part of the next boss that is left.
std::string Key(std::size_t killed, float rest, std::int64_t now);

/// Larger is better. What is no number counts as none at all.
std::int64_t Number(std::string_view key);
/// How many bosses the player has killed.
std::int64_t Killed(std::string_view key);

}  // namespace RaidProgress
