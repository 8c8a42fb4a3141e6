#pragma once
#include <functional>

#include "game/hud/stock/QX_StageRewardItem.h"
#include "game/ui/lists/QX_TapItemScroll.h"

/// The rewards of the road, each behind a wave. They are taken in their order.
class QX_StageReward : public QX_TapItemScroll<RWUIWrapContent, QX_StageRewardItem> {
 public:
  static bool CanTake();  ///< the next one is due
  /// Whether one like this is among those that can be taken.
  static bool IsDue(const std::function<bool(const RewardItem&)>& wanted);
  /// Only the next one, once its wave is won; else nothing happens.
  static bool StagebossrewardTake(int id);
  static void GetAllStageReward();
  /// The next row that can be taken becomes the target "StageReward_Get" of the tutorial's pointers, until it is taken.
  void IsTutorialOn(bool on) { isTutorialFlag = on, pointedAt = 0; }
  void OnClickAll() { GetAllStageReward(); }
  CLICK(QX_StageReward, OnClickAll);

  TabItemList SelectTap() override { return TabItemList::Reward_StageClear; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override;
  std::string OriginItem() override { return "UI/UIContent/Item_StageReward"; }
  void SetScrollSetting(bool isChangeTap) override;
  void ResetScrollPosition() override;
  void ClearChild() override;
  void SetItem(QX_StageRewardItem& row, int position) override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 private:
  void Follow();
  LINK(Node, AllReceiveBtn);
  bool isTutorialFlag = false;
  int pointedAt = 0;
  int justTaken = 0, isTakeRewardAni = 0;  // the second until the list is filled anew: its stamp comes down
};
