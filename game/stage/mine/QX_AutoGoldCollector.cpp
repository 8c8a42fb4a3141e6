/*
 * Drives a timer that fills up to a gift of diamonds. The time left lives in the account's advert
 * data; the component itself only remembers which number of seconds it has drawn last. update
 * compares the two and calls Refresh when they differ, while a tap pays at zero only, restarts the
 * timer and redraws at once.
 */
#include "game/stage/mine/QX_AutoGoldCollector.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/services/playtime/AdvertAttendent.h"
#include "game/stage/TurboMode.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_AutoGoldCollector);

namespace {

// Callers clamp this at zero or test it with `> 0`, so a time that is already past counts as full.
std::int64_t Remaining() { return Account::Inst->advert->NextDiamondGetTime.Left(); }
// Rounded to the nearest whole, so 2.9999 in the sheet gives 3 and not 2.
int Diamonds() { return int(std::nearbyint(Excel::SheetList::Inst->dic_CONST->GemMineCount)); }

}  // namespace

std::vector<GameEventType> QX_AutoGoldCollector::EventList() {
  using enum GameEventType;
  return {ASSETPANEL_UI_EVENT, ASSETPANEL_STAGE, ASSETPANEL_SHORTCUT_POSITION_CONTROL, ASSETPANEL_TURBOMODE_ONOFF};
}

void QX_AutoGoldCollector::ShowIfOwned() {
  node().setActive(Account::isSetInst() && Account::Inst->turboMode->UnLimited);
}

void QX_AutoGoldCollector::ChildUpdateAllInfo() {
  if (!Account::isSetInst()) return;
  ShowIfOwned();
  Refresh();
  ItemCount->setText(FormatText("x{0}", Diamonds()));
  RewardSpriteShadow->setAtlas(RewardSprite->atlas());
  RewardSpriteShadow->setPicture(RewardSprite->picture());
}

void QX_AutoGoldCollector::update() {
  // Clamped as shownSeconds is: in a full mine both are 0 and nothing is redrawn. The first value,
  // -1, matches no time, so the first call draws.
  if (Account::isSetInst() && std::max(Remaining(), std::int64_t(0)) != shownSeconds) Refresh();
}

void QX_AutoGoldCollector::Refresh() {
  if (!Account::isSetInst()) return;
  std::int64_t remaining = shownSeconds = std::max(Remaining(), std::int64_t(0));
  bool isFull = remaining <= 0;
  // With 900 of 3600 seconds left this is 0.25, and the gauge is drawn at 0.75. The min keeps the
  // scale from going below zero when more is left than the sheet's maximum.
  float left = isFull ? 0 : std::min(float(remaining) / Excel::SheetList::Inst->dic_CONST->GemMineMaxTime, 1.f);
  GuageSprite->setScale({1 - left, 1, 1});
  QuestName->setText(LocalizationUI::GetUiText(isFull ? "AutoGoldPickUpText_002" : "AutoGoldPickUpText_001"));
  QuestProgress->setText(isFull ? LocalizationUI::GetUiText("UI_ETC_381")
                                : TimeControl::ConvertSecToTimeTypeString(double(remaining), 17));
  if (isFull)
    Bg_C->setGradient(CompleteColor_Top, CompleteColor_Bottom);
  else
    Bg_C->setGradient(NotmalColor_Top, NotmalColor_Bottom);
  PlayQuestType->setFlag("Complete", isFull);
}

/// Two quick taps give them once: the first one starts the next filling.
void QX_AutoGoldCollector::OnClickReceiveBtn() {
  if (!Account::isSetInst() || Remaining() > 0) return;
  Account::Inst->advert->ResetNextDiamondGetTime();
  QX_RewardGetPanel::ViewRewardPopup({{int(REWARD_TYPE::DIAMOND), 0, Diamonds()}}, "", "");
  Refresh();
}
