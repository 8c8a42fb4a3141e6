#pragma once
// The party as living figures on coloured bases, the touch hero beside them. Each figure stands in a place of its own.
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/characters/team/LevelUpPrice.h"
#include "game/characters/team/QX_ViewSpineCharacter.h"
#include "game/core/events/GameEventHandler.h"

class BasePanel;

class QX_TeamLevelUp_Characters : public GameEventHandler {
 public:
  /// `character`: -1 leaves the place empty. The touch hero's has no number.
  void SetData(int index, Vec3 position, int character, bool isNumbered, BasePanel& parentPanel);
  void SetBottomBGColor(Color color) { BottomBG->setColor(color); }

  std::vector<GameEventType> EventList() override { return {GameEventType::CHARACTER_UPDATE_LEVELUP}; }
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUnregisterGameEvent() override;

 private:
  LINK(Particles, levelUp);
  LINK(Animator, Ani);
  LINK(QX_ViewSpineCharacter, IconCharacters);
  LINK(Sprite, PositionNum);
  LINK(Sprite, BottomBG);
  int CurrentPc = -1;
};

class QX_TeamLevelUp_LeftUnit : public GameEventHandler {
 public:
  void SetLeftUnitInfo(std::vector<int> party, BasePanel& basepanel);

  /// A tab of the level-up panel becomes what its rows do.
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void OnDestroyed() override { charactersList.clear(); }

 private:
  void UpdateInPartyCount();

  LINK_OPTIONAL(Label, HeroesInParty);
  LINKS(Node, charactersPosition);  ///< a place for each of the party
  LINK(Node, MainPlayerPostion);    ///< the touch hero's
  std::vector<Ref<QX_TeamLevelUp_Characters>> charactersList;
};
