#include "game/characters/details/HeroNews.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/BetterWeapon.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/abilities/AbilityPrice.h"
#include "game/characters/details/skills/SkillPrice.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Abilities.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/lists/QX_Game_TabList.h"

using Excel::ActiveDic;
using Excel::CharacterDic;
using Excel::SheetList;
using enum TabItemList;

const Excel::S2PassiveRequire* MissingWeapon(int skill, int level) {
  for (auto& row : SheetList::Inst->dic_S2PassiveRequire->Values())
    if (row.ActivID == skill && row.ActiveLv == level)
      return Account::Inst->weaponInven->GetHaveWeaponLevel(row.WeaponID) < row.WeaponLv ? &row : nullptr;
  return nullptr;
}

bool IsALesson(const Character& hero, const Excel::Active& skill) {
  bool worksByItself = ActiveDic::IsActiveinPassive(skill.ID) || ActiveDic::IsActiveInPassive4(skill.ID) ||
                       ActiveDic::IsActiveInPassive5(skill.ID);
  return worksByItself && skill.OpenGrade <= hero.Grade() && hero.GetActiveSkillLevel(skill.ID) == 0 &&
         !MissingWeapon(skill.ID, 0) && SkillPrice::Of(skill, 0).IsCovered();
}

namespace {

bool HasALesson(const Character& hero) {
  return std::ranges::any_of(hero.active, [&](auto& known) {
    auto* skill = known.second == 0 ? SheetList::Inst->dic_Active->TryGetValue(std::stoi(known.first)) : nullptr;
    return skill && IsALesson(hero, *skill);
  });
}

/// The first place of everybody costs nothing.
bool HasAFreeAbility(const Character& hero) {
  auto* next = SheetList::Inst->dic_AbilitySlotUnlock->TryGetValue(int(hero.abilityPassive.size()) + 1);
  return next && next->Unlock_Price_Count[0] == 0 && IsReached(*next);
}

bool TheTeamCanLearn() {
  const Character* leader = Account::Inst->characters->TryGetValue(CharacterDic::TouchAttackIdx);
  AccountSkill& skills = *Account::Inst->accountSkill;
  auto& points = Account::Inst->assets->Assets(PartyPassiveItem::UpdateCost);
  return leader && std::ranges::any_of(SheetList::Inst->dic_PartyPassive->Values(), [&](auto& row) {
           if (row.OpenGrade > leader->Grade() || row.PassiveData.empty()) return false;
           const PartyPassiveItem* known = skills.TryGetValuePartyPassive(row.ID);
           auto* next = row.GetCost(known ? std::max(known->level, 0) : 0);
           return next && next->SkillShardCount == 0 && points.CheckCost(next->DrinkCount);
         });
}

bool SomebodyHasNews(TabItemList page) {
  return Account::Inst && std::ranges::any_of(*Account::Inst->characters, [page](auto& owned) {
           return (owned.second->pos >= 0 || owned.first == CharacterDic::TouchAttackIdx) &&
                  HasNews(*owned.second, page);
         });
}

const QX_Game_TabItem::Badge lessons(Upgrade_Character, [] { return SomebodyHasNews(Upgrade_Character); });
const QX_Game_TabItem::Badge abilities(Upgrade_CharacterAbility,
                                       [] { return SomebodyHasNews(Upgrade_CharacterAbility); });
const QX_Game_TabItem::Badge weapons(Upgrade_Weapon,
                                     [] { return Account::Inst && SomebodyHasABetterWeapon(*Account::Inst); });
const QX_Game_TabItem::Badge together(Upgrade_PartyPassive, [] { return Account::Inst && TheTeamCanLearn(); });

}  // namespace

bool HasNews(const Character& hero, TabItemList page) {
  switch (page) {
    case Upgrade_Character:
      return HasALesson(hero);
    case Upgrade_CharacterAbility:
      return HasAFreeAbility(hero);
    case Upgrade_Weapon:
      return BetterWeaponFor(hero);
    default:
      return false;
  }
}

bool TheHeroesHaveNews() {
  return Account::Inst && (SomebodyHasABetterWeapon(*Account::Inst) || SomebodyHasNews(Upgrade_Character) ||
                           SomebodyHasNews(Upgrade_CharacterAbility) || TheTeamCanLearn());
}
