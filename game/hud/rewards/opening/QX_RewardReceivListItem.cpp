/*
 * Fills the small card of lists and, in a second step, fits it to a clipped list. SetReward puts
 * the card back to its base look, lets the base view fill it and then adds what the kind needs;
 * ShowGrade does the part that weapons and skills share. The two flags remember the kind for
 * SetClipping, which therefore has to be called after each fill.
 */
#include "game/hud/rewards/opening/QX_RewardReceivListItem.h"

#include "game/account/Account.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/MyExtensions.h"
#include "game/hud/rewards/opening/QX_RewardReceivItem.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/WeaponGrade.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/ParticleLifeCycle.h"

REGISTER_COMPONENT(QX_RewardReceivListItem);

bool QX_RewardReceivListItem::SetReward(REWARD_TYPE itemtype, int rewardValue, const BigIntegerExtend& bigInt,
                                        bool Snap, bool hideText, bool useOriginalicon, float iconScale,
                                        const std::string& adder) {
  isPartyPassive = itemtype == REWARD_TYPE::PartyPassive_Piece;
  // Holds until ShowGrade says otherwise, so an early return also leaves it true.
  isNotRarityType = true;
  // SetClipping would not do here: it also changes the backgrounds, by flags that belong to a card
  // not yet filled.
  ClipEffects(false);
  if (fxCard4) fxCard4->setActive(false);
  if (fxCard5) fxCard5->setActive(false);
  FirstGetObj->setActive(false);
  Unlimited->setActive(false);
  WeaponSprite->node().setActive(false);
  partyPassiveIcon->node().setActive(false);
  BGPartyPassive->node().setActive(false);
  if (GradeGrid) GradeGrid->node().setActive(false);
  // ShowGrade starts from the colours that stand on the sprites, so the base colours must be back
  // before it.
  BG->setColor(BaseColorBG);
  BG_Blur->setColor(BaseColorBGBlur);
  OutLine->setColor(BaseColorOutLine);
  BG->node().setActive(true);
  OutLine->node().setActive(true);
  BigIntegerExtend total = adder.empty() ? bigInt : bigInt + BigIntegerExtend(adder);
  if (!QX_RewardItemView::SetReward(itemtype, rewardValue, total, Snap, hideText, useOriginalicon, iconScale, {}))
    return false;

  if (auto* weapon = WeaponOf(itemtype, rewardValue)) {
    // The base has drawn the weapon on iconSprite, which ShowGrade hides, so it is drawn again on
    // the sprite that stays visible.
    GetItemIcon(itemtype, rewardValue, *WeaponSprite);
    ShowGrade(weapon->Grade);
    if (GradeGrid) QX_RewardReceivItem::ShowStars(*GradeGrid, weapon->Star());
    WeaponItem* owned = Account::Inst ? Account::Inst->weaponInven->TryGetValue(weapon->ID) : nullptr;
    // The mark is used up by showing it: filling a card with the same weapon again finds IsAdded
    // true and shows none. Weapons that are not in the inventory get no mark.
    if (owned && !owned->IsAdded()) {
      FirstGetObj->setActive(true);
      owned->SetAdded();
    }
  } else if (auto* skill = SkillCardOf(itemtype, rewardValue)) {
    MyExtensions::SetNewImg(*WeaponSprite, "Atlas/skill", skill->SkillIcon);
    ShowGrade(skill->Grade);
    if (GradeGrid) QX_RewardReceivItem::ShowStars(*GradeGrid, 0);
  } else if (itemtype == REWARD_TYPE::SHOP_BUFF || itemtype == REWARD_TYPE::TurboMode_Update) {
    // Takes the place of the text that the base wrote for an amount of zero or less.
    if (total <= 0) {
      CountLabel->setText("");
      Unlimited->setActive(true);
    }
  } else if (isPartyPassive) {
    // The background is only given its picture here; it stays hidden until SetClipping.
    if (!partyBg.empty()) BGPartyPassive->setPicture(partyBg);
    iconSprite->node().setActive(false);
    partyPassiveIcon->node().setActive(true);
    // A shard without a row of its own gets the picture of its kind, chosen by the total with the
    // adder in it.
    if (!GetItemIcon(itemtype, rewardValue, *partyPassiveIcon))
      SetIconSprite(total, (*Excel::SheetList::Inst->dic_rewards)[int(itemtype)], useOriginalicon, *partyPassiveIcon);
  }
  return true;
}

/// With the picture in the place that weapons and skills have for it.
void QX_RewardReceivListItem::ShowGrade(int grade) {
  isNotRarityType = false;
  iconSprite->node().setActive(false);
  WeaponSprite->node().setActive(true);
  WeaponSprite->node().setScale({1, 1, 1});
  // The effects work as a pair, and a card that lacks one shows neither. Grade 4 lights the first,
  // grade 5 the second, and any other grade turns both off.
  if (fxCard4 && fxCard5) {
    fxCard4->setActive(grade == 4);
    fxCard5->setActive(grade == 5);
  }
  auto paint = [&](Sprite& sprite, std::string_view part) {
    // Where the grade has no colour for a part, the sprite keeps the base colour that SetReward
    // gave it.
    Color color = sprite.color();
    if (TakeGradeColor(grade, part, color)) sprite.setColor(color);
  };
  paint(*BG, "BgColor");
  paint(*BG_Blur, "TextColor");
  paint(*OutLine, "OutLine");
}

void QX_RewardReceivListItem::ClipEffects(bool isClip) {
  if (card4Cliper) card4Cliper->SetClipping(isClip);
  if (card5Cliper) card5Cliper->SetClipping(isClip);
}

void QX_RewardReceivListItem::SetClipping(bool isClip) {
  ClipEffects(isClip);
  // Cards without a grade lose their background and outline in such a list. The next SetReward
  // switches them on again.
  if (isNotRarityType) {
    BG->node().setActive(false);
    OutLine->node().setActive(false);
  }
  if (isPartyPassive) BGPartyPassive->node().setActive(true);
}
