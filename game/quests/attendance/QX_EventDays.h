#pragma once
#include <vector>

#include "game/hud/stock/QX_RewardItem.h"
#include "game/ui/lists/QX_TapItemScroll.h"

/// A day with a gift of its own.
class QX_EventDay : public QX_RewardItem {
 public:
  void SetDay(Status list, int position, const RewardItem& item, State state);

 private:
  LINK(Label, DayLabel);
};

/// What the tabs of such days share: they answer to the tab of one track, and let each day be taken once.
class QX_EventDays : public QX_TapItemScroll<RWUIWrapSimpleContent, QX_EventDay> {
 public:
  TabItemList SelectTap() override { return currentSelectedGroup; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, TabItemList::EVENT_ATTEND); }
  std::string OriginItem() override { return "UI/UIContent/Item_EventDay"; }
  void SetScrollSetting(bool) override { SetScrollView(); }
  int MaxItemCount() override { return int(Rewards().size()); }
  void SetItem(QX_EventDay& row, int position) override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void OnClickBtn(int position);

 protected:
  explicit QX_EventDays(QX_RewardItem::Status itsKind) : kind(itsKind) {}
  virtual std::vector<RewardItem> Rewards() = 0;  ///< by day
  virtual bool IsTaken(int position) = 0;
  virtual bool CanTake(int position) = 0;
  virtual void Take(int position) = 0;
  TabItemList currentSelectedGroup = TabItemList::EVENT_ATTEND_COMBO;

 private:
  QX_RewardItem::Status kind;
};

/// An event with gifts on several days.
class QX_EventAttendentCombo : public QX_EventDays {
 public:
  QX_EventAttendentCombo() : QX_EventDays(QX_RewardItem::Status::EVENT_7D) {}
  bool IsCurrentTap(TabItemList tab) override;

 protected:
  std::vector<RewardItem> Rewards() override;
  bool IsTaken(int position) override;
  bool CanTake(int position) override;
  void Take(int position) override;
};

/// The days of a player who was away for long.
class QX_EventComeback : public QX_EventDays {
 public:
  QX_EventComeback() : QX_EventDays(QX_RewardItem::Status::EVENT_COMBACK) {}
  bool IsCurrentTap(TabItemList tab) override;

 protected:
  std::vector<RewardItem> Rewards() override;
  bool IsTaken(int position) override;
  bool CanTake(int position) override;
  void Take(int position) override;
};
