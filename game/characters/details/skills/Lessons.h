#pragma once
class Account;
class Character;
namespace Excel {
struct Active;
}

/// The level that a weapon of the hero lacks for the skill's next step; 0: none.
int MissingWeaponLevel(int skill, int level);

/// A skill that works by itself, that the hero's grade has opened and that nobody has taught him, and enough karma.
bool IsALesson(const Character& hero, const Excel::Active& skill);
bool HasALesson(const Character& hero);
/// Whether it is somebody who fights.
bool SomebodyHasALesson(const Account& account);
