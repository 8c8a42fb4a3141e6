#pragma once
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "game/core/Prelude.h"

/// A line of news. A text that is too long for its panel crosses it from right to left, over and over; a shorter one
/// rests in the middle.
class ScrollText : public Component {
 public:
  /// An empty text hides the ticker. A greater speed value makes it slower: seconds for half the screen's height.
  void SetTextSetting(std::string Text, float MoveSpeed = 8);
  /// Only the words; where it stands it goes on.
  void ChangeText(std::string Text) { LB_NotifiObj->setText(std::move(Text)); }

  void update() override;

 private:
  void Measure();

  LINK(Label, LB_NotifiObj);
  LINK(Panel, BackGroundWidgetSize);
  bool isMeasured = false;
  float MoveEndTime = 0;  // waited since the text has gone
  float start = 0, end = 0;
  float NoticeMoveSpeedControl = 8;
};
