#pragma once
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/ui/BasePanel.h"

/// What a kind of reward is good for.
class QX_HelpPanelItem : public Component {
 public:
  void UpdatePanelItem(int reward);  ///< of another kind, from now on
  void UpdatePanelItem();

 private:
  LINK(Label, NameLabel);
  LINK(Label, DescLabel);
  LINK(Sprite, IconSprite);
  int CurReward = 0;  // its place in the table of rewards
};

/// Lists all kinds of rewards that have a description.
class QX_HelpPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void OnDestroyed() override { panelItems.clear(); }

 private:
  LINK(QX_HelpPanelItem, OriginItem);
  LINK(Arrangement, GridList);
  LINK(ScrollView, scrollView);
  std::vector<Ref<QX_HelpPanelItem>> panelItems;
};
