#pragma once
#include <vector>

#include "engine/widgets/controls/Arrangement.h"
#include "game/core/Prelude.h"
#include "game/tables/RewardItem.h"

class BasePanel;

/// Lays a list of rewards out, each in a view of its own (QX_RewardItemView.h):
///
///   <node id="rewardInfo" class="QX_RewardItemInfo" MaxCount="0"><grid id="gridList" cell="150 190" columns="5"/></node>
class QX_RewardItemInfo : public Component {
 public:
  /// In place of those that it showed. `parent`: the screen that it belongs to.
  void SetRewardList(const std::vector<RewardItem>& items, BasePanel* parent, bool setClippingOn);
  void ClearResource();  ///< gives the views back
  void Reposition();

  int TotalItemCount() const { return int(copyObject.size()); }
  int maxPerLine() const { return gridList ? gridList->columnsNow() : 0; }
  Grid* mainGrid() const { return gridList ? &*gridList : nullptr; }

  void destroyed() override { copyObject.clear(); }

 private:
  Arrangement* Where() const;

  LINK_OPTIONAL(Node, Ellipsis);  ///< shows when some are left out
  LINK_OPTIONAL(Table, tableList);
  LINK_OPTIONAL(Grid, gridList);
  SETTING(int, MaxCount, 2);  ///< of the list are looked at; 0: all
  SETTING(std::string, originItemPath, "UI/UIContent/Item_Reward_Plain");
  Ref<BasePanel> parentPanel;
  std::vector<Ref<Node>> copyObject;
};
