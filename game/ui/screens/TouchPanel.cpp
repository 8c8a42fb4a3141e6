/*
 * Turns the events of one trigger into notices that carry a place on the battlefield. Drags are
 * passed on only while PressOn is set: a press or dragging back in sets it, a release or dragging
 * out clears it. The listeners are static, so they belong to no single panel and stay until
 * removed or cleared by FORGET.
 */
#include "game/ui/screens/TouchPanel.h"

#include "engine/draw/Camera.h"
#include "engine/widgets/pointer/Pointer.h"
#include "game/core/Game.h"

REGISTER_COMPONENT(TouchPanel);

FORGET([] {
  for (auto* listeners : {&TouchPanel::MousePress, &TouchPanel::MouseRelease, &TouchPanel::TouchDrag})
    listeners->clear();
});

void TouchPanel::created() {
  uIEvent->onPress.set(this, [this] { MousePress(Place()), PressOn = true; });
  uIEvent->onRelease.set(this, [this] { MouseRelease(Place()), PressOn = false; });
  uIEvent->onDragOver.set(this, [this] { PressOn = true; });
  uIEvent->onDragOut.set(this, [this] { PressOn = false; });
  uIEvent->onDrag.set(this, [this] {
    if (PressOn) TouchDrag(Place());
  });
}

Vec3 TouchPanel::Place() const {
  // Goes through the battle view's camera, so the same touch means another place once that camera
  // has moved.
  Vec2 at = world().part<Cameras>().lens(View::battle).toWorld(world().part<Pointer>().screen());
  return {at.x, at.y, 0};
}
