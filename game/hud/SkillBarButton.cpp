/*
 * Switches the parts of a skill button between locked, resting and silenced, and places its
 * tooltip, for the skill bars that derive from it.
 */
#include "game/hud/SkillBarButton.h"

#include "game/core/time/TimeControl.h"
#include "game/ui/QX_ToolTip.h"

void SkillBarButton::ShowLocked() {
  Portrait->node().setActive(false);
  Icon_Character->node().setActive(false);
  Bg_Guage->setActive(false);
  iconSilence->setActive(false);
  Icon_Lock->setActive(true);
}

void SkillBarButton::ShowRest(float part, double seconds) {
  constexpr int secondsLayout = 7;
  Guage->setAmount(part);
  // The last moment, say 0.4 seconds, still reads as one second.
  LB_Time->setText(TimeControl::ConvertSecToTimeTypeString(std::max(seconds, 1.), secondsLayout));  // no hundredths
}

void SkillBarButton::ShowGag(bool silent) {
  if (silent)
    Portrait->setColor(dim);
  else if (iconSilence->activeSelf())
    Portrait->setColor(lit);
  iconSilence->setActive(silent);
}

void SkillBarButton::ShowToolTip(std::string text) {
  QX_ToolTip::SetUpdateToolTIpData(std::move(text), tooltipTf->worldPosition(), true);
}
