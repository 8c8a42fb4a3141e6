/*
 * Holds what the raid's ranking tabs share, while a derived tab supplies the list, its season and
 * whether that is over. ShowTab opens the tab with nobody chosen, and ShowList fills it once there
 * is a list: it settles who is chosen, sets up the scroll, whose rows come from MaxItemCount and
 * SetItem, and shows the chosen player beside it. Without a chosen player the season's summary
 * takes that place. RaidNextPlace works out separately which reward tier the player could reach
 * next.
 */
#include "game/raid/season/ranking/RaidRankingTab.h"

#include <algorithm>
#include <cmath>

#include "game/core/text/FormatText.h"
#include "game/hud/ranking/RaidRewardStatus.h"
#include "game/raid/season/RaidDetailViews.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/SmallConnectPanel.h"

REGISTER_COMPONENT(QX_RaidViewTime);
REGISTER_COMPONENT(QX_RaidISummary);
REGISTER_COMPONENT(RaidNextPlace);

using Excel::SheetList;

// --- the season ------------------------------------------------------------------------------------------------------

void QX_RaidViewTime::SetBossRaidTime(const Excel::BossRaidMain& sheet) {
  LB_Title->setText(LocalizationUI::GetUiText("RAID_TEXT_01"));
  BattleDay->setText(RaidPeriod(sheet));
}

void QX_RaidISummary::EnableUI(const Excel::BossRaidMain& season) {
  node().setActive(true);
  RaidViewTime->SetBossRaidTime(season);
  RaidInfoText_01->setText(season.RaidInfoText_01);
  RaidInfoText_02->setText(season.RaidInfoText_02);
  RaidInfoText_03->setText(season.RaidInfoText_03);
}

// --- what could still be won -----------------------------------------------------------------------------------------

void RaidNextPlace::Show(std::int64_t place, std::int64_t total, const std::string& above) {
  auto text = [](std::string_view key, auto... values) {
    return FormatText(LocalizationUI::GetUiText(key), values...);
  };
  auto tiers = SheetList::Inst->RewardTiers<RaidRewardStatus>(*SheetList::Inst->dic_BossRaidReward_Result);
  node().setActive(!tiers->empty());
  if (tiers->empty()) return;
  // The best places come first, so the tier before the player's own is the next one. Who has no place gets the last.
  auto tier =
      place < 1 ? tiers->end() - 1 : std::ranges::find_if(*tiers, [&](auto& one) { return one.IsFor(place, total); });
  // A place beyond every tier leaves the search at the end, and this step then lands on the last
  // tier. The next line is thus needed only for a first place that no tier covers.
  if (place > 1 && tier != tiers->begin()) --tier;
  if (tier == tiers->end()) --tier;
  // The lowest place a tier reaches: a fixed place as it is, a share as part of `total`. 5 percent
  // of 200 players reach down to place 10.
  auto reachOf = [total](const RaidRewardStatus& one) {
    return one.FixedLevel > 0 ? one.FixedLevel : one.RankingPercent * total / 100;
  };
  // Among few players a share may hold nobody but the first three, who have rewards of their own.
  while (place > 1 && tier->FixedLevel <= 0 && reachOf(*tier) <= 3 && tier != tiers->begin()) --tier;
  // If place 8 of 200 lies in a 5 percent tier that follows one of 1 percent, the search has
  // stepped back to 1 percent. That reaches only place 2, so the loop goes on to the fixed place
  // before it.
  std::int64_t reaches = reachOf(*tier);
  aboveLabel->setText(place == 1      ? text("RaidRanking_First")
                      : place < 1     ? text("RaidRanking_None")
                      : above.empty() ? text("RaidRanking_Place", place, total)
                                      : text("RaidRanking_Above", above, place - 1));
  tierLabel->setText(place < 1    ? text("RaidRanking_Any")
                     : place == 1 ? text("RaidRanking_Keep")
                                  : text(tier->FixedLevel > 0 ? "RaidRanking_NextOne" : "RaidRanking_Next", reaches));
  // Slots without a reward are hidden, since they may still show an earlier tier's. Rewards beyond
  // the number of slots are not shown.
  for (std::size_t i = 0; i < prize.size(); i++) {
    prize[i]->node().setActive(i < tier->RewardType.size());
    if (i < tier->RewardType.size()) prize[i]->SetReward(tier->RewardType[i], false, false, true);
  }
}

// --- the list --------------------------------------------------------------------------------------------------------

RaidRankingTab::Spinner::Spinner() { SmallConnectPanel::ShowSmallConnectingPanel(); }
RaidRankingTab::Spinner::~Spinner() { SmallConnectPanel::EndSmallConnectingPanel(); }

// The pointer leads into the list itself, so the caller must hold the list for as long as he uses
// it.
CurrentUserRaidData* RaidRankingTab::Find(const Ranking& list, std::string_view account) {
  if (!list) return nullptr;
  auto found = std::ranges::find(*list, account, &CurrentUserRaidData::account);
  return found == list->end() ? nullptr : &*found;
}

std::int64_t RaidRankingTab::PlaceIn(const Ranking& list, std::string_view account) {
  CurrentUserRaidData* found = Find(list, account);
  // The distance from the first entry, plus one: the front of the list is place 1, which keeps 0
  // free for nobody.
  return found ? found - list->data() + 1 : 0;
}

/// Every change of tabs begins with this, and so does the end of the panel.
void RaidRankingTab::ClearChild() {
  // Loading stops before the rows are cleared, so that it cannot fill a tab that has been left.
  loading.stop();
  QX_TapItemScroll::ClearChild();
  content->setActive(false);
}

void RaidRankingTab::ShowTab() {
  content->setActive(true);
  SelectUserInfo("");
  MyRankItem->SetBlankItemSetObject(-1);
}

/// Without anybody on it, the list is a page of blank rows.
int RaidRankingTab::MaxItemCount() {
  auto list = Held();
  if (list && !list->empty()) return int(list->size());
  // Rounded up, so that blank rows cover the whole view: a height of 700 with cells of 120 gives
  // 6.
  return int(std::ceil(ItemScrollView->height() / CharacterCellHeight));
}

void RaidRankingTab::SetItem(QX_RaidIRankingItem& row, int realIndex) {
  auto list = Held();
  // The same test for emptiness as in MaxItemCount. Blank rows have indices too, which must not
  // reach into an empty list.
  if (!list || list->empty()) return row.SetBlankItemSetObject(realIndex);
  row.SetRankingItem((*list)[std::size_t(realIndex)], realIndex + 1, LastSelectUserId, false, IsLast(), 0);
}

void RaidRankingTab::ShowList() {
  auto list = Held();
  if (!list || list->empty())
    LastSelectUserId.clear();
  else if (!Find(list, LastSelectUserId))
    LastSelectUserId = list->front().account;
  // The choice is settled before this, because SetItem hands LastSelectUserId to the rows. A
  // chosen player who is still on the new list stays chosen; otherwise the first one is.
  SetScrollView();
  SelectUserInfo(LastSelectUserId);
}

void RaidRankingTab::SelectUserInfo(const std::string& account) {
  // This copy of the shared pointer keeps `record` alive to the end of the method.
  auto list = Held();
  CurrentUserRaidData* record = Find(list, account);
  RankingBoss->node().setActive(record);
  SelectRanking->SetSelectUserInfo(record);
  RankingBoss->SetFirstKillBossData(record, SeasonOf());
  Summary->node().setActive(false);
  if (!record && SeasonOf()) Summary->EnableUI(*SeasonOf());
}
