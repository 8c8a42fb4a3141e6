#pragma once
// A party as living figures, the touch hero beside them. Each figure stands in a place of its own.
#include "engine/widgets/Label.h"
#include "game/characters/team/QX_TeamLevelUp_Characters.h"

/// What a party is for, as far as its figures show it.
enum class PartyLook {
  mainStage,  ///< who stands behind reaches flyers: his base says so
  raid,       ///< the same in a raid, with its own places
  plain,
  alone,    ///< without the touch hero, in places of its own
  lenders,  ///< without him, too: each lends him one of his stats
};

class QX_TeamLevelUp_LeftUnit : public GameEventHandler {
 public:
  void SetLeftUnitInfo(const std::vector<int>& party, BasePanel& basepanel, PartyLook look = PartyLook::mainStage);

  /// A tab of the level-up panel becomes what its rows do.
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void OnDestroyed() override { charactersList.clear(); }

 protected:
  virtual void UpdateInPartyCount();

  LINK_OPTIONAL(Label, HeroesInParty);

 private:
  QX_TeamLevelUp_Characters* CreateCharacterControl(std::size_t index, BasePanel& basepanel);

  LINKS(Node, charactersPosition);     ///< a place for each of the party
  LINKS(Node, PvPCharactersPosition);  ///< those of PartyLook::alone, where they differ
  LINK(Node, MainPlayerPostion);       ///< the touch hero's
  SETTING(bool, isSelectUpdate, false);
  std::vector<Ref<QX_TeamLevelUp_Characters>> charactersList;
};
