#pragma once
#include <string>
#include <vector>

#include "engine/widgets/controls/Arrangement.h"
#include "game/core/Prelude.h"
#include "game/tables/RewardItem.h"

class BasePanel;

/// Rewards in a grid, one view each. Each is named so that a grid with order="letters" shows the best grades first.
class QX_RewardItemInfo : public Component {
 public:
  /// `setClippingOn`: the effects of cards are cut at the edge of the list.
  void SetRewardList(const std::vector<RewardItem>& items, BasePanel* parent, bool setClippingOn);
  void ClearResource();
  void Reposition();
  int TotalItemCount = 0;  ///< views shown
  int maxPerLine() const;

  LINK(Grid, mainGrid);

  void destroyed() override { views.clear(); }

 private:
  LINK_OPTIONAL(Table, table);
  LINK_OPTIONAL(Node, Ellipsis);  ///< shown when there is more than the grid may show
  SETTING(int, MaxCount, 2);      ///< how many entries of a list it looks at; 0: all
  SETTING(std::string, originItemPath, "");

  Ref<BasePanel> parentPanel;
  std::vector<Ref<Node>> views;
};
