#pragma once
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/characters/details/skills/Item_SkillUpgrade_Active.h"
#include "game/characters/details/skills/QX_Game_SkillUpgrade.h"

/// The skills that a hero fights with, and the chosen one of them, to be raised. A chosen one that is fired becomes the
/// skill on his button at once.
class QX_Game_SkillUpgradeTouch : public QX_Game_SkillUpgrade {
 public:
  void SetSkillItem(std::vector<SkillInterFace> skills, SkillInterFace chosen);
  void SetActive(bool on);  ///< hides RWUIContents::SetActive: without the area nothing is chosen

  void ChildUnregisterGameEvent() override;
  void OnDestroyed() override { slots.clear(); }

 private:
  void Refresh() override;
  SkillInterFace Chosen() const override;
  Barrier WhyNot(const SkillInterFace& skill) const override;
  void Raised() override;
  void OnSlotClick(int skill);
  void ShowSlots();

  LINK(ScrollView, slotScroll);
  LINK(Arrangement, GridSkills);
  std::vector<SkillInterFace> activeSkillLists;
  int selectedPassive = 0;  // outlives redraws: money that drops must not jump back to another skill
  std::vector<Ref<Item_SkillUpgrade_Active>> slots;
};
