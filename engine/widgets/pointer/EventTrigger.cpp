/*
 * Forwards each pointer event to the notice that belongs to it, with one switch serving both the
 * dispatch and the cleanup.
 */
#include "engine/widgets/pointer/EventTrigger.h"

#include "engine/templates/Templates.h"

namespace engine {

REGISTER_COMPONENT(EventTrigger);

Notice<>& EventTrigger::of(PointerEvent event) {
  switch (event) {
    case PointerEvent::hoverOver:
      return onHoverOver;
    case PointerEvent::hoverOut:
      return onHoverOut;
    case PointerEvent::press:
      return onPress;
    case PointerEvent::release:
      return onRelease;
    case PointerEvent::click:
      return onClick;
    case PointerEvent::dragStart:
      return onDragStart;
    case PointerEvent::drag:
      return onDrag;
    case PointerEvent::dragEnd:
      return onDragEnd;
    case PointerEvent::dragOver:
      return onDragOver;
    case PointerEvent::dragOut:
      return onDragOut;
  }
  return onClick;
}

void EventTrigger::pointer(PointerEvent event) { of(event)(); }

void EventTrigger::destroyed() {
  // Relies on the enumerators counting up from 0 with dragOut as the last. An event added after it
  // would keep its listeners here.
  for (int event = 0; event <= int(PointerEvent::dragOut); event++) of(PointerEvent(event)).clear();
}

}  // namespace engine
