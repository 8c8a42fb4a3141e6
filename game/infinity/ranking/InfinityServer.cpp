#include "game/infinity/ranking/InfinityServer.h"

#include <algorithm>
#include <cmath>

#include "engine/cloud/Errors.h"
#include "engine/value/Json.h"
#include "game/account/cloud/RankingPorts.h"
#include "game/core/time/GameWeek.h"
#include "game/guild/records/RivalGuilds.h"
#include "game/hud/ranking/Standings.h"
#include "game/pvp/rivals/RivalTeams.h"
#include "game/tables/sheets/ServerTable.h"

using engine::Map;
using engine::Value;
using engine::cloud::local::Records;
using engine::cloud::local::ServerCommand;
using engine::cloud::local::ServerRequest;

namespace {

constexpr const char* ScoreField = "Score";
constexpr std::size_t best = 20;

}  // namespace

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

void InfinityServer::SetScore(std::int64_t week, const InfinityRanking::CurrentInfinityData& record, double score) {
  Map fields = NJson::ToValue(record).map();
  fields.set(ScoreField, score);
  records.merge(RecordPath(week, record.account), fields);
}

std::vector<InfinityServer::Entry> InfinityServer::Ranking(std::int64_t week, std::int64_t now) const {
  std::vector<Entry> all;
  auto floors = ServerTable<Excel::InfDungeonBaseDic>(moment, "InfDungeonBase");
  auto tiles = ServerTable<Excel::InfDungeonTileDic>(moment, "InfDungeonTile");
  InfinityRivals rivals(*floors, *tiles);
  engine::List rows = RivalGuilds::Rows(records, {branch});
  Value more = engine::fromJson(records.live("INFINITY_RIVALS").value_or("[]"));
  rows.insert(rows.end(), more.list().begin(), more.list().end());
  for (const Value& row : rows) all.push_back({rivals.At(row.map(), week, now), true});
  for (auto& player : records.find(Folder(week))) {
    Entry& entry = all.emplace_back();
    NJson::FromValue(player.fields, entry.record);
    entry.score = player.fields[ScoreField].number();
  }
  std::erase_if(all, [](const Entry& entry) { return entry.score < 1; });
  std::ranges::stable_sort(all, std::greater(), &Entry::score);
  for (std::size_t i = 0; i < all.size(); i++) {
    all[i].record.rank = int(i + 1);
    all[i].record.totalRankingCount = int(all.size());
    all[i].record.TotalScore = int(all[i].score);
  }
  return all;
}

// --- commands --------------------------------------------------------------------------------------------------------

namespace {

struct Place {
  std::int64_t rank = 0, total = 0;  ///< from 1; 0 for who has not scored
};

Place PlaceOf(const InfinityServer& server, std::int64_t week, const ServerRequest& request, std::string_view account) {
  auto ranking = server.Ranking(week, request.time);
  std::size_t mine = PlaceIn(ranking, account);
  return {mine < ranking.size() ? std::int64_t(mine + 1) : 0, std::int64_t(ranking.size())};
}

std::string GetMy(Records& records, const ServerRequest& request) {
  InfinityServer server(records, request, request.branch());
  std::int64_t week = GameWeek::StartOf(request.time);
  std::string account = engine::fromJson(request.body)["account"].text();
  Place place = PlaceOf(server, week, request, account);
  return engine::toJson(
      Map{{"rank", place.rank}, {"totalRankCount", place.total}, {"TotalScore", server.Score(week, account)}});
}

/// The total that the game sends beside it is old when a request before it has failed. A fight is reported until it is
/// answered: it counts once, for the week in which it ended.
std::string SetMyLog(Records& records, const ServerRequest& request) {
  Value sent = engine::fromJson(request.body);
  auto log = NJson::Decode<InfinityRanking::InfinityBattleLog>(sent["battleLog"].text());
  auto record = NJson::Decode<InfinityRanking::CurrentInfinityData>(sent["currentDungeonData"].text());
  std::string account = sent["account"].text();
  if (!log || !record || account.empty() || record->account != account || !std::isfinite(log->CurrentPoint))
    throw engine::cloud::Error("this is no log of a fight in the infinity dungeon");
  InfinityServer server(records, request, request.branch());
  ReportedFight fight{log->CurrentTime};
  std::int64_t week = GameWeek::StartOf(fight.Moment(request.time));
  double score = server.Score(week, account);
  if (fight.CountsIn(records, server.RecordPath(week, account))) {
    score = std::max(0., std::floor(score) + double(log->CurrentPoint));
    server.SetScore(week, *record, score);
  }
  Place place = PlaceOf(server, week, request, account);
  return engine::toJson(Map{{"MyRk", place.rank}, {"Total", place.total}, {"Score", score}});
}

std::string GetRanking(Records& records, const ServerRequest& request) {
  auto ranking =
      InfinityServer(records, request, request.branch()).Ranking(GameWeek::StartOf(request.time), request.time);
  engine::List rows;
  RivalTeams teams(records);
  for (auto& entry : ranking) {
    if (rows.size() == best) break;
    if (entry.isRival) InfinityRivals::ShowHeroes(entry, teams);
    Map row = NJson::ToValue(entry.record).map();
    row.set("totalRankCount", std::int64_t(ranking.size()));
    row.set("TotalScore", entry.score);
    rows.push_back(std::move(row));
  }
  return engine::toJson(rows);
}

const auto ports = RankingPorts::All(&RankingPorts::infinity);
const ServerCommand infinityServerCommands[] = {
    {ports, "InfinityGetMy", GetMy},
    {ports, "SetMyLog", SetMyLog},
    {ports, "InfinityGetRanking", GetRanking},
};

}  // namespace
