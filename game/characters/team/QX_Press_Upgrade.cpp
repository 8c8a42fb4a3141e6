/*
 * Repeats an action while a press that began on this button stays on it. The pointer callbacks
 * only set flags; update reads them each frame and runs the step once the gap has passed. Leaving
 * the button pauses, and lifting the finger or disabling the button ends the press.
 */
#include "game/characters/team/QX_Press_Upgrade.h"

#include "engine/templates/Templates.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_Press_Upgrade);

// Finds or adds the button on first use, so the looks can be set before created has run.
ConfirmBtnControl& QX_Press_Upgrade::Btn() {
  if (!ConfirmBtn) ConfirmBtn = node().get<ConfirmBtnControl>();
  if (!ConfirmBtn) ConfirmBtn = node().add<ConfirmBtnControl>();
  return *ConfirmBtn;
}

void QX_Press_Upgrade::created() {
  EventTrigger* touch = node().get<EventTrigger>();
  if (!touch) touch = &node().add<EventTrigger>();
  touch->onPress.add(this, [this] { isStartHere = isUnderFinger = true; });
  touch->onRelease.add(this, [this] { Release(); });
  touch->onDragOut.add(this, [this] { Pause(); });
  // A finger that was pressed elsewhere and slides onto this button starts nothing.
  touch->onDragOver.add(this, [this] { isUnderFinger = isStartHere; });
}

void QX_Press_Upgrade::SetEventDelegate(std::function<void()> step, std::function<void()> released) {
  action = std::move(step);
  ReleaseAction = std::move(released);
}

void QX_Press_Upgrade::SetEnable(bool OnOff) {
  isActiveUpgrade = OnOff;
  Btn().SetEnable(OnOff);
}

void QX_Press_Upgrade::SetAccessory(int value, std::string cost) {
  if (auto* row = Excel::SheetList::Inst->dic_AccessoryCost->TryGetValue(value))
    Btn().SetIconText(row->iconPath, row->icon, std::move(cost));
}

void QX_Press_Upgrade::Pause() {
  isUnderFinger = false;
  gapTime = OriginGapTime;
}

void QX_Press_Upgrade::Release() {
  Pause();
  // Clears the mark before the callback, so a release followed by disabling runs it only once.
  if (!std::exchange(isStartHere, false)) return;
  if (auto released = ReleaseAction) released();
}

void QX_Press_Upgrade::update() {
  if (!isUnderFinger) return;
  if (!isActiveUpgrade) return Pause();
  if (gapTime > 0) {
    float now = float(world().time().real);
    if (LastupdatTime >= 0 && now - LastupdatTime < gapTime) return;
    // The gap falls from 0.1 by 0.002 a step, so after about 50 steps it buys on each frame. It
    // shrinks before the step runs, because a step that calls Stop puts it back to 0.1.
    gapTime -= GapTimeControl;
    LastupdatTime = now;
  }
  // Runs a copy, so the step may set another action while it works.
  if (auto step = action) step();
}
