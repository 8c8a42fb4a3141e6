/*
 * Keeps each player's damage of a week in a row of its own and answers the ranking commands from
 * those rows. A reported battle is added to the row of the week in which it was fought. Places are
 * not read from the rows: each question builds the standings anew from worked-out rivals and
 * stored players, orders them by damage and numbers them. The week comes from the request's time,
 * so nothing has to be reset on Monday.
 */
#include "game/dungeons/stone/ranking/StoneServer.h"

#include <algorithm>
#include <cmath>

#include "engine/cloud/Errors.h"
#include "engine/value/Json.h"
#include "game/account/cloud/RankingPorts.h"
#include "game/core/time/GameWeek.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/guild/records/RivalGuilds.h"
#include "game/hud/ranking/ReportedFight.h"
#include "game/hud/ranking/WeekEnd.h"
#include "game/pvp/rivals/RivalTeams.h"
#include "game/tables/stages/StageData.h"

using engine::Map;
using engine::Value;
using engine::cloud::local::Records;
using engine::cloud::local::ServerCommand;
using engine::cloud::local::ServerRequest;

// Branch LIVE and the week that begins at 1767538800 give LIVE_STONE/1767538800/PLAYERS, so each
// week starts with an empty folder.
std::string StoneServer::Folder(std::int64_t week) const { return fmt::format("{}_STONE/{}/PLAYERS", branch, week); }
std::string StoneServer::RecordPath(std::int64_t week, std::string_view account) const {
  return fmt::format("{}/{}", Folder(week), account);
}

Standings<StoneServer::Entry> StoneServer::Ranking(std::int64_t week, std::int64_t now) const {
  Standings<Entry> all(Rivals(week, now));
  // Ordering compares `damage`, so it is filled here from the text in the stored record.
  all.AddPlayers(records, Folder(week), [](Entry& entry, const Map&) { entry.damage = entry.record.nbTotalDamage(); });
  all.Order(&Entry::damage);
  // Numbering comes last: places follow from the order, and the total must count rivals and
  // players alike.
  all.Number(
      [&](Entry& entry, std::int64_t place) { entry.record.rank = place, entry.record.totalRankCount = all.Total(); });
  return all;
}

/// Nothing of them is stored: how much they have dealt follows from how far each has come on the road, and from the
/// time since Monday. Their heroes are those of a real team at such a stage.
std::vector<StoneServer::Entry> StoneServer::Rivals(std::int64_t week, std::int64_t now) const {
  constexpr int firstStage = 800;
  constexpr double worthOfABattle = 80, growthOfAStage = 1.058;  // in the attack of all heroes
  constexpr std::int64_t day = 86400, mostADay = 3;
  std::vector<Entry> all;
  RivalTeams teams(records);
  for (const Value& row : RivalGuilds::Rows(records, {branch})) {
    int stage = Excel::StageData{int(row["NowMax"].integer())}.STAGE_ID();
    // Stage 800 itself is still too low; the first rival stands at 801.
    if (stage <= firstStage) continue;
    Entry& rival = all.emplace_back();
    rival.isRival = true;
    auto& record = rival.record;
    record.TakeRival(row.map());

    const RivalTeams::Team& team = teams.At(stage);
    record.TeamAttak = team.TeamAttack;
    // The team found may belong to another stage, so its attack grows or shrinks by 5.8 percent
    // for each stage between. A team two stages below gives 1.058 * 1.058, about 1.119 times its
    // attack.
    BigIntegerExtend attack = record.nbTeamAttack() * std::pow(growthOfAStage, stage - team.stage);
    record.TeamAttak = attack.ToOriginString(true);

    // Each has hours of his own, and does not come for all of his tickets.
    std::size_t kind = RivalGuilds::HabitOf(record.account);
    // The remainder by 3 sets the pause and the quotient sets the first battle, so the two vary
    // apart. Habit 7 gives 86400 / 2 = 43200 seconds between battles and a start after 2 + 2 = 4
    // settlements.
    std::int64_t pause = day / (1 + std::int64_t(kind) % mostADay), first = GameWeek::Settlement * (2 + kind / 3 % 12);
    // Capped at the week's length, so that a past week gives the same damage however late it is
    // asked for.
    std::int64_t since = std::min(now - week, GameWeek::Length) - first;
    // Before his first battle the rival is already in the list, with a TotalDamage of "0".
    if (since < 0) continue;
    // The first battle counts as soon as `since` is 0. With 100000 seconds and a pause of 43200
    // there are 2 + 1 = 3 battles, worth 240 times the attack.
    rival.damage = attack * (worthOfABattle * double(since / pause + 1));
    record.TotalDamage = rival.damage.ToOriginString(true);
  }
  return all;
}

// --- commands --------------------------------------------------------------------------------------------------------

namespace {

constexpr std::size_t best = 100;

RankedPlace PlaceOf(const StoneServer& server, const ServerRequest& request, std::string_view account) {
  return server.Ranking(GameWeek::StartOf(request.time), request.time).PlaceOf(account);
}

/// Without "MyRk" for who has not fought.
std::string Answer(const RankedPlace& place) {
  Map answer = place.Answer();
  // Places that count start at 1, so anything lower means that there is none.
  if (place.own < 1) answer.remove("MyRk");
  return engine::toJson(answer);
}

/// Whatever is new about the player is in what he sends; his damage stands here.
std::string GetMy(Records& records, const ServerRequest& request) {
  StoneServer server(records, request, request.branch());
  Map record = engine::fromJson(request.body).map();
  std::string account = record["account"].text();
  auto stored = records.get(server.RecordPath(GameWeek::StartOf(request.time), account));
  // Only the damage, the place and the total are replaced in what was sent; nothing is stored by
  // this question.
  record.set("TotalDamage", stored ? (*stored)["TotalDamage"].text() : "0");
  Map place = PlaceOf(server, request, account).Answer();
  record.set("rank", place["MyRk"]);
  record.set("totalRankCount", place["Total"]);
  return engine::toJson(record);
}

/// The total that comes beside a battle's damage is old when a report before it has failed: the one here counts.
std::string SetMyLog(Records& records, const ServerRequest& request) {
  Value sent = engine::fromJson(request.body);
  std::string account = sent["account"].text();
  auto record = NJson::Decode<DaesoongsoongDungeonData>(sent["currentDungeonData"].text());
  auto log = NJson::Decode<DaesoongsoongDungeonBattleLogData>(sent["battleLog"].text());
  // Checked before anything is written: both parts must decode, and the record must belong to the
  // account that the row is named after.
  if (!log || !record || account.empty() || record->account != account)
    throw engine::cloud::Error("this is no record of the stone dungeon");
  StoneServer server(records, request, request.branch());
  ReportedFight fight{log->BattleTime};
  // The battle's own moment picks the week, so a report that arrives after midnight on Monday
  // still reaches the old row.
  std::string path = server.RecordPath(GameWeek::StartOf(fight.Moment(request.time)), account);
  DaesoongsoongDungeonData before, battle;
  // Without a row `before` keeps its damage of "0", and the battle starts the sum.
  if (auto stored = records.get(path)) NJson::FromValue(*stored, before);
  battle.TotalDamage = log->CurrentDamage;
  // A battle reported again adds nothing and writes no record, yet the sender still gets his
  // place.
  if (fight.CountsIn(records, path)) {
    // With 100 stored and a battle of 50 the row becomes 150, even if the sent total says 50.
    record->TotalDamage = (before.nbTotalDamage() + battle.nbTotalDamage()).ToOriginString(true);
    Map fields = NJson::ToValue(*record).map();
    fields.set("battleLog", sent["battleLog"]);
    records.merge(path, fields);
  }
  // The place is that of the current week, also when the battle went to an earlier one.
  return Answer(PlaceOf(server, request, account));
}

std::string GetRanking(Records& records, const ServerRequest& request) {
  StoneServer server(records, request, request.branch());
  return NJson::Encode(server.Ranking(GameWeek::StartOf(request.time), request.time).Best(best));
}

std::string GetMyRanking(Records& records, const ServerRequest& request) {
  StoneServer server(records, request, request.branch());
  return Answer(PlaceOf(server, request, engine::fromJson(request.body)["account"].text()));
}

const auto ports = RankingPorts::All(&RankingPorts::dungeon);
const ServerCommand stoneServerCommands[] = {
    {ports, "RaidGetMy", GetMy},
    {ports, "SetMyLog", SetMyLog},
    {ports, "RaidGetRanking", GetRanking},
    {ports, "RaidGetMyRanking", GetMyRanking},
};

using Reward = Excel::StoneDungeonRankingReward;
const WeekEnd<StoneServer, Excel::StoneDungeonRankingRewardDic, &Reward::StoneRewardMailTitle,
              &Reward::StoneRewardMailBody>
    stoneWeekEnd("StoneWeek", "StoneDungeonRankingReward");

}  // namespace
