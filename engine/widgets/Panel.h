#pragma once
#include <array>
#include <optional>
#include <vector>

#include "engine/draw/Canvas.h"
#include "engine/motion/Clipping.h"
#include "engine/motion/Tinted.h"
#include "engine/widgets/Area.h"
#include "engine/widgets/Notice.h"

namespace engine {

class Widget;

/// Draws the widgets below its node, except those below another panel, on its layer with its order, and cuts them to
/// its clip when it has one. Without a rectangle it spans the screen.
class Panel : public Drawable, public Area, public Tinted, public Clipping {
 public:
  Panel();

  // In files: rect="x y w h", pivot, clip="true", alpha, depth, layer, order; left, right, top, bottom (Area.h).

  /// The place among the panels of one screen, until somebody gives it an `order`.
  int depth() const { return depth_; }
  void setDepth(int depth) { depth_ = depth; }

  // The clip region, in the panel's own space. A list scrolls by moving the panel one way and the offset the other.
  bool clips() const { return clips_; }
  void setClips(bool clips) { clips_ = clips; }
  Rect baseClip() const;
  Vec2 clipOffset() const { return offset_; }
  void setClipOffset(Vec2 offset) { offset_ = offset; }
  Rect clip() const;  ///< the base moved by the offset: what is seen now
  float width() const { return baseClip().w; }
  float height() const { return baseClip().h; }
  /// Of the clip region in the world: lower left, upper left, upper right, lower right.
  std::array<Vec2, 4> corners() const;
  Panel* outer() const;  ///< the one around it, if any
  /// What of the world shows through this panel and those above it; none when nothing cuts it.
  std::optional<Rect> shownRegion() const override;

  /// After a change of the panel's position or clip offset: at once when a scroll view or a spring moves it, else in
  /// the layout step.
  Notice<Panel&> onMove;
  /// Compares with what was last told.
  void tellMoves();

  float alpha() const { return alpha_; }
  void setAlpha(float alpha) { alpha_ = alpha; }
  Color color() const override { return {1, 1, 1, alpha_}; }
  void setColor(Color color) override { alpha_ = color.a; }
  /// With that of all widgets and panels above it.
  float shownAlpha() const;

  /// Whether any part of the widget shows on this panel; never for an inactive one.
  bool shows(const Widget& widget) const;
  /// Back to front, active ones only.
  const std::vector<Widget*>& widgets();

  Node& areaNode() const override { return node(); }
  Rect area() const override { return clip(); }
  void setOuterArea(Rect area) override;
  bool placed() const { return base_ || anchored(); }

  void draw(Canvas& canvas) override;
  void shown() override;
  void hidden() override;
  void destroyed() override;

 protected:
  Place pivot() const { return pivot_; }

 private:
  friend class Layout;
  friend class Widget;
  void setRect(Rect rect);
  void setPivot(Place pivot);
  void forget(Widget& widget);
  float shownAlpha(Widget& widget, std::uint64_t now);

  std::optional<Rect> base_;
  Place pivot_;
  Vec2 offset_;
  float alpha_ = 1, ownShown_ = 1;
  int depth_ = 0;
  bool clips_ = false;
  std::vector<Widget*> widgets_;  // with holes
  bool stale_ = true, told_ = false;
  std::uint64_t draws_ = 0;
  Vec3 toldPosition_;
  Vec2 toldOffset_;
};

}  // namespace engine
