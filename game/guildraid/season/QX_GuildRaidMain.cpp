/*
 * Draws the guild raid's main screen: a map of areas, the details of the selected one, and three
 * tabs. Opening it draws at once what the guild control already holds, then Load asks for fresh
 * data and draws again. A tap on a land and every full refresh go through SelectArea, which ends
 * in ShowTab, and that hands the selected area to the visible tab. Once a second update compares
 * phase and season with those last drawn, and a change starts the same round anew.
 */
#include "game/guildraid/season/QX_GuildRaidMain.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/season/GuildRaidAreas.h"
#include "game/guildraid/season/GuildRaidClock.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_GuildRaidMain_Land);
REGISTER_COMPONENT(QX_GuildRaidMain);

using Text = Excel::LanguageEnum;
using enum TabItemList;

namespace {

constexpr std::int64_t newerLists = 180;  // seconds: so long the lists of all areas are new enough

bool IsReady() { return Account::isSetInst() && Excel::SheetList::Inst; }

/// Asks for everything that the screen shows.
engine::Task<int> LoadAll() {
  // All three requests use this one account, even if Account::Inst changes during a wait.
  auto account = Account::Inst;
  GuildRaidControl& raid = *account->Guild->raid;
  co_await account->Guild->DBGetDataGuildMyGuildInfo(false);
  // Lists stamped 1000 are kept through second 1180 and asked for again from 1181 on.
  if (raid.AllRankListTime + newerLists < TimeControl::Secs()) co_await raid.GetAllRankListTo(-1);
  co_return co_await raid.DBGetData_GuildRaid_AreaGuildList();
}

}  // namespace

// --- the map ---------------------------------------------------------------------------------------------------------

void QX_GuildRaidMain_Land::OnClick() { panel->SelectArea(area); }

void QX_GuildRaidMain_Land::Show(bool isOpen, bool isChosen) {
  node().setActive(isOpen);
  if (!isOpen) return;
  AreaTex->setPicture("Atlas/GuildStage", GuildRaidAreas::Picture(area));
  AreaName->setText(GuildRaidAreas::Name(area));
  Score->setText(FormatText(Say(Text::UI_RANKING_MY_PVP_01), MyGuildRaid().GetAreaTotalRankScore(area)));
  GObjSelect->setActive(isChosen);
  GObjOverheat->setActive(area == MyGuildRaid().GetRaidOverheatAreaIndex());
  // The flag is drawn from the guild's info, which may not be there yet, so the area alone is not
  // enough.
  bool isMine = area == MyGuildRaid().GetRaidChoiceAreaIndex() && MyGuild().MyGuildInfo;
  flag->node().setActive(isMine);
  if (isMine) flag->Show(MyGuild().MyGuildInfo->Flag());
}

void QX_GuildRaidMain::SelectArea(int area) {
  selected = area;
  auto* season = GuildSeasons().GetCurrentRaidInfo();
  // A land appears only if the current season names its number in AreaIdx; without a season the
  // map is empty.
  for (auto& land : lands)
    land->Show(season && std::ranges::find(season->AreaIdx, land->area) != season->AreaIdx.end(), land->area == area);
  // Area 0 means that none is selected. Then, as on closed days, the texts for state, overheat and
  // rate are emptied.
  bool isRunning = area != 0 && GuildSeasons().GetCurrentSchedule() != GuildRaidPhase::CloseDay;
  SelectAreaName->setText(GuildRaidAreas::Name(area));
  SelectAreaTex->node().setActive(area != 0);
  if (area) SelectAreaTex->setPicture("Atlas/GuildStage", GuildRaidAreas::Picture(area));
  SelectAreaState->setText(
      isRunning && area == MyGuildRaid().GetRaidChoiceAreaIndex() ? Say(Text::TribeBattle_Main_AreaInfo_03) : "");
  bool isOverrun = area == MyGuildRaid().GetRaidOverheatAreaIndex();
  SelectOverheat->setText(
      isRunning ? Say(isOverrun ? Text::TribeBattle_Main_AreaInfo_01 : Text::TribeBattle_Main_AreaInfo_02) : "");
  SelectOverheat->setColor(*Color::parse(isOverrun ? "#FF7A59" : "#D9D0E6"));
  SelectAreaRate->setText(isRunning ? QX_GuildRaidMain_AreaInfo::RateText(area) : "");
  ShowTab();
}

// --- the screen ------------------------------------------------------------------------------------------------------

void QX_GuildRaidMain::InitChild(const PanelData&) {
  if (!IsReady()) return;
  MyGuildRaid().RaidSheetControl();
  RaidMainRankList->AskAgain();
  TabItem = Guild_RaidMain_AreaInfo;
  TabList->SetNewTapList({Guild_RaidMain_AreaInfo, Guild_RaidMain_TribeList, Guild_RaidMain_BeforSeason});
  RefreshUIMenuAll();
  // This panel listens to the same event, so TabItem is set first; should the event come back, it
  // only draws the same tab again.
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(TabItem));
  Load().forget();
}

engine::Task<> QX_GuildRaidMain::Load() {
  Ref<QX_GuildRaidMain> self(this);
  co_await GuildScreens::Ask(LoadAll());
  // While the answer was on its way the screen may have been destroyed or closed, or the account
  // may have gone. After a failed request the drawing simply uses what is already held.
  if (self && IsOpen() && IsReady()) RefreshUIMenuAll();
}

void QX_GuildRaidMain::RefreshUIMenuAll() {
  auto* season = GuildSeasons().GetCurrentRaidInfo();
  // Every full drawing notes what it was made for, and update compares against these two.
  shownPhase = GuildSeasons().GetCurrentSchedule(), shownSeason = GuildSeasons().GetCurrentOrder();
  if (MyGuild().MyGuildInfo) RaidMainMyGuild->Show(*MyGuild().MyGuildInfo);
  int area = MyGuildRaid().GetRaidChoiceAreaIndex();
  // The guild's own area comes first, then the one selected before, then the season's first. With
  // no choice made, a selection of 3 stays 3, while a selection of 0 with AreaIdx {2, 4} gives 2.
  if (!area && season) area = selected ? selected : season->AreaIdx.empty() ? 0 : season->AreaIdx.front();
  SelectArea(area);
}

/// The time that is left never says that a phase has begun: the next one has a time of its own.
void QX_GuildRaidMain::update() {
  if (!IsOpen() || !IsReady()) return;
  std::int64_t now = TimeControl::Secs();
  // The exchange stores the new second and returns the old one, so further frames within the same
  // second stop here.
  if (std::exchange(shownSecond, now) == now) return;
  GuildRaidClock clock = GuildRaidClock::Now();
  RemainTitle->setText(clock.title);
  RemainTime->setText(clock.rest);
  if (shownPhase == GuildSeasons().GetCurrentSchedule() && shownSeason == GuildSeasons().GetCurrentOrder()) return;
  MyGuildRaid().RaidSheetControl();
  // A time of 0 makes the lists too old for LoadAll, which then asks for them even if the 180
  // seconds are not over.
  MyGuildRaid().AllRankListTime = 0;
  // This also notes the new phase and season, so the next second does not start another load.
  RefreshUIMenuAll();
  Load().forget();
}

void QX_GuildRaidMain::ChildHandleGameEvent(GameEvent& ge) {
  TabItemList tab{ge.ReadInt()};
  // The event carries a bare number, so one that is none of this screen's tabs is dropped before
  // TabItem changes.
  if (tab != Guild_RaidMain_AreaInfo && tab != Guild_RaidMain_TribeList && tab != Guild_RaidMain_BeforSeason) return;
  TabItem = tab;
  if (IsReady()) ShowTab();
}

void QX_GuildRaidMain::ShowTab() {
  RaidMainAreaInfo->node().setActive(TabItem == Guild_RaidMain_AreaInfo);
  // The guild list and the last season share one widget; the calls below decide which of them it
  // lists.
  RaidMainRankList->node().setActive(TabItem != Guild_RaidMain_AreaInfo);
  if (TabItem == Guild_RaidMain_AreaInfo) RaidMainAreaInfo->SelectArea(selected);
  if (TabItem == Guild_RaidMain_TribeList) RaidMainRankList->ShowGuilds(selected);
  if (TabItem == Guild_RaidMain_BeforSeason) RaidMainRankList->ShowLastSeason(selected);
}

// Asks for fresh data before leaving, since the guild's area may have changed after the button was
// drawn. The player stays here if the request fails or the screen has closed meanwhile, and gets a
// notice if the guild has no area.
engine::Task<> QX_GuildRaidMain::MoveToBattle() {
  Ref<QX_GuildRaidMain> self(this);
  if (!MyGuild().IsMembershipRegular()) co_return;
  auto outcome = co_await GuildScreens::Ask(LoadAll());
  if (!outcome || !self || !IsOpen() || !IsReady()) co_return;
  if (!MyGuildRaid().GetRaidChoiceAreaIndex()) {
    QX_NoticePanel::ViewPopupPanel(Text::TribeBattle_Text_007);
    co_return;
  }
  EndPanel();
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildTeamPanel);
}

void QX_GuildRaidMain::OnClick_ClosePanel() {
  EndPanel();
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildPanel);
}

void QX_GuildRaidMain::OnClick_Help() {
  QX_NoticePanel::ViewPopupPanel(Say(Text::TribeBattle_Text_004), LocalizationUI::GetUiText("GuildRaid_Help"));
}

// With a selection of 0 the reward panel falls back on the area of the player's guild.
void QX_GuildRaidMain::OnClick_Rewards() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildRewardPanel, {selected}); }
