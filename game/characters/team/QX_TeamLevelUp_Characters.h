#pragma once
// Somebody of a party as a living figure on his coloured base.
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/widgets/Sprite.h"
#include "game/characters/team/QX_ViewSpineCharacter.h"
#include "game/core/events/GameEventHandler.h"

class BasePanel;

class QX_TeamLevelUp_Characters : public GameEventHandler {
 public:
  /// `character`: -1 leaves the place empty. The touch hero's has no number. `isSelectUpdate`: a tap on the figure is
  /// one on the hero's portrait.
  void SetData(int index, Vec3 position, int character, bool isNumbered, bool isSelectUpdate, BasePanel& parentPanel);
  void SetBottomBGColor(Color color) { BottomBG->setColor(color); }
  void SetAbilityIcon(const std::string& iconName);  ///< what he lends to the touch hero; empty: nothing
  void OnClick();
  CLICK(QX_TeamLevelUp_Characters, OnClick);

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUnregisterGameEvent() override;

 private:
  LINK(Particles, levelUp);
  LINK(Animator, Ani);
  LINK(QX_ViewSpineCharacter, IconCharacters);
  LINK(Sprite, PositionNum);
  LINK(Sprite, BottomBG);
  LINK(Sprite, AbilityIcon);
  LINK(Node, SelectBtn);
  int CurrentPc = -1;
  bool isSelectUpdate = false;
};
