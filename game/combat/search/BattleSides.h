#pragma once
#include <vector>

class CtrlList;
class GameUnit;
class Projectile;
enum class UNIT_GENERIC : int;

/// Who is on the battlefield, by side, each in the order of the battle's list. Good for one frame: it keeps nobody
/// alive. Whether somebody is dead is read from the unit.
class BattleSides {
 public:
  BattleSides() = default;
  explicit BattleSides(const CtrlList& list) { Take(list); }
  void Take(const CtrlList& list);

  /// Nobody for a side that does not fight.
  const std::vector<GameUnit*>& Of(UNIT_GENERIC side) const;
  std::vector<GameUnit*> heroes, monsters;
  std::vector<Projectile*> shots;
};
