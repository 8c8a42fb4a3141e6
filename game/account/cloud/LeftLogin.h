#pragma once
#include <string_view>

/// Whether the error of a sign-in or a link only says that the player has left it. He knows why, and reads nothing.
inline bool HasLeftLogin(std::string_view error) { return error.ends_with("was canceled."); }
