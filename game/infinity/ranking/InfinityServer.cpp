/*
 * Answers the game's three requests about the infinity dungeon and keeps the players' scores in
 * the store, one folder for each week. Rivals are not stored: Ranking() works them out from the
 * request's time, adds the players' rows, then orders and numbers all of them. A reported fight is
 * first booked with SetScore() and then placed by a fresh Ranking(), so the answer already counts
 * it.
 */
#include "game/infinity/ranking/InfinityServer.h"

#include <algorithm>
#include <cmath>

#include "engine/cloud/Errors.h"
#include "engine/value/Json.h"
#include "game/account/cloud/RankingPorts.h"
#include "game/core/time/GameWeek.h"
#include "game/guild/records/RivalGuilds.h"
#include "game/hud/ranking/ReportedFight.h"
#include "game/hud/ranking/WeekEnd.h"
#include "game/pvp/rivals/RivalTeams.h"
#include "game/tables/sheets/ServerTable.h"

using engine::Map;
using engine::Value;
using engine::cloud::local::Records;
using engine::cloud::local::ServerCommand;
using engine::cloud::local::ServerRequest;

namespace {

// The total with its fraction. It has a key of its own beside the record's TotalScore, which is a
// whole number.
constexpr const char* ScoreField = "Score";
constexpr std::size_t best = 20;

}  // namespace

// The week's start is part of the path, so a new week begins with an empty folder and nothing has
// to be reset. Branch LIVE and week 700 give LIVE_INFINITY/700/PLAYERS.
std::string InfinityServer::Folder(std::int64_t week) const {
  return fmt::format("{}_INFINITY/{}/PLAYERS", branch, week);
}

std::string InfinityServer::RecordPath(std::int64_t week, std::string_view account) const {
  return fmt::format("{}/{}", Folder(week), account);
}

double InfinityServer::Score(std::int64_t week, std::string_view account) const {
  auto stored = records.get(RecordPath(week, account));
  return stored ? (*stored)[ScoreField].number() : 0;
}

// The record may carry a TotalScore that the game believes in. It is stored too, but Score() and
// Ranking() go by ScoreField alone.
void InfinityServer::SetScore(std::int64_t week, const InfinityRanking::CurrentInfinityData& record, double score) {
  Map fields = NJson::ToValue(record).map();
  fields.set(ScoreField, score);
  records.merge(RecordPath(week, record.account), fields);
}

Standings<InfinityServer::Entry> InfinityServer::Ranking(std::int64_t week, std::int64_t now) const {
  Standings<Entry> all;
  auto floors = ServerTable<Excel::InfDungeonBaseDic>(moment, "InfDungeonBase");
  auto tiles = ServerTable<Excel::InfDungeonTileDic>(moment, "InfDungeonTile");
  InfinityRivals rivals(*floors, *tiles);
  engine::List rows = RivalGuilds::Rows(records, {branch});
  // Further rivals can be given as a JSON list; without it the guilds' rivals stand alone.
  Value more = engine::fromJson(records.live("INFINITY_RIVALS").value_or("[]"));
  rows.insert(rows.end(), more.list().begin(), more.list().end());
  for (const Value& row : rows) all.push_back({rivals.At(row.map(), week, now), true});
  all.AddPlayers(records, Folder(week), [](Entry& entry, const Map& row) { entry.score = row[ScoreField].number(); });
  // Order() must come before Number(), which hands out places in the order it finds.
  all.Order(&Entry::score);
  all.Number([&](Entry& entry, std::int64_t place) {
    entry.record.rank = int(place), entry.record.totalRankingCount = int(all.Total());
    // The cap keeps the conversion to int defined, as an int ends a little above 2.1e9. Ordering
    // has used the full number before.
    entry.record.TotalScore = int(std::min(entry.score, 2e9));  // whoever fights tells his own points
  });
  return all;
}

// --- commands --------------------------------------------------------------------------------------------------------

namespace {

// Somebody without points gets rank 0 but still learns the total. His score is read from his own
// row, with its fraction.
std::string GetMy(Records& records, const ServerRequest& request) {
  InfinityServer server(records, request, request.branch());
  std::int64_t week = GameWeek::StartOf(request.time);
  std::string account = engine::fromJson(request.body)["account"].text();
  RankedPlace place = server.Ranking(week, request.time).PlaceOf(account);
  return engine::toJson(
      Map{{"rank", place.own}, {"totalRankCount", place.total}, {"TotalScore", server.Score(week, account)}});
}

/// The total that the game sends beside it is old when a request before it has failed. A fight is reported until it is
/// answered: it counts once, for the week in which it ended.
std::string SetMyLog(Records& records, const ServerRequest& request) {
  Value sent = engine::fromJson(request.body);
  auto log = NJson::Decode<InfinityRanking::InfinityBattleLog>(sent["battleLog"].text());
  auto record = NJson::Decode<InfinityRanking::CurrentInfinityData>(sent["currentDungeonData"].text());
  std::string account = sent["account"].text();
  // The score is read under `account` but written under the record's, so both must be the same. An
  // infinite value would stay in the total for good, and NaN would turn it into 0 in the max
  // below.
  if (!log || !record || account.empty() || record->account != account || !std::isfinite(log->CurrentPoint))
    throw engine::cloud::Error("this is no log of a fight in the infinity dungeon");
  InfinityServer server(records, request, request.branch());
  ReportedFight fight{log->CurrentTime};
  // A fight reported late goes to the week in which it ended. The request's time may then lie
  // after that week, and the rivals' At() stops counting at the week's end.
  std::int64_t week = GameWeek::StartOf(fight.Moment(request.time));
  double score = server.Score(week, account);
  // A repeated report leaves the score alone but is answered in full, so the game can stop sending
  // it.
  if (fight.CountsIn(records, server.RecordPath(week, account))) {
    // The old fraction is dropped before adding: 57.9 and 12.5 give 69.5, not 70.4. A lost fight
    // can take points, but never below 0.
    score = std::max(0., std::floor(score) + double(log->CurrentPoint));
    server.SetScore(week, *record, score);
  }
  RankedPlace place = server.Ranking(week, request.time).PlaceOf(account);
  return engine::toJson(Map{{"MyRk", place.own}, {"Total", place.total}, {"Score", score}});
}

std::string GetRanking(Records& records, const ServerRequest& request) {
  auto ranking =
      InfinityServer(records, request, request.branch()).Ranking(GameWeek::StartOf(request.time), request.time);
  engine::List rows;
  RivalTeams teams(records);
  for (auto& entry : ranking) {
    if (rows.size() == best) break;
    // Unpacking a team is done just for the rivals that make the list, not for the whole ranking.
    if (entry.isRival) InfinityRivals::ShowHeroes(entry, teams);
    Map row = NJson::ToValue(entry.record).map();
    row.set("totalRankCount", ranking.Total());
    // Replaces the whole number from the record with the exact score, so the list shows the
    // fraction that decided the order.
    row.set("TotalScore", entry.score);
    rows.push_back(std::move(row));
  }
  return engine::toJson(rows);
}

// Must stand above the commands, which copy it: within a file, such objects are initialised in the
// order of their definition.
const auto ports = RankingPorts::All(&RankingPorts::infinity);
const ServerCommand infinityServerCommands[] = {
    {ports, "InfinityGetMy", GetMy},
    {ports, "SetMyLog", SetMyLog},
    {ports, "InfinityGetRanking", GetRanking},
};

using Reward = Excel::InfDungeonRakingReward;
const WeekEnd<InfinityServer, Excel::InfDungeonRakingRewardDic, &Reward::InfRewardMailTitle, &Reward::InfRewardMailBody>
    infinityWeekEnd("InfinityWeek", "InfDungeonRakingReward");

}  // namespace
