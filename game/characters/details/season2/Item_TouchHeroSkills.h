#pragma once
// The skills of the run mode as icons: in the slots that are taken along, and in the list of all.
#include <functional>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"

namespace Excel {
struct Active;
}

class Item_TouchHeroEquipSkill : public Component {
 public:
  /// `row`: none when the slot is empty.
  void SetData(const Excel::Active* row, int skillLevel, std::function<void()> clicked);
  void OnClick_Equip();
  CLICK(Item_TouchHeroEquipSkill, OnClick_Equip);

 private:
  LINK(Sprite, IconSprite);
  LINK(Label, LevelLabel);
  LINK(Sprite, GradeIcon);
  std::function<void()> click;
};

class Item_TouchHeroListSkillSlot : public Component {
 public:
  /// `level`: 0 before it is learned, -1 before its grade is reached.
  void SetData(const Excel::Active& row, int level, bool isSelected);
  int Skill() const { return skill; }
  void OnClick_Select();
  CLICK(Item_TouchHeroListSkillSlot, OnClick_Select);

 private:
  LINK(Sprite, IconSprite);
  LINK(Label, LockLabel);
  LINK(Node, LockIconSpr);
  LINK(Node, SelectSpr);
  LINK(Label, LevelLabel);
  LINK(Sprite, GradeIcon);
  LINK(Widget, GradeBlur);
  LINK(Label, SkillTypeLabel);
  LINK(Widget, SkillTypeBg);
  LINK(Label, SkillCardCntLabel);
  int skill = 0;
};
