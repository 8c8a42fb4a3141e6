/*
 * Answers the arena's commands from the records of the local cloud. A ranking is built anew
 * whenever it is needed: the rivals are computed for the moment, the players are read from their
 * rows, and both are sorted and numbered together. Each command makes a PvpServer for its request
 * and finds the season by the `day` that was sent. Only TakeSnapshot and TakeLog write, and
 * neither changes a season that is over.
 */
#include "game/pvp/rivals/PvpServer.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "engine/cloud/Errors.h"
#include "engine/value/Json.h"
#include "game/account/cloud/RankingPorts.h"
#include "game/pvp/TeamSnapshot.h"
#include "game/pvp/rivals/PvpRivals.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ServerTable.h"

using engine::Value;
using engine::cloud::local::Records;
using engine::cloud::local::ServerCommand;
using engine::cloud::local::ServerRequest;

static std::shared_ptr<const Excel::CONSTDic> Constants(const engine::cloud::local::ServerMoment& moment) {
  return ServerTable<Excel::CONSTDic>(moment, "CONST");
}

// The records and the moment are kept by reference, so both must outlive this object; the branch
// is copied.
PvpServer::PvpServer(Records& of, const engine::cloud::local::ServerMoment& now, std::string_view in)
    : records(of), moment(now), branch(in), teams(of) {}

// --- seasons and places ----------------------------------------------------------------------------------------------

PvpSeason PvpServer::Season(std::int64_t key) const {
  PvpSeason season(*Constants(moment), key);
  // The season is looked up with its key as the moment. Any other moment within a season would
  // find one as well, but with a different key, and is refused here.
  if (season.Key() != key) throw engine::cloud::Error(fmt::format("{} is no season of the arena", key));
  return season;
}

std::int64_t PvpServer::PointsAtFirst() const { return std::int64_t(Constants(moment)->PvP_Point_Init); }

std::string PvpServer::RecordPath(const PvpSeason& season, std::string_view account) const {
  return fmt::format("{}_PVP_RECORD/{}/PLAYERS/{}", branch, season.Key(), account);
}

std::optional<PvPGetServerData> PvpServer::Record(const PvpSeason& season, std::string_view account) const {
  auto stored = records.get(RecordPath(season, account));
  if (!stored) return std::nullopt;
  PvPGetServerData row;
  NJson::FromValue(*stored, row);
  // The path decides whose row it is, whatever the stored fields say.
  row.account = account;
  return row;
}

/// Whole numbers of any length, as texts.
static bool IsMore(const std::string& a, const std::string& b) {
  // The longer number is the greater one, so "100" beats "99", which a comparison by letters would
  // turn round. This holds only without signs and leading zeros.
  return a.size() != b.size() ? a.size() > b.size() : a > b;
}

static bool IsBefore(const PvPGetServerData& a, const PvPGetServerData& b) {
  return a.pvpPoint != b.pvpPoint ? a.pvpPoint > b.pvpPoint : IsMore(a.TeamAttack, b.TeamAttack);
}

Standings<PvpServer::Entry> PvpServer::Ranking(const PvpSeason& season) const {
  // The entries of rivals point to teams that come from the member `teams`, so keep this server
  // alive for as long as a ranking is in use.
  Standings<Entry> all;
  Value rows = engine::fromJson(records.live("RANKING_RIVALS").value_or("[]"));
  // After the end of the season the clock stands still for the rivals, so that a closed ranking no
  // longer moves them.
  for (auto& [row, team] :
       PvpRivals(rows.list(), teams).At(season, std::min(moment.time, season.End()), PointsAtFirst()))
    all.push_back({std::move(row), true, team});
  all.AddPlayers(records, fmt::format("{}_PVP_RECORD/{}/PLAYERS", branch, season.Key()));
  all.TakeGuilds(records, branch);
  // Rivals were added first and the sort is stable, so a rival stays ahead of a player with the
  // same points and strength. Numbering has to come after it.
  std::ranges::stable_sort(all, [](const Entry& a, const Entry& b) { return IsBefore(a.record, b.record); });
  all.Number([](Entry& entry, std::int64_t place) { entry.record.rank = std::to_string(place); });
  return all;
}

/// The road is so long that two neighbours on it may be a thousand times apart. So nobody would find his equal.
Standings<PvpServer::Entry> PvpServer::RankingFor(const PvpSeason& season, std::string_view account,
                                                  std::string teamAttack) const {
  // His equals stand around his place, towards the one that he is worth: whoever climbs above it has a harder time.
  constexpr double pull = 1. / 3, farthest = 8;
  auto ranking = Ranking(season);
  // From here on places count from 0. Somebody without a row gets -1, and then the place where his
  // team would begin.
  std::int64_t place = ranking.PlaceOf(account).own - 1;
  if (teamAttack.empty() && place >= 0) teamAttack = ranking[std::size_t(place)].record.TeamAttack;
  if (place < 0) place = StartOf(ranking, teamAttack).place - 1;
  PvpRivals::Ladder ladder{.own = RivalTeams::StrengthOf(teamAttack), .places = double(ranking.size())};
  // Without a strength to compare with, the rivals keep the teams that they have in the plain
  // ranking.
  if (ladder.own <= 0) return ranking;
  std::vector<double> rivals;
  for (const Entry& entry : ranking)
    if (entry.team) rivals.push_back(entry.team->Strength());
  if (rivals.empty()) return ranking;
  auto worth = std::ranges::count_if(rivals, [&](double one) { return one > ladder.own; });
  // With `place` 30 and `worth` 12 the centre moves by -6 to 24, so the rivals around 30 are a
  // little weaker than he is. With `worth` 0 it would be -10, which is cut to -8.
  ladder.centre = double(place) + std::clamp(pull * double(worth - place), -farthest, farthest);
  ladder.centre = std::min(ladder.centre, ladder.places - 1 - farthest);  // the last finds weaker ones, too
  ladder.best = std::ranges::max(rivals), ladder.worst = std::ranges::min(rivals);
  for (std::size_t i = 0; i < ranking.size(); i++) {
    Entry& entry = ranking[i];
    if (!entry.team) continue;
    // The order is not sorted again: points and places stay, only the teams change. Pointer,
    // strength and heroes must change together, since Whole later takes the snapshot from the
    // pointer.
    entry.team = &teams.Near(ladder.At(double(i)));
    entry.record.TeamAttack = entry.team->TeamAttack;
    entry.record.team = NJson::Encode(entry.team->team);
  }
  return ranking;
}

PvpServer::Start PvpServer::StartOf(const Standings<Entry>& ranking, const std::string& teamAttack) const {
  constexpr std::int64_t room = 12;
  PvPGetServerData fresh;
  fresh.TeamAttack = teamAttack;
  auto stronger =
      std::ranges::count_if(ranking, [&](const Entry& one) { return IsMore(one.record.TeamAttack, teamAttack); });
  // An index from 0: with 5 stronger teams it is 17, and he gets the points of the eighteenth
  // entry. If the list is shorter than that, he begins with a newcomer's points.
  auto place = std::size_t(stronger + room);
  fresh.pvpPoint = place < ranking.size() ? ranking[place].record.pvpPoint : PointsAtFirst();
  // Counted again by points, because others may have just as many; of those only the stronger
  // teams stand ahead of him.
  auto ahead = std::ranges::count_if(ranking, [&](const Entry& one) { return IsBefore(one.record, fresh); });
  return {ahead + 1, fresh.pvpPoint};
}

PvPGetServerData PvpServer::Whole(const Entry& entry) {
  PvPGetServerData row = entry.record;
  // Only rivals have a team here. A player's row already carries the data that he sent himself.
  if (entry.team) row.GetAllData = entry.team->Snapshot();
  return row;
}

// --- commands --------------------------------------------------------------------------------------------------------

namespace {

/// Who has not been heard of this season is told where his team would begin.
engine::Map PlaceOf(const PvpServer& server, const PvpSeason& season, const std::string& account,
                    const std::string& teamAttack = {}) {
  auto ranking = server.Ranking(season);
  RankedPlace place = ranking.PlaceOf(account);
  // The total grows by one, since the ranking does not yet count him.
  if (place.own < 1) place = {server.StartOf(ranking, teamAttack).place, place.total + 1};
  return place.Answer();
}

/// The one that a report is about. Whoever fought in weeks to come would stand first in them.
PvpSeason FoughtSeason(const PvpServer& server, const ServerRequest& request, const Value& sent) {
  constexpr std::int64_t clocksDiffer = 600;  // seconds
  PvpSeason season = server.Season(sent["day"].integer());
  // A season that begins in nine minutes is accepted, one that begins in eleven is not. Past
  // seasons pass, so whoever writes has to ask IsOver as well.
  if (season.End() - PvpSeason::Length > request.time + clocksDiffer)
    throw engine::cloud::Error("this season of the arena is still to come");
  return season;
}

std::string AccountOf(const Value& sent) {
  std::string account = sent["account"].text();
  // The account becomes the last part of a record's path, which must not be empty.
  if (account.empty()) throw engine::cloud::Error("nobody asks");
  return account;
}

std::string LogsPath(const PvpServer& server, const PvpSeason& season, const std::string& account) {
  return server.RecordPath(season, account) + "/LOGS";
}

/// Who he is, and how strong. His points are the server's own.
std::string TakeSnapshot(Records& records, const ServerRequest& request) {
  PvpServer server(records, request, request.branch());
  Value sent = engine::fromJson(request.body);
  PvpSeason season = FoughtSeason(server, request, sent);
  if (server.IsOver(season)) return "{}";
  std::string account = AccountOf(sent);
  PvPGetServerData brought;
  NJson::FromValue(sent, brought);
  // Points, counts and the time of creation are taken from the stored row, so a snapshot with old
  // numbers cannot undo fights that were booked since.
  if (auto row = server.Record(season, account)) {
    brought.pvpPoint = row->pvpPoint, brought.CreateTime = row->CreateTime;
    brought.win = row->win, brought.lose = row->lose, brought.tie = row->tie;
  } else {
    // The ranking is taken before his row is written, so he is not compared with himself.
    brought.pvpPoint = server.StartOf(server.Ranking(season), brought.TeamAttack).points,
    brought.CreateTime = request.time;
    brought.win = brought.lose = brought.tie = 0;
  }
  records.set(server.RecordPath(season, account), NJson::ToValue(brought).map());
  return "{}";
}

/// What a fight has moved in a row; with `sign` -1 that is taken back.
void Book(PvPGetServerData& row, const PvpBattleLog& log, std::int64_t moved, int sign) {
  // `moved` has to be the amount that was really booked. For the counts, a sign of -1 turns into
  // the largest unsigned number, and adding it wraps round: 3 wins become 2.
  row.pvpPoint += sign * moved;
  (log.BattleResult > 0 ? row.win : log.BattleResult < 0 ? row.lose : row.tie) += std::uint64_t(sign);
}

/// What a player's list of fights holds at most: more than anybody fights in a week, each twice as long as one of
/// somebody who owns every hero.
constexpr std::uint64_t mostFights = 10'000;
constexpr std::size_t longestLog = 2'000;

std::string Stored(PvpBattleLog log) {
  std::string text = NJson::Encode(log);
  if (text.size() <= longestLog) return text;
  // Works on a copy, so the caller's log stays whole. The result of the fight is kept, because
  // Book needs it to take the log back.
  log.team.clear(), log.CharacterGrade.clear(), log.CharacterCostume.clear();
  return NJson::Encode(log);
}

/// A fight counts as lost when it begins. Its second log takes that back first. Either may come twice, or alone.
std::string TakeLog(Records& records, const ServerRequest& request) {
  PvpServer server(records, request, request.branch());
  Value sent = engine::fromJson(request.body);
  PvpSeason season = FoughtSeason(server, request, sent);
  std::string account = AccountOf(sent);
  auto log = NJson::Decode<PvpBattleLog>(sent["battleLog"].text());
  if (!log || log->CurrentTime <= 0) throw engine::cloud::Error("this is no log of a fight");

  auto known = server.Record(season, account);
  if (!known) {  // his team has not come through
    known.emplace().account = account;
    // No strength is known yet, so the empty one ranks below every team that has one.
    known->pvpPoint = server.StartOf(server.Ranking(season), {}).points, known->CreateTime = request.time;
  }
  PvPGetServerData& row = *known;
  // Both logs of a fight carry the same time and so meet at one path.
  std::string path = fmt::format("{}/{}", LogsPath(server, season, account), log->CurrentTime);
  auto stored = records.get(path);
  // A first log is known as soon as anything is stored, even if the final one overtook it. A final
  // log is known only if a final one is stored; otherwise it replaces the first.
  bool isFinal = sent["renew"].boolean(), isKnown = stored && (!isFinal || (*stored)["final"].boolean());
  if (!isKnown && !server.IsOver(season)) {
    // Example: with 3 points, a defeat of 5 is stored as moved -3 and leaves 0. If the fight is
    // then won for 6, taking back gives 3 again and booking gives 9. Taking back 5 would have made
    // it 11.
    if (stored)
      if (auto before = NJson::Decode<PvpBattleLog>((*stored)["log"].text()))
        Book(row, *before, (*stored)["moved"].integer(), -1);
    // Replaces whatever amount the log brought along.
    log->MovePoint = PvpBattleLog::Points(log->BattleResult, log->BattleRanking_Mine, log->BattleRanking_ThisUse);
    std::int64_t moved = std::max(log->MovePoint, -row.pvpPoint);  // nobody has less than none
    Book(row, *log, moved, 1);
    log->pvpPoint = row.pvpPoint;
    records.set(path, {{"log", Stored(*log)}, {"moved", moved}, {"final", isFinal}});
    // Only a fight that was not stored before makes the list longer; a final log takes the place
    // of its first.
    if (!stored && row.win + row.lose + row.tie > mostFights) records.clear(LogsPath(server, season, account), 1);
    records.set(server.RecordPath(season, account), NJson::ToValue(row).map());
  } else if (stored) {
    // A repeated log gets the amount that was booked then, beside the counts and points of now.
    log = NJson::Decode<PvpBattleLog>((*stored)["log"].text());
  }
  engine::Map answer =
      NJson::ToValue(AddBattleLogResult{row.win, row.lose, row.tie, row.pvpPoint, log ? log->MovePoint : 0}).map();
  // Builds the ranking from the records, so the row must have been written before this.
  for (auto& [name, value] : PlaceOf(server, season, account)) answer.set(name, value);
  return engine::toJson(answer);
}

/// His latest fights.
std::string GetLogs(Records& records, const ServerRequest& request) {
  constexpr int most = 500;
  PvpServer server(records, request, request.branch());
  Value sent = engine::fromJson(request.body);
  engine::List texts;
  auto logs = records.find(LogsPath(server, server.Season(sent["day"].integer()), AccountOf(sent)),
                           {.descending = true, .limit = most});
  // Logs that are too long even after shortening are left out. The limit was applied before, so
  // fewer than 500 may come back although older ones exist.
  for (auto& log : logs)
    if (log.fields["log"].text().size() <= 2 * longestLog) texts.push_back(log.fields["log"]);
  return engine::toJson(texts);
}

std::string GetPlace(Records& records, const ServerRequest& request) {
  PvpServer server(records, request, request.branch());
  Value sent = engine::fromJson(request.body);
  return engine::toJson(
      PlaceOf(server, server.Season(sent["day"].integer()), AccountOf(sent), sent["TeamAttack"].text()));
}

/// Those whom he may choose as opponents, and his own row. Whoever fought against a team that nobody can have would sit
/// in a game that stands still.
std::string GetRows(Records& records, const ServerRequest& request, std::int64_t start, std::int64_t count) {
  PvpServer server(records, request, request.branch());
  Value sent = engine::fromJson(request.body);
  const std::string account = sent["account"].text();
  auto ranking = server.RankingFor(server.Season(sent["day"].integer()), account, sent["TeamAttack"].text());
  auto heroes = ServerTable<Excel::CharacterDic>(request, "Character");
  engine::List rows;
  // A range that begins before the first place loses that part: start -3 with count 10 gives the
  // first 7 rows, and start -20 gives none. `count` must not be negative, or the bounds of the
  // clamp would be crossed.
  start = std::clamp(start, -count, std::ssize(ranking));
  const std::size_t wanted = std::size_t(start < 0 ? start + count : count);
  for (const PvpServer::Entry& entry : ranking | std::views::drop(std::max<std::int64_t>(start, 0))) {
    // Counts the rows taken, not the places passed. Where players are skipped, the range reaches
    // farther down, and the next range may repeat its last rows.
    if (rows.size() == wanted) break;
    auto team = NJson::Decode<std::vector<int>>(entry.record.team);
    // Rivals and the asker's own row pass unchecked; another player needs a readable team that his
    // snapshot can field. Snapshots of rivals are unpacked only for rows that are sent.
    if (entry.isRival || entry.record.account == account ||
        (team && TeamSnapshot::CanFight(entry.record.GetAllData, *team, *heroes)))
      rows.push_back(NJson::ToValue(PvpServer::Whole(entry)));
  }
  return engine::toJson(rows);
}

std::string GetBest(Records& records, const ServerRequest& request) {
  constexpr std::int64_t best = 100;
  return GetRows(records, request, 0, best);
}

std::string GetRange(Records& records, const ServerRequest& request) {
  constexpr std::int64_t most = 200;
  Value sent = engine::fromJson(request.body);
  // The lower bound keeps the count from being negative, which GetRows relies on.
  return GetRows(records, request, sent["start"].integer(), std::clamp<std::int64_t>(sent["count"].integer(), 0, most));
}

// Must stand above the table, since the globals of a file are set up in their order.
const auto ports = RankingPorts::All(&RankingPorts::general);
const ServerCommand pvpServerCommands[] = {
    {ports, "PvP", TakeSnapshot},    {ports, "PvPLog", TakeLog},   {ports, "PvPLogGet", GetLogs},
    {ports, "PvPMyRkGet", GetPlace}, {ports, "PvPRkGet", GetBest}, {ports, "PvPRkRangeGet", GetRange},
};

}  // namespace
