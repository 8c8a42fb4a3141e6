/*
 * Declares the page that joins two views of one hero: an area for his active skills and a scroll
 * list for his passives. The list's length comes from PassiveSkill, so that vector must be filled
 * before the scroll view is set up.
 */
#pragma once
#include "game/characters/details/skills/QX_Game_SkillUpgradeTouch.h"
#include "game/ui/lists/QX_TapItemScroll.h"

/// The right half of a hero's page: the skills that he fights with, and below them his passives.
class QX_Game_RightUpgradeTouch : public QX_TapItemScroll<RWUIWrapContent, QX_Game_SkillUpgrade> {
 public:
  TabItemList SelectTap() override { return TabItemList::Upgrade_Character; }
  bool IsCurrentTap(TabItemList tab) override;
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override { return int(PassiveSkill.size()); }
  std::string OriginItem() override { return "UI/UIContent/Item_SkillUpgrade"; }
  void SetScrollSetting(bool isChangeTap) override;
  void ClearChild() override;
  void SetItem(QX_Game_SkillUpgrade& row, int realIndex) override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 private:
  // Refills both vectors from scratch; they stay empty when the hero is not owned.
  void CollectSkills();

  LINK(QX_Game_SkillUpgradeTouch, ActiveSkillObj);
  // Stays -1 until the first hero is chosen.
  int LastSelectCharacterIndex = -1;
  std::vector<SkillInterFace> ActiveSkillList, PassiveSkill;
};
