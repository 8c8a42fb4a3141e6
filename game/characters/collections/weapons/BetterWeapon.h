#pragma once
class Account;
class Character;
class WeaponItem;

/// With which a hero strikes hardest, of all that he does not hold; none without another one.
WeaponItem* OtherWeaponFor(const Character& hero);
/// The same, if he strikes harder with it than now.
WeaponItem* BetterWeaponFor(const Character& hero);
/// Whether somebody who fights could hold a better one.
bool SomebodyHasABetterWeapon(const Account& account);
