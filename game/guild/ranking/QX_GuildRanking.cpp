/*
 * Shows the ranking of guilds from the list that the player's guild object holds in memory: a row
 * for each, the player's own guild once more in a separate row, and one chosen guild large. Show
 * draws what is there and reads again when due. A tap climbs from the row to the page, which moves
 * the marker and fills the large view.
 */
#include "game/guild/ranking/QX_GuildRanking.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/core/text/FormatText.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_GuildRanking);
REGISTER_COMPONENT(QX_GuildRanking_tem);

using Text = Excel::LanguageEnum;

namespace {

std::string LevelOf(const GuildControl::RankingInfo& guild) {
  return fmt::format("{}{}", Say(Text::UI_Character_004), GuildControl::GetLevelFromExp(guild.GuildExp));
}
std::string PointsOf(const GuildControl::RankingInfo& guild) {
  return FormatText(Say(Text::UI_RANKING_MY_PVP_01), guild.TribePoint);
}

}  // namespace

// --- a row -----------------------------------------------------------------------------------------------------------

void QX_GuildRanking_tem::SetTexts(const GuildControl::RankingInfo& guild) {
  // A copy, because a new reading replaces the whole list while the row may still wait for a tap.
  guild_ = guild;
  NameLabel->setText(guild.GuildName);
  LevelLable->setText(LevelOf(guild));
  TribePointLabel->setText(PointsOf(guild));
}

void QX_GuildRanking_tem::SetItem(int order, const GuildControl::RankingInfo& guild) {
  // Goes first, as the name it sets is overwritten below with the server's in front. A branch that
  // is not among the live ones leaves the plain name.
  SetTexts(guild);
  // Two servers share the ranking.
  if (LiveBranches::Contains(guild.ServerBrunch))
    NameLabel->setText(fmt::format(
        "[{}] {}", Say(guild.ServerBrunch == LiveBranches::All.front() ? Text::LocalName_01 : Text::LocalName_02),
        guild.GuildName));
  ShowPlace(order);
}

// Unlike SetItem it puts no server before the name. Icon and marker are hidden in this row.
void QX_GuildRanking_tem::SetMyRanking(int order, const GuildControl::RankingInfo& guild) {
  SetTexts(guild);
  ShowPlace(order, true);
  iconSprite->node().setActive(false);
  MineLine->setActive(false);
}

void QX_GuildRanking_tem::SetFontColor(Color color) {
  GuildRankingRow::SetFontColor(color);
  LevelLable->setColor(color);
}

void QX_GuildRanking_tem::OnClick() {
  if (auto* ranking = node().findUp<QX_GuildRanking>()) ranking->Choose(*this, guild_);
}

// --- the list --------------------------------------------------------------------------------------------------------

void QX_GuildRanking::Show() {
  RefreshScrollList();
  if (IsDue()) RefreshDBUpdateParameterInfo().forget();
}

engine::Task<> QX_GuildRanking::RefreshDBUpdateParameterInfo() {
  if (co_await Read(Account::Inst->Guild->DBGetDataGuildRankTotalList())) RefreshScrollList();
}

void QX_GuildRanking::RefreshScrollList() {
  auto showMine = [&](bool has) { MyGuildRankInfo->node().setActive(has), NotRanked->setActive(!has); };
  // The player's guild counts as not ranked until the loop below comes upon it.
  showMine(false);
  TopGuildInfoGameObj->setActive(false);
  GuildControl& mine = *Account::Inst->Guild;
  // Who is not a regular member gets an empty id, which no line in the ranking carries.
  std::string myGuild = mine.IsMembershipRegular() ? mine.GuildUID() : "";
  rows.Begin(*OriginItem, GridObj->node());
  if (auto& all = mine.TotalGuildRankings) {
    // Sorts the shared list itself, not a copy. Guilds with equal points keep their order but not
    // the same place: 90, 70 and 70 become 1, 2 and 3.
    std::ranges::stable_sort(*all, std::greater(), &GuildControl::RankingInfo::TribePoint);
    for (int order = 1; auto& guild : *all) {
      auto& row = rows.Next();
      row.SetItem(order, guild);
      // The leader is shown large first, and each redraw goes back to it, whatever was tapped
      // before.
      if (order == 1) Choose(row, guild);
      if (guild.GuildUID == myGuild) {
        showMine(true);
        MyGuildRankInfo->SetMyRanking(order, guild);
      }
      order++;
    }
  }
  rows.End();
  // Holds both for a list that was never read and for one without a line.
  NothingHere->setActive(rows.Count() == 0);
  GridObj->arrange();
  scrollView->resetPosition();
}

void QX_GuildRanking::Choose(QX_GuildRanking_tem& chosen, const GuildControl::RankingInfo& guild) {
  // Compared by address, so that at most one row carries the marker.
  for (auto& row : rows.All()) row->SetMineLine(row.get() == &chosen);
  TopGuildInfoGameObj->setActive(true);
  flag->Show({guild.FlagIcon, guild.FlagColor, guild.FlagBg});
  TopGuildNameLabel->setText(guild.GuildName);
  TopGuildMasterLabel->setText(guild.MasterName);
  TopGuildLevelLabel->setText(LevelOf(guild));
  TopTPointLabel->setText(PointsOf(guild));
}
