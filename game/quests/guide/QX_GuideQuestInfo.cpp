#include "game/quests/guide/QX_GuideQuestInfo.h"

#include <algorithm>

#include "engine/device/Preferences.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/BetterWeapon.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/Game.h"
#include "game/core/UnitID.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/GuideQuestControl.h"
#include "game/quests/guide/GuideQuest.h"
#include "game/quests/guide/QuestColors.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"
#include "game/ui/parts/SmallWidgets.h"

REGISTER_COMPONENT(QX_GuideQuestInfo);

using enum GameEventType;
using Text = Excel::LanguageEnum;

namespace {

constexpr float lookAgain = 0.5f;  // seconds between two looks at what the player has reached

struct Way {
  UI_PANEL panel = UI_PANEL::NONE;
  TabItemList tab = TabItemList::NONE;
  GuideMove move = GuideMove::Inven;
  bool isTurned = false;  // the arrow stands above its target and points down
};

/// A closed box of this kind, or of any.
bool IsBoxWaiting(int kind = 0) {
  return Account::isSetInst() && std::ranges::any_of(*Account::Inst->boxInven, [&](auto& box) {
           return box.second.nowValue > 0 && (!kind || box.first == kind);
         });
}

/// Maris has something new to hold, and the box that she got for it is open. Other boxes come from every boss.
bool HasMarisNewWeapon() {
  constexpr int marisBox = 21;
  Character* maris =
      Account::isSetInst() ? Account::Inst->characters->TryGetValue(App::Enum::UnitID::BangBaDa) : nullptr;
  return maris && !IsBoxWaiting(marisBox) && OtherWeaponFor(*maris);
}

/// Where a step is done; none for those that happen in the battle.
std::optional<Way> WayOf(int step) {
  using Tab = TabItemList;
  switch (step) {
    case 2:  // open the box, then hold what was in it
      if (HasMarisNewWeapon() || !IsBoxWaiting())
        return Way{UI_PANEL::QX_GameInfoPanel, Tab::Upgrade_Weapon, GuideMove::Upgrade, true};
      return Way{UI_PANEL::QX_RewardPanel, Tab::Reward_Inventory, GuideMove::Inven};
    case 4:
    case 5:
    case 8:
    case 16:
    case 20:
    case 24:
    case 30:
    case 43:
      return Way{UI_PANEL::QX_TeamLevelUp, Tab::TeamLevelUp, GuideMove::TeamSet, true};
    case 9:
      return Way{UI_PANEL::QX_BuffPanel, Tab::BUFFSHOP_TURBOMODE, GuideMove::Turbo, true};
    case 10:
    case 41:
      return Way{UI_PANEL::QX_GameInfoPanel, Tab::Upgrade_Weapon, GuideMove::Upgrade, true};
    case 12:
    case 13:
    case 17:
    case 21:
    case 25:
    case 31:
    case 44:
      return Way{UI_PANEL::QX_GameInfoPanel, Tab::Upgrade_Character, GuideMove::Upgrade, true};
    case 18: {
      bool runs = Account::Inst && Account::Inst->sandClock->isActivate;
      return Way{runs ? UI_PANEL::QX_DeactivateTimePanel : UI_PANEL::QX_TimePanel, Tab::NONE, GuideMove::TimePanel};
    }
    case 22:
      return Way{UI_PANEL::QX_EventPanel, Tab::EVENT_TIME, GuideMove::EventPanel};
    case 26:
      return Way{UI_PANEL::QX_AchiPanel, Tab::Reward_Achievements, GuideMove::AchiPanel};
    case 27:
      return Way{UI_PANEL::QX_ShopPanel, Tab::NONE, GuideMove::Shop, true};
    case 29:
      return Way{UI_PANEL::QX_CostumePanel, Tab::NONE, GuideMove::Character, true};
    case 33:
      return Way{UI_PANEL::QX_RouletteDungeonEnterPanel, Tab::NONE, GuideMove::Dungeon, true};
    case 34:
      return Way{UI_PANEL::QX_OptionPanel, Tab::NONE, GuideMove::Option};
    case 35:
      return Way{UI_PANEL::QX_AccountInfoPanel, Tab::NONE, GuideMove::Account};
    case 38:
      return Way{UI_PANEL::QX_GameInfoPanel, Tab::Upgrade_MemorialList, GuideMove::Upgrade, true};
    case 40:
      return Way{UI_PANEL::QX_CKPanel, Tab::NONE, GuideMove::CKPanel, true};
    case 42:
      return Way{UI_PANEL::QX_ScenarioRandomBuff, Tab::NONE, GuideMove::RandBuff};
    case 45:
      return Way{UI_PANEL::NONE, Tab::NONE, GuideMove::Account};
    case 47:
      return Way{UI_PANEL::QX_PvPInfoPanel, Tab::NONE, GuideMove::PvPPanel, true};
    default:
      return {};
  }
}

GuideQuestControl& Guide() { return *Account::Inst->GuideQuest; }
/// The name of the button that leads there, as the files of the screens have it.
const char* TargetOf(GuideMove move) {
  static constexpr const char* names[] = {"Inven", "TeamSet", "Upgrade", "Turbo", "TimePanel", "EventPanel",
                                          "AchiPanel", "Shop", "Character", "Dungeon", "Option", "Account",
                                          "Dungeon",  // the kingdom lies behind the menu of
                                                      // modes, too
                                          "RandBuff", "PvPPanel"};
  return names[int(move)];
}

std::string ArrowKey(GuideMove move) { return fmt::format("GuideQuestMove_{}{}", int(move), Guide().CurrentIndex()); }

}  // namespace

void TellGuide(GuideMove opened) {
  if (Account::isSetInst() && Guide().IsEnable())
    GameEventSubject::SendGameEvent(GUIDEQUEST_OPEN_GUIDE_MENU, int(opened));
}

int HeroOfGuide() {
  using namespace App::Enum;
  if (!Account::isSetInst() || !Guide().IsEnable() || Guide().IsCompleted()) return 0;
  switch (Guide().CurrentIndex()) {
    case 4:
      return UnitID::RuzoRazirIvi;
    case 5:
      return UnitID::BangBaDa;
    case 8:
      return UnitID::JuSa;
    case 16:
    case 17:
      return UnitID::JiLyong;
    case 20:
    case 21:
      return UnitID::SeSe;
    case 24:
    case 25:
      return UnitID::BaegSeo;
    default:
      return 0;
  }
}

// --- what it hears ---------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_GuideQuestInfo::EventList() {
  return {GUIDEQUEST_REFRESH_UI_VIEW, GUIDEQUEST_OPEN_GUIDE_MENU, GAMEINFO_EQUIP_WEAPON, GAMEINFO_UPGRADE_WEAPON,
          ASSETPANEL_INVENTORY};
}

void QX_GuideQuestInfo::HandleGameEvent(GameEvent& ge) {
  if (!Account::isSetInst()) return;
  if (ge == GAMEINFO_UPGRADE_WEAPON)
    Guide().SetQuestProgressingAdd(GuideQuestControl::GQ_041, 1, 0);
  else if (ge == GAMEINFO_EQUIP_WEAPON)
    Guide().SetQuestProgressingAdd(GuideQuestControl::GQ_010, 1, 0);
  else if (ge == GUIDEQUEST_OPEN_GUIDE_MENU) {
    int opened = ge.ReadInt();
    RefreshArrowIcon(opened);
    if (opened == int(Move::Upgrade)) ShowNewWeapon(), ShowWhomItMeans();
  } else
    isStale = true;
}

void QX_GuideQuestInfo::update() {
  if (!Account::isSetInst()) return;
  updateTimeCheck += TimeControl::CurrentDeltaTime;
  if (updateTimeCheck > lookAgain) {
    updateTimeCheck = 0;
    isStale = Guide().CheckQuestProgressing() || isStale;
  }
  if (std::exchange(isStale, false)) RefreshUIView();
}

// --- what it shows ---------------------------------------------------------------------------------------------------

void QX_GuideQuestInfo::ViewDisable() {
  View->setActive(false);
  Arrow->SetMagnetName("");
}

void QX_GuideQuestInfo::RefreshUIView() {
  auto* row = Guide().GetCurrentTableData();
  if (!row) return ViewDisable();
  View->setActive(true);
  int target = row->QuestParameter, count = Guide().ProgressCount();
  bool isDone = Guide().IsCompleted(), hasWay = CheckMoveGuideView(false);
  std::string reward = LocalizationUI::GetUiText(Text::UI_ETC_381);
  QuestName->setText(row->QuestName);
  QuestProgress->setText(isDone ? reward : fmt::format("{}/{}", count, target));
  GuageSprite->setAmount(isDone ? 1 : std::clamp(float(count) / float(target), 0.f, 1.f));
  ShowQuestGround(*Bg_C, isDone);
  PlayQuestType->setFlag("Complete", isDone);
  EnableUnless(*ActionButton, isDone || hasWay ? "" : LocalizationUI::GetUiText("UI_GUIDE_PLAY_ON"));
  BtnLabel->setText(!isDone && hasWay ? LocalizationUI::GetUiText(Text::Local_add_Text_05) : reward);
  BtnLabel->node().setActive(isDone || hasWay);
  QuestProgress->node().setActive(!isDone);
  Reward->SetReward(row->QuestRewardType, row->QuestRewardValue, row->QuestRewardCount);
  RefreshArrowIcon(-1);
}

void QX_GuideQuestInfo::RefreshArrowIcon(int moveIndex) {
  auto way = WayOf(Guide().CurrentIndex());
  auto& device = Game::World().part<engine::Preferences>();
  if (way && moveIndex == int(way->move)) device.set(ArrowKey(way->move), 1);
  bool shows = way && Guide().IsEnable() && !Guide().IsCompleted() && device.integer(ArrowKey(way->move)) != 1;
  Arrow->PointFrom(way && way->isTurned ? Place::top : Place::bottom);
  Arrow->SetMagnetName(shows ? TargetOf(way->move) : "");
}

// --- the weapon that a step asks for ---------------------------------------------------------------------------------

/// The heroes' page opens with the weapon that this step is about, and not with the one that somebody holds.
void QX_GuideQuestInfo::ShowNewWeapon() {
  constexpr int armMaris = 2, showIt = 3;
  int step = Guide().CurrentIndex();
  bool isHers = step == armMaris || step == showIt;
  if ((!isHers && step != GuideQuestControl::GQ_010) || Guide().IsCompleted()) return;
  const WeaponItem* best = nullptr;
  std::pair<bool, int> worth;  // somebody who strikes harder with it comes first, then the finest weapon
  int who = 0;
  for (auto& [id, hero] : *Account::Inst->characters) {
    if (isHers ? id != App::Enum::UnitID::BangBaDa : hero->pos < 0) continue;
    const WeaponItem* weapon = OtherWeaponFor(*hero);
    if (!weapon) continue;
    std::pair its(BetterWeaponFor(*hero) != nullptr, weapon->ArmsData->RealGrade);
    if (!best || its > worth) best = weapon, worth = its, who = id;
  }
  if (!best) return;
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(TabItemList::Upgrade_Weapon));
  GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, who);
  GameEventSubject::SendGameEvent(ScrollRepositionForTutorial, best->Idx);
}

/// Steps about the grade of a hero open his page, and not that of whoever was looked at last.
void QX_GuideQuestInfo::ShowWhomItMeans() {
  auto way = WayOf(Guide().CurrentIndex());
  int who = way && way->tab == TabItemList::Upgrade_Character ? HeroOfGuide() : 0;
  if (!who || !Account::Inst->characters->ContainsKey(who)) return;
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(TabItemList::Upgrade_Character));
  GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, who);
}

// --- its button ------------------------------------------------------------------------------------------------------

bool QX_GuideQuestInfo::CheckMoveGuideView(bool isMoveAction) {
  auto way = WayOf(Guide().CurrentIndex());
  if (!way || way->panel == UI_PANEL::NONE) return false;
  const bool leadsToHero = way->panel == UI_PANEL::QX_TeamLevelUp;
  if (isMoveAction && leadsToHero)
    UICtrl::Inst->ShowPanel(way->panel, {way->tab, true});
  else if (isMoveAction)
    UICtrl::Inst->ShowPanel(way->panel, way->tab == TabItemList::NONE ? PanelData() : PanelData{way->tab});
  return true;
}

void QX_GuideQuestInfo::OnClick_MainButton() {
  if (!Account::isSetInst()) return;
  if (Guide().ReceiveReward())
    isStale = true;
  else
    CheckMoveGuideView(true);
}
