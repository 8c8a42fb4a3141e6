#pragma once

/// Stand-in until the level-up screen is built.
class QX_TeamLevelUp_Upgrade {
 public:
  /// The level that screens show: several bought ones make one.
  static int UnitLevel(int Level);
};
