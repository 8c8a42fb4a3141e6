#pragma once
class Account;
class Character;
class WeaponItem;

/// With which a hero would strike hardest; none when he holds it.
WeaponItem* BetterWeaponFor(const Character& hero);
/// Whether somebody who fights could hold a better one.
bool SomebodyHasABetterWeapon(const Account& account);
