/*
 * Paints the turbo button and switches the turbo when it is tapped. Each frame update() takes the
 * Status from the account's TurboMode and hands it to TurboInterfaceOff, which repaints only when
 * it differs from OldStatus; then update() renews the countdowns once a second. Events come in by
 * the same two ways: one counts as a tap, the other only repaints.
 */
#include "game/stage/QX_AssetPaneTurboMode.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/TabItemList.h"
#include "game/ui/menu/btnOpenPopup.h"

REGISTER_COMPONENT(QX_AssetPaneTurboMode);

using enum GameEventType;

namespace {

// The arrow is hidden for the first ten seconds of a cycle and shown for the last five; past 15
// the count begins again at 0.
constexpr float arrowFrom = 10, arrowTo = 15;  // seconds of its cycle
constexpr Color lit = Color::white(), dim{0.45f, 0.45f, 0.5f, 1};

bool RestsAfterSwitch(TurboMode::Status state) {
  return state == TurboMode::Status::TurboMode_OnCooltime || state == TurboMode::Status::TurboMode_OffCoolTime ||
         state == TurboMode::Status::TurboMode_OnUnLimited_CoolTime ||
         state == TurboMode::Status::TurboMode_OffUnLimited_CoolItme;
}
bool IsOn(TurboMode::Status state) {
  return state == TurboMode::Status::TurboMode_On || state == TurboMode::Status::TurboMode_OnCooltime ||
         state == TurboMode::Status::TurboMode_OnUnLimited ||
         state == TurboMode::Status::TurboMode_OnUnLimited_CoolTime;
}
// Relies on the order of the enum: 2 to 5 are the states with an end, 6 to 9 those without. A new
// value put between them would change the answer.
bool HasTime(TurboMode::Status state) {
  return state >= TurboMode::Status::TurboMode_On && state <= TurboMode::Status::TurboMode_OffCoolTime;
}

}  // namespace

bool QX_AssetPaneTurboMode::IsLocked() {
  const Excel::Tutorial* step = nullptr;
  return btnOpenPopupTutorial::FindTutorialNotifi("QX_BuffPanel", step, true) == btnOpenPopupTutorial::Locked;
}

bool QX_AssetPaneTurboMode::IsOpen() { return Account::Inst && !IsLocked(); }

std::vector<GameEventType> QX_AssetPaneTurboMode::EventList() {
  return {ASSETPANEL_TURBOMODE_ONOFF, ASSETPANEL_TURBOMODE_ONOFF_CHANGE};
}

void QX_AssetPaneTurboMode::HandleGameEvent(GameEvent& ge) {
  if (ge == ASSETPANEL_TURBOMODE_ONOFF_CHANGE)
    Onclick_TouchTurbo();
  else
    ChildUpdateAllInfo();
}

void QX_AssetPaneTurboMode::ChildUpdateAllInfo() {
  if (Account::Inst) TurboInterfaceOff(Account::Inst->turboMode->Current());
}

void QX_AssetPaneTurboMode::Onclick_TouchTurbo() {
  if (!Account::Inst) return;
  TurboMode& turbo = *Account::Inst->turboMode;
  TurboMode::Status state = turbo.Current();
  // ChangeTurboMode does not check the wait itself, so it is kept here: a tap during it only shows
  // a tooltip.
  if (RestsAfterSwitch(state)) {
    QX_ToolTip::SetUpdateToolTIpData(LocalizationUI::GetUiText("UI_ETC_382"), Icon->node().worldPosition(), true);
  } else if (state == TurboMode::Status::NotBuy) {
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_BuffPanel, {TabItemList::BUFFSHOP_TURBOMODE});
  } else {
    turbo.ChangeTurboMode(!turbo.isTurbo);
    TurboInterfaceOff(turbo.Current());
    GameEventSubject::SendGameEvent(ASSETPANEL_UPDATE_SHOPBUFF);
  }
}

/// Only now and then, so that it does not become a part of the picture.
void QX_AssetPaneTurboMode::ShowArrow() {
  // The count stays at 0 while the arrow is not wanted, so the first arrow comes ten seconds after
  // the turbo could be switched on.
  arrowIcon_TimeCnt = arrowIcon_Show ? arrowIcon_TimeCnt + TimeControl::CurrentDeltaTime : 0;
  if (arrowIcon_TimeCnt > arrowTo) arrowIcon_TimeCnt = 0;
  TurboArrow->setActive(arrowIcon_TimeCnt > arrowFrom);
  TurboArrowLabel->setActive(arrowIcon_TimeCnt > arrowFrom);
}

void QX_AssetPaneTurboMode::TurboInterfaceOff(TurboMode::Status state) {
  // Stands before the early return because its count must go on in frames where the Status stays
  // the same.
  ShowArrow();
  if (std::exchange(OldStatus, state) == state || state == TurboMode::Status::NONE) return;
  bool rests = RestsAfterSwitch(state), on = IsOn(state);
  // During the wait update() fills the gauge and its label; here they are only emptied once it is
  // over.
  if (!rests) {
    GuageSprite->setAmount(0);
    LB_CoolTime->setText("");
  }
  auto_ring->setActive(on);
  Icon->setColor(on ? lit : dim);
  LB_auto->node().setActive(HasTime(state));
  arrowIcon_Show = !on && !rests;
  // Makes update() write the texts for the new state at once instead of at the next second.
  shownSecond = 0;
}

void QX_AssetPaneTurboMode::update() {
  if (!Account::isSetInst()) return;
  TurboMode& turbo = *Account::Inst->turboMode;
  TurboMode::Status state = turbo.Current();
  TurboInterfaceOff(state);
  std::int64_t now = TimeControl::Secs();
  if (std::exchange(shownSecond, now) == now) return;
  if (HasTime(state))
    LB_auto->setText(TimeControl::ConvertSecToTimeTypeString(std::max(double(turbo.TTL - now), 0.0), 13));
  if (!RestsAfterSwitch(state)) return;
  // With a wait of 10 seconds and 4 left the gauge stands at 0.4. A row without a wait, or no row,
  // gives 0 and avoids a division by zero.
  double rest = double(turbo.turboSetTime - now);
  int whole = turbo.TurboBuffInfo ? turbo.TurboBuffInfo->OnOffSwitchCooltime : 0;
  GuageSprite->setAmount(whole > 0 ? float(rest / whole) : 0);
  LB_CoolTime->setText(TimeControl::ConvertSecToTimeTypeString(rest, 1));
}
