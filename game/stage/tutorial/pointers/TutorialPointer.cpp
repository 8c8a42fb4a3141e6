#include "game/stage/tutorial/pointers/TutorialPointer.h"

#include <algorithm>

#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/controls/Button.h"

REGISTER_COMPONENT(TutorialPointer);

struct TutorialPointer::Side {
  Place place;  // on the edge of the target
  Vec2 from;    // the middle of the target, where it stands
  float rotation;
};

namespace {

constexpr float widestSwing = 25, smallestSwing = 10;

/// Of a widget in the space of a node.
Rect RectIn(const Node& space, const Widget& widget) {
  auto corners = widget.corners();
  Vec2 low = space.transform().back(corners[0]), high = space.transform().back(corners[2]);
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

/// How far it could reach out from the edge of its target there.
float TutorialPointer::RoomAt(const Side& at, const std::vector<Rect>& others) const {
  const InterfaceRoot* root = InterfaceRoot::above(node());
  if (!root) return widestSwing + PointerPicture->height();
  const Vec2 half = Widget->size() * 0.5f, wide = PointerPicture->size() * 0.5f;
  const bool isBeside = at.from.x != 0;
  // Everything along the way out: `near` and `far` count from the middle of the target.
  auto along = [&](const Rect& area) {
    Vec2 low{area.x, area.y}, high{area.right(), area.top()};
    float from = isBeside ? low.x : low.y, to = isBeside ? high.x : high.y;
    return (at.from.x + at.from.y > 0) ? std::pair(from, to) : std::pair(-to, -from);
  };
  const float edge = isBeside ? half.x : half.y;
  const Rect safe = root->safeArea();
  const Vec2 low = node().transform().back(root->node().transform() * Vec2{safe.x, safe.y});
  const Vec2 high = node().transform().back(root->node().transform() * Vec2{safe.right(), safe.top()});
  float end = along({low.x, low.y, high.x - low.x, high.y - low.y}).second;
  for (const Rect& other : others) {
    auto [near, far] = along(other);
    float across = isBeside ? other.y : other.x, acrossEnd = isBeside ? other.top() : other.right();
    if (acrossEnd > -wide.x && across < wide.x && far > edge) end = std::min(end, near);
  }
  return end - edge;
}

void TutorialPointer::Follow(GameEvent& answer) {
  TutorialMagnetWidgetCall::Follow(answer);
  std::vector<Rect> others;
  for (Panel* panel : world().part<Layout>().topMostFirst())
    for (engine::Widget* shown : panel->widgets())
      if (dynamic_cast<Button*>(shown))
        // What lies over or under the middle of the target is the target itself, or covers the whole screen.
        if (Rect area = RectIn(node(), *shown); !area.contains({0, 0})) others.push_back(area);

  static constexpr Side sides[] = {
      {Place::bottom, {0, -1}, 0}, {Place::left, {-1, 0}, -90}, {Place::right, {1, 0}, 90}, {Place::top, {0, 1}, 180}};
  const float length = PointerPicture->height();
  const Side* chosen = std::ranges::find(sides, side, &Side::place);
  if (chosen == std::end(sides)) chosen = sides;
  float room = RoomAt(*chosen, others);
  for (const Side& other : sides)
    if (float there = room < length + smallestSwing ? RoomAt(other, others) : 0; there > room)
      chosen = &other, room = there;
  const float swing = std::clamp(room - length, smallestSwing, widestSwing);
  const float edge = (chosen->from.x != 0 ? Widget->width() : Widget->height()) / 2;
  const float tip = edge + std::min(0.f, room - length - swing);
  PointerPicture->node().setRotation(chosen->rotation);
  auto at = [&](float distance) { return Vec3{chosen->from.x * distance, chosen->from.y * distance, 0}; };
  PointerSwing->from = at(tip + length / 2 + swing);
  PointerSwing->to = at(tip + length / 2);
}
