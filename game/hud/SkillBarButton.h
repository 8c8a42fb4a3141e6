#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"

/// What the buttons of all skill bars have in common: a picture under a ring that runs down, a lock, and a gag for
/// whoever may not speak.
class SkillBarButton : public GameEventHandler {
 protected:
  static constexpr Color lit = Color::white(), dim{0.4f, 0.4f, 0.45f, 1};

  void ShowLocked();
  void ShowRest(float part, double seconds);  ///< what is left of its rest
  void ShowGag(bool silent);
  void ShowToolTip(std::string text);

  LINK(Animator, ani);
  LINK(Sprite, Portrait);
  LINK(Sprite, Icon_Character);
  LINK(Node, Icon_Lock);
  LINK(Node, Bg_Guage);
  LINK(Sprite, Guage);
  LINK(Label, LB_Time);
  LINK(Node, tooltipTf);
  LINK(Node, iconSilence);
  SETTING(Color, coolTimeColor, (Color{31 / 255.f, 216 / 255.f, 253 / 255.f, 1}));
  SETTING(Color, RevicerColor, Color::white());
};
