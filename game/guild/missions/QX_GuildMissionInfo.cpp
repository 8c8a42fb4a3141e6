/*
 * Shows the guild's card and the time left until the missions change, and takes all finished
 * rewards with one button. ToTake picks the missions from what the account last read; GetAllReward
 * claims them one after another, saves once and shows them together. update watches the clock and
 * has the missions read anew when the day changes. Other parts of the page learn of changes
 * through events, sent after the account's data has been renewed.
 */
#include "game/guild/missions/QX_GuildMissionInfo.h"

#include "game/account/Account.h"
#include "game/core/SaveNow.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildMission.h"
#include "game/guild/missions/GuildMissionRecords.h"
#include "game/guild/missions/QX_GuildMissionList.h"
#include "game/guild/records/GuildRecords.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"

REGISTER_COMPONENT(QX_GuildMissionInfo);

using Text = Excel::LanguageEnum;

namespace {

/// In the order of the list, without the one that counts the others.
std::vector<const Excel::GuildMission*> ToTake() {
  std::vector<const Excel::GuildMission*> all;
  for (const Excel::GuildMission& row : Excel::SheetList::Inst->dic_GuildMission->Values())
    if (row.Idx != GuildMissionRecords::Daily && GuildMissions::StateOf(row) == GuildMissions::State::done)
      all.push_back(&row);
  return all;
}

}  // namespace

void QX_GuildMissionInfo::Show() { Renew(); }

void QX_GuildMissionInfo::Renew() {
  if (auto& guild = Account::Inst->Guild->MyGuildInfo) card->Show(*guild);
  confirmBtn->SetText(Text::Local_add_Text_03);
  confirmBtn->SetEventDelegate([this] { GetAllReward().forget(); });
  CheckMissionList();
}

void QX_GuildMissionInfo::CheckMissionList() {
  // The text says why there is nothing to press; an empty one leaves the button enabled.
  confirmBtn->EnableUnless(ToTake().empty() ? LocalizationUI::GetUiText("UI_NOTHING_TO_TAKE") : "");
}

void QX_GuildMissionInfo::update() {
  std::int64_t now = TimeControl::Secs(), dayEnd = GuildRecords::NextDay(now);
  // Runs every frame, but goes on only when the second has changed.
  if (std::exchange(shownSecond, now) == now) return;
  RemainTimeLabel->setText(GuildScreens::UntilTomorrow());
  // shownDay is 0 until the first pass, so opening the page does not count as a change of day.
  // Later dayEnd stays the same until midnight, then jumps on and triggers one reading.
  if (std::int64_t before = std::exchange(shownDay, dayEnd); before && before != dayEnd) Reread().forget();
}

/// Yesterday's missions are nobody's any more.
engine::Task<> QX_GuildMissionInfo::Reread() {
  // Static, so the page may vanish during the wait. The account is held here, and compared
  // afterwards in case another has taken its place.
  auto account = Account::Inst;
  co_await GuildScreens::Ask(account->Guild->DBUpdateDataGuildMissionParameter());
  if (Account::Inst != account) co_return;
  GameEventSubject::SendGameEvent(GameEventType::Confirm_Guild_Flag);
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_TABITEM_NOTI);
}

/// What is refused is left out, and read anew: the missions may be yesterday's. What was given before an error is
/// shown, too.
engine::Task<> QX_GuildMissionInfo::GetAllReward() {
  Ref<QX_GuildMissionInfo> self(this);
  auto account = Account::Inst;
  QX_RewardGetPanel::RewardKeyList rewards;
  auto missions = ToTake();
  // Pressed although nothing is ready: what the page shows is no longer true, so it is read again
  // below.
  bool isOutdated = missions.empty();
  for (const Excel::GuildMission* mission : missions) {
    auto outcome = co_await GuildScreens::Ask(account->Guild->DBUpdateDataGuildMissionGetReward(mission->Idx));
    // No answer or another account ends the round. Rewards collected up to here stay in the list.
    if (!outcome || Account::Inst != account) break;
    if (*outcome)
      isOutdated = true;
    else
      QX_RewardGetPanel::AppendRewardList(rewards, GuildMissions::RewardOf(*mission));
  }
  // Comes after the loop, as the reading replaces the list of missions that the claims work on.
  if (isOutdated && Account::Inst == account)
    co_await GuildScreens::Ask(account->Guild->DBUpdateDataGuildMissionParameter());
  std::vector<RewardItem> shown;
  // Rewards are kept by type and value, so each pair gives one entry in the popup.
  for (auto& [type, items] : rewards)
    for (auto& [value, item] : items) shown.push_back(item);
  if (!shown.empty() && Account::Inst == account) {
    // The claims above only queued their notes for the next save; this sends them, one save for
    // the whole round.
    SaveNow();
    QX_RewardGetPanel::ShowRewardPopup(std::move(shown), "", "");
  }
  // The page's event depends on the page still being there; the badge is refreshed in any case.
  if (self) GameEventSubject::SendGameEvent(GameEventType::Confirm_Guild_Flag);
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_TABITEM_NOTI);
}
