#pragma once
#include <array>

#include "engine/draw/Canvas.h"
#include "engine/frame/Component.h"
#include "engine/motion/Tinted.h"
#include "engine/widgets/Area.h"

namespace engine {

class Panel;

/// Two colours from top to bottom: "#FFFFFF #A0A0FF".
struct Gradient {
  Color top, bottom;
  bool operator==(const Gradient&) const = default;
};
bool readSetting(std::string_view text, Gradient& gradient);

/// A rectangle on a panel: the base of everything that the player sees there, and an invisible area by itself.
/// Its panel draws the widgets below it by depth, those of one depth in the order of the tree.
class Widget : public Component, public Area, public Tinted {
 public:
  Widget();

  // In files: rect="x y w h" places the pivot relative to the parent's centre, 0 for the natural width or height;
  // width, height, pivot, color, alpha, depth, touch; left, right, top, bottom tie a side (Area.h).
  virtual Vec2 size() const;
  float width() const { return size().x; }
  float height() const { return size().y; }
  void setSize(Vec2 size) { want({std::max(size.x, 0.f), std::max(size.y, 0.f)}); }
  void setWidth(float width) { want({std::max(width, 0.f), wanted_.y}); }
  void setHeight(float height) { want({wanted_.x, std::max(height, 0.f)}); }
  void setNaturalSize() { want({-1, -1}); }
  Place pivot() const { return pivot_; }
  /// The node stays, the rectangle moves around it.
  void setPivot(Place pivot);
  Color color() const override { return color_; }
  void setColor(Color color) override;
  float alpha() const { return color_.a; }
  void setAlpha(float alpha) { setColor(color_.withAlpha(alpha)); }
  /// With that of all widgets and panels above it.
  float shownAlpha() const;
  int depth() const { return depth_; }
  void setDepth(int depth);
  /// Takes presses although nothing listens: a blocker.
  bool touch() const { return touch_; }
  void setTouch(bool touch) { touch_ = touch; }

  Node& areaNode() const override { return node(); }
  Rect area() const override { return pivot_.around(size()); }
  void setOuterArea(Rect area) override;
  /// In the world: lower left, upper left, upper right, lower right.
  std::array<Vec2, 4> corners() const;
  /// The one that draws it; none while it is not shown.
  Panel* panel() const;
  /// Whether a file or code said where it stands.
  bool placed() const { return placed_ || anchored(); }

  /// Whether it counts in bounds; arrangements and blockers do not.
  virtual bool solid() const { return true; }

  void enabled() override;
  void disabled() override;
  void destroyed() override;

 protected:
  friend class Panel;
  /// Puts itself on the canvas, in the space of its node. `alpha` is the shown one.
  virtual void draw(Canvas&, float /*alpha*/) {}
  /// The size of a widget that its file gives none.
  virtual Vec2 naturalSize() const { return {100, 100}; }
  /// Called when size, pivot or colour has changed.
  virtual void changed() {}
  Vec2 wanted() const { return wanted_; }  ///< below 0: the natural size

 private:
  void setRect(Rect rect);
  void want(Vec2 size);
  Vec2 wanted_{-1, -1};
  Place pivot_;
  Color color_;
  int depth_ = 0;
  bool touch_ = false, placed_ = false;
  // The panel's own notes.
  Panel* panel_ = nullptr;
  Widget* upper_ = nullptr;  // the nearest widget above it on the same panel
  float shown_ = 1;
  std::uint64_t shownAt_ = 0;
};

/// Covers the whole screen and swallows every touch. `<blocker color="#000000A0"/>` darkens what lies below as well.
class Blocker : public Widget {
 public:
  Blocker();
  Rect area() const override;
  bool solid() const override { return false; }

 protected:
  void draw(Canvas& canvas, float alpha) override;
  Vec2 naturalSize() const override;
};

}  // namespace engine
