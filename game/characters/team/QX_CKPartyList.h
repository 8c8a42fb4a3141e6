#pragma once
#include "game/characters/team/QX_TeamList.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// The portraits of a party, and a button to change it. It serves any shared list (`UI/UIContent/PartyStrip`):
///
///   <use id="partyList" path="UI/UIContent/PartyStrip" at="0 -200"/>     LINK(QX_CKPartyList, partyList);
///
///   partyList->CreateJoinParty(party, BattleType::PVP, true);            // a PartyList
///
/// The player changes that very list. Whenever the strip has drawn it anew, it sends CK_CHARACTER_POSITION_SET; a
/// screen that then fills the strip again has to ignore what comes back.
class QX_CKPartyList : public GameEventHandler {
 public:
  /// The list gets a place for each that a party has. `isHideTouchAttack`: they fight without the touch hero and the
  /// barricade. Without a list nobody shows, and nothing can be changed.
  void CreateJoinParty(PartyList joins, BattleType type, bool isHideTouchAttack = false);
  /// The touch hero alone in the middle, for good: nobody else can be chosen, in this strip from now on.
  void CreateJoinParty();
  void ClearjoinPartyList();
  void OnClick_SetParty();
  int updateCount() const { return int(updateList.size()); }  ///< how many show

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUnregisterGameEvent() override;
  void created() override;
  void OnDestroyed() override { updateList.clear(); }

 private:
  void FullResetPosition();
  void Rebuild();
  void ReleaseFrom(std::size_t first);

  LINK(Arrangement, ScrollGrid);
  LINK(::ScrollView, ScrollView);
  LINK(ConfirmBtnControl, confirmBtn);
  PartyList SpawnPosition;
  std::vector<Ref<QX_TeamSetting_Item>> updateList;
  BattleType battleType = BattleType::CK;
  bool isHideTouchAttack = false;
};
