#pragma once
#include "game/characters/team/QX_TeamLevelUp_LeftUnit.h"
#include "game/characters/team/QX_TeamList.h"
#include "game/raid/season/RaidDetail.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// Who goes into the raid. It edits a copy; confirming puts that into the lobby's own list:
///
///   UICtrl::Inst->ShowPanel(UI_PANEL::QX_RaidTeamSetting, {team});   // a RaidDetail::Team
///
/// The touch hero always goes, in the first place. Heroes that a screen has published as banned stay at home.
class QX_RaidTeamSetting : public QX_TeamList {
 public:
  void created() override;
  void InitChild(const PanelData& data) override;
  void OnClick(int CharacterKey) override;

 protected:
  virtual void OnClickConfirm();
  ::RaidDetail::Team OldList;

 private:
  void ShowTeam();

  LINK(ConfirmBtnControl, ConFrimBtn);
  LINK(QX_TeamLevelUp_LeftUnit, leftUnit);
  PartyList SpawnList = std::make_shared<std::vector<int>>();  ///< all but the touch hero
};
