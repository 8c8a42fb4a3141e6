#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "game/ui/BasePanel.h"

/// The banner for a stage that is cleared, opened with its number, or with a text. It closes by itself.
class QX_ClearPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;

 private:
  LINK(Label, TextLabel);
  LINK(Label, Text2Label);
  LINK(Animator, animator);
};
