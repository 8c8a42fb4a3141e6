#pragma once
#include <memory>
#include <string>

#include "engine/value/Value.h"

/// The player's document as it was read, or written last. What went wrong since then stays as it stands there.
struct LastDocument {
  static inline std::shared_ptr<const engine::Map> Inst;  ///< none for a new player

  /// A division by 0 somewhere must not cost the account, which could never be read again: whatever is no number in a
  /// part becomes what it was before, and the log tells of it.
  static void KeepNumbers(const std::string& key, engine::Value& part);
};
