#pragma once
#include <filesystem>

namespace sheetpack {
/// Prints the constants, columns and sheets that no code of the game reads: whoever changes them changes nothing.
/// `code`: the folder of its sources. A column whose name is used for something else as well counts as read.
void PrintUnread(const std::filesystem::path& code);
}  // namespace sheetpack
