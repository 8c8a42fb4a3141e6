/*
 * Sends an event a tenth of a second after a sender is enabled; the base class does the timing and
 * the subclasses choose the event.
 */
#include "game/stage/tutorial/pointers/TutorialMessages.h"

#include "game/core/events/GameEventSubject.h"

REGISTER_COMPONENT(TutorialEventSender);
REGISTER_COMPONENT(TutorialMessageSender);

using enum GameEventType;

void TutorialSender::enabled() {
  // The flag stays set until disabled() clears it, so one showing starts one send.
  if (!std::exchange(isEnableCall, true)) start(SendSoon());
}

Routine TutorialSender::SendSoon() {
  co_await seconds(0.1);
  Send();
}

void TutorialEventSender::Send() {
  GameEventSubject::SendGameEvent(TutorialMessage, sendMessage.empty() ? std::string("0") : sendMessage);
}

void TutorialMessageSender::Send() {
  constexpr int weapon = 1009;
  GameEventSubject::SendGameEvent(ScrollRepositionForTutorial, weapon);
}
