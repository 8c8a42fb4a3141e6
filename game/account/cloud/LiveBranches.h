#pragma once
// The branches in which players play, and are paid for their places. There are two servers; names, guild raids and the
// rankings of guilds go over both.
#include <algorithm>
#include <array>
#include <string_view>
#include <vector>

namespace LiveBranches {

inline constexpr std::array<std::string_view, 2> All{"LIVE", "LIVEESA"};

constexpr bool Contains(std::string_view branch) { return std::ranges::find(All, branch) != All.end(); }

/// The branch under which both keep what they share. Those of the makers share nothing.
constexpr std::string_view SharedBy(std::string_view branch) { return Contains(branch) ? All.front() : branch; }

/// All branches in which a name must not stand twice, when it stands in this one; for as long as its text lives.
inline std::vector<std::string_view> WithNamesOf(std::string_view branch) {
  return Contains(branch) ? std::vector(All.begin(), All.end()) : std::vector{branch};
}

}  // namespace LiveBranches
