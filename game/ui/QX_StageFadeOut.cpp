#include "game/ui/QX_StageFadeOut.h"

#include "engine/widgets/Panel.h"
#include "game/battle/BattleRules.h"
#include "game/battle/MainBattle.h"
#include "game/core/CoroutineHelper.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_StageFadeOut);

namespace {

/// The strips of the next scene open below the black. Each change of scenes gives all open panels new depths.
void LieAboveAllStrips(Node& wipe) {
  constexpr int aboveAllStrips = 100'000;
  for (auto& panel : wipe.findAll<engine::Panel>()) panel->order = aboveAllStrips;
}

/// Where no wipe can be shown the switch behind it must not wait for ever.
struct Uncovered {
  int result;
  GameEventType start, end;
} uncovered;
RoutineHandle waiting;

Routine passWithoutCover() {
  co_await nextFrame();
  Uncovered now = uncovered;
  GameEventSubject::SendGameEvent(now.start, now.result);
  GameEventSubject::SendGameEvent(now.end, now.result);
}

}  // namespace

void QX_StageFadeOut::CoverScreen(int SendResult, GameEventType start, GameEventType End) {
  constexpr UI_PANEL wipe = UI_PANEL::QX_StageFadeOut;
  if (UICtrl::Inst) {
    if (auto* open = UICtrl::Inst->GetComponetPanel<QX_StageFadeOut>(wipe))
      return open->SetFadeInOutControl(SendResult, start, End, true);
    if (dynamic_cast<QX_StageFadeOut*>(UICtrl::Inst->ShowPanel(wipe, {SendResult, start, End}))) return;
  }
  uncovered = {SendResult, start, End};
  if (!waiting && CoroutineHelper::Inst) waiting = CoroutineHelper::Inst->start(passWithoutCover());
}

void QX_StageFadeOut::CoverBattle(int result) {
  if (UICtrl::Inst) UICtrl::Inst->ShowPanel(UI_PANEL::QX_StageFadeOut, {result});
}

void QX_StageFadeOut::InitChild(const PanelData& data) {
  LieAboveAllStrips(node());
  SetFadeInOutControl(data.Get<int>(0), data.Get(1, GameEventType::FadeInOut_BlckScreen),
                      data.Get(2, GameEventType::FadeInOut_HideScreen), data.Count() >= 3);
}
void QX_StageFadeOut::SetFadeInOutControl(int result, GameEventType start, GameEventType End, bool sceneChange) {
  SendResult = result, callStartEvent = start, callEndEvent = End, isSceneChange = sceneChange;
  tweenPosition->stop();
  Size();
  HideSprite->node().setPosition({Width(), 0, 0});
  status = Status::Ready;
}

float QX_StageFadeOut::Width() const { return TouchStopBox->width(); }

void QX_StageFadeOut::Size() { HideSprite->setSize(TouchStopBox->size()); }

void QX_StageFadeOut::Slide(float from, float to) {
  tweenPosition->from = {from, 0, 0};
  tweenPosition->to = {to, 0, 0};
  tweenPosition->playFromStart();
}

/// The black's left edge is its pivot: half a width to the left of the middle it covers the screen.
void QX_StageFadeOut::update() {
  LieAboveAllStrips(node());
  Size();
  switch (status) {
    case Status::Off:
      break;
    case Status::Ready:
      Slide(Width(), -Width() / 2);
      status = Status::Covering;
      break;
    case Status::Covering:
      if (!tweenPosition->running()) status = Status::Covered;
      break;
    case Status::Covered:
      HideSprite->node().setPosition({-Width() / 2, 0, 0});
      status = Status::Black;  // first: whoever hears of it may start the wipe anew
      ClearBattle();
      GameEventSubject::SendGameEvent(callStartEvent, SendResult);
      break;
    case Status::Black:
      HideSprite->node().setPosition({-Width() / 2, 0, 0});  // the screen may have turned
      if (IsNewOneReady()) status = Status::Leave;
      break;
    case Status::Leave:
      Slide(-Width() / 2, -2 * Width());
      status = Status::Uncovering;
      GameEventSubject::SendGameEvent(callEndEvent, SendResult);
      break;
    case Status::Uncovering:
      if (!tweenPosition->running()) status = Status::Over;
      break;
    case Status::Over:
      status = Status::Off;
      EndPanel();
      break;
  }
}

void QX_StageFadeOut::ClearBattle() {
  cleared = MainBattle::Inst.get();
  if (!MainBattle::isOnInst()) return;
  if (MainBattle::Inst->State == STAGE_STATE::DELAY_WAVE_END)
    MainBattle::Inst->RemoveAllNonTouchUnit();
  else
    MainBattle::Inst->RemoveAll();
}

bool QX_StageFadeOut::IsNewOneReady() const {
  if (isSceneChange)
    return MainBattle::isOnInst() || GameManager::Mode == SceneList::AppMain;  // the title has no battle
  bool isSameBattle = MainBattle::isOnInst() && MainBattle::Inst.get() == cleared.get();
  if (!isSameBattle) return true;
  bool keepsTouchHero = BattleRules::Now().touchHeroStays && MainBattle::Inst->State == STAGE_STATE::DELAY_WAVE_END;
  return MainBattle::Inst->UnitCount() == (keepsTouchHero ? 1 : 0);
}

/// Only a restart of the game takes it away: any other new scene is what it waits for.
void QX_StageFadeOut::SilentEndPanel(bool returnLogo) {
  if (returnLogo) BasePanel::SilentEndPanel(returnLogo);
}
