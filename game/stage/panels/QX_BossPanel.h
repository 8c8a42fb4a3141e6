#pragma once
#include "engine/motion/Animator.h"
#include "game/ui/BasePanel.h"

/// The banner that announces a boss.
class QX_BossPanel : public BasePanel {
 public:
  QX_BossPanel() { EventTypeList = {GameEventType::ASSETPANEL_VIEW_BOSSAPPEAR}; }
  void ChildHandleGameEvent(GameEvent& ge) override;
  void InitChild(const PanelData& data) override;

 private:
  LINK(Animator, BossApear);  ///< closes the panel at its end
};
