#include "game/kingdom/QX_CKInfo.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/battle/units/UnitKinds.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/UnitID.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/kingdom/KingdomLadder.h"
#include "game/quests/GuideQuestControl.h"
#include "game/shop/assetbar/QX_PriceAssetUpdate.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/AttackTypes.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"
#include "game/ui/parts/SmallWidgets.h"

REGISTER_COMPONENT(QX_CKInfo);

using Excel::SheetList;
using Text = Excel::LanguageEnum;
using enum GameEventType;

namespace {

constexpr int nobody = -1, guest = App::Enum::UnitID::NajDoKaeBi;  // without whom nobody may enter the cellar

StringMapCharacter& Heroes() { return *Account::Inst->characters; }

/// Shows the first so many.
template <class Widgets>
void ShowFirst(Widgets& widgets, std::size_t count) {
  for (std::size_t i = 0; i < widgets.size(); i++) MyExtensions::SetActive(*widgets[i], i < count);
}

}  // namespace

CKStatus::GAME_MODE QX_CKInfo::Ladder() const {
  return CurrentSelectTab == TabItemList::CK_Basement ? GAME_MODE::Basement : GAME_MODE::NowKingdom;
}

Kingdom& QX_CKInfo::Record() const { return Account::Inst->kingdom->Of(Ladder()); }

// --- what happens to it ----------------------------------------------------------------------------------------------

void QX_CKInfo::created() {
  ConfirmBtnObj->SetEventDelegate([this] { OnClick_GoBtn(); });
}

void QX_CKInfo::Open() { TouchClose->setActive(false); }

std::vector<GameEventType> QX_CKInfo::EventList() {
  return {GAMEINFO_TAP, CK_CHARACTER_POSITION_SET, ASSETPANEL_UPDATEASSET};
}

void QX_CKInfo::HandleGameEvent(GameEvent& ge) {
  if (!Account::isSetInst()) return;
  if (ge == GAMEINFO_TAP) {
    auto tab = TabItemList(ge.ReadInt());
    if (tab == TabItemList::CK_Shop) return OnClickShop();
    if (!IsLadder(tab)) return;
    CurrentSelectTab = tab;
    ShowStage();
  } else if (ge == CK_CHARACTER_POSITION_SET) {
    if (isEnableCk) UpdateConfirBtn();
  } else if (REWARD_TYPE(ge.ReadInt()) == REWARD_TYPE::CK_Ticket) {
    ShowSkips();
  }
}

void QX_CKInfo::OnClickElvUp() {
  if (Record().CanElevateLv(Ladder())) Record().curLv++;
  ShowStage();
}

void QX_CKInfo::OnClickElvDown() {
  if (Record().curLv > 1) Record().curLv--;
  ShowStage();
}

// --- a floor ---------------------------------------------------------------------------------------------------------

void QX_CKInfo::ShowStage() {
  SetKingDomInfo();
  SetKingdomUI();
  UpdateConfirBtn();
}

void QX_CKInfo::SetKingDomInfo() {
  Record().ChooseExisting(Ladder());
  stage = KingdomLadder(Ladder()).Stage(Record().curLv);
  if (stage) CKStatus::Now.SetKingdom(*stage, Ladder());
}

void QX_CKInfo::SetKingdomUI() {
  PublishBans();
  floorObj->setActive(stage);
  if (!stage) return;
  const Kingdom& record = Record();
  MyExtensions::SetNewImg(*BossSprite, stage->MonsterImageAtlas, stage->MonsterImageName);
  completeObj->setActive(!record.IsFirstCall());
  basementSprite->setActive(Ladder() == GAME_MODE::Basement);
  ShowFirstReward();
  rewards->SetRewards(KingdomLadder(Ladder()).Group(stage->Reward));
  GameEventSubject::SendGameEvent(CK_UPDATE_SCROLL_STAGE, int(CurrentSelectTab), stage->Reward);
  ShowFirst(difficultyIcon, std::size_t(std::max(stage->DifficultyCount, 0)));
  bool isTop = record.curLv >= KingdomLadder(Ladder()).Count();
  EnableUnless(*elvUpObj, record.CanElevateLv(Ladder()) ? "" : Say(isTop ? "UI_ENDS_HERE" : "UI_WIN_HERE_FIRST"));
  EnableUnless(*elvDownObj, record.curLv > 1 ? "" : Say("UI_BEGINS_HERE"));
  SetCKBoss();
  ShowSkips();
}

/// Of those who may not come only the player's own heroes matter. The placement looks at what is published here.
void QX_CKInfo::PublishBans() {
  BanList.clear();
  if (stage)
    std::ranges::copy_if(stage->BanChar, std::back_inserter(BanList), [](int id) { return Heroes().ContainsKey(id); });
  std::vector<int> forced;
  if (Ladder() == GAME_MODE::Basement) forced.push_back(guest);
  UnregisterAllObjectType();
  RegisterGameEvent(GameObjectType::CHARACTER_SPAWN_BAN_POSITION, BanList, 0);
  RegisterGameEvent(GameObjectType::CHARACTER_SPAWN_FORCE_POSITION, std::move(forced), 0);
  PartyForceText->setActive(!BanList.empty());
  ShowFirst(ForcePartyCount, BanList.size());
  for (std::size_t i = 0; i < std::min(BanList.size(), ForcePartyCount.size()); i++)
    if (auto* row = SheetList::Inst->dic_Character->TryGetValue(BanList[i]))
      MyExtensions::SetNewImg(*ForcePartyCount[i], "Atlas/Portrait01/Face01", row->CharacterIcon_m);
}

/// It is paid as it stands in the sheet.
void QX_CKInfo::ShowFirstReward() {
  const Excel::KingdomReward* prize = KingdomLadder(Ladder()).FirstReward(stage->Stage);
  firstClearObj->setActive(prize);
  firstClearTaken->setActive(!Record().IsFirstCall());
  if (prize)
    firstClearRewardPanel->SetReward(REWARD_TYPE(prize->EventType), prize->Class_Type, prize->RewardCount, false, false,
                                     true, 1, "");
}

void QX_CKInfo::SetCKBoss() {
  const CKStatus& floor = CKStatus::Now;
  std::string number = fmt::format("{:02}", floor.Stage);
  ShowFirst(NumCount, number.size());
  for (std::size_t i = 0; i < std::min(number.size(), NumCount.size()); i++)
    NumCount[i]->setPicture(fmt::format("Atlas/Kingdom/Num_0{}", number[i]));
  NumTable->arrange();
  DungeonName->setText(floor.Name);
  DungeonDesc->setText(floor.FlavorTextTitle + "\n" + floor.FlavorTextDesc);
  auto* boss = SheetList::Inst->dic_Monster->TryGetValue(floor.BossID);
  auto* element = boss ? SheetList::Inst->dic_AttackTypeUI->TryGetValue(boss->Type2) : nullptr;
  Bg_Quality->node().setActive(element);
  if (!element) return;
  MyExtensions::SetNewImg(*Icon_Quality, *element);
  MyExtensions::AttackTypeToRingColor(*Bg_Quality, boss->Type2);
}

// --- the party -------------------------------------------------------------------------------------------------------

/// Mends the party for this floor, and shows it. The strip tells when it has changed, which may have been right here.
void QX_CKInfo::UpdateConfirBtn() {
  std::vector<int>& party = *Record().joins;
  auto places = std::size_t(SheetList::Inst->dic_CONST->nChar_Slot_Travel);
  if (party.empty()) party = Heroes().S1_SpawnPosition;  // nobody has chosen yet: those who fight on the road
  party.resize(std::max(party.size(), places), nobody);
  if (Ladder() == GAME_MODE::Basement) {
    std::ranges::replace(party, guest, int(party.front()));
    party.front() = Heroes().ContainsKey(guest) ? guest : nobody;
  }
  if (party.size() > places) party.erase(party.begin(), party.end() - std::ptrdiff_t(places));
  Record().LetIn(BanList);
  if (BanList.empty() && std::ranges::none_of(party, [](int id) { return Heroes().ContainsKey(id); }))
    for (auto& [id, hero] : Heroes())
      if (auto* row = SheetList::Inst->dic_Character->TryGetValue(id);
          row && UNIT_TYPE(row->CharType) == UNIT_TYPE::Normal) {
        party.front() = id;
        break;
      }
  ConfirmBtnObj->SetPrice(REWARD_TYPE::CK_Ticket, LocalizationUI::GetUiText(Text::UI_Kindom_4));
  ConfirmBtnObj->SetEnable(stage);
  isEnableCk = false;
  partyList->CreateJoinParty(Record().joins, BattleType::CK);
  isEnableCk = true;
}

// --- what the player does here ---------------------------------------------------------------------------------------

/// A victory costs the ticket, so that a defeat costs nothing. Floor and party are those of this moment.
void QX_CKInfo::OnClick_GoBtn() {
  if (IsLeaving()) return;
  if (Account::Inst->GetTicketCount(REWARD_TYPE::CK_Ticket) < 1)
    return QX_PriceAssetUpdate::ViewTicketBuyPanel(REWARD_TYPE::CK_Ticket);
  SetKingDomInfo();
  if (!stage) return;
  TouchClose->setActive(true);
  CKStatus::Now.joins = Record().joins;
  CKStatus::Now.isFought = true;
  FireBaseStorageControl::UpdateFlagSet();
  ConfirmBtnObj->ViewEffect();
  Resource::LoadAudioClip(SoundEnum::DUNGEON_ENTER, true);
  start(Leave());
}

Routine QX_CKInfo::Leave() {
  co_await realSeconds(0.5);
  GameManager::Inst->LoadScene(SceneList::Elevator, true);
}

bool QX_CKInfo::CanSkip(int count) const {
  return stage && !Record().IsFirstCall() && Account::Inst->GetTicketCount(REWARD_TYPE::CK_Ticket) >= count;
}

void QX_CKInfo::ShowSkips() {
  auto whyNot = [this](int count) {
    bool hasWon = stage && !Record().IsFirstCall();
    if (CanSkip(count)) return std::string();
    return FormatText(LocalizationUI::GetUiText(hasWon ? "UI_NEEDS_TICKETS" : "UI_SKIP_AFTER_VICTORY"), count);
  };
  EnableUnless(*skipBtn, whyNot(1));
  EnableUnless(*skip10TimeBtn, whyNot(10));
}

void QX_CKInfo::Skip(int count) {
  if (IsLeaving() || !CanSkip(count)) return;
  SetKingDomInfo();
  Account::Inst->kingdom->BookSkips(count);
  constexpr int skipped = -1;  // no hero's id: the result counts victories in place of damage
  std::map<int, BigIntegerExtend> runs{{skipped, count}};
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_CKResultPanel, {true, std::move(runs), stage->MonsterImageName});
  ShowSkips();
  Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_040, count, 0);
}

void QX_CKInfo::OnClickShop() {
  BasePanel* shop = UICtrl::Inst->ShowPanel(UI_PANEL::QX_CKShop);
  auto back = [tab = CurrentSelectTab] { GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(tab)); };
  if (shop)
    shop->onFinshed = back;
  else
    back();
}
