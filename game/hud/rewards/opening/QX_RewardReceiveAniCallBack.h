#pragma once
#include "engine/motion/Animator.h"
#include "game/core/Prelude.h"

class QX_RewardReceivePanel;

/// How far the opening of a box has come. The animator leads: its marked states set the status, and its clips say when
/// the next card is seen. Taps, the back key and skipping may come at any moment.
class QX_RewardReceiveAniCallBack : public Component {
 public:
  enum class status : int { idle = 0, box_Open_Ani = 1, View_Reward = 2, View_RewawrdEnd = 3, View_TotalList = 4 };

  void InitAni();
  bool OnClickNext();  ///< a tap; false only when everything lies on the table
  void Call_NextRewardItem();
  void EndRewardList();
  /// Of the card that comes next: its light and its sound.
  void SetGrade(int next);
  status CurrentStatus = status::idle;

  /// From the animator, when the next card is seen.
  void ChangeRewardItem();
  CLICK(QX_RewardReceiveAniCallBack, ChangeRewardItem);

  Ref<QX_RewardReceivePanel> receivePanel;

 private:
  void ShowTotalList();

  LINK(Animator, GachaAni);
  int grade = 1;
};
