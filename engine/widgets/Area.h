#pragma once
// Rectangles that can be measured, and tied to each other, in pixels of the 1280 x 720 design; y grows upwards.
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/frame/Node.h"

namespace engine {

class Area;

/// A point of a rectangle: 0 0 is its lower left corner, 1 1 the upper right one. Files say "left", "topRight",
/// "centre" and so on, or two numbers.
struct Place {
  float x = 0.5f, y = 0.5f;
  bool operator==(const Place&) const = default;
  static const Place centre, left, right, top, bottom, topLeft, topRight, bottomLeft, bottomRight;
  Vec2 in(const Rect& area) const { return {area.x + x * area.w, area.y + y * area.h}; }
  /// A rectangle of that size whose point this is at 0 0.
  Rect around(Vec2 size) const { return {-x * size.x, -y * size.y, size.x, size.y}; }
};
inline constexpr Place Place::centre{0.5f, 0.5f}, Place::left{0, 0.5f}, Place::right{1, 0.5f}, Place::top{0.5f, 1},
    Place::bottom{0.5f, 0}, Place::topLeft{0, 1}, Place::topRight{1, 1}, Place::bottomLeft{0, 0},
    Place::bottomRight{1, 0};
bool readSetting(std::string_view text, Place& place);

/// One side of a rectangle, tied to another one's. In files "offset", "relative offset" or "name relative offset":
/// left="10", right="0.5 -10", top="Title 0 -8".
struct Anchor {
  bool on = false;     ///< off: this side is free
  Ref<Node> target;    ///< none: the rectangle around it
  std::string name;    ///< of a target that is still to be found, nearby first
  float relative = 0;  ///< 0 the left or lower side of the target, 1 the right or upper one
  float offset = 0;    ///< pixels from there, to the right or upwards

 private:
  friend class Area;
  std::optional<float> place(const Node& node, bool upright, bool farSide);
  Ref<Node> found_;  // where the rectangle below was found
  Ref<Component> owner_;
  Area* area_ = nullptr;
};
bool readSetting(std::string_view text, Anchor& anchor);

/// Two opposite sides stretch the rectangle, one alone moves it. They follow their targets in the layout step of each
/// frame; applyAnchors does it at once.
struct Anchors {
  Anchor left, right, bottom, top;
};

/// What has a rectangle of its own: widgets, panels, the root.
class Area {
 public:
  virtual ~Area() = default;
  virtual Node& areaNode() const = 0;
  /// In the space of its node.
  virtual Rect area() const = 0;
  /// The same in the space of its parent, whatever the node's scale; the pivot stays where it is in the rectangle.
  Rect outerArea() const;
  virtual void setOuterArea(Rect area) = 0;

  /// Made by the first call. Its fields may be written at any time.
  Anchors& anchors();
  bool anchored() const { return anchors_ != nullptr; }
  void applyAnchors();

  /// The nearest one at the node or above it.
  static Area* of(const Node* node);

 protected:
  // For the classes that derive: they join the layout step while they are active.
  void joinLayout();
  void leaveLayout();
  void dropAnchors() { anchors_.reset(); }
  void declareSides(Component& owner);  ///< the settings left, right, bottom and top

 private:
  void setLeft(Anchor anchor) { anchors().left = std::move(anchor); }
  void setRight(Anchor anchor) { anchors().right = std::move(anchor); }
  void setBottom(Anchor anchor) { anchors().bottom = std::move(anchor); }
  void setTop(Anchor anchor) { anchors().top = std::move(anchor); }
  std::unique_ptr<Anchors> anchors_;
};

/// Applies the anchors of everything at and below the node, inactive things too.
void applyAnchors(Node& tree);

/// The smallest rectangle around all widgets at and below `tree`, in the space of `relativeTo`; empty without widgets.
/// What a panel below it cuts away does not count.
Rect boundsOf(const Node& tree, const Node& relativeTo, bool inactiveToo = false);
inline Rect boundsOf(const Node& tree, bool inactiveToo = false) { return boundsOf(tree, tree, inactiveToo); }

/// The node of that name that stands nearest: among what is below `from`, then below each node above it in turn.
Node* findNear(const Node& from, std::string_view name);

}  // namespace engine
