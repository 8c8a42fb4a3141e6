/*
 * Shows a greeting while battle time is stopped, and follows the states of its animator. InitChild
 * leaves the button off until "idle" is entered. EndPanel lets time go on at once, but closes the
 * panel only when "Hide" is entered; ChildClearObj releases the battle too.
 */
#include "game/ui/screens/QX_SpeechPanel.h"

#include "game/battle/MainBattle.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_SpeechPanel);

FORGET([] { QX_SpeechPanel::SpeechPanelView = false; });

void QX_SpeechPanel::When(std::string_view state, std::function<void()> then) {
  // Marks of other states lose their handler, so waiting for "Hide" also drops the one for "idle",
  // and the button stays off while the panel leaves.
  for (auto& mark : ani->marks())
    mark.entered =
        mark.name == state ? [then](const std::string&) { then(); } : std::function<void(const std::string&)>();
}

void QX_SpeechPanel::InitChild(const PanelData& data) {
  if (MainBattle::isOnInst()) MainBattle::Inst->StopTimeScale(*this);
  standby.Open();
  button->setEnabled(false);
  SpeechPanelView = true;
  LB_Comment->setText(data.Get<std::string>(0));
  LB_Title->setText(data.Get<std::string>(1));
  Left_Illust->setPicture(data.Get<std::string>(2));
  ani->setFlag("play", true);
  ani->play("ani.illust_speeach_appear", true);
  When("idle", [this] { button->setEnabled(true); });
}

void QX_SpeechPanel::ChildClearObj() {
  standby.Close();
  if (MainBattle::isOnInst()) MainBattle::Inst->ResetTimeScale(*this);
  SpeechPanelView = false;
}

/// It leaves with a motion, and is closed when that is over.
void QX_SpeechPanel::EndPanel() {
  // SpeechPanelView is already false during the leaving motion, so a second call does not start it
  // again.
  if (!IsOpen() || !SpeechPanelView) return;
  if (MainBattle::isOnInst()) MainBattle::Inst->ResetTimeScale(*this);
  button->setEnabled(false);
  When("Hide", [this] { BasePanel::EndPanel(); });
  ani->setFlag("play", false);
  SpeechPanelView = false;
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_REPOSITION_SET);
}
