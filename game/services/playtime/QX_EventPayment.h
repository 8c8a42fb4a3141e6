#pragma once
#include "game/hud/stock/QX_StageRewardItem.h"
#include "game/ui/lists/QX_TapItemScroll.h"

/// The gifts for time played, as a tab of the event panel: a row for each step, and a button for all that are due.
class QX_EventPayment : public QX_TapItemScroll<RWUIWrapContent, QX_StageRewardItem> {
 public:
  void OnClickAllReceive();

  TabItemList SelectTap() override { return TabItemList::EVENT_TIME; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override;
  std::string OriginItem() override { return "UI/UIContent/Item_StageReward"; }
  void SetScrollSetting(bool isChangeTap) override;
  void SetItem(QX_StageRewardItem& row, int realIndex) override;
  void ResetScrollPosition() override;
  void ClearChild() override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;

 private:
  static void Receive();
  static void Pay(const std::vector<RewardItem>& rewards);
  void Refresh();

  LINK(Node, frame);
  LINK(ConfirmBtnControl, confirmBtn);
  SETTING(Color, ColorGuage, (Color{0, 247 / 255.f, 12 / 255.f, 1}));
  bool isShown = false;
  std::int64_t second = 0;  // to which the rows are up to date
  int shownStep = 0;        // the one that the list has gone to
};
