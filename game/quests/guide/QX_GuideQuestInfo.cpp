#include "game/quests/guide/QX_GuideQuestInfo.h"

#include <algorithm>

#include "engine/device/Preferences.h"
#include "game/account/Account.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/GuideQuestControl.h"
#include "game/quests/guide/GuideQuest.h"
#include "game/quests/guide/QuestColors.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"
#include "game/ui/UICtrl.h"
#include "game/ui/menu/btnOpenPopup.h"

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
  int offset = 0;
};

bool IsBoxWaiting() {
  return Account::isSetInst() &&
         std::ranges::any_of(*Account::Inst->boxInven, [](auto& box) { return box.second.nowValue > 0; });
}

/// Where a step is done; none for those that happen in the battle.
std::optional<Way> WayOf(int step) {
  using Tab = TabItemList;
  switch (step) {
    case 2:  // open the box, then hold what was in it
      if (!IsBoxWaiting()) return Way{UI_PANEL::QX_GameInfoPanel, Tab::Upgrade_Weapon, GuideMove::Upgrade, true, 50};
      return Way{UI_PANEL::QX_RewardPanel, Tab::Reward_Inventory, GuideMove::Inven, false, -50};
    case 4:
    case 5:
    case 8:
    case 16:
    case 20:
    case 24:
    case 30:
    case 43:
      return Way{UI_PANEL::QX_TeamLevelUp, Tab::TeamLevelUp, GuideMove::TeamSet, true, 65};
    case 9:
      return Way{UI_PANEL::QX_BuffPanel, Tab::BUFFSHOP_TURBOMODE, GuideMove::Turbo, true, 80};
    case 10:
    case 41:
      return Way{UI_PANEL::QX_GameInfoPanel, Tab::Upgrade_Weapon, GuideMove::Upgrade, true, 50};
    case 12:
    case 13:
    case 17:
    case 21:
    case 25:
    case 31:
    case 44:
      return Way{UI_PANEL::QX_GameInfoPanel, Tab::Upgrade_Character, GuideMove::Upgrade, true, 50};
    case 18: {
      bool runs = Account::Inst && Account::Inst->sandClock->isActivate;
      return Way{runs ? UI_PANEL::QX_DeactivateTimePanel : UI_PANEL::QX_TimePanel, Tab::NONE, GuideMove::TimePanel,
                 false, -60};
    }
    case 22:
      return Way{UI_PANEL::QX_EventPanel, Tab::EVENT_TIME, GuideMove::EventPanel, false, -50};
    case 26:
      return Way{UI_PANEL::QX_AchiPanel, Tab::Reward_Achievements, GuideMove::AchiPanel, false, -50};
    case 27:
      return Way{UI_PANEL::QX_ShopPanel, Tab::NONE, GuideMove::Shop, true, 65};
    case 29:
      return Way{UI_PANEL::QX_CostumePanel, Tab::NONE, GuideMove::Character, true, 50};
    case 33:
      return Way{UI_PANEL::QX_RouletteDungeonEnterPanel, Tab::NONE, GuideMove::Dungeon, true, 50};
    case 34:
      return Way{UI_PANEL::QX_OptionPanel, Tab::NONE, GuideMove::Option, false, -65};
    case 35:
      return Way{UI_PANEL::QX_AccountInfoPanel, Tab::NONE, GuideMove::Account, false, -50};
    case 38:
      return Way{UI_PANEL::QX_GameInfoPanel, Tab::Upgrade_MemorialList, GuideMove::Upgrade, true, 50};
    case 40:
      return Way{UI_PANEL::QX_CKPanel, Tab::NONE, GuideMove::CKPanel, true, 50};
    case 42:
      return Way{UI_PANEL::QX_ScenarioRandomBuff, Tab::NONE, GuideMove::RandBuff, false, -120};
    case 45:
      return Way{UI_PANEL::NONE, Tab::NONE, GuideMove::Account, false, -50};
    case 47:
      return Way{UI_PANEL::QX_PvPInfoPanel, Tab::NONE, GuideMove::PvPPanel, true, 50};
    default:
      return {};
  }
}

/// The present step leads to a screen that nobody has built yet.
bool IsWayMissing() {
  GuideQuestControl& guide = *Account::Inst->GuideQuest;
  auto way = WayOf(guide.CurrentIndex());
  return !guide.IsCompleted() && guide.IsEnable() && way && way->panel != UI_PANEL::NONE &&
         !UICtrl::Inst->HasTemplate(way->panel);
}

GuideQuestControl& Guide() { return *Account::Inst->GuideQuest; }
std::string ArrowKey(GuideMove move) { return fmt::format("GuideQuestMove_{}{}", int(move), Guide().CurrentIndex()); }

}  // namespace

void TellGuide(GuideMove opened) {
  if (Account::isSetInst() && Guide().IsEnable())
    GameEventSubject::SendGameEvent(GUIDEQUEST_OPEN_GUIDE_MENU, int(opened));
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
  else if (ge == GUIDEQUEST_OPEN_GUIDE_MENU)
    RefreshArrowIcon(ge.ReadInt());
  else
    isStale = true;
}

void QX_GuideQuestInfo::update() {
  if (!Account::isSetInst()) return;
  updateTimeCheck += TimeControl::CurrentDeltaTime;
  if (updateTimeCheck > lookAgain) {
    updateTimeCheck = 0;
    isStale = Guide().CheckQuestProgressing() || isStale;
    if (IsWayMissing()) Guide().Waive(), isStale = true;
  }
  if (std::exchange(isStale, false)) RefreshUIView();
}

// --- what it shows ---------------------------------------------------------------------------------------------------

void QX_GuideQuestInfo::ViewDisable() {
  View->setActive(false);
  Arrow->setActive(false);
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
  ActionButton->setEnabled(isDone || hasWay);
  BtnLabel->setText(!isDone && hasWay ? LocalizationUI::GetUiText(Text::Local_add_Text_05) : reward);
  BtnLabel->node().setActive(isDone || hasWay);
  QuestProgress->node().setActive(!isDone);
  Reward->SetReward(row->QuestRewardType, row->QuestRewardValue, row->QuestRewardCount);
  RefreshArrowIcon(-1);
}

/// The button of the main screen that opens the panel; none while it does not show.
Widget* QX_GuideQuestInfo::TargetOf(Move move) {
  struct Door {
    const char *panel, *name;  // a menu button by its panel, or a button by its name
  };
  static constexpr Door doors[] = {
      {"QX_RewardPanel", "InventoryTF"},
      {"QX_TeamLevelUp", ""},
      {"QX_GameInfoPanel", ""},
      {"QX_BuffPanel", "TurboBtn"},
      {"QX_TimePanel", ""},
      {"QX_EventPanel", ""},
      {"QX_AchiPanel", "AchiveBtn"},
      {"QX_ShopPanel", ""},
      {"QX_CostumePanel", ""},
      {"QX_DungeonListPanel", ""},
      {"QX_OptionPanel", ""},
      {"QX_AccountInfoPanel", ""},
      {"QX_CKPanel", ""},
      {"QX_ScenarioRandomBuff", ""},
      {"QX_PvPInfoPanel", ""},
  };
  BasePanel* screen = node().findUp<BasePanel>();
  if (!screen) return nullptr;
  const Door& door = doors[int(move)];
  Widget* found = nullptr;
  screen->node().walk([&](Node& inside) {
    if (!inside.active()) return false;
    auto* menu = inside.get<btnOpenPopup>();
    if ((menu && menu->GetPanelIDStr() == door.panel) || (*door.name && inside.name() == door.name))
      found = inside.get<Widget>();
    return found != nullptr;
  });
  return found;
}

void QX_GuideQuestInfo::RefreshArrowIcon(int moveIndex) {
  auto way = WayOf(Guide().CurrentIndex());
  auto& device = Game::World().part<engine::Preferences>();
  if (way && moveIndex == int(way->move)) device.set(ArrowKey(way->move), 1);
  bool shows = way && Guide().IsEnable() && !Guide().IsCompleted() && device.integer(ArrowKey(way->move)) != 1;
  Widget* target = shows ? TargetOf(way->move) : nullptr;
  Arrow->setActive(target);
  if (!target) return;
  // It keeps off its target, however large that is.
  float away = std::max(std::abs(float(way->offset)), target->height() / 2 + ArrowIconSpr->height() / 2);
  Arrow->setWorldPosition(target->node().worldPosition());
  Arrow->setPosition(Arrow->position() + Vec3{0, way->isTurned ? away : -away, 0});
  ArrowIconSpr->node().setRotation(way->isTurned ? 180 : 0);
  ArrowIconTween->from = Vec3{0, way->isTurned ? 25.f : -25.f, 0};
  ArrowIconTween->to = Vec3{};
}

// --- its button ------------------------------------------------------------------------------------------------------

bool QX_GuideQuestInfo::CheckMoveGuideView(bool isMoveAction) {
  auto way = WayOf(Guide().CurrentIndex());
  if (!way || way->panel == UI_PANEL::NONE || !UICtrl::Inst->HasTemplate(way->panel)) return false;
  if (isMoveAction)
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
