/*
 * Edits one party of the run mode, the fighters or the lenders. InitChild copies the opener's
 * list, or the roster's if none was given, into SpawnList; each click toggles a hero in that copy
 * and repaints the stats and figures. Only OnClickConfirm carries the copy outside, first into
 * OldList, then into the roster if the list was the panel's own, and last it sends the event.
 */
#include "game/characters/team/season2/QX_TeamSettingS2.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/QX_TeamSetting.h"
#include "game/characters/team/season2/LentStats.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_TeamSettingS2_Stat2_tem);
REGISTER_COMPONENT(QX_TeamSettingS2);

using Excel::CharacterDic;
using enum GameEventType;

void QX_TeamSettingS2_Stat2_tem::SetData(std::size_t index, int addUnitID) {
  AbilityIcon->setPicture(LentStats::Icon(index));
  AbilityName->setText(LentStats::Name(index));
  Character *lender = OwnedHero(addUnitID), *leader = OwnedHero(CharacterDic::TouchAttackIdx);
  // A lender counts if he is owned and has a row; otherwise the lent part stays empty and the
  // total equals the touch hero's own stat.
  auto* row = lender ? Excel::SheetList::Inst->dic_Character->TryGetValue(addUnitID) : nullptr;
  AddUnitIcon->node().setActive(row);
  if (row) MyExtensions::SetNewImg(*AddUnitIcon, "Atlas/Portrait01/Face01", row->CharacterIcon_s);
  AddStatLabel->setText(row ? LentStats::Share(*lender, index).Text() : "");
  OrgStatLabel->setText(leader ? LentStats::Of(*leader, index).Text() : "");
  // With 1000 of his own and a lender's 5000 without a passive, the total is 1000 + 500 = 1500. If
  // the touch hero is not owned, his own stat and the total stay blank, while the lent part can
  // still show.
  LentStats::Value total = leader ? LentStats::Of(*leader, index) : LentStats::Value();
  if (row) total = total + LentStats::Share(*lender, index);
  TotalStatLabel->setText(leader ? total.Text() : "");
}

void QX_TeamSettingS2::created() {
  ConFrimBtn->SetText(LocalizationUI::GetUiText("UI_ETC_340"));
  ConFrimBtn->SetEventDelegate([this] { OnClickConfirm(); });
}

void QX_TeamSettingS2::InitChild(const PanelData& data) {
  StatInfoBoard->setActive(false);
  leftUnit->node().setActive(true);
  if (!Account::Inst || !Excel::SheetList::Inst) return;
  const StringMapCharacter& roster = *Account::Inst->characters;
  const std::vector<int> fighters = roster.S2_SpawnPosition, lenders = roster.GetS2_AbilityUnits();
  _teamSetType = data.Get<TeamSetType>(1);
  bool isBattle = _teamSetType == TeamSetType::Battle;
  // This is the opener's own list, shared by pointer: writing into it at confirmation is how the
  // opener gets the result, so until then only SpawnList may change.
  OldList = data.Get<PartyList>(0);
  isOwnList = !OldList;
  // The roster's party is copied into a list of the panel's own, and isOwnList remembers that the
  // roster must be written later.
  if (isOwnList) OldList = std::make_shared<std::vector<int>>(isBattle ? fighters : lenders);
  *SpawnList = *OldList;
  TitleLabel->setText(LocalizationUI::GetUiText(isBattle ? "UI_TEAM_FIGHTERS" : "UI_TEAM_LENDERS"));
  ShowParty();
  SetTeamItemList(SpawnList, {}, isBattle ? lenders : fighters);  // nobody is in two places at once
  SetStatInfo();
  ConFrimBtn->EnableUnless(LocalizationUI::GetUiText("UI_NOTHING_CHANGED"));
}

void QX_TeamSettingS2::ShowParty() {
  leftUnit->SetLeftUnitInfo(*SpawnList, *this,
                            _teamSetType == TeamSetType::Battle ? PartyLook::plain : PartyLook::lenders);
}

void QX_TeamSettingS2::OnClick(int CharacterKey) {
  // Toggle changes SpawnList in place and tells whether it did; a refusal ends in SayFull below,
  // with nothing to repaint.
  bool changed = QX_TeamSetting::Toggle(*SpawnList, {}, CharacterKey);
  // Empty places can stay in the list as negative numbers, so its size says nothing: {-1, -1} is
  // an empty party.
  bool isEmpty = std::ranges::none_of(*SpawnList, [](int id) { return id >= 0; });
  ConFrimBtn->setToolTipDesc(isEmpty ? LocalizationUI::GetUiText("UI_ETC_342") : std::string());
  // Somebody has to fight, but a party without lenders may be confirmed.
  ConFrimBtn->SetEnable(!isEmpty || _teamSetType == TeamSetType::Ability);
  if (!changed) return SayFull();
  SetStatInfo();
  // A hidden board is left alone, since OnClick_InfoStat refreshes it on opening.
  if (StatInfoBoard->active()) RefreshInfoStatBoard();
  ShowParty();
  GameEventSubject::SendGameEvent(CHARACTER_TEAM_LIST_INTERFACE_UPDATE, CharacterKey);
}

void QX_TeamSettingS2::OnClickConfirm() {
  *OldList = *SpawnList;
  if (isOwnList) {
    StringMapCharacter& roster = *Account::Inst->characters;
    if (_teamSetType == TeamSetType::Battle) roster.S2_SpawnPosition = *SpawnList;
    // Lenders are handed over as the argument. For fighters it is null, and their list has been
    // put into the roster just before.
    roster.UpdateRealSpawnPosition_S2(_teamSetType == TeamSetType::Ability ? SpawnList.get() : nullptr);
  }
  // Comes after the lists are written, because whoever handles it reads the new party from them.
  GameEventSubject::SendGameEvent(CHARACTER_REPOSITION_DATA);
  ConFrimBtn->SetEnable(false);
  EndPanel();
}

// --- what it gives ---------------------------------------------------------------------------------------------------

/// What the lenders give, or what the touch hero has by himself.
void QX_TeamSettingS2::SetStatInfo() {
  bool isBattle = _teamSetType == TeamSetType::Battle;
  Character* leader = OwnedHero(CharacterDic::TouchAttackIdx);
  for (std::size_t i = 0; i < StatNameLabels.size(); i++) StatNameLabels[i]->setText(LentStats::Name(i));
  for (std::size_t i = 0; i < StatValLable.size(); i++) {
    // The place in the list decides the stat: the hero at index 2 lends stat 2. A place past the
    // end, or a hero who is not owned, leaves the label blank.
    Character* lender = !isBattle && i < SpawnList->size() ? OwnedHero((*SpawnList)[i]) : nullptr;
    StatValLable[i]->setText(isBattle && leader ? LentStats::Of(*leader, i).Text()
                             : lender           ? LentStats::Share(*lender, i).Text()
                                                : "");
  }
}

void QX_TeamSettingS2::OnClick_InfoStat() {
  bool isOn = !StatInfoBoard->active();
  StatInfoBoard->setActive(isOn);
  leftUnit->node().setActive(!isOn);  // the figures would stand before it
  if (isOn)
    RefreshInfoStatBoard();
  else
    ShowParty();
}

void QX_TeamSettingS2::RefreshInfoStatBoard() {
  if (!Account::Inst) return;
  // While lenders are edited the board shows the unconfirmed copy; while fighters are edited it
  // shows the lenders that the roster holds.
  std::vector<int> lenders =
      _teamSetType == TeamSetType::Ability ? *SpawnList : Account::Inst->characters->GetS2_AbilityUnits();
  for (std::size_t i = 0; i < StatInfoList.size(); i++) {
    StatInfoList[i]->node().setActive(i < lenders.size());
    if (i < lenders.size()) StatInfoList[i]->SetData(i, lenders[i]);
  }
}
