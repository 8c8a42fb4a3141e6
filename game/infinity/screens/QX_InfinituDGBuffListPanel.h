#pragma once
#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/ui/BasePanel.h"

/// A blessing in the list: its picture, how many there are, and its name.
class QX_InfinityDGSkillSlot_tem : public Component {
 public:
  void SetData(int buffIdx, int count);

 private:
  LINK(Sprite, IconSprite);
  LINK(Label, CountLabel);
  LINK(Label, NameLabel);
  LINK(Label, DescLabel);
};

/// The blessings of this week, and what all of a kind do together.
class QX_InfinituDGBuffListPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  /// "20%", by its place among the labels; empty for a kind that the player has not.
  static std::vector<std::string> Effects();
  bool ignoreVolumeDown() const override { return true; }
  void OnDestroyed() override { uiScrollList.clear(); }

 private:
  LINK(Arrangement, ScrollGrid);
  LINK(engine::ScrollView, ScrollView);
  LINK(Node, NothingLabel);
  LINKS(Label, EffectLabel);  ///< one for each kind, in the order of their numbers; skills have two
  std::vector<Ref<QX_InfinityDGSkillSlot_tem>> uiScrollList;
};
