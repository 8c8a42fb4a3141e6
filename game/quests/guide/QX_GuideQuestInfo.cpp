/*
 * Shows the present step of the guide with its progress, its reward, a button and an arrow. Events
 * and a look at the account every half second mark the view as stale, and update redraws it at
 * most once a frame. The way of the step decides what the button opens and where the arrow points.
 * A panel that opens calls TellGuide, and that event comes back here to put the arrow away and to
 * bring up the weapon or the hero that is meant. A press takes a finished step's reward first and
 * leads somewhere only when none was paid.
 */
#include "game/quests/guide/QX_GuideQuestInfo.h"

#include <algorithm>

#include "engine/device/Preferences.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/BetterWeapon.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/modes/ModeCard.h"
#include "game/quests/GuideQuestControl.h"
#include "game/quests/guide/GuideQuest.h"
#include "game/quests/guide/GuideSteps.h"
#include "game/quests/guide/QuestColors.h"
#include "game/stage/buffs/StageBuff.h"
#include "game/stage/track/QX_StageReward.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"
#include "game/ui/parts/SmallWidgets.h"

REGISTER_COMPONENT(QX_GuideQuestInfo);

using enum GameEventType;
using Text = Excel::LanguageEnum;

namespace {

constexpr float lookAgain = 0.5f;  // seconds between two looks at what the player has reached

// Needs an account, so whoever comes from outside asks Account::isSetInst first.
GuideQuestControl& Guide() { return *Account::Inst->GuideQuest; }
const GuideStep& Asked() { return GuideStep::Of(Guide().CurrentIndex()); }

/// The name of the button that leads there, as the files of the screens have it.
const char* TargetOf(GuideMove move) {
  switch (move) {
    case GuideMove::Inven:
      return "Inven";
    case GuideMove::TeamSet:
      return "TeamSet";
    case GuideMove::Upgrade:
      return "Upgrade";
    case GuideMove::Turbo:
      return "Turbo";
    case GuideMove::TimePanel:
      return "TimePanel";
    case GuideMove::EventPanel:
      return "EventPanel";
    case GuideMove::AchiPanel:
      return "AchiPanel";
    case GuideMove::Shop:
      return "Shop";
    case GuideMove::Character:
      return "Character";
    case GuideMove::Dungeon:
    case GuideMove::CKPanel:  // the kingdom lies behind the menu of modes, too
      return "Dungeon";
    case GuideMove::Option:
      return "Option";
    case GuideMove::Account:
      return "Account";
    case GuideMove::RandBuff:
      return "RandBuff";
    case GuideMove::PvPPanel:
      return "PvPPanel";
  }
  return "";
}

/// None while the mode that it leads to has not opened.
std::optional<GuideWay> OpenWay() {
  auto way = Asked().Way();
  return way && ModeCard::LockOf(way->panel).empty() ? way : std::nullopt;
}

/// What a press on the grey button says.
std::string WhyNoWay() {
  // The first reason that holds is given: what the step wants is already due on the road, then the
  // lock of the mode, then the advice to play on.
  if (QX_StageReward::IsDue([](const RewardItem& reward) { return Asked().IsDoneWith(reward); }))
    return LocalizationUI::GetUiText("UI_GUIDE_ON_ROAD");
  auto way = Asked().Way();
  std::string lock = way ? ModeCard::LockOf(way->panel) : "";
  return lock.empty() ? LocalizationUI::GetUiText("UI_GUIDE_PLAY_ON") : lock;
}

// Move and step both go into the key: Shop at step 27 gives GuideQuestMove_727. So a button whose
// arrow was put away gets a new one when a later step leads there.
std::string ArrowKey(GuideMove move) { return fmt::format("GuideQuestMove_{}{}", int(move), Guide().CurrentIndex()); }

}  // namespace

void TellGuide(GuideMove opened) {
  if (Account::isSetInst() && Guide().IsEnable())
    GameEventSubject::SendGameEvent(GUIDEQUEST_OPEN_GUIDE_MENU, int(opened));
}

// A completed step gives 0 too, though its reward may still wait, since nobody has to be raised
// for it any more.
int HeroOfGuide() {
  return Account::isSetInst() && Guide().IsEnable() && !Guide().IsCompleted() ? Asked().RaisedHero() : 0;
}

// --- what it hears ---------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_GuideQuestInfo::EventList() {
  return {GUIDEQUEST_REFRESH_UI_VIEW, GUIDEQUEST_OPEN_GUIDE_MENU, GAMEINFO_EQUIP_WEAPON,
          GAMEINFO_UPGRADE_WEAPON,    ASSETPANEL_INVENTORY,       ASSETPANEL_STAGE};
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
    // At most one of the two acts: the steps about a weapon lead to the weapons or the boxes,
    // never to the tab Upgrade_Character that ShowWhomItMeans looks for.
    if (opened == int(Move::Upgrade)) ShowNewWeapon(), ShowWhomItMeans();
  } else
    isStale = true;
}

void QX_GuideQuestInfo::update() {
  if (!Account::isSetInst()) return;
  updateTimeCheck += TimeControl::CurrentDeltaTime;
  if (updateTimeCheck > lookAgain) {
    updateTimeCheck = 0;
    // The check stands first because || would skip it while isStale is already set, and the
    // progress would not be looked at.
    isStale = Guide().CheckQuestProgressing() || isStale;
  }
  // The mark is cleared before the redraw, so many events make one redraw, and one that comes
  // during it counts for the next frame.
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
  // With false it only asks whether there is a panel to open, and opens none.
  bool isDone = Guide().IsCompleted(), hasWay = CheckMoveGuideView(false);
  std::string reward = LocalizationUI::GetUiText(Text::UI_ETC_381);
  QuestName->setText(row->QuestName);
  QuestProgress->setText(isDone ? reward : fmt::format("{}/{}", count, target));
  // A count of 3 out of 4 fills 0.75, and one beyond the target stays at 1. A completed step is
  // full without the division.
  GuageSprite->setAmount(isDone ? 1 : std::clamp(float(count) / float(target), 0.f, 1.f));
  ShowQuestGround(*Bg_C, isDone);
  PlayQuestType->setFlag("Complete", isDone);
  // An empty reason leaves the button enabled. It stays so for a completed step without a way,
  // because the press takes the reward.
  EnableUnless(*ActionButton, isDone || hasWay ? "" : WhyNoWay());
  BtnLabel->setText(!isDone && hasWay ? LocalizationUI::GetUiText(Text::Local_add_Text_05) : reward);
  BtnLabel->node().setActive(isDone || hasWay);
  QuestProgress->node().setActive(!isDone);
  Reward->SetReward(row->QuestRewardType, row->QuestRewardValue, row->QuestRewardCount);
  // No move has the number -1, so this only redraws the arrow and notes no panel as opened.
  RefreshArrowIcon(-1);
}

void QX_GuideQuestInfo::RefreshArrowIcon(int moveIndex) {
  auto way = OpenWay();
  auto& device = Game::World().part<engine::Preferences>();
  // Only the panel that the step leads to puts the arrow away, and the preferences remember it.
  // When the way changes from the boxes to the weapons, the key changes too, and the arrow shows
  // again.
  if (way && moveIndex == int(way->move)) device.set(ArrowKey(way->move), 1);
  bool shows = way && Guide().IsEnable() && !Guide().IsCompleted() && device.integer(ArrowKey(way->move)) != 1;
  Arrow->PointFrom(way && way->isTurned ? Place::top : Place::bottom);
  Arrow->SetMagnetName(shows ? TargetOf(way->move) : "");
}

// --- the weapon that a step asks for ---------------------------------------------------------------------------------

/// The heroes' page opens with the weapon that this step is about, and not with the one that somebody holds.
void QX_GuideQuestInfo::ShowNewWeapon() {
  const int armed = Asked().ArmedHero();
  if ((!armed && !Guide().IsAsking(GuideQuestControl::GQ_010)) || Guide().IsCompleted()) return;
  const WeaponItem* finest = nullptr;
  int who = 0;
  for (auto& [id, hero] : *Account::Inst->characters) {
    // A step about one hero's weapon looks at that hero alone. The step that takes any weapon
    // looks at all whose pos is not negative.
    if (armed ? id != armed : hero->pos < 0) continue;
    const WeaponItem* weapon = BetterWeaponFor(*hero);
    // Of two equally fine weapons the one found first stays.
    if (weapon && (!finest || weapon->ArmsData->RealGrade > finest->ArmsData->RealGrade)) finest = weapon, who = id;
  }
  if (!finest) return;
  // The tab is asked for first, then the hero, and last the weapon to scroll to.
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(TabItemList::Upgrade_Weapon));
  GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, who);
  GameEventSubject::SendGameEvent(ScrollRepositionForTutorial, finest->Idx);
}

/// Steps about the grade of a hero open his page, and not that of whoever was looked at last.
void QX_GuideQuestInfo::ShowWhomItMeans() {
  auto way = Asked().Way();
  // Steps about a hero's level lead to the team's panel and have another tab, so they are left out
  // here. A completed step gives nobody.
  int who = way && way->tab == TabItemList::Upgrade_Character ? HeroOfGuide() : 0;
  if (!who || !Account::Inst->characters->ContainsKey(who)) return;
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(TabItemList::Upgrade_Character));
  GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, who);
}

// --- its button ------------------------------------------------------------------------------------------------------

bool QX_GuideQuestInfo::CheckMoveGuideView(bool isMoveAction) {
  auto way = OpenWay();
  // A way without a panel serves the arrow alone, so the button has nothing to open.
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
  // A paid reward changes the step, so the press ends here and leads nowhere until the view is
  // redrawn.
  if (Guide().ReceiveReward())
    isStale = true;
  else if (!SayWhenBoostComes())
    CheckMoveGuideView(true);
}

/// Until the next boost is there, its panel has nothing to offer.
bool QX_GuideQuestInfo::SayWhenBoostComes() {
  constexpr int clockLayout = 13;
  if (!Guide().IsAsking(GuideQuestControl::GQ_042)) return false;
  const std::int64_t seconds = MyStageBuff().SecondsToNext();
  // With no time left to wait, false lets the press go on and open the panel.
  if (seconds <= 0) return false;
  std::string clock = TimeControl::ConvertSecToTimeTypeString(double(seconds), clockLayout);
  QX_ToolTip::SetUpdateToolTIpData(LocalizationUI::GetUiText("UI_BUFF_SOON") + "\n" + clock,
                                   ActionButton->node().worldPosition(), true);
  return true;
}
