#pragma once
#include "engine/widgets/Notice.h"

namespace engine {

/// What the pointer does to a widget. Where it is: world.part<Pointer>().screen(), or world.input().pointer.
enum class PointerEvent {
  hoverOver,
  hoverOut,  ///< on a touch, hoverOver comes right before press
  press,
  release,  ///< the release goes to what was pressed, wherever it happens
  click,    ///< pressed and released on it, and the press did not become a scroll
  dragStart,
  drag,
  dragEnd,  ///< to what was pressed
  dragOver,
  dragOut  ///< to what lies under a pressed pointer that moves
};

/// Components that derive from this make the widget of their node take presses, and hear of them.
class PointerTarget {
 public:
  virtual ~PointerTarget() = default;
  virtual void pointer(PointerEvent event) = 0;
  /// Keeps a drag to itself, although a scroll view around it could follow.
  virtual bool wantsDrags() const { return false; }
  /// Pixels beyond its widget's rectangle in which it still takes a press.
  virtual float pointerReach() const { return 0; }
  /// Does nothing when it is pressed now.
  virtual bool disabledNow() const { return false; }
  /// A click on it does something, or would if it were not disabled.
  virtual bool takesClicks() const { return false; }
};

/// Tells code what the pointer does to its widget: <widget class="EventTrigger" id="uIEvent"/>
class EventTrigger : public Component, public PointerTarget {
 public:
  Notice<> onPress, onRelease, onClick, onHoverOver, onHoverOut, onDragStart, onDrag, onDragEnd, onDragOver, onDragOut;
  void pointer(PointerEvent event) override;
  bool wantsDrags() const override { return !onDrag.empty(); }
  bool takesClicks() const override { return !onClick.empty(); }
  void destroyed() override;

 private:
  Notice<>& of(PointerEvent event);
};

}  // namespace engine
