#pragma once
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A reward that waits to be taken. It gives nothing itself: its button sends ACHIVEMENT_GET_ITEM with the kind of its
/// list and its id, and the list that it belongs to does the rest.
class QX_RewardItem : public RWUISimpleContents {
 public:
  enum class Status : int {
    InventoyItem = 0,
    StageReward = 1,
    EVENT_PAYMENT = 2,
    EVENT_TIME = 3,
    EVENT_7D = 4,
    EVENT_COMBACK = 5
  };

  /// `buttonText`: the key of a text. The button shows while the reward can be taken.
  void SetRewardItem(Status list, int ReceiveClick, const RewardItem& item, bool isTakeEnable,
                     std::string_view buttonText);
  void Onclick_RewardGet();

 private:
  LINK(QX_RewardItemView, rewardItemView);
  LINK(ConfirmBtnControl, Btn_Receive);
  Status status = Status::InventoyItem;
  int SendReceiveClick = 0;
};
