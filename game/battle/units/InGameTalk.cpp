/*
 * Shows speech bubbles beside units. ShowMessage fits the bubble to its text and picks a side on
 * which it stays on the screen; update then follows the speaker until the time is up. Enabled
 * TalkObstacles register themselves in a shared list, and KeepClear pushes bubbles down below
 * them. ListenTo ends the running talks in favour of one node, and AllListen holds as long as that
 * node is active.
 */
#include "game/battle/units/InGameTalk.h"

#include "engine/draw/Camera.h"
#include "engine/templates/Templates.h"
#include "game/battle/units/GameUnit.h"
#include "game/battle/view/BattleInterface.h"
#include "game/core/Game.h"
#include "game/core/Resource.h"

REGISTER_COMPONENT(TalkObstacle);
REGISTER_COMPONENT(InGameTalk);

namespace {

int TextDepth = 0;  // who speaks later covers who spoke before
std::vector<Ref<TalkObstacle>> obstacles;
Ref<Node> heard;
FORGET([] {
  TextDepth = 0;
  obstacles.clear();
  heard.reset();
});

/// In the world of the interface.
Rect AreaOf(const Widget& widget) {
  // Two opposite corners are enough as long as the widget is neither turned nor mirrored.
  Rect inside = widget.area();
  Vec2 from = widget.node().transform() * Vec2{inside.x, inside.y};
  Vec2 to = widget.node().transform() * Vec2{inside.right(), inside.y + inside.h};
  return {from.x, from.y, to.x - from.x, to.y - from.y};
}

}  // namespace

void TalkObstacle::enabled() { obstacles.emplace_back(this); }
void TalkObstacle::disabled() {
  std::erase_if(obstacles, [this](auto& one) { return one.get() == this; });
}

void InGameTalk::ShowMessage(float dialogueTime, std::string inMessage, GameUnit& speaker, bool reverse) {
  left = dialogueTime;
  CurrentUnit = speaker;
  // The text first grows freely to show its natural width, and wraps only if that exceeds widest.
  LabelBubble->setFit(Fit::grow);
  LabelBubble->setText(std::move(inMessage));
  if (LabelBubble->width() > widest) {
    LabelBubble->setFit(Fit::wrap);
    LabelBubble->setWidth(widest);
  }
  bubble->setSize(LabelBubble->size() + padding);
  // Each message takes ten depths: the third lies at 30, its tail at 31 and its text at 32.
  int depth = ++TextDepth * 10;
  bubble->setDepth(depth);
  tail->setDepth(depth + 1);
  LabelBubble->setDepth(depth + 2);
  // The node must be in place before Hang, since LeavesScreen measures in the world of the
  // interface.
  SetPosition();
  Hang(reverse);
  if (LeavesScreen()) {
    Hang(!reverse);
    // If neither side fits, the side asked for wins.
    if (LeavesScreen()) Hang(reverse);
  }
  // Needed again: SetPosition measured the bubble before it was hung.
  KeepClear();
}

void InGameTalk::Hang(bool toTheLeft) {
  Vec2 size = bubble->size();
  float side = toTheLeft ? -1 : 1, height = tail->height();
  // A bubble of 100 by 40 over a tail 20 high has its middle at 26 to the side and 36 up: it
  // reaches 24 past the tail's side and overlaps the tail by 4.
  bubble->node().setPosition({side * (size.x / 2 - 24), height + size.y / 2 - 4, 0});
  LabelBubble->node().setPosition(bubble->node().position());
  tail->setFlip(toTheLeft ? Flip::none : Flip::horizontal);
  tail->node().setPosition({side * 4, height / 2, 0});
}

bool InGameTalk::LeavesScreen() const {
  Rect screen = world().part<engine::Cameras>().lens(engine::View::interface).visible();
  Rect area = bubble->area();
  auto x = [this](float inside) { return (bubble->node().transform() * Vec2{inside, 0}).x; };
  return x(area.x) < screen.x || x(area.right()) > screen.right();
}

void InGameTalk::SetPosition() {
  Vec3 mouth = CurrentUnit->MarkOf(&PuppetMarks::eff_talk);
  BattleInterface::Place(node(), CurrentUnit->TargetPosition + mouth);
  // Place has just undone the former push, so pushes do not add up from frame to frame.
  KeepClear();
}

void InGameTalk::KeepClear() {
  constexpr float gap = 0.015f;  // of half the height of the screen
  for (auto& obstacle : obstacles) {
    auto* widget = obstacle ? obstacle->node().get<Widget>() : nullptr;
    if (!widget) continue;
    // Measured anew for each obstacle, as the one before may have moved the bubble.
    Rect taken = AreaOf(*widget), mine = AreaOf(*bubble);
    // Only bubbles beside or below are let be; one above the obstacle is pushed under it too. A
    // top at 0.9 against a lower edge at 0.8 moves down by 0.115.
    if (mine.right() < taken.x || mine.x > taken.right() || mine.y + mine.h < taken.y) continue;
    Vec3 at = node().worldPosition();
    node().setWorldPosition({at.x, at.y - (mine.y + mine.h - taken.y + gap), at.z});
  }
}

void InGameTalk::update() {
  left -= time().delta;
  if (!CurrentUnit || left <= 0) return ReleaseObject();
  SetPosition();
}

void InGameTalk::ListenTo(Node& speaker) {
  heard = speaker;
  for (auto& talk : BattleInterface::Parent().findAll<InGameTalk>(false))
    if (talk && talk->CurrentUnit) talk->ReleaseObject();
}

bool InGameTalk::AllListen() { return heard && heard->active(); }

void InGameTalk::ReleaseObject() {
  // Emptied before ResetDialogue is called, so that a speaker set during that call is not wiped
  // afterwards.
  Ref<GameUnit> speaker = std::exchange(CurrentUnit, nullptr);
  // True keeps the bubble; otherwise it is released, or destroyed if Release declines it.
  if (speaker && speaker->ResetDialogue()) return;
  if (!Resource::Release(&node())) node().destroy();
}
