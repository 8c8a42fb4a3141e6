#pragma once
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/ui/BasePanel.h"

/// A speech bubble at a point of the interface, kept inside the screen. A second one takes the place of the first.
class QX_ToolTip : public BasePanel {
 public:
  /// `position` in the world of the interface: `button->node().worldPosition()`. AutoHide: it closes
  /// when there was time to read it.
  static QX_ToolTip* SetUpdateToolTIpData(std::string text, Vec3 position, bool AutoHide);
  void HideWhenRead();
  void UpdateToolTIpData(std::string text, Vec3 position, bool AutoHide);

  void afterUpdate() override;
  bool isHeard() const override { return false; }

 private:
  void SetToolTipTopPosition();
  void SetToolTipBottomPosition();
  void Layout();
  Routine Hide();

  SETTING(float, LeftRightGapPos, 20);        ///< to the top and bottom of the usable area
  SETTING(float, MostWidth, 460);             ///< of a line of text
  SETTING(float, TopPositionHeight, 35);      ///< of the text above the point,
  SETTING(float, BottomPositionHeight, -32);  ///< and below it
  SETTING(float, TopPositionArrow, 0);        ///< the same for the arrow
  SETTING(float, BottomPositionArrow, 0);
  LINK(Node, TopRight);  ///< the corners of the usable area
  LINK(Node, LeftBottom);
  LINK(Node, Anchor);
  LINK(Label, LBText);
  LINK(Sprite, BG_Arrow);
  LINK(Widget, Bg_L);  ///< the ends of the bubble: the left one stands at its lower edge, the right one at its upper
  LINK(Widget, Bg_R);

  RoutineHandle autoHideCr;
  int Reposition = 0;  // layouts still to come
};
