// How the server ends a season of the arena by itself: the best hundred and whoever has fought stay to be looked at,
// and every player who has fought is paid for his place. That happens when the next season begins: whoever still fights
// when this one closes may end his fight.
#include <algorithm>

#include "engine/cloud/local/Errand.h"
#include "engine/cloud/local/ServerWork.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/hud/ranking/OldRows.h"
#include "game/hud/ranking/PlaceLetters.h"
#include "game/pvp/PvpTables.h"
#include "game/pvp/rivals/PvpServer.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ServerTable.h"
#include "game/tables/sheets/SheetList.h"

using engine::cloud::local::Errand;
using engine::cloud::local::Records;
using engine::cloud::local::ServerMoment;
using engine::cloud::local::ServerWork;
using Excel::PvPReward_Weekly;

namespace {

constexpr std::size_t best = 100;
constexpr int weeksKept = 3;

/// A week holds the heroes of a hundred players.
void Forget(Records& records, std::string_view branch, std::int64_t key) {
  for (std::string week :
       {fmt::format("{}_PVP/{}/BattleResult", branch, key), fmt::format("{}_PVP_RECORD/{}/PLAYERS", branch, key)})
    ForgetRows(records, week);
}

/// The last season can always be looked at. The heroes of its players are kept only when somebody fought against them.
void Pay(Records& records, const ServerMoment& now, std::string_view branch, const PvpSeason& season, bool isLast) {
  PvpServer server(records, now, branch);
  auto ranking = server.Ranking(season);
  auto hasFought = [](const PvpServer::Entry& entry) {
    return !entry.isRival && entry.record.win + entry.record.lose + entry.record.tie > 0;
  };
  auto fighter = std::ranges::find_if(ranking, hasFought);
  bool wasFought = fighter != ranking.end();
  if (!isLast && !wasFought) return;
  // The rivals stay as the best of the players has seen them.
  if (wasFought) ranking = server.RankingFor(season, std::string(fighter->record.account));
  auto rewards = ServerTable<Excel::PvPReward_WeeklyDic>(now, "PvPReward_Weekly");
  PlaceLetters letters(rewards->Values(), &PvPReward_Weekly::PvPRewardMailTitle, &PvPReward_Weekly::PvPRewardMailBody);
  for (std::size_t i = 0; i < ranking.size(); i++) {
    const PvpServer::Entry& entry = ranking[i];
    if (i >= best && !hasFought(entry)) continue;
    engine::Map fields = NJson::ToValue(wasFought ? PvpServer::Whole(entry) : entry.record).map();
    fields.set("rank", std::int64_t(i + 1));  // a number: it is searched for
    records.set(fmt::format("{}_PVP/{}/BattleResult/{}", branch, season.Key(), entry.record.account), fields);
    if (hasFought(entry))
      letters.Pay(records, now, branch, entry.record.account, fmt::format("PvPSeason_{}", season.Key()),
                  std::int64_t(i + 1), ranking.size());
  }
}

std::string NameOf(std::string_view branch, std::int64_t key) { return fmt::format("{} {}", branch, key); }

/// Each season ends by itself: in a group others are answered in between.
const Errand ended("PvPSeason", [](Records& records, const ServerMoment& now, const engine::Map& what) {
  const std::string branch = what["branch"].text();
  const std::int64_t key = what["season"].integer(), old = key - weeksKept * PvpSeason::Length;
  Pay(records, now, branch, PvpServer(records, now, branch).Season(key), what["isLast"].boolean());
  if (!ended.isOwed(records, NameOf(branch, old))) Forget(records, branch, old);
});

PvpSeason SeasonAt(const ServerMoment& now, std::int64_t moment) {
  return {*ServerTable<Excel::CONSTDic>(now, "CONST"), moment};
}

const ServerWork seasonEnd(
    "PvPSeasonEnd",
    [](Records&, const ServerMoment& now, std::int64_t before) -> std::optional<std::int64_t> {
      return SeasonAt(now, before).End();
    },
    [](Records& records, const ServerWork::Turn& turn) {
      constexpr std::int64_t longest = 60 * PvpSeason::Length;  // a clock that was wrong for years
      for (std::int64_t end = std::max(turn.since + PvpSeason::Length, turn.moment - longest); end <= turn.moment;
           end += PvpSeason::Length) {
        PvpSeason season = SeasonAt(turn, end - 1);
        for (std::string_view branch : LiveBranches::All)
          ended.owe(records, NameOf(branch, season.Key()),
                    {{"branch", branch}, {"season", season.Key()}, {"isLast", end == turn.moment}});
      }
    });

}  // namespace
