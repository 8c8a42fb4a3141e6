#include "game/characters/team/QX_TeamList.h"

#include <map>

#include "engine/widgets/pointer/Pointer.h"
#include "game/account/Account.h"
#include "game/battle/units/UnitKinds.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/HeroNews.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/events/GameObjectSubject.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/Rgb.h"
#include "game/ui/lists/TabItemList.h"
#include "game/ui/parts/SmallWidgets.h"

REGISTER_COMPONENT(QX_TeamSetting_Item);

using Excel::CharacterDic;
using Excel::SheetList;
using enum GameEventType;

namespace {

constexpr Color usual = Color::white(), pale = Rgb(114, 114, 114), selected = Rgb(107, 255, 121);

std::vector<int> Published(GameObjectType kind) {
  auto* ids = GameObjectSubject::GetObjectSubject<std::vector<int>>(kind, 0);
  return ids ? *ids : std::vector<int>();
}

}  // namespace

std::vector<int> QX_TeamList::ForcedHeroes() { return Published(GameObjectType::CHARACTER_SPAWN_FORCE_POSITION); }
std::vector<int> QX_TeamList::BannedHeroes() { return Published(GameObjectType::CHARACTER_SPAWN_BAN_POSITION); }

// --- a portrait ------------------------------------------------------------------------------------------------------

const QX_TeamSetting_Item::Tag QX_TeamSetting_Item::banned{"Bg_Necessary", "UI_Kindom_28", Rgb(176, 36, 15)};
const QX_TeamSetting_Item::Tag QX_TeamSetting_Item::forced{"Bg_Positive", "UI_Kindom_29", Rgb(50, 128, 14)};
const QX_TeamSetting_Item::Tag QX_TeamSetting_Item::chosen{"Bg_Positive", "UI_ETC_323", Rgb(50, 128, 14)};

void QX_TeamSetting_Item::UpdateCharacterPosition(PartyList list, int characterKey, bool force, BattleType type,
                                                  bool click) {
  party = std::move(list);
  CharacterKey = characterKey;
  isForce = force;
  isBlock = false;
  battleType = type;
  isClick = click;
  tellsNews = false;
  news->setActive(false);
}

int QX_TeamSetting_Item::Place() const {
  auto at = std::ranges::find(*party, CharacterKey);
  return at == party->end() ? -1 : int(at - party->begin());
}

/// The strip is sorted by these names: who fights, by place; who could, the best first; who may not; who is still away.
void QX_TeamSetting_Item::UpdateGameObjectName(int flag) {
  node().rename(CharacterKey == CharacterDic::TouchAttackIdx
                    ? "0_0_0_1"
                    : fmt::format("{}_{:02}_{}_{:05}", flag, Place(), canBePicked ? 999999 - grade : 0, CharacterKey));
}

void QX_TeamSetting_Item::ShowTag(const Tag* tag) {
  NecessarySprite->node().setActive(tag);
  if (!tag) return;
  NecessarySprite->setPicture(tag->picture);
  NecessaryLabel->setText(LocalizationUI::GetUiText(tag->text));
  NecessaryLabel->setOutline(tag->outline);
}

void QX_TeamSetting_Item::ChildUpdateAllInfo() {
  auto* row = SheetList::Inst ? SheetList::Inst->dic_Character->TryGetValue(CharacterKey) : nullptr;
  if (!row || !party) return;
  Character* hero = OwnedHero(CharacterKey);
  bool isBanned = std::ranges::count(QX_TeamList::BannedHeroes(), CharacterKey);
  canBePicked = hero && !isBanned && !isBlock;
  grade = hero ? hero->Grade() : 0;
  MyExtensions::SetNewImg(*iconSprite, "Atlas/Portrait01/Face01", row->CharacterIcon_m);
  iconSprite->setColor(canBePicked ? usual : pale);
  MyExtensions::AttackTypeToRingColor(*Bg_Quality, row->AttackType);
  Bg_Quality->node().setActive(canBePicked);
  NumLabel->setText(canBePicked ? std::to_string(grade) : "");
  const char* whyNot = !isClick || canBePicked ? nullptr
                       : !hero                 ? "UI_COSTUME_005"
                       : isBlock               ? "UI_TEAM_ELSEWHERE"
                                               : nullptr;
  EnableUnless(*button, whyNot ? LocalizationUI::GetUiText(whyNot) : "");
  button->setEnabled(canBePicked && isClick);
  lockBgObj->setActive(!canBePicked);
  Select_Frame->setColor(canBePicked ? usual : pale);
  infoBtn->setActive(false);
  BlockIcon->setActive(hero && isBlock);
  ShowTag(hero && isBanned ? &banned : isForce ? &forced : nullptr);
  if (canBePicked) return UpdateBtnStatus();
  Icon_Select->node().setActive(!hero);
  Icon_Select->setPicture("Icon_Lock");
  UpdateGameObjectName(hero ? 4 : isForce ? 0 : 5);
}

void QX_TeamSetting_Item::UpdateBtnStatus() {
  constexpr int firstBehind = 2;  // in the arena the others stand behind
  int place = Place();
  bool fights = place >= 0 || CharacterKey == CharacterDic::TouchAttackIdx;
  Select_Frame->setColor(usual);
  Icon_Select->node().setActive(fights);
  Icon_Select->setPicture(battleType == BattleType::PVP && place >= firstBehind ? "Icon_TopMain_Distance"
                                                                                : "Icon_TopMain_Weapon01");
  UpdateGameObjectName(fights ? 1 : 3);
}

void QX_TeamSetting_Item::OnClick() { GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, CharacterKey); }

void QX_TeamSetting_Item::OnInfoBtn() {
  tellsNews = true;
  page = QX_GameInfoPanel::TapItem;
  infoBtn->setActive(!canBePicked);
  LookForNews();
}

void QX_TeamSetting_Item::LookForNews() {
  const Character* hero = tellsNews && canBePicked ? Account::Inst->characters->TryGetValue(CharacterKey) : nullptr;
  news->setActive(hero && HasNews(*hero, page));
}

void QX_TeamSetting_Item::OnClickInfoBtn() {
  Vec3 at = node().worldPosition();
  GameEventSubject::SendGameEvent(SHOW_CHARATER_BOTTOM_INFO, CharacterKey, at.x, at.y);
}

std::vector<GameEventType> QX_TeamSetting_Item::EventList() {
  if (!isClick) return {CHARACTER_STATUS_UPDATE};
  return {CHARACTER_SELECT_BOTTOM_LIST, CHARACTER_TEAM_LIST_INTERFACE_UPDATE, GAMEINFO_TAP,
          CHARACTER_STATUS_UPDATE,      CHARACTER_CONVESTONE_SELECT_WEAPON,   GAMEINFO_UPDATE_WEAPONUI_DETAIL,
          GAMEINFO_UPGRADE_WEAPON};
}

void QX_TeamSetting_Item::HandleGameEvent(GameEvent& ge) {
  if (ge == GAMEINFO_TAP) {
    auto tab = TabItemList(ge.ReadInt());
    if (CharacterKey == CharacterDic::TouchAttackIdx)  // he wields no weapon of these pages
      node().setActive(tab != TabItemList::Upgrade_Weapon && tab != TabItemList::Upgrade_WeaponConversion);
    page = tab;
    return LookForNews();
  }
  if (!canBePicked) return;
  if (ge == GAMEINFO_UPDATE_WEAPONUI_DETAIL || ge == GAMEINFO_UPGRADE_WEAPON) return LookForNews();
  if (ge == CHARACTER_STATUS_UPDATE) {
    if (Character* hero = OwnedHero(CharacterKey)) NumLabel->setText(std::to_string(grade = hero->Grade()));
    return LookForNews();
  }
  if (ge == CHARACTER_CONVESTONE_SELECT_WEAPON) {  // whose weapon becomes whose
    int from = ge.ReadInt(), to = ge.ReadInt();
    return ShowTag(from == CharacterKey || to == CharacterKey ? &chosen : nullptr);
  }
  UpdateBtnStatus();
  if (ge.ReadInt() == CharacterKey) Select_Frame->setColor(selected);
}

// --- what modes add --------------------------------------------------------------------------------------------------

static std::map<BattleType, TeamForm>& Forms() {
  static std::map<BattleType, TeamForm> forms;
  return forms;
}

TeamForm::TeamForm(BattleType type, const TeamForm& form) : TeamForm(form) { Forms()[type] = form; }

const TeamForm& TeamForm::Of(BattleType type) {
  static const TeamForm none;
  auto found = Forms().find(type);
  return found == Forms().end() ? none : found->second;
}

// --- the strip -------------------------------------------------------------------------------------------------------

QX_TeamSetting_Item* QX_TeamList::CreatepartiItem(Node& parent) {
  Node* made = Resource::LoadResource("UI/UIContent/Item_Portrait", ResourceState::PoolObject, &parent);
  return made ? made->get<QX_TeamSetting_Item>() : nullptr;
}

int QX_TeamList::SetTeamItemList(const PartyList& party, const std::vector<int>& forced,
                                 const std::vector<int>& blocked) {
  if (auto make = TeamForm::Of(battleType).portraits) {
    if (ownList.empty())
      for (GameEventHandler* portrait : make(stripGrid->node(), party)) ownList.emplace_back(portrait);
  } else if (updateList.empty() && SheetList::Inst) {
    for (auto& row : SheetList::Inst->dic_Character->Values()) {
      if (UNIT_TYPE(row.CharType) != UNIT_TYPE::Normal) continue;
      QX_TeamSetting_Item* portrait = CreatepartiItem(stripGrid->node());
      if (!portrait) continue;
      updateList.emplace_back(portrait);
      portrait->UpdateCharacterPosition(party, row.ID, std::ranges::count(forced, row.ID), battleType);
      portrait->SetBlock(std::ranges::count(blocked, row.ID));
      portrait->UpdateAllInfo();
      if (LastSelectItem < 0 && portrait->isHave()) LastSelectItem = row.ID;
    }
  }
  stripGrid->arrange();
  stripView->invalidateBounds();
  stripView->resetPosition();
  return LastSelectItem;
}

void QX_TeamList::Select(int id) {
  if (id == CharacterDic::TouchAttackIdx && LastSelectItem != id) TouchAttackExcludeIndex = LastSelectItem;
  LastSelectItem = id;
}

/// The tap is answered where it was made, and the answer goes with the next one.
void QX_TeamList::SayFull() {
  Vec2 at = world().part<engine::Pointer>().position();
  whyNot = QX_ToolTip::SetUpdateToolTIpData(LocalizationUI::GetUiText("UI_TEAM_IS_FULL"), {at.x, at.y, 0}, true);
}

void QX_TeamList::CloseWhyNot() {
  if (whyNot && whyNot->IsOpen()) whyNot->EndPanel();
  whyNot.reset();
}

void QX_TeamList::ChildHandleGameEvent(GameEvent& ge) {
  if (ge != CHARACTER_SELECT_BOTTOM_LIST) return;
  int id = ge.ReadInt();
  if (id < 0) return;
  CloseWhyNot();
  Select(id);
  OnClick(id);
}

void QX_TeamList::ChildClearObj() {
  CloseWhyNot();
  for (auto& portrait : std::exchange(updateList, {}))
    if (portrait) {
      portrait->UnregisterGameEvent();
      Resource::Release(&portrait->node());
    }
  for (auto& portrait : std::exchange(ownList, {}))
    if (portrait) {
      portrait->UnregisterGameEvent();
      Resource::Release(&portrait->node());
    }
}
