#pragma once
// Rectangles that can be measured, and tied to each other. Lengths are pixels of the 1280 x 720 design, y grows upwards.
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/frame/Node.h"

namespace engine {

/// A point of a rectangle: 0 0 is its lower left corner, 1 1 the upper right one. Files say "left", "topRight",
/// "centre" or two numbers.
struct Place {
  float x = 0.5f, y = 0.5f;
  bool operator==(const Place&) const = default;
  static const Place centre, left, right, top, bottom, topLeft, topRight, bottomLeft, bottomRight;
  Vec2 in(const Rect& area) const { return {area.x + x * area.w, area.y + y * area.h}; }
};
inline constexpr Place Place::centre{0.5f, 0.5f}, Place::left{0, 0.5f}, Place::right{1, 0.5f}, Place::top{0.5f, 1},
    Place::bottom{0.5f, 0}, Place::topLeft{0, 1}, Place::topRight{1, 1}, Place::bottomLeft{0, 0},
    Place::bottomRight{1, 0};
bool readSetting(std::string_view text, Place& place);

/// One side of a rectangle, tied to another node's.
struct Anchor {
  Ref<Node> target;    ///< none: this side is free
  std::string name;    ///< of the target, as a file states it; looked for among the nodes around, then those above
  float relative = 0;  ///< 0 the left or lower side of the target, 1 the right or upper one
  float offset = 0;    ///< pixels to the right or upwards from there
  bool set = false;
  explicit operator bool() const { return set; }
  void to(Node& node, float where, float pixels) { target = node, relative = where, offset = pixels, set = true; }
};

/// Two opposite sides stretch the rectangle, one alone moves it. They follow their targets in the layout step of each
/// frame; `apply` does it at once.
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
  /// The area in its parent's space: moves the node, so that the pivot stays where it is in the rectangle.
  virtual void setOuterArea(Rect area) = 0;

  /// Made by the first call. Fields may be written at any time.
  Anchors& anchors();
  bool anchored() const { return anchors_ != nullptr; }
  /// Follows the targets now.
  void applyAnchors();

  /// The nearest one at the node or above it.
  static Area* of(const Node& node);

 protected:
  friend class Layout;
  std::unique_ptr<Anchors> anchors_;
};

/// Applies the anchors of every area at and below the node, inactive ones too.
void applyAnchors(Node& tree);

/// The smallest rectangle around all widgets at and below `tree`, in the space of `relativeTo`; empty without widgets.
Rect boundsOf(const Node& tree, const Node& relativeTo, bool inactiveToo = false);
inline Rect boundsOf(const Node& tree, bool inactiveToo = false) { return boundsOf(tree, tree, inactiveToo); }

}  // namespace engine
