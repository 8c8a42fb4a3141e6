#pragma once
#include "game/hud/rewards/opening/QX_RewardItemInfo.h"
#include "game/ui/lists/QX_TapItemScroll.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A letter: who writes, and what is in it.
class QX_MailBox_Item : public RWUISimpleContents {
 public:
  void SetNewItem(const std::string& name);
  void OnClick_Confirm();

 private:
  LINK(ConfirmBtnControl, ConfirmBtn);
  LINK(Node, DisableBtn);
  LINK(Label, LB_Name);
  LINK(Label, LB_InFo);
  LINK(Label, LB_Date);
  LINK(QX_RewardItemInfo, rewardInfo);
  std::string MailName;
};

/// The player's letters, behind a tab. The list follows the box.
class QX_MailBox : public QX_TapItemScroll<RWUIWrapSimpleContent, QX_MailBox_Item> {
 public:
  void OnClick_ReceiveAll();
  CLICK(QX_MailBox, OnClick_ReceiveAll);

  TabItemList SelectTap() override { return TabItemList::Reward_PostOffice; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override;
  std::string OriginItem() override { return "UI/UIContent/Item_Mailbox"; }
  void SetScrollSetting(bool isChangeTap) override;
  void SetItem(QX_MailBox_Item& row, int realIndex) override;
  void ClearChild() override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 private:
  void ShowReceiveAll();
  LINK(ConfirmBtnControl, ReceiveAll);
  LINK(Node, NotRewardHave);
  int shown = -1;  // letters in the list; -1 while another tab is open
};
