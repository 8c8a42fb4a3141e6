#pragma once
#include <string>
#include <string_view>

namespace sheetpack {

/// Thai is written without spaces, so the game cannot see where a line may end. The text comes back with an invisible
/// mark (U+200B) between its Thai words; everything else stays as it is.
std::string MarkThaiWords(std::string_view text);

}  // namespace sheetpack
