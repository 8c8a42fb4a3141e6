/*
 * Plays a sound and the banner's animation when its event comes, and closes the panel when the
 * animation enters a mark.
 */
#include "game/stage/panels/QX_BossPanel.h"

REGISTER_COMPONENT(QX_BossPanel);

static constexpr int bossSound = 10010;

void QX_BossPanel::InitChild(const PanelData&) {
  for (auto& mark : BossApear->marks()) mark.entered = [this](const std::string&) { EndPanel(); };
}

void QX_BossPanel::ChildHandleGameEvent(GameEvent&) {
  PlayEffectSound(bossSound);
  BossApear->play("appear", true);
}
