#pragma once
#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/hud/ranking/StageRanking.h"
#include "game/ui/BasePanel.h"

class QX_ChattingBlock_List;

/// A player who is hidden. What the ranking knows of him may come later, or never: he can be shown again all the same.
class QX_ChattingBlock_List_item : public Component {
 public:
  void SetBlockItem(const StageRanking& currentRanking, QX_ChattingBlock_List& parent);
  void SetBlockItem(std::string uid, QX_ChattingBlock_List& parent);
  void OnclickDelete();
  CLICK(QX_ChattingBlock_List_item, OnclickDelete);
  /// So that the list need not ask for him. The ranking may not know him, or not by his present name.
  static void Remember(const StageRanking& blocked);

 private:
  Routine GetBlockListData(std::string uid);

  LINK(Label, RankingLabel);
  LINK(Label, NickNameLabel);
  LINK(Sprite, iconSprite);
  Ref<QX_ChattingBlock_List> Parent;
  std::string blockedUid;
  RoutineHandle fetching;
};

/// All players who are hidden in the chat. Opened with the node that it shall cover.
class QX_ChattingBlock_List : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void Reposition();
  void OnDestroyed() override { item.clear(); }

 private:
  Routine RepositionLater();

  LINK(Widget, BlockWidget);
  LINK(QX_ChattingBlock_List_item, origin);
  LINK(Grid, GridView);
  LINK(ScrollView, scrollView);
  LINK(Node, NobodyLabel);
  std::vector<Ref<QX_ChattingBlock_List_item>> item;  // kept from opening to opening
};
