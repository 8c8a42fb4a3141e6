#pragma once
// What it takes to trade a legendary weapon for that of another hero: stones for each of the two, and diamonds.
#include <optional>

namespace Excel {
struct Stone;
struct StoneConvert;
}  // namespace Excel

struct WeaponExchange {
  const Excel::StoneConvert *before, *after;  ///< the price of giving up the one, and of receiving the other
  const Excel::Stone *beforeStone, *afterStone;
  int diamonds;

  /// None when either weapon has no such price.
  static std::optional<WeaponExchange> Of(int beforeWeapon, int afterWeapon);
  /// There are two copies, or one that has been raised: its hero can do without the copy.
  static bool CanGiveUp(int weapon);

  // Stones that the player has for each. Of the same stone the second has what the first leaves.
  int HeldBefore() const;
  int HeldAfter() const;
  bool HasStones() const;
  bool HasDiamonds() const;
};
