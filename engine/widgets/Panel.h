#pragma once
#include <array>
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

  // In files: rect="x y w h", pivot, clip="true", alpha, depth, layer, order; left, right, top, bottom.

  /// The place among the panels of one screen, until somebody gives it an `order`.
  int depth() const { return depth_; }
  void setDepth(int depth) { depth_ = depth; }

  // The clip region, in the panel's own space. A list scrolls by moving the panel one way and the offset the other.
  bool clips() const { return clips_; }
  void setClips(bool clips);
  Rect baseClip() const;  ///< as the file has it; the screen for a panel without a rectangle
  void setBaseClip(Rect clip);
  Vec2 clipOffset() const { return offset_; }
  void setClipOffset(Vec2 offset);
  Rect clip() const;  ///< the base moved by the offset: centre() and size() are what is seen now
  float width() const { return baseClip().w; }
  float height() const { return baseClip().h; }
  /// Of the clip region in the world: lower left, upper left, upper right, lower right.
  std::array<Vec2, 4> corners() const;
  /// What of the world shows through this panel and all above it; none when nothing cuts it.
  std::optional<Rect> shownRegion() const override;

  /// After every change of the panel's position or clip offset: at once when a scroll view or a spring moves it, else
  /// in the layout step.
  Notice<Panel&> onMove;
  /// Compares with the last known place and tells.
  void tellMoves();

  float alpha() const { return alpha_; }
  void setAlpha(float alpha);
  Color color() const override { return {1, 1, 1, alpha_}; }
  void setColor(Color color) override { setAlpha(color.a); }
  /// With that of all widgets and panels above it.
  float shownAlpha() const;

  /// Whether any part of the widget shows inside the clip region; never for an inactive one.
  bool shows(const Widget& widget) const;
  /// Back to front.
  const std::vector<Widget*>& widgets() const;

  Node& areaNode() const override { return node(); }
  Rect area() const override { return clip(); }
  void setOuterArea(Rect area) override;

  void draw(Canvas& canvas) override;
  void shown() override;
  void hidden() override;
  void destroyed() override;

 protected:
  friend class Widget;
  friend class Layout;
  std::optional<Rect> rect_;
  Place pivot_;
  Vec2 offset_;
  float alpha_ = 1;
  int depth_ = 0;
  bool clips_ = false;

 private:
  mutable std::vector<Widget*> widgets_;
  mutable bool stale_ = true;  // the list of widgets
  Vec3 toldPosition_;
  Vec2 toldOffset_;
};

}  // namespace engine
