/*
 * Fills the large card: it hides the optional parts, lets the base view set picture, count and
 * name, and then changes what the kind of reward needs. Shards of party passives, skill cards,
 * weapons and endless boosts each have their own branch. The grade found there, or 0, colours the
 * three background sprites at the end, so these are painted anew on each successful fill.
 */
#include "game/hud/rewards/opening/QX_RewardReceivItem.h"

#include "game/account/Account.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/MyExtensions.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/WeaponGrade.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_RewardReceivItem);

void QX_RewardReceivItem::ShowStars(Grid& GradeGrid, int stars) {
  GradeGrid.node().setActive(true);
  // Counts down while it walks over the children: with 3 stars and 5 children, the first three see
  // 3, 2 and 1 and are shown, the others see 0 and -1 and are hidden. It cannot show more than
  // there are.
  for (auto& star : GradeGrid.node().children()) star->setActive(stars-- > 0);
  GradeGrid.reposition();
}

bool QX_RewardReceivItem::SetReward(REWARD_TYPE itemtype, int rewardValue, const BigIntegerExtend& bigInt, bool Snap,
                                    bool hideText, bool useOriginalicon, float iconScale, const std::string& adder) {
  // Done before the base call, which may return early, so that an unknown kind does not show parts
  // of the last card.
  partyIcon->node().setActive(false);
  newlabelObject->setActive(false);
  if (GradeGrid) GradeGrid->node().setActive(false);
  LB_UnitName->node().setActive(false);
  if (Unlimited) Unlimited->setActive(false);
  BigIntegerExtend total = adder.empty() ? bigInt : bigInt + BigIntegerExtend(adder);
  if (!QX_RewardItemView::SetReward(itemtype, rewardValue, total, Snap, hideText, useOriginalicon, iconScale, {}))
    return false;

  int grade = 0;
  if (itemtype == REWARD_TYPE::PartyPassive_Piece) {
    // The base call has just switched one of these two on, so they can be hidden only after it.
    iconSprite->node().setActive(false);
    if (CharacterSprite) CharacterSprite->node().setActive(false);
    partyIcon->node().setActive(true);
    if (!GetItemIcon(itemtype, rewardValue, *partyIcon))
      SetIconSprite(total, (*Excel::SheetList::Inst->dic_rewards)[int(itemtype)], useOriginalicon, *partyIcon);
  } else if (auto* skill = SkillCardOf(itemtype, rewardValue)) {
    grade = skill->Grade;
    ShowSkillCard(*skill);
  } else if (auto* weapon = WeaponOf(itemtype, rewardValue)) {
    grade = weapon->Grade;
    ShowWeapon(*weapon, total);
  } else if (itemtype == REWARD_TYPE::SHOP_BUFF && total <= 0 && Unlimited) {
    CountLabel->setText("");
    Unlimited->setActive(true);
  }

  auto paint = [&](Sprite& sprite, const Color& base, std::string_view part) {
    Color color = base;
    // The grade gives the hue, but the base colour keeps its say on transparency: Bg_Light stays
    // at 150/255. When no colour is found, the base colour is used whole.
    if (TakeGradeColor(grade, part, color)) color.a = base.a;
    sprite.setColor(color);
  };
  paint(*BG_Blur, BG_Blur_BaseColor, "BGBlur");
  paint(*Blur, Blur_BaseColor, "Blur");
  paint(*Bg_Light, Bg_LightBaseColor, "BgLight");
  return true;
}

void QX_RewardReceivItem::ShowSkillCard(const Excel::Active& skill) {
  LB_UnitName->node().setActive(true);
  LB_UnitName->setText(std::string(skill.Name));
  MyExtensions::SetNewImg(*LB_UnitIcon, "Atlas/skill", skill.SkillIcon);
  // With 0 the grid itself is on but all its stars are off.
  if (GradeGrid) ShowStars(*GradeGrid, 0);
}

/// New are those of which all copies have come just now.
void QX_RewardReceivItem::ShowWeapon(const Excel::Arms& weapon, const BigIntegerExtend& count) {
  auto& characters = *Excel::SheetList::Inst->dic_Character;
  // Without an owner the name stays hidden, as SetReward left it.
  if (auto* owner = characters.GetCharacter(characters.GetUnitType(weapon.Type))) {
    LB_UnitName->node().setActive(true);
    LB_UnitName->setText(std::string(owner->Name));
    MyExtensions::SetNewImg(*LB_UnitIcon, "Atlas/Portrait01/Face01", owner->CharacterIcon_m);
  }
  if (GradeGrid) ShowStars(*GradeGrid, weapon.Star());
  WeaponItem* owned = Account::Inst ? Account::Inst->weaponInven->TryGetValue(weapon.ID) : nullptr;
  // The count is compared with what the inventory holds now, so the reward must have been added to
  // it before: 3 won and 3 owned is new, 3 won and 5 owned is not.
  newlabelObject->setActive(!owned || count == owned->Count);
}
