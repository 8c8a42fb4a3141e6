#pragma once
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/raid/season/QX_RaidResultPanel.h"

/// The end of an attempt of which nobody has seen the fight: for scripts.
class QuickRaid {
 public:
  /// Takes a share of the present boss's whole HP off him, and shows the result once the server has answered. Whoever
  /// is in the raid team has done his part of it.
  static void Strike(float share);

 private:
  static QX_RaidResultPanel::Damage DamageOf(const BigIntegerExtend& all);
};
