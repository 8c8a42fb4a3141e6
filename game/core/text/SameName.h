#pragma once
#include <string_view>

/// Whether two names differ in nothing but small and capital letters, in any of the game's languages.
bool SameName(std::string_view one, std::string_view other);
