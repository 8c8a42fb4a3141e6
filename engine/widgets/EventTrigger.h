#pragma once
#include "engine/widgets/Notice.h"

namespace engine {

/// What the pointer does to a widget. The position is world.input().pointer.
enum class PointerEvent {
  hoverOver, hoverOut,  ///< on a touch, hoverOver comes right before press
  press, release,       ///< the release goes to what was pressed, wherever it happens
  click,                ///< pressed and released on it, and the press did not become a scroll
  dragStart, drag, dragEnd,  ///< to what was pressed
  dragOver, dragOut     ///< to what lies under a pressed pointer that moves
};

/// Components of a node with a widget that derive from this take its presses.
class PointerTarget {
 public:
  virtual ~PointerTarget() = default;
  virtual void pointer(PointerEvent event) = 0;
};

/// Makes its widget take presses and tells code about them: <widget class="EventTrigger" id="uIEvent"/>
class EventTrigger : public Component, public PointerTarget {
 public:
  Notice<> onPress, onRelease, onClick, onHoverOver, onHoverOut, onDragStart, onDrag, onDragEnd, onDragOver, onDragOut;
  void pointer(PointerEvent event) override;
  void destroyed() override;
};

}  // namespace engine
