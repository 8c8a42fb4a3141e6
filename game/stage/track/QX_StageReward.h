#pragma once
#include <optional>

#include "engine/widgets/controls/ProgressBar.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/tables/RewardItem.h"
#include "game/ui/lists/QX_TapItemScroll.h"
#include "game/ui/parts/ConfirmBtnControl.h"

namespace Excel {
struct StageReward3;
}

/// A step of a track of rewards: what it gives, and how far it still is.
class QX_StageRewardItem : public RWUIContents {
 public:
  enum class State { taken, takeable, waiting, next, locked };  ///< waiting: earned, after the one before it
  void Show(const Excel::StageReward3& row, State state, float way);
  /// Of any track. `remain`: what the gauge says; `list` and `step`: what ACHIVEMENT_GET_ITEM tells when it is taken.
  void Show(const std::string& name, const RewardItem& reward, State state, float way, const std::string& remain,
            int list, int step);
  void SetButtonText(std::string text) { GetBtn->SetText(std::move(text)); }
  std::vector<GameEventType> EventList() override { return {}; }
  void HandleGameEvent(GameEvent&) override {}

 private:
  LINK(Label, StageLabel);
  LINK(QX_RewardItemView, rewardItemView);
  LINK(Widget, Progress);
  LINK(Sprite, Fill);
  LINK(Label, LB_Current_Num);  ///< how far it still is
  LINK(Label, LB_Next);         ///< where the player is, on the road
  LINK(Node, Taken);
  LINK(Node, Shine);
  LINK(Node, Lock);
  LINK(ConfirmBtnControl, GetBtn);
};

/// The rewards of the road, each behind a wave. They are taken in their order.
class QX_StageReward : public QX_TapItemScroll<RWUIWrapContent, QX_StageRewardItem> {
 public:
  static bool CanTake();                    ///< the next one is due
  static bool StagebossrewardTake(int id);  ///< only the next one, once its wave is won; else nothing happens
  static void GetAllStageReward();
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
  LINK(Node, AllReceiveBtn);
};
