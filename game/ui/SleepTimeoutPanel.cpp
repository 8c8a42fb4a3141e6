/*
 * Covers an idle game with a standby screen and takes it away again. Once a frame
 * SleepTimeOutControl decides whether the screen is due; isOnSleepTimeOut builds it and silences
 * the game, and ResetTimeOutPanelData undoes that. The static flag isSleepTimeOutOnOff ties them
 * together: it is set only when the screen was really made, and whoever clears it first does the
 * cleaning up. The component itself shows time and battery and watches the slider that leads back.
 */
#include "game/ui/SleepTimeoutPanel.h"

#include <algorithm>
#include <limits>

#include "engine/device/Device.h"
#include "engine/draw/Drawables.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/pointer/Pointer.h"
#include "game/account/notices/MaintenanceNotifi.h"
#include "game/account/notices/QX_ReachabilityNetwork.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/services/chat/ChattingControl.h"
#include "game/services/options/GameOption.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(SleepTimeoutPanel);

// Puts the static state back to its beginning. It is a friend of the panel because two of the
// fields are private.
struct SleepTimeoutReset {
  static void Run() {
    SleepTimeoutPanel::isSleepTimeOutOnOff = SleepTimeoutPanel::rightnowSleepActive = false;
    SleepTimeoutPanel::LastTouchTimeControl = 0;
    SleepTimeoutPanel::SleepTimeoutPanelObject.reset();
  }
};
FORGET(SleepTimeoutReset::Run);

// --- when it comes ---------------------------------------------------------------------------------------------------

void SleepTimeoutPanel::ReSetLastTouchTime() { LastTouchTimeControl = TimeControl::Secs(); }

// The order matters: network trouble takes an open screen away and maintenance leads to the logo,
// even while the screen shows. After that an open screen ends the check, and a waiting request
// comes before the idle time.
void SleepTimeoutPanel::SleepTimeOutControl() {
  if (QX_ReachabilityNetwork::isEnableNetWorkControl) return ResetTimeOutPanelData();
  if (MaintenanceNotifi::isMainTenanceTime()) return GameManager::Inst->RestartLogoScene();
  if (isSleepTimeOutOnOff) return;
  // The request is used up here, even if the screen then cannot be made.
  if (std::exchange(rightnowSleepActive, false)) return isOnSleepTimeOut();
  const engine::Input& hands = Game::World().input();
  if (!hands.pressed && hands.events.empty()) {
    // With the last touch at 1000, nothing happens up to 1299. At 1300 the screen comes, or, if
    // the option is off or no touch was ever noted, the count starts anew below.
    if (TimeControl::Secs() - LastTouchTimeControl < CallScreenOutTime) return;
    if (LastTouchTimeControl > 0 && GameOption::SleepTimeOut()) return isOnSleepTimeOut();
  }
  ReSetLastTouchTime();
}

void SleepTimeoutPanel::isOnSleepTimeOut() {
  if (isSleepTimeOutOnOff || !UICtrl::Inst) return;
  // Nothing is hidden or silenced before the screen exists, so a failure here leaves the game as
  // it was.
  Node* made = Game::World().part<engine::Templates>().make("UI/StartMain/SleepTimeoutPanel", &UICtrl::Inst->node());
  if (!made) return;  // a game that shows is better than one that nobody finds again
  SleepTimeoutPanelObject = made;
  made->setTag(nameOf(ResourceState::LeaveSceneAfterRemove));
  isSleepTimeOutOnOff = true;
  Game::World().part<engine::Drawables>().showOnly(*made);
  GameEventSubject::SendGameEvent(GameEventType::SLEEP_TIME_OUT_CAMERA_CONTROL, false);
  if (GameManager::Inst) GameManager::Inst->StopBGM();
}

void SleepTimeoutPanel::ResetTimeOutPanelData() {
  // Clearing the flag first keeps this from running twice: destroying the node below leads to
  // destroyed(), which calls here again and returns at once.
  if (!std::exchange(isSleepTimeOutOnOff, false)) return;
  GameEventSubject::SendGameEvent(GameEventType::SLEEP_TIME_OUT_CAMERA_CONTROL, true);
  // Without this the 300 seconds would still count as over and an idle frame would bring the
  // screen straight back.
  ReSetLastTouchTime();
  if (GameManager::Inst) GameManager::Inst->StartBGM();
  if (auto screen = std::exchange(SleepTimeoutPanelObject, nullptr); screen && !screen->gone()) screen->destroy();
  ChattingControl::ReconnectChannel();
}

// --- the screen ------------------------------------------------------------------------------------------------------

void SleepTimeoutPanel::created() {
  auto text = [](const char* key) { return LocalizationUI::GetUiText(key); };
  InfoLabel->setText(text("StandbyScreenText_010"));
  StandbyScreenText_001 = text("StandbyScreenText_001");
  StandbyScreenText_002 = text("StandbyScreenText_002");
  cultureControl = text("StandbyScreenText_011");
  slider->onReleased.add(this, [this] { Released(); });
  // UICtrl::Inst is there because isOnSleepTimeOut has checked it and hangs the screen below its
  // node.
  UICtrl::Inst->AddBackButton(this);
}

void SleepTimeoutPanel::destroyed() {
  if (UICtrl::Inst) UICtrl::Inst->RemoveBackButton(this);
  // Does nothing when the player came back by the slider, as the flag is already cleared then.
  ResetTimeOutPanelData();  // a change of scenes took it
}

/// What lies beneath must not close. A phone in a pocket must not wake, either.
bool SleepTimeoutPanel::BackButtonControl() {
  if (world().device().kind() == "Desktop") ResetTimeOutPanelData();
  return true;
}

// No other back button can have a higher order.
int SleepTimeoutPanel::BackButtonOrder() { return std::numeric_limits<int>::max(); }

void SleepTimeoutPanel::update() {
  engine::Device& device = world().device();
  std::int64_t second = device.clockMilliseconds() / 1000;
  // The texts change once a second. The field starts at -1, so the first frame fills them, too.
  if (std::exchange(shownSecond, second) == second) return;
  if (QX_NoticePanel::IsGameOver()) InfoLabel->setText(LocalizationUI::GetUiText("StandbyScreenText_012"));
  DateTime now = OwnTime(second);
  Text_Days->setText(FormatDate(now, StandbyScreenText_001, cultureControl));
  TextTime->setText(FormatText(StandbyScreenText_002, now.Hour(), now.Minute(), now.Second()));
  // Keeps the bar within its frame whatever the device reports: 0.5 gives "50%" and a width of 20
  // out of 40.
  float battery = std::clamp(device.battery(), 0.f, 1.f);
  BatteryPercent->setText(FormatText("{0:F0}%", battery * 100));
  BatteryGuage->setWidth(battery * MaxBatteryWidth);
}

void SleepTimeoutPanel::Released() {
  // The last twentieth counts as the end, so the handle need not be pulled to the very last pixel.
  if (slider->value() > 0.95f) return ResetTimeOutPanelData();
  sliderReset.stop();
  sliderReset = start(SliderReset());
}

/// Back to its beginning within half a second, unless somebody takes it on the way.
Routine SleepTimeoutPanel::SliderReset() {
  float t = 0;
  while (t < 0.5f) {
    // The handle belongs to the finger again; going on would pull it away from there.
    if (world().part<engine::Pointer>().pressed() == &slider->node()) co_return;
    // The factors multiply up, so it speeds away from its place: in steps of 0.1 seconds 0.8
    // becomes 0.8, 0.72, 0.576. What is left after the loop is set to 0.
    slider->setValueSilently(slider->value() * (1 - t));
    co_await nextFrame();
    t += TimeControl::CurrentDeltaTime;
  }
  slider->setValueSilently(0);
}
