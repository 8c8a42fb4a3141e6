#include "game/ui/QX_StageFadeOut.h"

#include "game/battle/MainBattle.h"
#include "game/core/CoroutineHelper.h"
#include "game/core/GameEventSubject.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_StageFadeOut);

namespace {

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
  constexpr UI_PANEL wipe = UI_PANEL::QX_StageFadeOut;
  if (!UICtrl::Inst) return;
  if (auto* open = UICtrl::Inst->GetComponetPanel<QX_StageFadeOut>(wipe))
    return open->SetFadeInOutControl(result, GameEventType::FadeInOut_BlckScreen, GameEventType::FadeInOut_HideScreen, false);
  UICtrl::Inst->ShowPanel(wipe, {result});
}

void QX_StageFadeOut::InitChild(const PanelData& data) {
  SetFadeInOutControl(data.Get<int>(0), data.Get(1, GameEventType::FadeInOut_BlckScreen),
                      data.Get(2, GameEventType::FadeInOut_HideScreen), data.Count() >= 3);
}
void QX_StageFadeOut::SetFadeInOutControl(int result, GameEventType start, GameEventType End, bool sceneChange) {
  SendResult = result, callStartEvent = start, callEndEvent = End, isSceneChange = sceneChange;
  status = Status::Ready;
}
void QX_StageFadeOut::update() {}
void QX_StageFadeOut::SilentEndPanel(bool returnLogo) {
  if (returnLogo) BasePanel::SilentEndPanel(returnLogo);
}
