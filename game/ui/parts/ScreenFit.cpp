/*
 * Fits the interface to the screen's shape and shifts pins away from notches.
 * MultiResolutionUIRoot compares the screen with the size seen last at each update, and so follows
 * a change while running. SafeAreaAnchorPatch acts once, in created; its setters add to the offset
 * the pin already has, so a second call would move it again.
 */
#include "game/ui/parts/ScreenFit.h"

#include "engine/device/Device.h"
#include "engine/templates/Templates.h"

REGISTER_COMPONENT(MultiResolutionUIRoot);
REGISTER_COMPONENT(SafeAreaAnchorPatch);

void MultiResolutionUIRoot::firstUpdate() {
  // A screen of just the design's size counts as seen already, and the root then keeps its own
  // settings.
  beforeWidth = manualWidth, beforeHeight = manualHeight;
  SetCurrentResolution();
}

void MultiResolutionUIRoot::SetCurrentResolution() {
  Vec2 screen = world().device().screenSize();
  auto* root = node().get<InterfaceRoot>();
  if (!root || (int(screen.x) == beforeWidth && int(screen.y) == beforeHeight)) return;
  // The tighter side decides: the design's 1280/720 is 1.78, so 1280x960 (1.33) fits the width and
  // 2400x1080 (2.22) the height.
  root->fitWidth = float(manualWidth) / float(manualHeight) > screen.x / screen.y;
  root->fitHeight = !root->fitWidth;
  beforeWidth = int(screen.x), beforeHeight = int(screen.y);
}

void SafeAreaAnchorPatch::created() {
  if (auto* anchor = node().get<Pin>()) isFlagBtn ? SetFlagPopUp(*anchor) : SetUIAnchorOffset(*anchor);
}

void SafeAreaAnchorPatch::SetFlagPopUp(Pin& anchor) const {
  constexpr float besideNotch = 460, belowNotch = 15;
  Vec2 screen = world().device().screenSize(), at = anchor.offset();
  Rect safe = world().device().safeArea();
  if (safe.w != screen.x) at.x += besideNotch;
  if (safe.h != screen.y) at.y -= belowNotch;
  anchor.setOffset(at);
}

void SafeAreaAnchorPatch::SetUIAnchorOffset(Pin& anchor) const {
  Vec2 screen = world().device().screenSize(), at = anchor.offset();
  Rect safe = world().device().safeArea();
  Place side = anchor.side();
  if (safe.h != screen.y) {
    if (side == Place::bottom) at.y += safe.y * 0.5f;
    if (side == Place::top) at.y -= float((int(screen.y) - int(safe.h) - int(safe.y)) / 2);
  }
  if (safe.w != screen.x) {
    // With 2250 safe from x 100 on a width of 2400, 50 are lost at the right: topRight moves by
    // 12, right and bottomRight by 6, cut to whole numbers.
    int right = int(screen.x) - int(safe.w) - int(safe.x);
    if (side == Place::bottomLeft) at.x += safe.x * 0.125f;
    if (side == Place::left) at.x += safe.x * 0.5f;
    if (side == Place::topLeft) at.x += safe.x * 0.25f;
    if (side == Place::topRight) at.x -= float(right / 4);
    if (side == Place::right || side == Place::bottomRight) at.x -= float(right / 8);
  }
  anchor.setOffset(at);
}

bool SafeAreaAnchorPatch::IsNotchDisplay_LeftMiddle() const {
  Vec2 screen = world().device().screenSize();
  Rect safe = world().device().safeArea();
  // A strip lost in height alone makes this true as well.
  return safe.w - std::abs(safe.x) != screen.x || safe.h - std::abs(safe.y) != screen.y;
}

int SafeAreaAnchorPatch::GetRightOffset() const {
  Vec2 screen = world().device().screenSize();
  Rect safe = world().device().safeArea();
  return safe.w == screen.x ? 0 : int(screen.x) - int(safe.w) - int(safe.x);
}
