#pragma once
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"

/// Under the HP bar of a raid's boss: the skill that he uses next, and what is left of the wait for it.
class RaidBossSkillBar : public Component {
 public:
  void update() override;

 private:
  LINK(Node, content);
  LINK(Sprite, nextSkillIcon);
  LINK(Sprite, slideBar);
  LINK(Sprite, slideBack);
};
