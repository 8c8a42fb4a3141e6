#pragma once
#include <string>

/// Stand-in until the title screen is built.
class AppMainTitle {
 public:
  static inline std::string ErrorMsg;  ///< the title's status line: which step of the loading runs
};
