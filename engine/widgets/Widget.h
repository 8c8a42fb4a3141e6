#pragma once
#include <array>

#include "engine/draw/Canvas.h"
#include "engine/frame/Component.h"
#include "engine/motion/Tinted.h"
#include "engine/widgets/Area.h"

namespace engine {

class Panel;

/// A rectangle on a panel: the base of everything that the player sees there, and an invisible area by itself.
/// Its panel draws the widgets below it by depth, those of one depth in the order of the tree.
class Widget : public Component, public Area, public Tinted {
 public:
  Widget();

  // In files: rect="x y w h" places the pivot relative to the parent's centre; width, height, pivot, color, alpha,
  // depth, touch; left, right, top, bottom tie a side to the parent, or to a node by its name.
  Vec2 size() const;
  float width() const { return size().x; }
  float height() const { return size().y; }
  void setSize(Vec2 size);
  void setWidth(float width) { setSize({width, size().y}); }
  void setHeight(float height) { setSize({size().x, height}); }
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
  void setTouch(bool touch);

  Node& areaNode() const override { return node(); }
  Rect area() const override;
  void setOuterArea(Rect area) override;
  /// In the world: lower left, upper left, upper right, lower right.
  std::array<Vec2, 4> corners() const;
  /// The one that draws it; none while it is not shown.
  Panel* panel() const;

  void enabled() override;
  void disabled() override;
  void destroyed() override;

 protected:
  friend class Panel;
  friend class Layout;
  friend class Pointer;
  /// Puts itself on the canvas; the transform is its node's. `alpha` is the shown one.
  virtual void draw(Canvas&, float /*alpha*/) {}
  /// The size of a widget that its file gives none.
  virtual Vec2 naturalSize() const { return {100, 100}; }
  /// Called when size, pivot or colour has changed.
  virtual void changed() {}
  /// Whether it counts in bounds; arrangements do not.
  virtual bool solid() const { return true; }

 private:
  struct Settings;
  std::optional<Rect> rect_;
  float width_ = -1, height_ = -1;  // below 0: the natural size
  Place pivot_;
  Color color_;
  int depth_ = 0;
  bool touch_ = false;
  Panel* panel_ = nullptr;
};

/// Covers the whole screen and swallows every touch. `<blocker color="#000000A0"/>` darkens what lies below as well.
class Blocker : public Widget {
 public:
  Blocker();

 protected:
  void draw(Canvas& canvas, float alpha) override;
};

}  // namespace engine
