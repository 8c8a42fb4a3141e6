#pragma once
// What of a world is seen, and where on the screen it lands. Two views share the screen: the battle, and the interface
// in front of it. The root above an object decides which of the two shows it: what stands below a root of the interface
// (Cameras::addRoot) belongs to it, everything else to the battle.
#include <string_view>
#include <vector>

#include "engine/frame/Component.h"
#include "engine/frame/Geometry.h"

namespace engine {

enum class View { battle, interface };
bool readSetting(std::string_view text, View& view);  ///< "battle", "interface"

/// One view in numbers: where it looks, how much it sees, and the screen that it fills.
struct Lens {
  Vec2 centre;        ///< the point of the world in the middle of the screen
  float size = 1;     ///< half the visible height, in units of the world
  Vec2 screen{1, 1};  ///< in pixels
  bool on = true;     ///< shows nothing when off; the conversions stay valid
  bool grey = false;

  float aspect() const { return screen.x / screen.y; }
  float halfWidth() const { return size * aspect(); }
  float pixelsPerUnit() const { return screen.y / 2 / size; }
  Rect visible() const { return Rect::around(centre, {2 * halfWidth(), 2 * size}); }
  /// Pixels count from the lower left corner of the screen.
  Vec2 toWorld(Vec2 pixel) const { return centre + (pixel - screen * 0.5f) * (1 / pixelsPerUnit()); }
  Vec2 toPixel(Vec2 point) const { return (point - centre) * pixelsPerUnit() + screen * 0.5f; }
};

/// Looks from where its node stands; z does not matter. Without a camera a view looks at the origin: the battle sees 12
/// units in height, the interface 2. A later active one of the same view takes over from an earlier one.
class Camera : public Component {
 public:
  SETTING(View, view, View::battle);
  SETTING(float, size, 0);  ///< half the visible height; 0: 6 for the battle, 1 for the interface
  SETTING(bool, on, true);
  SETTING(bool, grey, false);
  Vec2 shake;  ///< moves the view beside the place of the node, which stays what others go by
  Lens lens() const;
  void enabled() override;
  void disabled() override;
};

/// `world.part<Cameras>()`.
class Cameras {
 public:
  explicit Cameras(World& world) : world_(world) {}
  Lens lens(View view) const;
  /// Everything at and below the node belongs to the interface. The widgets' root calls it for itself.
  void addRoot(const Node& node) { roots_.push_back(&node); }
  void removeRoot(const Node& node) { std::erase(roots_, &node); }
  View viewOf(const Node& node) const;
  /// Where a point of the battle lies in the world of the interface.
  Vec2 onInterface(Vec2 battlePoint) const {
    return lens(View::interface).toWorld(lens(View::battle).toPixel(battlePoint));
  }

 private:
  friend class Camera;
  World& world_;
  std::vector<Camera*> cameras_;
  std::vector<const Node*> roots_;
};

/// How many units of the interface's design a screen shows: all of 1280 x 720, and more in the direction in which the
/// screen has room to spare.
Vec2 visibleDesign(Vec2 screen, Vec2 design = {1280, 720});

}  // namespace engine
