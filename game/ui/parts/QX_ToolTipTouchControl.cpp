#include "game/ui/parts/QX_ToolTipTouchControl.h"

#include "engine/templates/Templates.h"
#include "game/core/Game.h"
#include "game/ui/QX_ToolTip.h"

REGISTER_COMPONENT(QX_ToolTipTouchControl);

void QX_ToolTipTouchControl::created() {
  if (!uIEvent) uIEvent = node().get<EventTrigger>();
  if (!uIEvent) uIEvent = node().add<EventTrigger>();
  uIEvent->onPress.add(this, [this] { Press(true); });
  uIEvent->onRelease.add(this, [this] { Press(false); });
}

void QX_ToolTipTouchControl::Press(bool on) {
  isHeld = on;
  if (!iemu) iemu = start(Follow());
}

/// A frame behind the finger. A short tap is enough: what it opens stays until it has been read, or until the finger
/// turns to something else, over which it would lie.
Routine QX_ToolTipTouchControl::Follow() {
  while (isPress != isHeld) {
    isPress = isHeld;
    co_await nextFrame();
    if (isPress)
      isToolTIpPanel = QX_ToolTip::SetUpdateToolTIpData(Description, node().worldPosition(), false);
    else if (isToolTIpPanel) {
      isToolTIpPanel->HideWhenRead();
      auto isOpen = [this] { return isToolTIpPanel && isToolTIpPanel->IsOpen(); };
      while (isOpen() && !Game::World().input().pressed) co_await nextFrame();
      if (isOpen() && !isHeld) Close();
    }
  }
}

void QX_ToolTipTouchControl::Close() {
  if (isToolTIpPanel) isToolTIpPanel->EndPanel();
  isToolTIpPanel.reset();
}

void QX_ToolTipTouchControl::disabled() {
  Close();
  isHeld = isPress = false;
}
