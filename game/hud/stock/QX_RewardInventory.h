#pragma once
#include <vector>

#include "game/hud/stock/QX_RewardItem.h"
#include "game/ui/lists/QX_TapItemScroll.h"

/// The closed boxes of the player, behind a tab of the reward panel: one kind is opened by its button, or all at once.
class QX_RewardInventory : public QX_TapItemScroll<RWUIWrapSimpleContent, QX_RewardItem> {
 public:
  /// The first kind of boxes becomes the target "InvenReward_Get" of the tutorial's pointers, until they are opened.
  void IsTutorialOn(bool on) { isTutorialFlag = on, pointedAt = 0; }
  void OnClick_ReceiveAll();
  CLICK(QX_RewardInventory, OnClick_ReceiveAll);

  TabItemList SelectTap() override { return TabItemList::Reward_Inventory; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override { return int(armsBoxList.size()); }
  std::string OriginItem() override { return "UI/UIContent/Item_Reward"; }
  void SetScrollSetting(bool isChangeTap) override;
  void SetItem(QX_RewardItem& row, int realIndex) override;
  void ClearChild() override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 private:
  struct InventoyItem {
    int box, amount;
    RewardItem shown;
  };
  LINK(Node, NotRewardHave);
  LINK(Node, AllReceiveBtn);
  LINK_OPTIONAL(Node, todaysBoxes);
  std::vector<InventoyItem> armsBoxList;
  bool isTutorialFlag = false;
  int pointedAt = 0;  // a box
};
