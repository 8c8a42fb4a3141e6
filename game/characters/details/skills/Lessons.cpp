/*
 * Decides whether a skill can be learned right now and puts the answer as a badge on the heroes'
 * tab. The question narrows from the account to the heroes with a pos of 0 or more, then to their
 * skills at level 0, and last to grade, weapon and price.
 */
#include "game/characters/details/skills/Lessons.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/skills/SkillPrice.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/lists/QX_Game_TabList.h"

using Excel::ActiveDic;
using Excel::SheetList;

// Gives the level required, not the difference: with 10 needed and 7 held it returns 10, with 10
// held it returns 0. The first row for this skill and level decides, and no row means no demand.
int MissingWeaponLevel(int skill, int level) {
  for (auto& row : SheetList::Inst->dic_S2PassiveRequire->Values())
    if (row.ActivID == skill && row.ActiveLv == level)
      return Account::Inst->weaponInven->GetHaveWeaponLevel(row.WeaponID) < row.WeaponLv ? row.WeaponLv : 0;
  return 0;
}

bool IsALesson(const Character& hero, const Excel::Active& skill) {
  bool worksByItself = ActiveDic::IsActiveinPassive(skill.ID) || ActiveDic::IsActiveInPassive4(skill.ID) ||
                       ActiveDic::IsActiveInPassive5(skill.ID);
  return worksByItself && skill.OpenGrade <= hero.Grade() && hero.GetActiveSkillLevel(skill.ID) == 0 &&
         !MissingWeaponLevel(skill.ID, 0) && SkillPrice::Of(skill, 0).IsCovered();
}

bool HasALesson(const Character& hero) {
  return std::ranges::any_of(hero.active, [&](auto& known) {
    // Only level 0 is looked up. Keys must be numbers written as text, since std::stoi throws on
    // anything else.
    auto* skill = known.second == 0 ? SheetList::Inst->dic_Active->TryGetValue(std::stoi(known.first)) : nullptr;
    return skill && IsALesson(hero, *skill);
  });
}

bool SomebodyHasALesson(const Account& account) {
  return std::ranges::any_of(*account.characters,
                             [](auto& owned) { return owned.second->pos >= 0 && HasALesson(*owned.second); });
}

// Registered at program start, when there may be no account yet; hence the test for null each time
// the badge is asked.
static const QX_Game_TabItem::Badge lessons(TabItemList::Upgrade_Character,
                                            [] { return Account::Inst && SomebodyHasALesson(*Account::Inst); });
