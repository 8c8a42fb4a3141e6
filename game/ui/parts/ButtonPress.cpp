/*
 * Runs a button's actions on a press, while the pointer is over it, and then again at shrinking
 * intervals until release, drag end or disabling stops the routine.
 */
#include "game/ui/parts/ButtonPress.h"

#include "engine/templates/Templates.h"
#include "game/core/SoundEnum.h"
#include "game/ui/BasePanel.h"

REGISTER_COMPONENT(ButtonPress);

void ButtonPress::created() {
  if (!eventTrigger) eventTrigger = node().get<EventTrigger>();
  if (!eventTrigger) eventTrigger = node().add<EventTrigger>();
  eventTrigger->onPress.add(this, [this] { OnPressButton(); });
  for (auto* released : {&eventTrigger->onRelease, &eventTrigger->onDragEnd})
    released->add(this, [this] { OnReleaseButton(); });
  for (auto* over : {&eventTrigger->onHoverOver, &eventTrigger->onDragOver})
    over->add(this, [this] { isDragOver = true; });
  for (auto* out : {&eventTrigger->onHoverOut, &eventTrigger->onDragOut})
    out->add(this, [this] { isDragOver = false; });
}

void ButtonPress::OnPressButton() {
  // Stopping first keeps a second press from running two loops side by side.
  OnReleaseButton();
  start(PressRoutine());
}

void ButtonPress::OnReleaseButton() {
  waitFrame = firstWait;
  stopRoutines();
}

Routine ButtonPress::PressRoutine() {
  for (int frames = 0;; co_await nextFrame()) {
    // Off the button the countdown only pauses; coming back resumes it.
    if (!isDragOver) continue;
    if (frames >= 1) {
      frames--;
      continue;
    }
    // 30 gives 18, then 11, 7, 5, 3 and 2, where it stays; the gap between firings is one frame
    // longer.
    waitFrame = (3 * waitFrame + 4) / 5;  // to three fifths, rounded up
    if (!FindParentBasePanel) FindParentBasePanel = node().findUp<BasePanel>();
    if (FindParentBasePanel) FindParentBasePanel->PlayEffectSound(SoundEnum::UI_REPEAT);
    // A copy, so that an action may add further ones.
    for (auto& event : std::vector(events)) event();
    if (!FindParentBasePanel) co_return;
    frames = waitFrame;
  }
}
