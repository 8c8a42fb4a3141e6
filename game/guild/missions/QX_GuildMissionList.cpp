/*
 * Lists the guild's missions with progress and reward, and lets the player take a single one.
 * StateOf joins the mission table with the account's MissionRewards, and rows, the badge and the
 * button for all rewards judge by it. Show draws what is known at once and, if that may be old,
 * asks the store; the events sent afterwards bring the new state onto the screen. A claim follows
 * the same path: operation, save, popup, events.
 */
#include "game/guild/missions/QX_GuildMissionList.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/SaveNow.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildMission.h"
#include "game/guild/missions/GuildMissionRecords.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

REGISTER_COMPONENT(QX_GuildMissionList);
REGISTER_COMPONENT(QX_GuildMissionList_tem);

using Text = Excel::LanguageEnum;
using GuildMissions::State;

namespace {

FORGET([] { QX_GuildMissionList::IsDBUpdateCheckMission = false; });

// Null for a mission of which the account has no record. The pointer leads into MissionRewards,
// which each successful reading replaces, so it must not be kept across a co_await.
const GuildControl::MissionReward* ProgressOf(const Excel::GuildMission& mission) {
  auto& all = Account::Inst->Guild->MissionRewards;
  auto found = std::ranges::find(all, mission.Idx, &GuildControl::MissionReward::Index);
  return found == all.end() ? nullptr : &*found;
}

// Lights the tab while any reward is ready, that of Daily included. The badge may be asked before
// there is an account, hence the first test.
const QX_Game_TabItem::Badge missionBadge(TabItemList::Guild_Mission, [] {
  if (!Account::isSetInst()) return false;
  auto missions = Excel::SheetList::Inst->dic_GuildMission->Values();
  return std::ranges::any_of(missions, [](auto& one) { return GuildMissions::StateOf(one) == State::done; });
});

}  // namespace

State GuildMissions::StateOf(const Excel::GuildMission& mission) {
  auto* progress = ProgressOf(mission);
  // The count is tested before the takers. With a goal of 10, a count of 9 is open; 10 is done, or
  // taken if the player's uid is among RewardMembers. No record at all means open.
  if (!progress || progress->Parameter < mission.MissionParameter) return State::open;
  return std::ranges::count(progress->RewardMembers, FirebaseManager::Inst->UserUid()) ? State::taken : State::done;
}

RewardItem GuildMissions::RewardOf(const Excel::GuildMission& mission) {
  return {mission.MissionRewardType, mission.MissionRewardValue, mission.MissionRewardCount};
}

// --- a row -----------------------------------------------------------------------------------------------------------

void QX_GuildMissionList_tem::SetItem(const Excel::GuildMission& mission) {
  auto* stored = ProgressOf(mission);
  // The clamp keeps label and gauge within the goal. It needs a goal that is not negative, since
  // its bounds must be in order.
  int goal = mission.MissionParameter, progress = stored ? std::clamp(stored->Parameter, 0, goal) : 0;
  MissionNameLabel->setText(FormatText(std::string(mission.MissionName), goal));
  RewardExpLabel->setText(FormatText(LocalizationUI::GetUiText("Guild_Exp"), mission.MissionRewardGuildExp));
  ProgressLabel->setText(fmt::format("{}/{}", progress, goal));
  // The gauge is stretched by the share done, 3 of 10 giving 0.3. A goal of 0 gives an empty gauge
  // instead of a division by zero.
  ProgressGauge->setScale({goal > 0 ? float(progress) / float(goal) : 0, 1, 1});
  RewardItemObj->SetReward(mission.MissionRewardType, mission.MissionRewardValue, mission.MissionRewardCount);
  State state = GuildMissions::StateOf(mission);
  ConfirmBtn->SetText(state == State::taken ? Text::UI_ETC_349 : Text::UI_ETC_348);
  ConfirmBtn->setToolTipDesc(state == State::taken ? std::string() : LocalizationUI::GetUiText("UI_REWARD_WHEN_DONE"));
  ConfirmBtn->SetEnable(state == State::done);
  // Captures the id and the state of this drawing, not the row itself, as rows are reused for
  // other missions.
  ConfirmBtn->SetEventDelegate([id = mission.Idx, state] {
    if (state == State::done) OnClick_GetReward(id).forget();
  });
}

// Static, so it can finish after its row is gone. A refusal leads to a new reading, a success to a
// save and the popup; both end by announcing the change.
engine::Task<> QX_GuildMissionList_tem::OnClick_GetReward(int id) {
  auto account = Account::Inst;
  auto outcome = co_await GuildScreens::Ask(account->Guild->DBUpdateDataGuildMissionGetReward(id));
  // Without an outcome nothing is known to have changed, so no event is sent.
  if (!outcome || Account::Inst != account) co_return;
  const Excel::GuildMission& mission = *Excel::SheetList::Inst->dic_GuildMission->TryGetValue(id);
  if (*outcome) {
    // They are yesterday's, say, or he has another device: he reads how they stand now.
    co_await GuildScreens::Ask(account->Guild->DBUpdateDataGuildMissionParameter());
    if (Account::Inst != account) co_return;
    // Asked after the reading, so it speaks of the present state. A mission that is open again is
    // simply redrawn, without a notice.
    if (GuildMissions::StateOf(mission) == State::taken) QX_NoticePanel::ViewPopupPanel(Text::TribeText_045);
  } else {
    // The operation has given the reward on the device and queued the claim; this sends both to
    // the store without waiting for a later save.
    SaveNow();
    QX_RewardGetPanel::ShowRewardPopup({GuildMissions::RewardOf(mission)}, "", "");
  }
  GameEventSubject::SendGameEvent(GameEventType::Confirm_Guild_Flag);  // both sides of the page show it
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_TABITEM_NOTI);
}

// --- the list --------------------------------------------------------------------------------------------------------

void QX_GuildMissionList::Show() {
  // Drawn before the store is asked, so the page is not empty during the wait.
  RefreshScrollList();
  scrollView->resetPosition();
  if (IsDue() || IsDBUpdateCheckMission) RefreshDBUpdateParameterInfo().forget();
}

engine::Task<> QX_GuildMissionList::RefreshDBUpdateParameterInfo() {
  // When the reading fails the flag stays set, and the next Show tries again. It is cleared only
  // after the new state has arrived.
  if (!co_await Read(Account::Inst->Guild->DBUpdateDataGuildMissionParameter())) co_return;
  IsDBUpdateCheckMission = false;
  GameEventSubject::SendGameEvent(GameEventType::Confirm_Guild_Flag);
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_TABITEM_NOTI);
}

void QX_GuildMissionList::RefreshScrollList() {
  auto& missions = *Excel::SheetList::Inst->dic_GuildMission;
  auto* daily = missions.TryGetValue(GuildMissionRecords::Daily);
  // Daily has a row of its own outside the grid, hidden when the table lacks that mission; the
  // loop below leaves it out.
  DailyMissionItem->node().setActive(daily);
  if (daily) DailyMissionItem->SetItem(*daily);
  rows.Begin(*OriginItem, GridObj->node());
  for (const Excel::GuildMission& mission : missions.Values())
    if (mission.Idx != GuildMissionRecords::Daily) rows.Next().SetItem(mission);
  rows.End();
  // After End, when the rows that are in use are settled.
  GridObj->arrange();
}
