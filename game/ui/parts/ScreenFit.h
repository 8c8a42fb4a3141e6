#pragma once
// How the interface adapts to the screen's shape and to notches.
#include "engine/widgets/InterfaceRoot.h"
#include "game/core/Prelude.h"

/// On the root of the interface: shows the whole design, whatever the screen's shape.
class MultiResolutionUIRoot : public Component {
 public:
  SETTING(int, manualWidth, 1280);
  SETTING(int, manualHeight, 720);
  void SetCurrentResolution();
  void firstUpdate() override;
  void update() override { SetCurrentResolution(); }

 private:
  int beforeWidth = 0, beforeHeight = 0;  // the screen seen last
};

/// On a pin: moves it once by a part of what the notch takes.
class SafeAreaAnchorPatch : public Component {
 public:
  SETTING(bool, isFlagBtn, false);  ///< a flag that hangs beside its button
  void created() override;

  void SetUIAnchorOffset(Pin& anchor) const;
  void SetFlagPopUp(Pin& anchor) const;
  bool IsNotchDisplay_LeftMiddle() const;
  int GetRightOffset() const;  ///< pixels that are lost at the right side
};
