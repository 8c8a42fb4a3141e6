/*
 * Holds both ends of an exchange by name over GameEventSubject. Targets answer a Magnet_CALL with
 * their place; followers move there and start the next call. Since a follower asks again only
 * after an answer, the cycle ends by itself when the target falls silent. It resumes with the
 * answer that a target sends unasked when it is enabled or named.
 */
#include "game/stage/tutorial/pointers/TutorialMagnet.h"

#include "game/core/events/GameEventSubject.h"
#include "game/ui/BasePanel.h"

REGISTER_COMPONENT(TutorialMagnet);
REGISTER_COMPONENT(TutorialMagnetWidget);
REGISTER_COMPONENT(TutorialMagnetCall);
REGISTER_COMPONENT(TutorialMagnetWidgetCall);

using enum GameEventType;

// --- targets ---------------------------------------------------------------------------------------------------------

void TutorialMagnet::SetTutorialMagnetName(std::string name) {
  MagnetName = std::move(name);
  Answer();
}

void TutorialMagnet::Mark(Node& node, BasePanel& panel, std::string name) {
  auto* magnet = node.get<TutorialMagnet>();
  // A node that never was a target needs no component just to have no name.
  if (!magnet && name.empty()) return;
  if (!magnet) panel.UpdateEventHandler(*(magnet = &node.add<TutorialMagnet>()));
  magnet->SetTutorialMagnetName(std::move(name));
}

void TutorialMagnet::HandleGameEvent(GameEvent& ge) {
  if (ge.ReadString() == MagnetName) Answer();
}

void TutorialMagnet::Answer() {
  // This silence is what makes a pointer give up.
  if (MagnetName.empty() || !active()) return;
  Vec3 place = node().worldPosition();
  GameEventSubject::SendGameEvent(Magnet_Receive, MagnetName, place.x, place.y);
}

void TutorialMagnetWidget::created() {
  if (!widget) widget = node().get<Widget>();
}

/// It may join its panel after that has opened: it subscribes by itself.
void TutorialMagnetWidget::SetWidgetData(Widget& target, std::string name) {
  widget = &target;
  MagnetName = std::move(name);
  UpdateAllInfo();
  Answer();
}

void TutorialMagnetWidget::SetMagnetName(std::string name) {
  MagnetName = std::move(name);
  Answer();
}

void TutorialMagnetWidget::HandleGameEvent(GameEvent& ge) {
  if (ge.ReadString() == MagnetName) Answer();
}

/// The place is the middle, wherever the widget's own point lies.
void TutorialMagnetWidget::Answer() {
  // The widget may sit on another node than this component, so its own node decides.
  if (MagnetName.empty() || !widget || !widget->node().active()) return;
  Vec2 place = widget->node().transform() * widget->area().centre();
  // The size travels in whole units: a width of 80.6 arrives as 80.
  GameEventSubject::SendGameEvent(Magnet_ReceiveWidget, MagnetName, place.x, place.y, int(widget->width()),
                                  int(widget->height()));
}

// --- pointers --------------------------------------------------------------------------------------------------------

void TutorialFollower::SetMagnetName(std::string name) {
  // The same name again must not break a running cycle or hide the children for a moment.
  if (name == MagnetName) return;
  MagnetName = std::move(name);
  CallMagnetControl.stop();
  unanswered = patience;
  ShowWhatPoints(false);
  if (active() && !MagnetName.empty()) Request();
}

void TutorialFollower::enabled() {
  if (!MagnetName.empty()) Request();
}

void TutorialFollower::disabled() {
  unanswered = patience;
  ShowWhatPoints(false);
}

void TutorialFollower::HandleGameEvent(GameEvent& ge) {
  // Reading the name moves on to the numbers behind it, which Follow then reads in the order they
  // were sent.
  if (MagnetName.empty() || ge.ReadString() != MagnetName) return;
  Follow(ge);
  // An inactive pointer is still moved, but it neither shows its children nor asks again.
  if (!active()) return;
  unanswered = 0;
  ShowWhatPoints(true);
  Request();
}

void TutorialFollower::update() {
  if (!HasTarget()) return;
  unanswered += time().delta;
  // The first check passed, so this is the step in which 0.3 seconds without an answer were
  // reached; the children are hidden once.
  if (!HasTarget()) ShowWhatPoints(false);
}

void TutorialFollower::ShowWhatPoints(bool on) {
  for (auto& child : node().children()) child->setActive(on);
}

Routine TutorialFollower::Call() {
  co_await seconds(0.1);
  // Has to be cleared before the call goes out: the answer leads to Request, which in
  // TutorialMagnetCall starts nothing while a handle is set.
  CallMagnetControl = {};
  GameEventSubject::SendGameEvent(Magnet_CALL, MagnetName);
}

void TutorialMagnetCall::Request() {
  // With two targets of one name the second answer finds the handle set, so the calls do not
  // multiply.
  if (active() && !CallMagnetControl) CallMagnetControl = start(Call());
}

void TutorialMagnetCall::Follow(GameEvent& answer) {
  float x = answer.ReadFloat(), y = answer.ReadFloat();
  node().setWorldPosition({x, y, 0});
}

void TutorialMagnetWidgetCall::created() {
  Widget = node().get<engine::Widget>();
  TutorialFollower::created();
}

/// Of answers in quick succession only the last one leads to another request.
void TutorialMagnetWidgetCall::Request() {
  if (!active()) return;
  CallMagnetControl.stop();
  CallMagnetControl = start(Call());
}

void TutorialMagnetWidgetCall::Follow(GameEvent& answer) {
  if (!Widget) return;
  float x = answer.ReadFloat(), y = answer.ReadFloat();
  int width = answer.ReadInt(), height = answer.ReadInt();
  Widget->node().setWorldPosition({x, y, 0});
  Widget->setSize({float(width), float(height)});
}
