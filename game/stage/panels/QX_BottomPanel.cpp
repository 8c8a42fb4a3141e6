/*
 * Lends its node to the battle as a parent until it is cleared, and plays the particles of the
 * critical effect at its event.
 */
#include "game/stage/panels/QX_BottomPanel.h"

#include "game/battle/view/BattleInterface.h"

REGISTER_COMPONENT(QX_BottomPanel);

void QX_BottomPanel::InitChild(const PanelData&) {
  BattleInterface::SetParent(&node());
  Flash(&Particles::stop);
}

void QX_BottomPanel::ChildClearObj() { BattleInterface::SetParent(nullptr); }
void QX_BottomPanel::ChildHandleGameEvent(GameEvent&) { Flash(&Particles::play); }

void QX_BottomPanel::Flash(void (Particles::*call)()) {
  // The link is optional: without it nothing flashes.
  if (criEffectPosition)
    for (auto& particles : criEffectPosition->findAll<Particles>()) ((*particles).*call)();
}
