#include "game/quests/guide/QX_GuideQuestInfo.h"

#include <algorithm>

#include "engine/device/Preferences.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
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
    if (IsWayMissing()) {
      Guide().Waive();
      isStale = true;
    }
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
      {"QX_RewardPanel", "InventoryTF"}, {"QX_TeamLevelUp", ""},  {"QX_GameInfoPanel", ""},
      {"QX_BuffPanel", "TurboBtn"},      {"QX_TimePanel", ""},    {"QX_EventPanel", ""},
      {"QX_AchiPanel", "AchiveBtn"},     {"QX_ShopPanel", ""},    {"QX_CostumePanel", ""},
      {"QX_DungeonListPanel", ""},       {"QX_OptionPanel", ""},  {"QX_AccountInfoPanel", ""},
      {"QX_DungeonListPanel", ""},  // its way leads through the menu of modes
      {"QX_ScenarioRandomBuff", ""},     {"QX_PvPInfoPanel", ""},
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
  if (target) PlaceArrow(*target, way->isTurned, std::abs(float(way->offset)));
}

/// Beside its target, however large that is, and on no other button.
void QX_GuideQuestInfo::PlaceArrow(Widget& target, bool isAbove, float offset) {
  struct Side {
    Vec2 from;  // the target, where the arrow stands
    float rotation;
  };
  static constexpr Side above{{0, 1}, 180}, below{{0, -1}, 0}, left{{-1, 0}, -90}, right{{1, 0}, 90};
  constexpr float swing = 25;
  auto boundsOf = [](const Widget& widget) {
    auto corners = widget.corners();
    return Rect{corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
  };
  std::vector<Rect> others;
  for (UI_PANEL id : {UI_PANEL::QX_AssetPanel, UI_PANEL::QX_AssetRandomBuffText})
    if (BasePanel* screen = UICtrl::Inst->GetComponetPanel(id))
      for (auto& button : screen->node().findAll<Button>(false))
        if (button.get() != &target) others.push_back(boundsOf(*button));

  const Rect goal = boundsOf(target);
  const float scale = target.width() > 0 ? goal.w / target.width() : 1;
  const Vec2 arrow = ArrowIconSpr->size();
  auto away = [&](const Side& side) {
    float half = (side.from.x != 0 ? target.width() : target.height()) / 2;
    return std::max(side.from.x != 0 ? 0 : offset, half + arrow.y / 2);
  };
  auto isFree = [&](const Side& side) {
    Vec2 size = side.from.x != 0 ? Vec2{arrow.y + swing, arrow.x} : Vec2{arrow.x, arrow.y + swing};
    Vec2 centre = goal.centre() + side.from * ((away(side) + swing / 2) * scale);
    Rect taken = Rect::around(centre, size * scale);
    return std::ranges::none_of(others, [&](const Rect& other) { return !other.cut(taken).empty(); });
  };
  const Side& wanted = isAbove ? above : below;
  const Side* chosen = &wanted;
  for (const Side* side : {&wanted, &left, &right, isAbove ? &below : &above})
    if (isFree(*side)) {
      chosen = side;
      break;
    }
  Arrow->setWorldPosition(target.node().worldPosition());
  Vec2 at = chosen->from * away(*chosen);
  Arrow->setPosition(Arrow->position() + Vec3{at.x, at.y, 0});
  ArrowIconSpr->node().setRotation(chosen->rotation);
  ArrowIconTween->from = Vec3{chosen->from.x * swing, chosen->from.y * swing, 0};
  ArrowIconTween->to = Vec3{};
}

// --- the weapon that a step asks for ---------------------------------------------------------------------------------

/// The best weapon that a hero could hold and does not; none without another one.
static const Excel::Arms* OtherWeapon(const Character& hero) {
  auto& weapons = *Excel::SheetList::Inst->dic_Arms;
  const Excel::Arms *held = weapons.TryGetValue(hero.weapon), *best = nullptr;
  for (auto& [id, owned] : *Account::Inst->weaponInven)
    if (auto* row = weapons.TryGetValue(id); held && row && row != held && row->Type == held->Type)
      if (!best || row->RealGrade > best->RealGrade) best = row;
  return best;
}

/// The heroes' page opens with the weapon that this step is about, and not with the one that somebody holds.
void QX_GuideQuestInfo::ShowNewWeapon() {
  constexpr int armMaris = 2, showIt = 3;
  int step = Guide().CurrentIndex();
  bool isHers = step == armMaris || step == showIt;
  if ((!isHers && step != GuideQuestControl::GQ_010) || Guide().IsCompleted()) return;
  const Excel::Arms* best = nullptr;
  int who = 0;
  for (auto& [id, hero] : *Account::Inst->characters) {
    if (isHers ? id != App::Enum::UnitID::BangBaDa : hero->pos < 0) continue;
    auto* weapon = OtherWeapon(*hero);
    if (weapon && (!best || weapon->RealGrade > best->RealGrade)) best = weapon, who = id;
  }
  if (!best) return;
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(TabItemList::Upgrade_Weapon));
  GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, who);
  GameEventSubject::SendGameEvent(ScrollRepositionForTutorial, best->ID);
}

/// Steps about the grade of a hero open his page, and not that of whoever was looked at last.
void QX_GuideQuestInfo::ShowWhomItMeans() {
  using namespace App::Enum;
  int step = Guide().CurrentIndex();
  int who = step == 17 ? UnitID::JiLyong : step == 21 ? UnitID::SeSe : step == 25 ? UnitID::BaegSeo : 0;
  if (!who || Guide().IsCompleted() || !Account::Inst->characters->ContainsKey(who)) return;
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(TabItemList::Upgrade_Character));
  GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, who);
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
