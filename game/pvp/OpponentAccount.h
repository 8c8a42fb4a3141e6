#pragma once
#include <memory>

#include "engine/value/Value.h"

class Account;

/// An account of somebody else, with the parts that make his heroes strong. It is never live, nothing saves it, and it
/// hears of nothing. What does not fit raises an error.
struct OpponentAccount {
  static std::shared_ptr<Account> AccountSetForJsonPvp(const engine::Map& snapshot);  ///< TeamSnapshot.h
  static std::shared_ptr<Account> AccountSetForPvp(const engine::Map& userData);      ///< from his own document
};
