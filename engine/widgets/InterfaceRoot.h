#pragma once
#include "engine/frame/Component.h"
#include "engine/widgets/Area.h"

namespace engine {

/// What stands below it is measured in pixels of the design. Its node's scale follows the screen, every frame, so that
/// half the height of the screen is one unit of the interface camera.
class InterfaceRoot : public Component, public Area {
 public:
  SETTING(float, width, 1280);  ///< of the design
  SETTING(float, height, 720);
  SETTING(bool, fitWidth, true);   ///< the design's whole width shows
  SETTING(bool, fitHeight, true);  ///< its whole height does; with both, whatever is scarcer on this screen decides

  /// The whole screen in pixels of the design.
  Vec2 size() const { return size_; }
  /// What of it is free of notches and bars.
  Rect safeArea() const;
  /// Takes over the size of the screen now.
  void refresh();

  Node& areaNode() const override { return node(); }
  Rect area() const override { return Rect::around({0, 0}, size_); }
  void setOuterArea(Rect) override {}
  void created() override;
  void enabled() override;
  void disabled() override;

  /// The one above a node; none for what belongs to no interface.
  static InterfaceRoot* above(const Node& node);
  /// What a panel without a rectangle spans.
  static Vec2 sizeAround(const Node& node);

 private:
  Vec2 size_{1280, 720};
};

/// Holds what stands below it at a side or corner of the screen: <pin side="topRight" offset="-20 -10">
class Pin : public Component {
 public:
  Pin();
  // In files: side, offset, target="name" for another rectangle than the screen's, safe="true" to keep off notches.
  Place side() const { return side_; }
  void setSide(Place side) { side_ = side, apply(); }
  Vec2 offset() const { return offset_; }  ///< in pixels of the design
  void setOffset(Vec2 offset) { offset_ = offset, from_.reset(), apply(); }
  void setTargetName(std::string name) { name_ = std::move(name), target_.reset(); }
  void setSafe(bool safe) { safe_ = safe; }
  /// Goes to its place now; in the layout step it does so by itself.
  void apply();

  void created() override { apply(); }
  void enabled() override;
  void disabled() override;

 private:
  Place side_;
  Vec2 offset_;
  std::string name_;
  Ref<Node> target_;
  bool safe_ = false;

  // What it was placed by. As long as nothing of it changes it stays.
  Ref<Node> from_, to_;
  std::pair<std::uint32_t, std::uint32_t> moves_;
  Vec2 point_;
  Vec3 place_;
};

}  // namespace engine
