#pragma once
#include "engine/motion/Particles.h"
#include "game/ui/BasePanel.h"

/// Holds what belongs to the battle but is drawn with the interface: bars, numbers, flying coins. Critical blows flash
/// on it.
class QX_BottomPanel : public BasePanel {
 public:
  QX_BottomPanel() { EventTypeList = {GameEventType::CRITICAL_FULL_SCREEN_EFFECT}; }
  void InitChild(const PanelData& data) override;
  void ChildClearObj() override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 private:
  void Flash(void (Particles::*call)());
  LINK_OPTIONAL(Node, criEffectPosition);
};
