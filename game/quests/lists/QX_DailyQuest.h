#pragma once
#include <vector>

#include "engine/widgets/controls/Button.h"
#include "game/quests/lists/QuestRow.h"
#include "game/ui/lists/QX_TapItemScroll.h"

namespace Excel {
struct DailyQuest;
}

class QX_DailyQuest_Item : public QuestRow {
 public:
  void SetNewItem(int keyList);
  std::vector<GameEventType> EventList() override { return {GameEventType::ACHIVEMENT_DAILY_REFRESH}; }
  /// What the quest asks for, as the player reads it.
  static std::string TitleOf(const Excel::DailyQuest& row);

 protected:
  void Draw() override;
  void OnClick_Confirm() override;

 private:
  LINK(Node, Icon_Clear);
  int CurrentQuest = 0;
};

/// The quests of the day. While the list is open it keeps its order, however the quests go on.
class QX_DailyQuest : public QX_TapItemScroll<RWUIWrapContent, QX_DailyQuest_Item> {
 public:
  void OnClick_ReceiveAll();
  CLICK(QX_DailyQuest, OnClick_ReceiveAll);

  TabItemList SelectTap() override { return TabItemList::Reward_DailyQuest; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override { return int(shown.size()); }
  std::string OriginItem() override { return "UI/UIContent/Item_DailyQuest"; }
  void SetScrollSetting(bool isChangeTap) override;
  void SetItem(QX_DailyQuest_Item& row, int realIndex) override { row.SetNewItem(shown[std::size_t(realIndex)]); }
  void ClearChild() override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 private:
  void ShowReceiveAll();
  LINK(Button, ReceiveAll);
  std::vector<int> shown;
};
