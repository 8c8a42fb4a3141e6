/*
 * Draws two lists of the guild raid: the wins of the members and the guilds of the area. The wins
 * come from what the raid control already holds, so Show only sorts and draws them. The ranking
 * keeps a copy of its own: Show draws the last one at once, and Ask fetches a new one and draws
 * again. Both reuse one pattern item for their rows and have a separate row for the player's own
 * entry.
 */
#include "game/guildraid/ready/GuildRaidLists.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(GuildRaidLog_tem);
REGISTER_COMPONENT(GuildRaidLog);
REGISTER_COMPONENT(GuildRaidRanking_tem);
REGISTER_COMPONENT(GuildRaidRanking);

using Text = Excel::LanguageEnum;

// --- wins ------------------------------------------------------------------------------------------------------------

void GuildRaidLog_tem::SetItem(const GuildRaidControl::RaidMemberLog& log) {
  constexpr int days = 15;  // "3d 4h", or minutes
  TimeLabel->setText(TimeAgo(double(TimeControl::Secs() - log.Time), days));
  NickNameLabel->setText(log.Name);
  StageLabel->setText(FormatText(Say(Text::TribeBattle_Ingame_Text_01), log.Stage));
  ScoreLabel->setText(fmt::format("+{}", log.Score));
}

void GuildRaidLog::Show() {
  auto& logs = Account::Inst->Guild->raid->TotalGuildRaidMembers;
  // Sorts the raid control's own list, not a copy. Wins of the same second keep their order.
  std::ranges::stable_sort(logs, std::greater(), &GuildRaidControl::RaidMemberLog::Time);
  rows.Begin(*OriginItem, GridObj->node());
  for (auto& log : logs) rows.Next().SetItem(log);
  rows.End();
  // Takes the first match, which is the player's newest win only because the list has just been
  // sorted.
  auto mine = std::ranges::find(logs, FirebaseManager::Inst->UserUid(), &GuildRaidControl::RaidMemberLog::UserUID);
  MyRankInfo->node().setActive(mine != logs.end());
  if (mine != logs.end()) MyRankInfo->SetItem(*mine);
  NothingHere->setActive(logs.empty());
  GridObj->arrange();
  // The bounds depend on where the rows stand, so they are renewed after arrange() and before the
  // list goes back to its start.
  scrollView->invalidateBounds();
  scrollView->resetPosition();
}

// --- guilds ----------------------------------------------------------------------------------------------------------

void GuildRaidRanking_tem::SetItem(const CurrentGuildRaidData& guild, bool isMine) {
  ShowPlace(guild.rank, isMine);
  Flag->Show({guild.flagIcon, guild.flagColor, guild.flagBg});
  NameLabel->setText(guild.guildName);
  LB_TribeLevel->setText(
      fmt::format("{}{}", Say(Text::UI_Character_004), GuildControl::GetLevelFromExp(guild.guildExp)));
  TribePointLabel->setText(FormatText(Say(Text::TribeBattle_Text_020), guild.score));
}

void GuildRaidRanking_tem::SetFontColor(Color color) {
  // The base class colours its own labels; the level label exists only here and is added.
  GuildRankingRow::SetFontColor(color);
  LB_TribeLevel->setColor(color);
}

void GuildRaidRanking::Show() {
  Fill();
  Ask().forget();
}

/// After a failure the rows stay as they are.
engine::Task<> GuildRaidRanking::Ask() {
  Ref<GuildRaidRanking> self(this);
  auto account = Account::Inst;
  GuildRaidControl& raid = *account->Guild->raid;
  constexpr int all = -1;
  bool answered = co_await raid.GetRankListTo(all, raid.GetRaidChoiceAreaIndex());
  // Checked in this order after the wait: the list may only be written if this component still
  // exists, and a changed account must not see the guilds of the former one.
  if (!answered || !self || Account::Inst != account) co_return;
  list = raid.guildRaidList;
  Fill();
}

void GuildRaidRanking::Fill() {
  const std::string& mine = Account::Inst->Guild->GuildUID();
  rows.Begin(*OriginItem, GridObj->node());
  // Hidden until the own guild turns up in the list, so a guild without a place leaves no old row
  // behind.
  MyRankInfo->node().setActive(false);
  for (auto& guild : list) {
    rows.Next().SetItem(guild, guild.guildUid == mine);
    if (guild.guildUid != mine) continue;
    MyRankInfo->node().setActive(true);
    MyRankInfo->SetItem(guild, true);
  }
  rows.End();
  NothingHere->setActive(list.empty());
  GridObj->arrange();
  scrollView->invalidateBounds();
  scrollView->resetPosition();
}
