/*
 * Lists the guilds of one raid area, either those that have chosen it now or those of the season
 * before. Each Show call sets area and mode, fills the list at once from what the account already
 * holds, and asks the server only where that is needed; Ask then fills again. Both modes share the
 * same rows, so Fill goes by the area and mode of the moment.
 */
#include "game/guildraid/season/QX_GuildRaidMain_RankList.h"

#include <algorithm>
#include <set>

#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_GuildRaidMain_RankList_tem);
REGISTER_COMPONENT(QX_GuildRaidMain_RankList);

using Text = Excel::LanguageEnum;

void QX_GuildRaidMain_RankList_tem::SetItem(int order, const std::string& name, const std::string& points,
                                            GuildFlag flag) {
  ShowPlace(order);
  NameLabel->setText(name);
  TribePointLabel->setText(points);
  Flag->Show(flag);
}

void QX_GuildRaidMain_RankList::ShowGuilds(int of) {
  area = of, ofLastSeason = false;
  LB_Score->setText(LocalizationUI::GetUiText(Text::TribeBattle_Main_AreaInfo_Tab_05));
  Fill();
  if (!isAsked) Ask().forget();
}

void QX_GuildRaidMain_RankList::ShowLastSeason(int of) {
  area = of, ofLastSeason = true;
  LB_Score->setText(LocalizationUI::GetUiText(Text::TribeBattle_Main_AreaInfo_Tab_15));
  Fill();
  // Asks only while the raid holds the places of another opening day; without an earlier season
  // there is nothing to ask for.
  auto* last = Excel::SheetList::Inst->dic_GuildBattle->GetBeforSeasonRaidInfo();
  if (last && Account::Inst->Guild->raid->RaidGuildRankBeforSeasonOpenDay != last->OpenDay) Ask().forget();
}

/// A failure is told, and asked again when the tab is chosen anew.
engine::Task<> QX_GuildRaidMain_RankList::Ask() {
  Ref<QX_GuildRaidMain_RankList> self(this);
  auto account = Account::Inst;
  bool lastSeason = ofLastSeason;
  auto results = [](std::shared_ptr<Account> of) -> engine::Task<int> {
    auto* last = Excel::SheetList::Inst->dic_GuildBattle->GetBeforSeasonRaidInfo();
    co_await of->Guild->raid->GetLastSeasonData(last->OpenDay);
    co_return 0;
  };
  auto outcome =
      co_await GuildScreens::Ask(lastSeason ? results(account) : account->Guild->DBGetDataGuildRankTotalList());
  // By the time the answer comes the screen may be gone, or another account may have taken the
  // place of this one.
  if (!self || Account::Inst != account) co_return;
  if (!lastSeason) isAsked = outcome == 0;
  // An answer for the other tab is not drawn. A changed area does no harm, as Fill reads the
  // present one.
  if (outcome && node().active() && lastSeason == ofLastSeason) Fill();
}

void QX_GuildRaidMain_RankList::Fill() {
  GuildControl& guild = *Account::Inst->Guild;
  rows.Begin(*OriginItem, GridObj->node());
  int order = 0;
  if (ofLastSeason) {
    std::string points = LocalizationUI::GetUiText(Text::TribeBattle_Text_020);
    for (const CurrentGuildRaidData& one : guild.raid->LastSeasonData[area])
      rows.Next().SetItem(++order, one.guildName, FormatText(points, one.score),
                          {one.flagIcon, one.flagColor, one.flagBg});
  } else if (guild.TotalGuildRankings) {
    // Most points first, and of equals the player's own guild, as true ranks above false: 500, 500
    // (own) and 300 put the own guild first. This reorders the account's list itself.
    std::ranges::stable_sort(*guild.TotalGuildRankings, std::greater(), [&](const GuildControl::RankingInfo& one) {
      return std::pair(one.TribePoint, one.GuildUID == guild.GuildUID());
    });
    // The operators' guilds stand in both live branches under one name.
    std::set<std::string> names;
    // Runs after the sort, so of two guilds with one name in this area the one with more points
    // stays.
    for (const GuildControl::RankingInfo& one : *guild.TotalGuildRankings)
      if (guild.raid->GetRaidChoiceAreaIndex(one.GuildUID) == area && names.insert(one.GuildName).second)
        rows.Next().SetItem(++order, one.GuildName, FormatNumber(one.TribePoint, "N0"),
                            {one.FlagIcon, one.FlagColor, one.FlagBg});
  }
  rows.End();
  NothingHere->setActive(rows.Count() == 0);
  GridObj->arrange();
  scrollView->invalidateBounds();
  scrollView->resetPosition();
}
