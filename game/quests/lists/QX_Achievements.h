/*
 * Declares the achievement list and its rows. The list keeps only ids; a row keeps the id it was
 * last given and looks up sheet and progress afresh at each drawing. ASSETPANEL_ACHIVE marks a row
 * for one redraw in its next update, while the list answers the same event for its claim-all
 * button.
 */
#pragma once
#include <vector>

#include "engine/widgets/controls/Button.h"
#include "game/quests/lists/QuestRow.h"
#include "game/ui/lists/QX_TapItemScroll.h"

namespace Excel {
struct Achievement;
}

class QX_Achievements_Item : public QuestRow {
 public:
  // Draws at once, without waiting for update, since the row may have shown another achievement
  // before.
  void SetNewItem(const Excel::Achievement& achive);
  std::vector<GameEventType> EventList() override { return {GameEventType::ASSETPANEL_ACHIVE}; }

 protected:
  void Draw() override;
  void OnClick_Confirm() override;

 private:
  int RewardIdx = 0;
};

/// The achievements. They are sorted when their tab is chosen: what is claimed stays under the finger.
class QX_Achievements : public QX_TapItemScroll<RWUIWrapContent, QX_Achievements_Item> {
 public:
  void OnClick_ReceiveAll();
  CLICK(QX_Achievements, OnClick_ReceiveAll);
  static bool SortedAchive(int x, int y);  ///< x comes first

  TabItemList SelectTap() override { return TabItemList::Reward_Achievements; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override { return int(keyList.size()); }
  std::string OriginItem() override { return "UI/UIContent/Item_Achievements"; }
  void SetScrollSetting(bool isChangeTap) override;
  void SetItem(QX_Achievements_Item& row, int realIndex) override;
  void ClearChild() override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 private:
  void ShowReceiveAll();
  LINK(Button, ReceiveAll);
  // Ids in the order shown; a row's realIndex is an index into it.
  std::vector<int> keyList;
};
