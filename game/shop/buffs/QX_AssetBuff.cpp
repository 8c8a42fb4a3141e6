/*
 * Drives one icon that stands either for a group of boosts or for the turbo, whichever of
 * SetBuff() and SetTurboMode() came last. Both end in CurrentItemSet(), which reads the account
 * and picks the lit look of On() or the dim one of DisableOff(). While runs is set, update()
 * counts the time down and calls CurrentItemSet() again once the boost has ended. The setters and
 * the tap need Account::Inst; only update() checks for it.
 */
#include "game/shop/buffs/QX_AssetBuff.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/stage/TurboMode.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_ToolTip.h"

REGISTER_COMPONENT(QX_AssetBuff);

static constexpr Color off{150 / 255.f, 146 / 255.f, 160 / 255.f, 1};  // asleep, not broken

ShopList* QX_AssetBuff::Group() const {
  auto& groups = Account::Inst->shops->buffGroup;
  auto found = groups.find(Key);
  return found == groups.end() ? nullptr : &found->second;
}

void QX_AssetBuff::SetBuff(ShopBuff::Status kind) {
  isTurboModeObj = false;
  Key = kind;
  if (ShopList* group = Group()) group->SortList();
  CurrentItemSet(false);
}

/// The chosen one, or which it would be.
void QX_AssetBuff::ShowWhich(const Excel::ShopBuff* row) {
  buffIcon->node().setActive(row);
  if (row) MyExtensions::SetNewImg(*buffIcon, row->BuffIconAtlas, row->BuffIcon);
  LBScale->setText(row ? std::string(row->BuffIconText) : "");
}

void QX_AssetBuff::SetTurboMode() {
  isTurboModeObj = true;
  buffIcon->node().setActive(true);
  MyExtensions::SetNewImg(*buffIcon, "Icon_Turbo2");
  LBScale->setText("");
  CurrentItemSet(false);
}

/// `notAutoChange`: the player has asked for the next one.
void QX_AssetBuff::CurrentItemSet(bool notAutoChange) {
  // No time left can be -1, so the next update() writes its text even at 0.
  shownTime = -1;
  if (isTurboModeObj) {
    node().setActive(true);
    TurboMode& turbo = *Account::Inst->turboMode;
    return turbo.isTurbo ? On(turbo.IsUnlimited()) : DisableOff();
  }
  ShopList* group = Group();
  node().setActive(group);
  if (!group) return;
  // LastBuff() is an index, below 0 for none. In a group of three, 0 to 2 stay as they are and 3
  // goes to OffSetBuffType(). A refresh leaves a negative one alone; reSetBuffType() is called for
  // it only after a tap.
  if (group->LastBuff() >= group->Count())
    group->OffSetBuffType();
  else if (group->LastBuff() < 0 && notAutoChange)
    group->reSetBuffType();
  ShowWhich(group->TryGetValue());
  if (group->LastBuff() < 0) return DisableOff();
  On(group->Current().UnLimited);
}

void QX_AssetBuff::On(bool forEver) {
  // An unlimited boost has no time to count. The turbo is watched all the same, because it may be
  // switched off while unlimited.
  runs = !forEver || isTurboModeObj;
  LB_Time->setText("");
  Unlimited->setActive(forEver);
  LB_Time->setColor(Color::white());
  buffIcon->setColor(Color::white());
}

void QX_AssetBuff::DisableOff() {
  runs = false;
  Unlimited->setActive(false);
  LB_Time->setColor(off);
  buffIcon->setColor(off);
  LB_Time->setText(LocalizationUI::GetUiText("BUFF_01"));
}

void QX_AssetBuff::update() {
  if (!runs || !Account::Inst) return;
  TurboMode& turbo = *Account::Inst->turboMode;
  ShopList* group = isTurboModeObj ? nullptr : Group();
  if (isTurboModeObj ? turbo.isTurbo : group && group->BuffOnOff()) {
    if (isTurboModeObj && turbo.IsUnlimited()) return;
    // It ends with the next look at the battle, which a speech may hold.
    std::int64_t left = std::max<std::int64_t>((group ? group->Current().TTL : turbo.TTL).Left(), 0);
    if (std::exchange(shownTime, left) != left)
      LB_Time->setText(TimeControl::ConvertSecToTimeTypeString(double(left), 0));
  } else {
    // Ended or switched off since the last look. This sets runs anew, so an icon that went dim is
    // not asked again.
    CurrentItemSet(false);
  }
}

/// Their icons are too much alike to tell what has just gone off.
void QX_AssetBuff::TellWhich(ShopList& group) {
  const Excel::ShopBuff* row = group.TryGetValue();
  if (!row) return;
  std::string text = row->BuffName;
  if (group.LastBuff() < 0) text += "\n" + LocalizationUI::GetUiText("BUFF_01");
  QX_ToolTip::SetUpdateToolTIpData(std::move(text), node().worldPosition(), true);
}

void QX_AssetBuff::OnClick_BuffTypeChange() {
  using enum GameEventType;
  if (isTurboModeObj) {
    GameEventSubject::SendGameEvent(ASSETPANEL_TURBOMODE_ONOFF_CHANGE);
    return;
  }
  ShopList* group = Group();
  if (!group) return;
  group->AddSetBuffType();
  // Has to stand between the step and the tooltip: it settles an index past the end, and
  // TellWhich() reads the result.
  CurrentItemSet(true);
  TellWhich(*group);
  if (Key == ShopBuff::GOLD_GET_FIVE_TIMES_INCREASE || Key == ShopBuff::SOUL_GET_FIVE_TIMES_INCREASE)
    Account::Inst->ModifyStats();
  GameEventSubject::SendGameEvent(ASSETPANEL_SET_SHOPBUFF, int(group->isType()));
}
