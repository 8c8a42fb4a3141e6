#pragma once
#include <memory>
#include <vector>

class CtrlList;
class GameUnit;
class Projectile;
enum class UNIT_GENERIC : int;

/// Who is on the battlefield, by side, each in the order of the battle's list. Good for one frame: it keeps nobody
/// alive, and whether somebody has fallen or left meanwhile is read from the unit.
class BattleSides {
 public:
  void Take(const CtrlList& list);
  /// Nobody for a side that does not fight.
  const std::vector<GameUnit*>& Of(UNIT_GENERIC side) const;

  std::vector<GameUnit*> heroes, monsters;
  std::vector<Projectile*> shots;
};

/// The battlefield as it is now, for as long as this stands. The lists themselves are used again and again.
class SidesNow {
 public:
  SidesNow();
  ~SidesNow();
  SidesNow(const SidesNow&) = delete;
  operator const BattleSides&() const { return *sides; }

 private:
  std::unique_ptr<BattleSides> sides;
};
