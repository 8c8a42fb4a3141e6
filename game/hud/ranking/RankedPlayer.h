#pragma once
#include <cstdint>
#include <string>

#include "engine/value/Value.h"
#include "game/core/numbers/BigIntegerExtend.h"

class Account;

/// Who somebody is, as the weekly rankings of the dungeons tell it. Each adds what it is about.
struct RankedPlayer {
  std::string account, nick;
  int iconNum = 0;
  int currentLv = 0;
  std::string tribeUid, tribeName;  ///< his guild, and its flag; empty and 0 without one
  int flagBg = 0, flagIcon = 0, flagColor = 0;
  std::string TeamAttak = "0";  ///< of all his heroes

  BigIntegerExtend nbTeamAttack() const { return Number(TeamAttak); }
  int Flag() const;  ///< in one number, as other rankings carry it; 0 without a guild

  void TakeIdentity(Account& player);      ///< of the player of this device, as he is now
  void TakeRival(const engine::Map& row);  ///< by his row in the stage ranking, which tells nothing of his heroes

  static bool IsSignedIn();  ///< with a live account: the servers can be asked about him
  /// Of all heroes, as the screens show it.
  static int BestLevel(Account& player);

 protected:
  static BigIntegerExtend Number(const std::string& text);  ///< 0 for what is no number
};
