/*
 * Opening the panel and both of its buttons lead to ShowPage(), which sets pages and buttons from
 * a single flag.
 */
#pragma once
#include "engine/widgets/controls/Button.h"
#include "game/ui/BasePanel.h"

/// How the infinity dungeon works, on two pages.
class QX_InfinityDGGuidPanel : public BasePanel {
 public:
  // Each opening starts on the left page, whichever was shown last.
  void InitChild(const PanelData&) override { ShowPage(true); }
  bool ignoreVolumeDown() const override { return true; }
  void OnClick_GuideLeft() { ShowPage(true); }
  void OnClick_GuideRight() { ShowPage(false); }
  CLICK(QX_InfinityDGGuidPanel, OnClick_GuideLeft);
  CLICK(QX_InfinityDGGuidPanel, OnClick_GuideRight);

 private:
  void ShowPage(bool isLeft);

  LINK(Button, GuideLefButton);
  LINK(Button, GuideRigButton);
  LINK(Node, InfoObjLeft);
  LINK(Node, InfoObjRight);
};
