/*
 * Lays out an icon for each boost group that the player owns and the mode admits, then the turbo,
 * and times the speech bubble. ChildUpdateAllInfo() rebuilds the row, reusing icons by position
 * and hiding the spare ones. The bubble has one clock, bubbleFloatTime: CheckBubble() sets it on
 * the main stage while no boost runs, and update() shows or hides the bubble when that time is
 * reached.
 */
#include "game/shop/buffs/QX_AssetBuffList.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/boosts/RandomDialogue.h"
#include "game/shop/AccountShopMap.h"
#include "game/stage/QX_AssetPaneTurboMode.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_AssetBuffList);

using enum GameEventType;

/// The first step at which a mode knows it. Others stay away there.
static Boosts StepOf(ShopBuff::Status kind) {
  switch (kind) {
    case ShopBuff::AUTO_SKILL:
      return Boosts::skills;
    case ShopBuff::MONSTER_SPAWNSPEED_INCREASE:
      return Boosts::waves;
    case ShopBuff::REVIVE_COOLTIME:
    case ShopBuff::AUTO_TOUCH:
    case ShopBuff::MONSTER_MOVESPEED_INCREASE:
    case ShopBuff::SKILL_COOLTIME:
    case ShopBuff::TURBOMODE:
    case ShopBuff::AUTO_TOUCH_INCREASE_GUAGE:
      return Boosts::party;
    case ShopBuff::AUTO_LEVEL_UP:
    case ShopBuff::GOLD_GET_INCREASE:
    case ShopBuff::SOUL_GET_INCREASE:
    case ShopBuff::GOLD_GET_FIVE_TIMES_INCREASE:
    case ShopBuff::SOUL_GET_FIVE_TIMES_INCREASE:
      return Boosts::income;
    default:
      return Boosts::speed;
  }
}

std::vector<GameEventType> QX_AssetBuffList::EventList() {
  return {ASSETPANEL_UPDATE_SHOPBUFF, ASSETPANEL_TURBOMODE_ONOFF, PC_UNIT_TOUCH_ATTACK};
}

void QX_AssetBuffList::HandleGameEvent(GameEvent& ge) {
  if (ge == PC_UNIT_TOUCH_ATTACK && !bubbleTextObj->activeSelf()) {
    // A touch while the bubble is away starts the wait over: CheckBubble() draws a new time only
    // when the old one is 0.
    HideBubble();
    CheckBubble();
  } else {
    ChildUpdateAllInfo();
  }
}

QX_AssetBuff& QX_AssetBuffList::NextIcon(std::size_t number) {
  // The number may be at most one past the last icon, which holds because the caller counts up
  // from 0. Copies stay in the list and are used again.
  if (number == buffIconList.size()) {
    Node* made = world().part<Templates>().copy(BuffIcon->node(), &BuffListGrid->node());
    made->rename(fmt::format("{:02}_BuffIcon", number));
    buffIconList.emplace_back(made->get<QX_AssetBuff>());
  }
  buffIconList[number]->node().setActive(true);
  return *buffIconList[number];
}

void QX_AssetBuffList::ChildUpdateAllInfo() {
  if (!Account::Inst) return;
  CheckBubble();
  BuffIcon->node().setActive(false);
  std::size_t used = 0;
  const BattleRules& rules = BattleRules::Now();
  for (auto& [kind, group] : Account::Inst->shops->buffGroup)
    if (group.Count() > 0 && StepOf(kind) <= rules.boosts) NextIcon(used++).SetBuff(kind);
  bool buys = rules.IsMainStage() && QX_AssetPaneTurboMode::IsOpen();
  if (buys) NextIcon(used++).SetTurboMode();
  MoreBoosts->setActive(buys);
  // Set at each refresh, since NextIcon() may have added a copy behind it. With six children its
  // index is 5, the last.
  MoreBoosts->setIndex(BuffListGrid->node().children().size() - 1);
  Bg_Grid->setActive(used > 0);
  for (std::size_t i = used; i < buffIconList.size(); i++) buffIconList[i]->node().setActive(false);
  BuffListGrid->arrange();
}

// --- the bubble ------------------------------------------------------------------------------------------------------

bool QX_AssetBuffList::IsBuffOn() {
  // The turbo does not count here, and a group counts even where the mode shows no icon for it.
  return Account::Inst && std::ranges::any_of(Account::Inst->shops->buffGroup, [](auto& group) {
           return group.second.Count() > 0 && group.second.BuffOnOff();
         });
}

void QX_AssetBuffList::HideBubble() {
  bubbleFloatTime = 0;
  bubbleTextObj->setActive(false);
}

void QX_AssetBuffList::CheckBubble() {
  if (IsBuffOn() || !BattleRules::Now().IsMainStage())
    HideBubble();
  else if (!bubbleFloatTime)
    bubbleFloatTime = RandomDialogue::Next();
}

void QX_AssetBuffList::update() {
  std::int64_t now = TimeControl::Secs();
  if (!bubbleFloatTime || std::exchange(lookedAt, now) == now) return;
  if (IsBuffOn()) return HideBubble();
  if (now < bubbleFloatTime) return;
  // The time has come: a visible bubble goes, and the clock rests at 0 until the next
  // CheckBubble(); a hidden one speaks and gets its end.
  if (bubbleTextObj->activeSelf()) return HideBubble();
  SaySomething();
  bubbleFloatTime = RandomDialogue::End();
}

void QX_AssetBuffList::SaySomething() {
  std::string keys = Excel::SheetList::Inst->dic_CONST_STRING->RandomDialogueTextKeyGroup;
  std::erase(keys, ' ');
  std::vector<std::string> lines;
  // Splits at commas: "a,b" gives a from 0 to 1 and b from 2 to 3, then 4 ends the loop. The <=
  // lets an empty text give one empty key, so there is always a line to choose.
  for (std::size_t from = 0, to; from <= keys.size(); from = to + 1) {
    to = std::min(keys.find(',', from), keys.size());
    lines.push_back(keys.substr(from, to - from));
  }
  int line = world().random().looks.range(0, int(lines.size()));
  bubbleTextLb->setText(LocalizationUI::GetUiText(lines[std::size_t(line)]));
  bubbleTextObj->setActive(true);
}
