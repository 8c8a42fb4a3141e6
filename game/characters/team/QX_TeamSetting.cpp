/*
 * Lets the player choose who fights, and in which place, on a working copy of the opener's party.
 * Opening copies OldList into SpawnList, takes the banned heroes out and makes the portraits. A
 * tap goes through Toggle, and the changed list then feeds the confirm button, the figures and the
 * barricade sums. The opener's list stays as it was until confirming copies SpawnList back and
 * sends the event.
 */
#include "game/characters/team/QX_TeamSetting.h"

#include "game/account/Account.h"
#include "game/battle/party/TouchAttack.h"
#include "game/battle/units/UnitKinds.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_TeamSetting);

using Excel::CharacterDic;
using Excel::SheetList;
using STATS = App::Enum::STATS;
using enum GameEventType;

namespace {

// An empty place. The searches below take any negative number for one.
constexpr int nobody = -1;

bool IsIn(const std::vector<int>& ids, int id) { return std::ranges::find(ids, id) != ids.end(); }

}  // namespace

// Changes the party in place and keeps its length. A forced hero who is in cannot be tapped out:
// he changes places with whoever stands in front. With forced {7} and party {7, 4, -1}, key 4
// gives {7, -1, -1} and key 5 gives {7, 4, 5}.
bool QX_TeamSetting::Toggle(std::vector<int>& party, const std::vector<int>& forced, int key) {
  auto found = std::ranges::find(party, key);
  bool isForced = IsIn(forced, key);
  if (found != party.end()) {
    if (isForced)
      std::swap(*found, party.front());
    else
      *found = nobody;
    return true;
  }
  // The search for a free place starts behind as many places as there are forced heroes, and the
  // min keeps it inside a shorter party. With two forced heroes and {-1, -1, 3, -1} a newcomer
  // gets the last place.
  auto behind = party.begin() + std::ptrdiff_t(std::min(forced.size(), party.size()));
  auto empty = std::find_if(behind, party.end(), [](int id) { return id < 0; });
  if (empty == party.end()) return false;
  *empty = key;
  // The free place is only his way in. With forced {7} and {4, -1}, key 7 gives {4, 7} and then
  // {7, 4}.
  if (isForced) std::swap(*empty, party.front());
  return true;
}

void QX_TeamSetting::Prepare(std::vector<int>& party, const std::vector<int>& forced, const std::vector<int>& banned) {
  // Erased, not emptied: the party gets shorter and those behind move up.
  std::erase_if(party, [&](int id) { return IsIn(banned, id); });
  for (int id : forced) {
    if (IsIn(party, id)) continue;
    if (!OwnedHero(id) && !party.empty()) party.front() = nobody;
    // Cuts only a party that is longer than the slots allow, and takes the first place without an
    // owned hero each time. When owned heroes hold all the places, the loop stops and the length
    // stays.
    while (int(party.size()) > SheetList::Inst->dic_CONST->nChar_Slot_Travel) {
      auto free = std::ranges::find_if(party, [](int one) { return !OwnedHero(one); });
      if (free == party.end()) break;
      party.erase(free);
    }
  }
}

void QX_TeamSetting::created() {
  ConFrimBtn->SetText(LocalizationUI::GetUiText("UI_ETC_340"));
  ConFrimBtn->SetEventDelegate([this] { OnClickConfirm(); });
}

void QX_TeamSetting::InitChild(const PanelData& data) {
  if (!Account::Inst || !SheetList::Inst) return;
  OldList = data.Get<PartyList>(0);
  if (!OldList) OldList = std::make_shared<std::vector<int>>(Account::Inst->characters->S1_SpawnPosition);
  isHideView = data.Get<bool>(1);
  battleType = data.Get<BattleType>(2, battleType);
  *SpawnList = *OldList;
  // Read once for each opening, so that Prepare, the portraits, Toggle and the confirm button
  // agree on who is forced.
  ForceList = ForcedHeroes();
  Prepare(*SpawnList, ForceList, BannedHeroes());
  SetTeamItemList(SpawnList, ForceList);
  ShowForm();
  ShowParty();
  ConFrimBtn->EnableUnless(ForceList.empty() ? LocalizationUI::GetUiText("UI_NOTHING_CHANGED") : "");
}

void QX_TeamSetting::OnClick(int CharacterKey) {
  if (!OwnedHero(CharacterKey)) return;
  bool changed = Toggle(*SpawnList, ForceList, CharacterKey);
  ShowConfirm();
  if (!changed) return SayFull();
  ShowParty();
  GameEventSubject::SendGameEvent(CHARACTER_TEAM_LIST_INTERFACE_UPDATE, CharacterKey);
}

/// Each mode asks something else of its party.
void QX_TeamSetting::ShowForm() {
  for (auto& one : HideObjectList) one->setActive(!isHideView);
  TeamInfo->SetActive(isHideView);
  sumView->setActive(!isHideView);
  bool hasRows = battleType == BattleType::PVP || battleType == BattleType::InfiDG;
  LB_AirAttack->setActive(battleType == BattleType::Scenario);
  LB_Near->setActive(hasRows);
  LB_Distance->setActive(hasRows);
  PvPTeamInfoLabel->setText(
      isHideView && battleType != BattleType::InfiDG ? LocalizationUI::GetUiText("PvPMeleeDescText") : std::string());
  atkIconSprite->setPicture(isHideView ? "Icon_Stat_Attack" : "Icon_Finger");
  defIconSprite->setPicture(isHideView ? "Icon_Stat_Defense" : "Icon_Basic_Barricade");
  hpIconSprite->setPicture(isHideView ? "Icon_Stat_HP" : "Icon_Basic_Barricade");
  for (auto& small : {smallDefIconSprite, smallHpIconSprite}) small->node().setActive(!isHideView);
  const TeamForm& form = TeamForm::Of(battleType);
  // Both conditions are needed, because offers may be null. The button gets its text and action
  // only when it is shown.
  bool offers = form.offers && form.offers();
  OptionBtn->node().setActive(offers);
  if (!offers) return;
  OptionBtn->SetText(LocalizationUI::GetUiText(form.option));
  OptionBtn->SetEventDelegate(form.takesOption);
}

void QX_TeamSetting::ShowParty() {
  leftUnit->SetLeftUnitInfo(*SpawnList, *this,
                            isHideView                           ? PartyLook::alone
                            : battleType == BattleType::Scenario ? PartyLook::mainStage
                                                                 : PartyLook::plain);
  TeamInfo->SetTeamList(*SpawnList, isHideView);
  SetBarricadeStatus();
}

void QX_TeamSetting::OnClickShares() {
  TeamInfo->SetActive(!TeamInfo->node().activeSelf());
  // Asks for the state after the switch above, so just one of the two views is visible.
  sumView->setActive(!TeamInfo->node().activeSelf());
}

void QX_TeamSetting::ShowConfirm() {
  bool isEmpty = ForceList.empty() && std::ranges::none_of(*SpawnList, [](int id) { return id >= 0; });
  ConFrimBtn->setToolTipDesc(isEmpty ? LocalizationUI::GetUiText("UI_ETC_342") : std::string());
  ConFrimBtn->SetEnable(!isEmpty);
}

// The copy goes into the list object itself and comes before the event, so a listener that looks
// at the opener's list finds the new party.
void QX_TeamSetting::OnClickConfirm() {
  *OldList = *SpawnList;
  GameEventSubject::SendGameEvent(CHARACTER_REPOSITION_DATA);
  ConFrimBtn->SetEnable(false);
  EndPanel();
}

/// What the party gives to those who always fight.
void QX_TeamSetting::SetBarricadeStatus() {
  // Only owned heroes of the kind Normal count; empty places and others add nothing.
  BigIntegerExtend hp, defence;
  for (int id : *SpawnList)
    if (Character* hero = OwnedHero(id); hero && hero->Tag && hero->Tag->charType == UNIT_TYPE::Normal) {
      hp = hp + hero->Tag->Final_MaxHp();
      defence = defence + hero->Tag->Final_Def();
    }
  float moreHp = 0, moreDefence = 0;
  if (TouchAttack::Ins && TouchAttack::Ins->unit) {
    const StatusDetail& stats = TouchAttack::Ins->Data().GetStats();
    moreHp = stats[STATS::Barricade_HP].ToFloat(), moreDefence = stats[STATS::Barricade_DEF].ToFloat();
  }
  const Excel::CONSTDic& constants = *SheetList::Inst->dic_CONST;
  // The touch hero's bonus is added to the ratio, not multiplied with it, and the flat part comes
  // last. A sum of 1000 with a bonus of 0.25, a ratio of 0.5 and an addition of 200 gives 950.
  // Defence has no flat part.
  hp = hp * BigIntegerExtend(moreHp + constants.BarricadeHPRatio) + BigIntegerExtend(constants.BarricadeHPAdd);
  LB_HP_Present->setText(hp.ToDisplay());
  LB_DEF_Present->setText((defence * BigIntegerExtend(moreDefence + constants.BarricadeDefRatio)).ToDisplay());
  Character* leader = OwnedHero(CharacterDic::TouchAttackIdx);
  auto* record = leader ? dynamic_cast<AppDataTouchAttack*>(leader->Tag.get()) : nullptr;
  LB_Touchattack_ATK->setText(
      record ? record->Final_Origin_ATK().ToDisplay() + "[00FF7C](+" + record->CalcAdditionATK() + ")[-]" : "");
}
