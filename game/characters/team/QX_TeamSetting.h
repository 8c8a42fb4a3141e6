#pragma once
#include "game/characters/team/QX_TeamLevelUp_LeftUnit.h"
#include "game/characters/team/QX_TeamList.h"
#include "game/characters/team/QX_TeamSettingUserInfo.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// Who fights, and in which place. It edits a copy; confirming puts that into the list that its opener gave and sends
/// CHARACTER_REPOSITION_DATA, and the opener stores it:
///
///   UICtrl::Inst->ShowPanel(UI_PANEL::QX_TeamSetting, {party, false, int(BattleType::Scenario)});   // a PartyList
///
/// The truth value is for parties that fight without the touch hero and the barricade.
class QX_TeamSetting : public QX_TeamList {
 public:
  void InitChild(const PanelData& data) override;
  void OnClick(int CharacterKey) override;
  void created() override;

  void OnClickShares();  ///< what each of them gives, or all of them together
  CLICK(QX_TeamSetting, OnClickShares);

  /// What a tap on somebody does to a party, in which forced heroes have the first places. False: nothing.
  static bool Toggle(std::vector<int>& party, const std::vector<int>& forced, int key);
  /// A party in which those who may not fight do not, and those who must have room.
  static void Prepare(std::vector<int>& party, const std::vector<int>& forced, const std::vector<int>& banned);

 private:
  void OnClickConfirm();
  void ShowForm();
  void ShowParty();
  void SetBarricadeStatus();
  void ShowConfirm();

  LINK(ConfirmBtnControl, ConFrimBtn);
  LINK(ConfirmBtnControl, OptionBtn);  ///< what the mode offers beside
  LINK(QX_TeamLevelUp_LeftUnit, leftUnit);
  LINK(QX_TeamSettingUserInfo, TeamInfo);
  LINKS(Node, HideObjectList);  ///< what the barricade and the touch hero get
  LINK(Node, sumView);
  LINK(Label, PvPTeamInfoLabel);
  LINK(Node, LB_AirAttack);
  LINK(Node, LB_Near);
  LINK(Node, LB_Distance);
  LINK(Sprite, atkIconSprite);
  LINK(Sprite, defIconSprite);
  LINK(Sprite, hpIconSprite);
  LINK(Sprite, smallDefIconSprite);
  LINK(Sprite, smallHpIconSprite);
  LINK(Label, LB_HP_Present);
  LINK(Label, LB_DEF_Present);
  LINK(Label, LB_Touchattack_ATK);
  PartyList OldList, SpawnList = std::make_shared<std::vector<int>>();
  std::vector<int> ForceList;
  bool isHideView = false;
};
