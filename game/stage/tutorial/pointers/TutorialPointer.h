#pragma once
#include "engine/motion/Tween.h"
#include "engine/widgets/Sprite.h"
#include "game/stage/tutorial/pointers/TutorialMagnet.h"

/// A finger or an arrow that swings beside its target, whatever panel that stands in. It stays inside of the window and
/// off all other buttons: where there is no room beside the target, it lies on it with its tail.
///
///   <use path="UI/Parts/Pointer" MagnetName="Shop" side="top"/>
class TutorialPointer : public TutorialMagnetWidgetCall {
 public:
  /// The side of its target where it stands if there is room; else the next best.
  void PointFrom(Place wanted) { side = wanted; }

 protected:
  void Follow(GameEvent& answer) override;

 private:
  struct Side;
  float RoomAt(const Side& at, const std::vector<Rect>& others) const;

  SETTING(Place, side, Place::bottom);
  LINK(TweenPosition, PointerSwing);
  LINK(Sprite, PointerPicture);
};
