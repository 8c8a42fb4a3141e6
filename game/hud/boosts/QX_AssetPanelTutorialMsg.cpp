/*
 * Chooses between the turbo button and a speech bubble that comes and goes by the game clock.
 * ChildUpdateAllInfo makes the choice and, for the bubble, registers two further events: touches
 * put the bubble off, and a stage event may bring the button for good. update then flips the
 * bubble whenever bubbleFloatTime is reached. The two events of EventList hide the button during a
 * dark skill and bring it back.
 */
#include "game/hud/boosts/QX_AssetPanelTutorialMsg.h"

#include "game/battle/BattleRules.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/hud/boosts/RandomDialogue.h"
#include "game/stage/QX_AssetPaneTurboMode.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_AssetPanelTutorialMsg);

using enum GameEventType;

static constexpr int hints = 5;  // TurboDialogue001 and on

std::vector<GameEventType> QX_AssetPanelTutorialMsg::EventList() {
  return {PC_UNIT_USE_SKILL_DARK_APPEAR, PC_UNIT_END_SKILL_DARK_DISAPPEAR};
}

/// Registered twice, it would hear twice.
void QX_AssetPanelTutorialMsg::Listen(GameEventType kind, bool on) {
  GameEventSubject::EventCaller handler(this, &QX_AssetPanelTutorialMsg::HandleGameEvent);
  GameEventSubject::UnregisterHandler(kind, handler);
  if (on) GameEventSubject::RegisterHandler(kind, handler);
}

void QX_AssetPanelTutorialMsg::ChildUnregisterGameEvent() {
  Listen(ASSETPANEL_STAGE, false);
  Listen(PC_UNIT_TOUCH_ATTACK, false);
}

void QX_AssetPanelTutorialMsg::ChildUpdateAllInfo() {
  bool hasTurbo = BattleRules::Now().turboSpeed;
  standsIn = !hasTurbo || QX_AssetPaneTurboMode::IsLocked();
  // Must be false before SetTime below, which does nothing while a bubble shows.
  isViewBubble = false;
  TutorialMsg->setActive(false);
  if (!standsIn) return ShowTurbo();
  TurboMode->setActive(false);
  // Without turbo in the rules no stage can unlock the button, so there is nothing to wait for.
  if (hasTurbo) Listen(ASSETPANEL_STAGE, true);
  Listen(PC_UNIT_TOUCH_ATTACK, true);
  SetTime();
}

void QX_AssetPanelTutorialMsg::ShowTurbo() { TurboMode->setActive(QX_AssetPaneTurboMode::IsOpen()); }

void QX_AssetPanelTutorialMsg::HandleGameEvent(GameEvent& ge) {
  switch (ge.Type()) {
    case PC_UNIT_TOUCH_ATTACK:
      return SetTime();
    case ASSETPANEL_STAGE:
      if (standsIn && !QX_AssetPaneTurboMode::IsLocked()) {
        standsIn = false;
        TutorialMsg->setActive(false);
        ShowTurbo();
        ChildUnregisterGameEvent();
      }
      return;
    case PC_UNIT_USE_SKILL_DARK_APPEAR:
      if (!standsIn) TurboMode->setActive(false);
      return;
    default:
      if (!standsIn) ShowTurbo();
  }
}

void QX_AssetPanelTutorialMsg::SetTime() {
  // A touch restarts the wait for the next bubble but does not prolong one that shows.
  if (!isViewBubble) bubbleFloatTime = RandomDialogue::Next();
}

void QX_AssetPanelTutorialMsg::update() {
  if (!standsIn || TimeControl::Secs() < bubbleFloatTime) return;
  isViewBubble = !isViewBubble;
  TutorialMsg->setActive(isViewBubble);
  if (!isViewBubble) return SetTime();
  bubbleFloatTime = RandomDialogue::End();
  // The upper bound is excluded, so 1 to 5 come up; 3 gives the key TurboDialogue003.
  int hint = world().random().looks.range(1, hints + 1);
  TutorialLabel->setText(LocalizationUI::GetUiText(fmt::format("TurboDialogue{:03}", hint)));
}
