/*
 * Decides whether the main stage shows the magazine button, which presents the best guild of the
 * last raid season. Each minute enabled() starts a lookup that takes the top guild of each area,
 * keeps the one with the highest score and fetches its details. The result stays in
 * topRankLastSeasonGuild, on which both the button and the click depend.
 */
#include "game/guildraid/result/QX_AssetPanelLeftTop.h"

#include "engine/cloud/Cloud.h"
#include "engine/cloud/Documents.h"
#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/battle/BattleRules.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/guildraid/GuildBattle.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_AssetPanelLeftTop);

static constexpr int areas = 4;  // of the guild raid

std::vector<GameEventType> QX_AssetPanelLeftTop::ChildEventList(std::vector<GameEventType> list) {
  list.insert(list.end(), {GameEventType::ASSETPANEL_STAGE, GameEventType::REFRESH_SHOP_ITEM});
  return list;
}

void QX_AssetPanelLeftTop::ChildHandleGameEvent(GameEvent&) {
  magazineNoti->setActive(Account::Inst && Account::Inst->Guild->CanReceiveNewsItem());
}

void QX_AssetPanelLeftTop::enabled() {
  lastLook = TimeControl::Secs();
  if (BattleRules::Now().IsMainStage() && Account::Inst && Excel::SheetList::Inst)
    start(UpdateTopRankLastSeasonGuild());
  ShowMagazine();
}

/// A season ends while somebody plays, and its list may come a little later.
void QX_AssetPanelLeftTop::update() {
  constexpr std::int64_t pause = 60;  // seconds
  std::int64_t now = TimeControl::Secs();
  // A look at second 1000 is followed by one at 1060. A clock that was set back also triggers one,
  // instead of a long silence.
  if (now < lastLook || now >= lastLook + pause) enabled();
}

void QX_AssetPanelLeftTop::ShowMagazine() {
  magazineButton->setActive(BattleRules::Now().IsMainStage() && topRankLastSeasonGuild);
}

/// A season is a row of the tables that were loaded: after another start of the game it is looked up anew.
Routine QX_AssetPanelLeftTop::UpdateTopRankLastSeasonGuild() {
  const Excel::GuildBattle* season = Excel::SheetList::Inst->dic_GuildBattle->GetBeforSeasonRaidInfo();
  // Ends early only if a guild was found for this same season; while the list is still empty, each
  // look asks again.
  if (topRankLastSeasonGuild && season && season == beforGuildRaidSeasonInfo) co_return;
  beforGuildRaidSeasonInfo = season;
  // Cleared before the wait, so that a click meanwhile does not open the guild of an older season.
  topRankLastSeasonGuild.reset();
  if (!season) co_return ShowMagazine();
  auto account = Account::Inst;
  co_await account->Guild->raid->GetLastSeasonData(season->OpenDay);
  std::optional<CurrentGuildRaidData> best;
  // Only a higher score replaces the best, so a tie stays with the lower area: 500, 700, 700 and
  // 300 choose area 2.
  for (int area = 1; area <= areas; area++)
    if (auto* top = account->Guild->raid->GetRaidLastSeasonTopRankData(area);
        top && (!best || top->score > best->score))
      best = *top;
  topRankLastSeasonGuild = best;
  topRankGuildInfo = {};  // also of a guild that has ended since
  if (best) {
    // A guild without a branch of its own is looked for under the player's.
    std::string home = best->serverBrunch.empty() ? std::string(FirebaseManager::Branch()) : best->serverBrunch;
    auto found = co_await world().part<engine::cloud::Cloud>().backend().documents().get(
        fmt::format("{}_GUILD/{}", home, best->guildUid));
    // If the document is not found, the details stay empty, but the magazine can still be opened
    // with the ranking data.
    if (found) topRankGuildInfo = GuildControl::CreateGuildInfoParsing(*found);
  }
  ShowMagazine();
}

void QX_AssetPanelLeftTop::OnClickMagazine() {
  if (topRankLastSeasonGuild)
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildMagazine, {*topRankLastSeasonGuild, topRankGuildInfo});
}
