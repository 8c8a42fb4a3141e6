#pragma once
// Numbers that stand in a sheet although no code of the game reads them: whoever changes one changes nothing. So that
// he sees it while he edits, the sheet marks them: " (unused)" behind the name of a column, or of a row of CONST and
// CONST_STRING. A test holds the marks to what the code does.
#include <filesystem>
#include <set>
#include <string>

#include "tools/sheetpack/Sources.h"

namespace sheetpack {

/// As "CONST Shop_Reset_Time" and "Character Dead_Sound". Of a sheet that nobody reads, every column. `code`: the
/// folder of the game's sources. A name that is used for something else as well counts as read.
std::set<std::string> FindUnread(const std::filesystem::path& code);
/// What the sheets mark, in the same form.
std::set<std::string> FindMarked(const Sources& sheets);

}  // namespace sheetpack
