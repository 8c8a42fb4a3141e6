/*
 * Shows one area: how many guilds chose it or who leads it, its rewards, its banned heroes, and a
 * button whose meaning depends on the phase and on the player's rank. SelectArea redraws all of
 * this. Rankings are fetched for one area at a time and kept until the season's number changes, so
 * returning to an area needs no new request. On choosing days the button joins or leaves an area
 * and, on success, has the owning screen redraw everything; on fighting days it passes the press
 * to that screen.
 */
#include "game/guildraid/season/QX_GuildRaidMain_AreaInfo.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/guildraid/season/GuildRaidAreas.h"
#include "game/guildraid/season/QX_GuildRaidMain.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(QX_GuildRaidMain_Rate);
REGISTER_COMPONENT(QX_GuildRaidPortrait_tem);
REGISTER_COMPONENT(QX_GuildRaidMain_AreaInfo);

using Text = Excel::LanguageEnum;

namespace {

// The share of all counted guilds that chose this area, from 0 to 1: 5 of 20 give 0.25. Without
// guilds it is 0 instead of a division by zero, and the cap keeps the gauge from growing past its
// full length.
float Rate(int area) {
  int all = MyGuildRaid().GetRaidTotalGuildCount();
  return all < 1 ? 0.f : std::min(1.f, float(MyGuildRaid().GetRaidAreaChoiceGuildCount(area)) / float(all));
}

}  // namespace

std::string QX_GuildRaidMain_AreaInfo::RateText(int area) { return FormatText("{0:P1}", Rate(area)); }

void QX_GuildRaidMain_Rate::Show() {
  node().setActive(GuildRaidControl::IsRaidAvailableArea(area));
  AreaName->setText(GuildRaidAreas::Name(area));
  ProgressGauge->setScale({Rate(area), 1, 1});
  ProgressLabel->setText(QX_GuildRaidMain_AreaInfo::RateText(area));
}

void QX_GuildRaidPortrait_tem::SetData(int characterIdx) {
  if (auto* hero = Excel::SheetList::Inst->dic_Character->TryGetValue(characterIdx))
    MyExtensions::SetNewImg(*CharacterIcon, "Atlas/Portrait01/Face01", hero->CharacterIcon_s);
}

void QX_GuildRaidMain_AreaInfo::created() {
  CfrButton->SetEventDelegate([this] { OnClick_Confirm(); });
}

void QX_GuildRaidMain_AreaInfo::SelectArea(int area) {
  _selectArea = area;
  // The rankings belong to one season. Without this the leaders of the season before would still
  // count as known and never be asked for again.
  if (season != GuildSeasons().GetCurrentOrder()) _dicoGuildRanking.clear(), season = GuildSeasons().GetCurrentOrder();
  bool isChoosing = GuildSeasons().GetCurrentSchedule() == GuildRaidPhase::SelectDay;
  GObjJoinRateInfo->setActive(isChoosing);
  GObjAreaTopRank->setActive(!isChoosing);
  for (auto& rate : rates) rate->Show();
  // The leader is asked for only in phases that show it; on choosing days no request is made.
  if (!isChoosing) ShowMenuAreaTopRateInfo();

  rewards.Begin(*RewardOriginItem, RewardGrid->node());
  // A type of 0 is an unused column: types {5, 0, 3} show two rewards. Value and count are read at
  // the same index, so their columns must be at least as long as that of the types.
  if (auto* row = Excel::SheetList::Inst->dic_GuildBattleAreaData->TryGetValue(area))
    for (std::size_t i = 0; i < row->AreaRewardType_View.size(); i++)
      if (row->AreaRewardType_View[i])
        rewards.Next().SetReward(row->AreaRewardType_View[i], row->AreaRewardValue_View[i],
                                 row->AreaRewardCount_View[i]);
  rewards.End();
  RewardGrid->arrange();

  banned.Begin(*BanOriginItem, BanCharGrid->node());
  for (int hero : GuildRaidControl::GetRaidCurrentBanCharList(area)) banned.Next().SetData(hero);
  banned.End();
  BanCharGrid->arrange();
  SetConfirmBtnState();
}

// --- the best guild --------------------------------------------------------------------------------------------------

void QX_GuildRaidMain_AreaInfo::ShowMenuAreaTopRateInfo() {
  // What is known is drawn before asking, so the last area's leader does not stay on screen during
  // the wait.
  RefreshAreaToprankInfo();
  // A running request is left alone, because its loop looks at _selectArea again when the answer
  // comes.
  if (_selectArea && !isWaitServerResult && !_dicoGuildRanking.contains(_selectArea)) AskTopRank().forget();
}

/// One question at a time. Who has chosen another area meanwhile gets its answer next; after a failure it is asked when
/// an area is chosen again.
engine::Task<> QX_GuildRaidMain_AreaInfo::AskTopRank() {
  Ref<QX_GuildRaidMain_AreaInfo> self(this);
  auto account = Account::Inst;
  GuildRaidControl& raid = *account->Guild->raid;
  isWaitServerResult = true;
  bool answered = true;
  while (answered && !_dicoGuildRanking.contains(_selectArea)) {
    // Both can change during the wait, so they are noted first. If area 1 is asked for and the
    // player taps 3, the answer is stored under 1 and the next round asks for 3.
    int area = _selectArea, asked = season;
    answered = co_await raid.GetRankListTo(1, area);
    // The object is gone, so not even the waiting flag may be touched.
    if (!self) co_return;
    // An empty list is stored too: the area is then known to have no guild and is not asked for
    // again. An answer from a season that has changed meanwhile is dropped, and the loop asks once
    // more.
    if (answered && asked == season) _dicoGuildRanking[area] = raid.guildRaidList;
    // Leaves the loop but not the method, so that the flag below is still cleared and later
    // questions remain possible.
    if (Account::Inst != account) break;
    RefreshAreaToprankInfo();
  }
  isWaitServerResult = false;
}

void QX_GuildRaidMain_AreaInfo::RefreshAreaToprankInfo() {
  auto known = _dicoGuildRanking.find(_selectArea);
  // There are three states: not yet known shows neither part, known and empty shows the empty
  // sign, and known with a guild shows its details.
  bool isKnown = known != _dicoGuildRanking.end(), hasGuild = isKnown && !known->second.empty();
  TopRankEmpty->setActive(isKnown && !hasGuild);
  GObjRankTopInfo->setActive(hasGuild);
  if (!hasGuild) return;
  const CurrentGuildRaidData& best = known->second.front();
  TopRankNameLabel->setText(best.guildName);
  TopRankLevelLabel->setText(fmt::format("{}{}", LocalizationUI::GetUiText(Text::UI_Character_004),
                                         GuildControl::GetLevelFromExp(best.guildExp)));
  TopRankMasterLabel->setText(best.masterName);
  TopRankScoreLabel->setText(FormatText(LocalizationUI::GetUiText(Text::TribeBattle_Text_020), best.score));
  TopRankFlag->Show({best.flagIcon, best.flagColor, best.flagBg});
}

// --- what is to be done ----------------------------------------------------------------------------------------------

/// Then nobody could choose an area for it.
static bool IsYoungerThanSeason() {
  auto* season = GuildSeasons().GetCurrentRaidInfo();
  // A guild created exactly at OpenDay counts as younger, since choosing lasts only until that
  // moment.
  return season && MyGuild().MyGuildInfo && MyGuild().MyGuildInfo->CreateTime >= season->OpenDay;
}

static std::string JoinsNext() {
  constexpr int daysAndHours = 10;
  // The next choosing day is the first time that such a guild can take an area.
  double left = double(GuildSeasons().GetNextSeasonRaidInfo()->SelectDay) - TimeControl::toSecs();
  return FormatText(LocalizationUI::GetUiText("GuildRaid_JoinsNext"),
                    TimeControl::ConvertSecToTimeTypeString(left, daysAndHours));
}

void QX_GuildRaidMain_AreaInfo::SetConfirmBtnState() {
  int mine = MyGuildRaid().GetRaidChoiceAreaIndex();
  auto show = [&](bool shows, bool enabled, Text text) {
    // Whatever the phase asks for, the button stays hidden while no area is selected.
    CfrButton->node().setActive(shows && _selectArea);
    CfrButton->SetText(text);
    CfrButton->SetEnable(enabled);
  };
  switch (GuildSeasons().GetCurrentSchedule()) {
    case GuildRaidPhase::CloseDay:
      return show(true, false, Text::TribeBattle_Text_012);
    case GuildRaidPhase::OpenDay:
      // With the guild in area 2, the button works on 2 and is disabled on 3; with no area it is
      // disabled everywhere.
      show(MyGuild().IsMembershipRegular(), mine && _selectArea == mine,
           mine ? Text::TribeBattle_Text_011 : Text::TribeBattle_Text_010);
      // Replaces the text set just above, because show takes only entries of the text sheet and
      // this one contains a time.
      if (!mine && IsYoungerThanSeason()) CfrButton->SetText(JoinsNext());
      return;
    case GuildRaidPhase::SelectDay:
      if (!MyGuild().isGuildMaster()) return show(true, false, Text::TribeBattle_Text_009);
      // Without an area the master can join any. With area 2 taken only 2 stays enabled, and
      // pressing it cancels, so moving to another area takes a cancel and then a join.
      return show(true, !mine || _selectArea == mine,
                  mine && _selectArea == mine ? Text::TribeBattle_Main_Button_02 : Text::TribeBattle_Main_Button_01);
    default:
      return show(false, false, Text::TribeBattle_Text_012);
  }
}

/// The phase may have changed since the button was shown.
void QX_GuildRaidMain_AreaInfo::OnClick_Confirm() {
  if (!Account::isSetInst()) return;
  auto phase = GuildSeasons().GetCurrentSchedule();
  if (phase == GuildRaidPhase::SelectDay && MyGuild().isGuildMaster()) Choose().forget();
  // MoveToBattle checks the membership and the guild's area itself.
  if (phase == GuildRaidPhase::OpenDay) panel->MoveToBattle().forget();
}

engine::Task<> QX_GuildRaidMain_AreaInfo::Choose() {
  // After the wait only the screen is used and no member of this object, so the reference to the
  // screen is the one that has to be tested.
  Ref<QX_GuildRaidMain> screen = panel;
  // The same comparison chose the button's text, so the press does what the button says. Area and
  // season are read here, before the wait.
  auto change = _selectArea == MyGuildRaid().GetRaidChoiceAreaIndex()
                    ? MyGuildRaid().DBUpdateData_GuildRaid_AreaCancel()
                    : MyGuildRaid().DBUpdateData_GuildRaid_AreaJoin(GuildSeasons().GetCurrentOrder(), _selectArea);
  auto outcome = co_await GuildScreens::Ask(std::move(change));
  if (!outcome || !screen || !screen->IsOpen() || !Account::isSetInst()) co_return;
  // An outcome of 0 means success, and only then is the screen drawn again; overheating has a
  // notice of its own.
  if (*outcome == FirebaseManager::DBResult_ErrorGuildRaid_Overheat)
    QX_NoticePanel::ViewPopupPanel(Text::TribeBattle_Text_013);
  else if (*outcome)
    GuildScreens::TellFault(*outcome);
  else
    screen->RefreshUIMenuAll();
}
