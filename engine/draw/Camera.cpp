/*
 * Answers which lens a view has and which view a node belongs to. Cameras join a shared list when
 * enabled and leave it when disabled. A lens is worked out anew at each request, so nothing needs
 * updating when a camera moves or the window changes.
 */
#include "engine/draw/Camera.h"

#include "engine/device/Device.h"
#include "engine/frame/World.h"
#include "engine/templates/Templates.h"

namespace engine {

REGISTER_ELEMENT(Camera, "camera");

namespace {

float usualSize(View view) { return view == View::battle ? 6.f : 1.f; }

Vec2 screenOf(const World& world) {
  Vec2 size = world.device().screenSize();
  return {std::max(size.x, 1.f), std::max(size.y, 1.f)};  // a minimised window has none
}

}  // namespace

bool readSetting(std::string_view text, View& view) {
  if (text != "battle" && text != "interface") return false;
  view = text == "battle" ? View::battle : View::interface;
  return true;
}

Lens Camera::lens() const {
  return {node().transform().position().flat() + shake, size > 0 ? size : usualSize(view), screenOf(world()), on, grey};
}

void Camera::enabled() { world().part<Cameras>().cameras_.push_back(this); }
void Camera::disabled() { std::erase(world().part<Cameras>().cameras_, this); }

Lens Cameras::lens(View view) const {
  // From the back, so that the camera enabled last wins; one whose `on` is false is still chosen.
  for (auto camera = cameras_.rbegin(); camera != cameras_.rend(); ++camera)
    if ((*camera)->view == view) return (*camera)->lens();
  return {{}, usualSize(view), screenOf(world_)};
}

View Cameras::viewOf(const Node& node) const {
  for (const Node* at = &node; at; at = at->parent())
    if (std::find(roots_.begin(), roots_.end(), at) != roots_.end()) return View::interface;
  return View::battle;
}

Vec2 visibleDesign(Vec2 screen, Vec2 design) {
  // The smaller ratio keeps the whole design in sight: 2400 x 1080 gives min(1.875, 1.5), hence
  // 1600 x 720.
  float fit = std::min(screen.x / design.x, screen.y / design.y);
  return screen * (1 / fit);
}

}  // namespace engine
