#pragma once
#include "game/core/Prelude.h"

/// Where bars, numbers and bubbles of the battle hang: in the interface, above what they belong to.
class BattleInterface {
 public:
  /// The node of the main screen that holds them; without one they have a panel of their own.
  static Node& Parent();
  static void SetParent(Node* hud);
  /// Puts something of the interface onto a point of the battle.
  static void Place(Node& shown, Vec3 battlePoint);
};
