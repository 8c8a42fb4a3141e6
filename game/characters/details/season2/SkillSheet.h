#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"

namespace Excel {
struct Active;
}

/// A skill of the run mode at a level: <use id="sheet" path="UI/Details/SkillSheet"/>
class SkillSheet : public Component {
 public:
  void Show(const Excel::Active& row, int level);

  /// The crown of the two finest grades; none for the others.
  static void ShowRank(Sprite& sprite, int grade);

 private:
  LINK(Sprite, SkillIcon);
  LINK(Sprite, SkillGrade);
  LINK(Label, SkillLevel);
  LINK(Label, SkillName);
  LINK(Label, SkillDesc);
  LINK(Label, SkillStatName);
  LINK(Label, SkillStatVal);
};
