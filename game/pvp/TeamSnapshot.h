#pragma once
#include <string>
#include <vector>

#include "game/core/numbers/BigIntegerExtend.h"

class Account;
namespace Excel {
class CharacterDic;
}

/// What makes an account's heroes as strong as they are, as one text: so the ranking servers keep it, and other players
/// fight against it. Account parts in their stored form, by their keys.
struct TeamSnapshot {
  static constexpr const char* Parts[] = {"characters", "costumeMap", "weaponInven", "accountSkill", "Accessory"};

  static std::string Of(Account& account);
  /// Nobody reaches such a level or grade. Snapshots come from other players' games, and each 20,000 levels make the
  /// numbers longer: those of the largest level would take hours.
  static constexpr int Impossible = 1'000'000;
  /// Whether somebody can fight against it: heroes of it stand in the team and nobody else, and none has a level that
  /// there is not. For the server, too: `heroes` is its sheet.
  static bool CanFight(const std::string& snapshot, const std::vector<int>& team, const Excel::CharacterDic& heroes);
  static bool IsFighter(int id, const Excel::CharacterDic& heroes);  ///< no monster, nor who has a place of his own
  /// The attack of all who are in a team and owned.
  static BigIntegerExtend TeamAttack(Account& account, const std::vector<int>& team);
};
