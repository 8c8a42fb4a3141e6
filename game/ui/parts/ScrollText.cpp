/*
 * Moves a line of news across its panel. SetTextSetting only stores the text; the next update
 * measures it and either stops there, if it fits, or scrolls from the following update on.
 */
#include "game/ui/parts/ScrollText.h"

#include "engine/templates/Templates.h"
#include "game/core/time/TimeControl.h"

REGISTER_COMPONENT(ScrollText);

void ScrollText::SetTextSetting(std::string Text, float MoveSpeed) {
  node().setActive(!Text.empty());
  if (Text.empty()) return;
  NoticeMoveSpeedControl = MoveSpeed;
  LB_NotifiObj->setText(std::move(Text));
  isMeasured = false;
  setUpdating(true);  // a short text had stopped it
}

void ScrollText::Measure() {
  isMeasured = true;
  MoveEndTime = 0;
  float room = BackGroundWidgetSize->width(), length = LB_NotifiObj->width();
  bool fits = room > length;
  start = fits ? 0 : room / 2;
  // With the left pivot x is the text's left edge: a room of 600 and a length of 1000 run from 300
  // to -1300, out of the panel at both ends.
  end = -room / 2 - length;
  LB_NotifiObj->setPivot(fits ? Place::centre : Place::left);
  LB_NotifiObj->node().setPosition({start, 0, 0});
  setUpdating(!fits);
}

void ScrollText::update() {
  if (!isMeasured) return Measure();
  constexpr float pause = 1;
  float delta = TimeControl::CurrentDeltaTime;
  Vec3 at = LB_NotifiObj->node().position();
  if (at.x < end) {
    MoveEndTime += delta;
    if (MoveEndTime > pause) at.x = start;
  } else {
    MoveEndTime = 0;
    // The position is local, hence the division by the parent's scale: speed 8 at a scale of 1/360
    // gives 45 units a second.
    at.x -= delta / NoticeMoveSpeedControl / LB_NotifiObj->node().parent()->transform().scale().x;
  }
  LB_NotifiObj->node().setPosition(at);
}
