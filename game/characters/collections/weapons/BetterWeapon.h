#pragma once
class Account;
class Character;
class WeaponItem;

/// What a hero could hold to strike harder than now; none while he holds his best.
WeaponItem* BetterWeaponFor(const Character& hero);
/// How many of those who fight could hold a better one.
int HeroesWithABetterWeapon(const Account& account);
