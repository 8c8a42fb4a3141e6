#pragma once
#include "engine/widgets/Area.h"

namespace engine {

/// What stands below it is measured in pixels of the design and seen by the interface camera, for which half the height
/// of the screen is one unit. Its node's scale follows the screen, every frame.
class InterfaceRoot : public Component, public Area {
 public:
  SETTING(float, width, 1280);   ///< of the design
  SETTING(float, height, 720);
  SETTING(bool, fitWidth, true);  ///< the design's whole width shows; both: what is scarcer on this screen
  SETTING(bool, fitHeight, true);

  /// The whole screen in pixels of the design: at least one side is as long as the design's.
  Vec2 size() const;
  /// The part free of notches and bars, in this node's space.
  Rect safeArea() const;
  /// From pixels of the screen to the world and back.
  Vec2 toWorld(Vec2 screen) const;
  Vec2 toScreen(Vec2 world) const;
  /// Takes over a new size of the screen at once.
  void refresh();

  Node& areaNode() const override { return node(); }
  Rect area() const override { return Rect::around({0, 0}, size()); }
  void setOuterArea(Rect) override {}
  void created() override;
  void enabled() override;
  void disabled() override;
  void destroyed() override;
};

/// Holds what stands below it at a side or corner of the screen: <pin side="topRight" offset="-20 -10">
class Pin : public Component {
 public:
  SETTING(Place, side, Place::centre);
  SETTING(Vec2, offset, Vec2{});             ///< in pixels of the design
  SETTING(std::string, target, "");          ///< the name of a node whose rectangle counts in place of the screen's
  SETTING(bool, safe, false);                ///< the safe area counts in place of the whole screen
  Ref<Node> targetNode;                      ///< the same from code
  void setSide(Place place) { side = place, apply(); }
  void setOffset(Vec2 pixels) { offset = pixels, apply(); }
  void apply();
  void enabled() override;
  void disabled() override;
};

}  // namespace engine
