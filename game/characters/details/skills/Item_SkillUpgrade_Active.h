#pragma once
#include <functional>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "game/characters/details/skills/SkillInterFace.h"
#include "game/core/Prelude.h"

/// A skill to choose: one that is fired, or one that works by itself.
class Item_SkillUpgrade_Active : public Component {
 public:
  void SetData(const SkillInterFace& skill, bool isSelected, std::function<void()> clicked);
  void OnClick_ActiveSkill();
  CLICK(Item_SkillUpgrade_Active, OnClick_ActiveSkill);

 private:
  LINK(Label, lb_levelTexts);
  LINK(Sprite, iconsList);
  LINK(Label, lb_needUpgradeTexts);
  LINK(Button, skillButtons);
  LINK(Node, selectedMark);
  LINK(Node, lockIcons);
  LINK(Node, lesson);  ///< it can be learned now
  std::function<void()> click;
};
