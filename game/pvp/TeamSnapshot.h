#pragma once
#include <string>
#include <vector>

#include "game/core/numbers/BigIntegerExtend.h"

class Account;

/// What makes an account's heroes as strong as they are, as one text: so the ranking servers keep it, and other players
/// fight against it. Account parts in their stored form, by their keys.
struct TeamSnapshot {
  static constexpr const char* Parts[] = {"characters", "costumeMap", "weaponInven", "accountSkill", "Accessory"};

  static std::string Of(Account& account);
  /// The attack of all who are in a team and owned.
  static BigIntegerExtend TeamAttack(Account& account, const std::vector<int>& team);
};
