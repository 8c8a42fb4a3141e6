/*
 * Sizes the interface to the screen and holds nodes at its sides. A root turns the screen into
 * design pixels, scales its node to match and, while enabled, stands in the lists of the cameras
 * and the layout. Pins take a point on a root's or a target's rectangle, carry it into the space
 * of their parent and stay until something they were placed by changes. The layout step refreshes
 * roots before it applies pins, since pins read the size that the roots just took.
 */
#include "engine/widgets/InterfaceRoot.h"

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Setting.h"
#include "engine/widgets/pointer/Pointer.h"

namespace engine {

REGISTER_ELEMENT(InterfaceRoot, "root");
REGISTER_ELEMENT(Pin, "pin");

namespace {
Vec2 screenOf(const World& world) {
  Vec2 size = world.device().screenSize();
  // At least one pixel each way, because refresh() and safeArea() divide by what comes from here.
  return {std::max(size.x, 1.f), std::max(size.y, 1.f)};
}
}  // namespace

void InterfaceRoot::refresh() {
  Vec2 screen = screenOf(world());
  // Pixels of the screen for one of the design.
  float across = screen.x / width, up = screen.y / height;
  // Equal flags let the smaller scale decide, so the whole design shows. A screen of 2400 x 1080
  // has across 1.875 and up 1.5 for 1280 x 720: height decides, and the size becomes 1600 x 720.
  bool byWidth = fitWidth == fitHeight ? across < up : fitWidth;
  size_ = byWidth ? Vec2{width, screen.y / across} : Vec2{screen.x / up, height};
  node().setScale({2 / size_.y, 2 / size_.y, 1});
}

Rect InterfaceRoot::safeArea() const {
  Vec2 screen = screenOf(world());
  Rect safe = world().device().safeArea();
  float scale = size_.y / screen.y;
  // The bar at a phone's lower edge is a thin line in a high strip, and hears only swipes. Whatever stands there has a
  // margin of its own, and would else cover what lies behind it.
  constexpr float freeOfBar = 28;
  // With scale 0.5, a safe.y of 60 leaves 30 - 28 = 2 design pixels; one of 40 would give -8 and
  // counts as 0.
  float bottom = std::max(safe.y * scale - freeOfBar, 0.f), top = (safe.y + safe.h) * scale;
  return {safe.x * scale - size_.x / 2, bottom - size_.y / 2, safe.w * scale, top - bottom};
}

void InterfaceRoot::created() {
  world().part<Pointer>();  // without an interface there is nothing to touch
  refresh();
}
void InterfaceRoot::enabled() {
  world().part<Cameras>().addRoot(node());
  world().part<Layout>().roots.push_back(this);
  // The layout step refreshes only listed roots, so the size may be old after a time disabled.
  refresh();
}
void InterfaceRoot::disabled() {
  world().part<Cameras>().removeRoot(node());
  std::erase(world().part<Layout>().roots, this);
}

InterfaceRoot* InterfaceRoot::above(const Node& node) {
  auto& roots = Layout::of(node).roots;
  // Goes outward from the node itself, so the nearest root wins.
  for (const Node* at = &node; at && !roots.empty(); at = at->parent())
    for (InterfaceRoot* root : roots)
      if (&root->node() == at) return root;
  return nullptr;
}

Vec2 InterfaceRoot::sizeAround(const Node& node) {
  auto root = above(node);
  if (auto& roots = Layout::of(node).roots; !root && !roots.empty()) root = roots[0];
  return root ? root->size() : Vec2{1280, 720};
}

Pin::Pin() {
  setting<&Pin::setSide>(*this, "side");
  setting<&Pin::setOffset>(*this, "offset");
  setting<&Pin::setTargetName>(*this, "target");
  setting<&Pin::setSafe>(*this, "safe");
}

void Pin::apply() {
  if (!node().parent()) return;
  if (!name_.empty() && !target_) {
    target_ = findNear(*node().parent(), name_);
    if (!target_) {
      log::warning("{} is pinned to {}, which does not exist", node().name(), name_);
      // Forgetting the name keeps the warning from coming again each frame; from then on the pin
      // holds to the root above it.
      name_.clear();
    }
  }
  Area* area = target_ ? Area::of(target_.get()) : InterfaceRoot::above(node());
  if (!area) return;
  // The safe setting matters only when the pin hangs on a root; another target gives its plain
  // rectangle.
  auto root = safe_ ? dynamic_cast<InterfaceRoot*>(area) : nullptr;
  Rect there = root ? root->safeArea() : area->area();
  Vec2 point = side_.in(there);
  Node &from = area->areaNode(), &to = *node().parent();
  // Comparing the own position too puts the node back if somebody else moved it.
  if (from_ == &from && to_ == &to && moves_ == std::pair(from.moves(), to.moves()) && point_ == point &&
      place_ == node().position())
    return;
  auto way = between(from, to);
  if (!way) return;
  Vec2 at = *way * point + offset_;
  place_ = {at.x, at.y, node().position().z};
  node().setPosition(place_);
  from_ = from, to_ = to;
  moves_ = {from.moves(), to.moves()};
  point_ = point;
}

void Pin::enabled() {
  world().part<Layout>().pins.push_back(this);
  apply();
}
void Pin::disabled() {
  std::erase(world().part<Layout>().pins, this);
  from_.reset();  // or it and its parent would keep each other
  to_.reset();
}

}  // namespace engine
