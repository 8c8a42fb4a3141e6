#pragma once
// What the pages of the heroes have ready for a player who has not found it. It wears a dot, from the menu over the tab
// and the hero down to the thing itself; whoever has taken it sees none.
class Character;
enum class TabItemList : int;
namespace Excel {
struct Active;
}

/// Whether any page has something for those who fight.
bool TheHeroesHaveNews();
/// Whether this page has something for the hero.
bool HasNews(const Character& hero, TabItemList page);

/// A skill that works by itself, that the hero's grade has opened and that nobody has taught him, and enough karma.
bool IsALesson(const Character& hero, const Excel::Active& skill);
/// The level that a weapon of the hero lacks for the skill's next step; 0: none.
int MissingWeaponLevel(int skill, int level);
