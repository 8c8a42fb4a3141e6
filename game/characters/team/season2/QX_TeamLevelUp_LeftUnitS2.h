#pragma once
// The run mode's parties beside the level-up panel: who fights, as figures, and who lends his stats, as small
// portraits.
#include "game/characters/team/QX_TeamLevelUp_LeftUnit.h"
#include "game/characters/team/QX_TeamList.h"

/// Somebody who lends a stat, with the sign of it.
class QX_TeamLevelUp_StatPartner : public Component {
 public:
  void SetData(int unitID, const std::string& abilitySprName);

 private:
  LINK(Sprite, PortraitSpr);
  LINK(Sprite, AbilitySpr);
};

class QX_TeamLevelUp_LeftUnitS2 : public QX_TeamLevelUp_LeftUnit {
 public:
  void SetLeftUnitInfo(const std::vector<int>& party, BasePanel& basepanel);
  /// What the screen of places was given, and has changed by the time that CHARACTER_REPOSITION_DATA comes.
  const std::vector<int>& GetBattleUnitPos() const { return *battle; }
  const std::vector<int>& GetAbilityUnitPos() const { return *_abilityUnitsPos; }

  void OnClick_TeamSetBattle();
  CLICK(QX_TeamLevelUp_LeftUnitS2, OnClick_TeamSetBattle);
  void OnClick_TeamSetAbility();
  CLICK(QX_TeamLevelUp_LeftUnitS2, OnClick_TeamSetAbility);
  void OnClick_InfoAbility();
  CLICK(QX_TeamLevelUp_LeftUnitS2, OnClick_InfoAbility);

 private:
  void UpdateInPartyCount() override;

  LINKS(QX_TeamLevelUp_StatPartner, AbilityUnitPrefs);
  LINK(Node, placeWaits);
  LINK(Node, AbilityInfoBoard);
  PartyList battle = std::make_shared<std::vector<int>>(), _abilityUnitsPos = std::make_shared<std::vector<int>>();
};
