#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace sheetpack {

/// Thai is written without spaces, so the game cannot see where a line may end. The text comes back with an invisible
/// mark (U+200B) between its Thai words; everything else stays as it is. No dictionary has the names of the heroes and
/// other words of the game's own: they are given, and stay whole.
std::string MarkThaiWords(std::string_view text, const std::vector<std::string>& own = {});

}  // namespace sheetpack
