#pragma once
// What the pages of the heroes have ready for a player who has not found it. It wears a dot, from the menu over the tab
// and the hero down to the thing itself; whoever has taken it sees none.
class Character;
enum class TabItemList : int;
namespace Excel {
struct Active;
struct S2PassiveRequire;
}  // namespace Excel

/// Whether any page has something for those who fight.
bool TheHeroesHaveNews();
/// Whether this page has something for the hero.
bool HasNews(const Character& hero, TabItemList page);

/// A skill that works by itself, that the hero's grade has opened and that nobody has taught him, and enough karma.
bool IsALesson(const Character& hero, const Excel::Active& skill);
/// The weapon, and its level, without which the skill does not rise above this one; none when the player has it.
const Excel::S2PassiveRequire* MissingWeapon(int skill, int level);
