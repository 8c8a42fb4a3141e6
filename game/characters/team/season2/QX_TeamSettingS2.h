#pragma once
// Who fights in the run mode, and who lends the touch hero his stats: one of the two parties at a time.
#include "engine/widgets/Label.h"
#include "game/characters/team/QX_TeamLevelUp_LeftUnit.h"
#include "game/characters/team/QX_TeamList.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// One stat of the touch hero: his own, what somebody lends him, and both together.
class QX_TeamSettingS2_Stat2_tem : public Component {
 public:
  void SetData(std::size_t index, int addUnitID);  ///< -1: nobody lends any

 private:
  LINK(Sprite, AbilityIcon);
  LINK(Label, AbilityName);
  LINK(Label, OrgStatLabel);
  LINK(Sprite, AddUnitIcon);
  LINK(Label, AddStatLabel);
  LINK(Label, TotalStatLabel);
};

/// It edits a copy; confirming puts that into the list that its opener gave and sends CHARACTER_REPOSITION_DATA, and
/// the opener stores it. Without a list it takes the roster's, and stores the party itself.
///
///   UICtrl::Inst->ShowPanel(UI_PANEL::QX_TeamSettingS2, {party, QX_TeamSettingS2::TeamSetType::Battle});
class QX_TeamSettingS2 : public QX_TeamList {
 public:
  enum class TeamSetType : int { Battle = 0, Ability = 1 };

  void created() override;
  void InitChild(const PanelData& data) override;
  void OnClick(int CharacterKey) override;

  void OnClick_InfoStat();  ///< where the touch hero's stats come from
  CLICK(QX_TeamSettingS2, OnClick_InfoStat);

 private:
  void OnClickConfirm();
  void ShowParty();
  void SetStatInfo();
  void RefreshInfoStatBoard();

  LINK(ConfirmBtnControl, ConFrimBtn);
  LINK(QX_TeamLevelUp_LeftUnit, leftUnit);
  LINK(Label, TitleLabel);
  LINKS(Label, StatNameLabels);
  LINKS(Label, StatValLable);
  LINK(Node, StatInfoBoard);
  LINKS(QX_TeamSettingS2_Stat2_tem, StatInfoList);
  PartyList OldList, SpawnList = std::make_shared<std::vector<int>>();
  bool isOwnList = false;  // nobody else stores it
  TeamSetType _teamSetType = TeamSetType::Battle;
};
