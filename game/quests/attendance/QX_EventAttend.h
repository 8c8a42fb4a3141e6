#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/controls/Button.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/ui/lists/QX_TapItemScroll.h"

namespace Excel {
struct EventAttend;
}

/// A day of the calendar.
class QX_EventReward : public RWUISimpleContents {
 public:
  void SetItem(const Excel::EventAttend& row, bool isTaken, bool isToday);
  void SetGetRewardAni();  ///< the stamp comes down
  void PlaySound();
  CLICK(QX_EventReward, PlaySound);

 private:
  LINK(Animator, ani);
  LINK(Sprite, Item_Daily);
  LINK(QX_RewardItemView, rewardView);
  LINK(Label, LB_Day);
  LINK(Node, Icon_Complete);
  LINK(Node, SelectedLineObj);
  SETTING(Color, DefaultColor, *Color::parse("#022179"));
  SETTING(Color, TodayColor, *Color::parse("#18A6FB"));
  SETTING(Color, DefaultFontColor, *Color::parse("#4888F3"));
  SETTING(Color, TodayFontColor, Color::white());
};

/// Its last day, which is worth more.
class QX_EventRewardBig : public Component {
 public:
  void SetItem(const Excel::EventAttend& row, bool isTaken);
  void OnReceiveLastReward();

 private:
  LINK(QX_RewardItemView, rewardView);
  LINK(Label, TopLabel);
  LINK(Label, BottomLabel);
  LINK(Node, Icon_Complete);
};

/// The calendar of daily gifts. Its last day has a place of its own beside the others.
class QX_EventAttend : public QX_TapItemScroll<RWUIWrapSimpleContent, QX_EventReward> {
 public:
  void OnClickBtn();
  CLICK(QX_EventAttend, OnClickBtn);
  static bool HasGift();  ///< today's waits
  /// Records it as taken, and says what it is, which the caller gives; none for a day without a row.
  static const Excel::EventAttend* TakeToday();

  TabItemList SelectTap() override { return TabItemList::EVENT_ATTEND; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override;
  std::string OriginItem() override { return "UI/UIContent/Item_Daily"; }
  void SetScrollSetting(bool isChangeTap) override;
  void SetItem(QX_EventReward& row, int realIndex) override;
  void ClearChild() override;

 private:
  void UpdateLastEvent();
  LINK(Button, ReceiveBtn);
  LINK(Node, lastEvent);
  Ref<QX_EventRewardBig> createObj;  // the last day
  Ref<QX_EventReward> TodayReward;
  int AttendentDay = -1;
};
