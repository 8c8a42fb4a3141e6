/*
 * Declares two tab pages built on one scroll template, which differ in tab, prefab, sheet and row
 * type. The template gets from each page the number of rows, the prefab path and the filling of a
 * row. SelectTap ties a page to its tab: it decides both the group the page belongs to and when it
 * is visible.
 */
#pragma once
// The pages of what lifts the whole account: memorials, and what the party learns together.
#include "engine/widgets/controls/Arrangement.h"
#include "game/characters/details/account/QX_Game_MemorialUpdate.h"
#include "game/characters/details/account/QX_Game_PartyPassiveUpdate.h"
#include "game/ui/lists/QX_TapItemScroll.h"

class QX_Game_MemorialList : public QX_TapItemScroll<RWUIWrapContent, QX_Game_MemorialUpdate> {
 public:
  TabItemList SelectTap() override { return TabItemList::Upgrade_MemorialList; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override;
  std::string OriginItem() override { return "UI/UIContent/Item_MemorialUpgrade"; }
  // The flag makes no difference here; each call sets up the whole view again.
  void SetScrollSetting(bool) override { SetScrollView(); }
  void SetItem(QX_Game_MemorialUpdate& row, int realIndex) override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
};

// Its rows come from two key lists: MaxItemCount counts the scrolling ones alone, and
// SetScrollSetting puts the fixed ones under TopSkillTable.
class QX_Game_PartyPassive : public QX_TapItemScroll<RWUIWrapContent, QX_Game_PartyPassiveUpdate> {
 public:
  TabItemList SelectTap() override { return TabItemList::Upgrade_PartyPassive; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override;
  std::string OriginItem() override { return "UI/UIContent/Item_PartyPassive"; }
  void SetScrollSetting(bool) override;  ///< opens what the touch hero's grade allows
  void SetItem(QX_Game_PartyPassiveUpdate& row, int realIndex) override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 private:
  LINK(Arrangement, TopSkillTable);  ///< those that always show, above the list
};
