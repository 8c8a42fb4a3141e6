#pragma once
class Account;
class Character;
class WeaponItem;

/// What a hero could hold to strike harder than now; none while he holds his best.
WeaponItem* BetterWeaponFor(const Character& hero);
/// Whether somebody who fights could hold a better one.
bool SomebodyHasABetterWeapon(const Account& account);
