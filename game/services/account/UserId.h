#pragma once
#include <string>

#include "engine/frame/Node.h"

/// The player's id, as screens show it and hand it out.
struct UserId {
  static std::string Shown();              ///< "User ID ..."
  static void Copy(engine::Node& button);  ///< to the clipboard; a bubble at the button says so
};
