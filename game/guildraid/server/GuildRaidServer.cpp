/*
 * Works out the ranking of a guild raid anew from the stored choices and logs whenever it is asked
 * for, and answers the commands about it. Ranking goes through the guilds that have chosen an
 * area, PlaceOf adds up the wins of each that count, and Rank then sets what depends on the
 * others: rank, total and the overheated area. The commands find the season by its opening time
 * and pick their answer from that whole ranking. Only the DEV branch writes wins here.
 */
#include "game/guildraid/server/GuildRaidServer.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/cloud/Errors.h"
#include "engine/frame/Log.h"
#include "engine/value/Json.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/account/cloud/RankingPorts.h"
#include "game/guild/records/GuildRecords.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/tables/sheets/ServerTable.h"

using engine::Map;
using engine::Value;
using engine::cloud::local::Records;
using engine::cloud::local::ServerCommand;
using engine::cloud::local::ServerRequest;
using Guild = GuildControl;
using Log = GuildRaidControl::RaidMemberLog;

constexpr std::int64_t most = std::numeric_limits<int>::max();  // players write the numbers that are summed up

std::string GuildRaidServer::AreasPath() const { return branch + "_GUILD_RAID/INFO/GUILD_AREA"; }
std::string GuildRaidServer::LogPath(std::string_view guild) const {
  return fmt::format("{}_GUILD_RAID/INFO/GUILD_MEMBER/{}", branch, guild);
}
std::string GuildRaidServer::ResultPath(std::int64_t openDay) const {
  return fmt::format("{}_GUILD_RAID/BattleResult/{}", branch, openDay);
}

// Live branches accept each other's guilds and so share one ranking; a branch outside them accepts
// only its own.
bool GuildRaidServer::IsBranch(std::string_view named) const {
  return named == branch || (LiveBranches::Contains(branch) && LiveBranches::Contains(named));
}

std::vector<GuildRaidServer::Place> GuildRaidServer::Ranking(const Excel::GuildBattle& season) const {
  std::vector<Place> all;
  // A guild whose records cannot be read is logged and left out, and the others still get their
  // ranking. Errors of another kind end the whole request.
  for (auto& [uid, choice] : records.find(AreasPath())) try {
      if (auto place = PlaceOf(season, uid, choice)) all.push_back(std::move(*place));
    } catch (const engine::cloud::Unreadable& error) {
      engine::log::error("a guild has no place in its raid: {}", error.what());
    }
  Rank(all);
  return all;
}

std::optional<GuildRaidServer::Place> GuildRaidServer::PlaceOf(const Excel::GuildBattle& season, const std::string& uid,
                                                               const Map& choice) const {
  Place place;
  CurrentGuildRaidData& record = place.record;
  record.serverBrunch = choice["brunch"].text(), record.region = int(choice["area"].integer());
  if (choice["order"].integer() != season.Order || !IsBranch(record.serverBrunch) || record.region < 1 ||
      record.region > int(GuildRaidControl::Areas))
    return {};
  const Map log = records.get(LogPath(uid)).value_or(Map());
  std::int64_t score = 0;
  std::set<std::string> winners;
  for (const Value& line : log["list"].list()) {
    auto win = Log::Parse(line);
    // The rivals' wins are logged up to one step ahead, so what lies after this moment must not
    // count yet.
    if (!win || win->Score < 0 || !season.IsOpenAt(win->Time) || win->Time > moment.time) continue;
    score += win->Score;
    place.lastWin = std::max(place.lastWin, win->Time);
    winners.insert(win->UserUID);
  }
  // A guild without a win that counts is not in the ranking at all, and so adds nothing to the
  // total of its area.
  if (winners.empty()) return {};
  GuildRecords guild(records, record.serverBrunch, uid, moment.time);
  if (!guild.Exists()) return {};
  // Summed in 64 bits and cut to the range of int only here, so that large scores cannot wrap
  // round to negative ones.
  record.score = int(std::min<std::int64_t>(score, most));
  auto info = Guild::CreateGuildInfoParsing(guild.Fields());
  record.guildUid = uid, record.guildName = info.GuildName, record.masterName = info.MasterName;
  record.guildExp = info.GuildExp;
  record.flagBg = info.FlagBg, record.flagIcon = info.FlagIcon, record.flagColor = info.FlagColor;
  std::int64_t stages = 0;
  for (auto& member : guild.Entries()) {
    if (member.Membership != Guild::EMember) continue;
    stages += member.ClearStage;
    // Wins of somebody who has left still count for the guild, but only present members become
    // fighters. An empty list therefore means that no player who is still a member has won.
    if (!GuildRecords::IsRival(member.UID) && winners.contains(member.UID)) place.fighters.push_back(member.UID);
  }
  record.scenarioScore = int(std::clamp<std::int64_t>(stages, 0, most));
  return place;
}

/// The operators' guilds stand in both live branches under one name: it is listed for the one in which players fight.
void GuildRaidServer::Rank(std::vector<Place>& all) const {
  // Guilds with fighters come first and so take their name first. If one name stands in two
  // branches and a player fights in one of them, the other is dropped; if players fight in both,
  // both stay.
  std::ranges::stable_sort(all, std::greater(), [](const Place& place) { return !place.fighters.empty(); });
  std::set<std::string> names;
  std::erase_if(
      all, [&](const Place& place) { return !names.insert(place.record.guildName).second && place.fighters.empty(); });
  // By area, then by falling score, then by the earlier last win: of two guilds with 500 points
  // the one that reached them first is ahead. Scores are never negative here, so the minus cannot
  // overflow.
  std::ranges::stable_sort(
      all, {}, [](const Place& place) { return std::tuple(place.record.region, -place.record.score, place.lastWin); });
  std::map<int, int> guilds;
  std::map<int, std::int64_t> points;
  for (Place& place : all) {
    // Relies on the sort above. Scores of 900 and 500 in area 1 and 700 in area 2 get the ranks 1,
    // 2 and 1; the sums are 1400 and 700, so area 1 overheats.
    place.record.rank = ++guilds[place.record.region];
    points[place.record.region] += place.record.score;
  }
  // Of equal sums the lower area is taken. Without guilds this is the end of the map, but then the
  // loop below does not run and nothing reads it.
  auto overrun = std::ranges::max_element(points, {}, [](auto& area) { return area.second; });
  for (Place& place : all) {
    // Needs a second pass, as the count of an area is complete only after the first.
    place.record.total = guilds[place.record.region];
    place.record.isOverHeat = place.record.region == overrun->first;
  }
}

// --- commands --------------------------------------------------------------------------------------------------------

namespace {

const Excel::GuildBattle& SeasonOf(const ServerRequest& request, const Value& sent) {
  // The time sent has to be the exact opening second of a season; any other throws.
  for (const Excel::GuildBattle& season : ServerTable<Excel::GuildBattleDic>(request, "GuildBattle")->Values())
    if (season.OpenDay == sent["time"].integer()) return season;
  throw engine::cloud::Error(fmt::format("no guild raid opens at {}", sent["time"].text()));
}

/// 0 in every number for a guild that has not won yet.
CurrentGuildRaidData PlaceOf(Records& records, const ServerRequest& request, const Value& sent) {
  // Ranks everybody even for a single guild, because its rank and total depend on the others.
  for (auto& place : GuildRaidServer(records, request, request.branch()).Ranking(SeasonOf(request, sent)))
    if (place.record.guildUid == sent["guildUid"].text()) return place.record;
  return {};
}

std::string GetMy(Records& records, const ServerRequest& request) {
  return engine::toJson(Map{{"score", PlaceOf(records, request, engine::fromJson(request.body)).score}});
}

std::string GetMyRanking(Records& records, const ServerRequest& request) {
  auto place = PlaceOf(records, request, engine::fromJson(request.body));
  return engine::toJson(Map{{"Score", place.score}, {"MyRk", place.rank}, {"Total", place.total}});
}

/// The win itself comes with the account of who has won. The makers' tests have none: theirs is written here.
std::string SetMyLog(Records& records, const ServerRequest& request) {
  Value sent = engine::fromJson(request.body);
  // Both logs are JSON texts inside the JSON body, so they are decoded a second time.
  auto guild = NJson::Decode<CurrentGuildRaidData>(sent["CurrentGuildRaidData"].text());
  auto log = NJson::Decode<GuildRaidUserLogData>(sent["GuildRaidUserLogData"].text());
  if (!guild || !log) throw engine::cloud::Error("this is no log of a guild raid");
  if (request.branch() == "DEV") {
    GuildRaidServer server(records, request, "DEV");
    const std::string& uid = guild->guildUid;
    Log win{log->UserFirebaseID, log->UserNickName, 0, int(sent["earnScore"].integer()),
            log->StageLevel,     log->BattleTime};
    // PlaceOf passes over a guild that does not exist, so the test guild gets a record before its
    // win.
    records.merge("DEV_GUILD/" + uid, {{Guild::FIELD_NAME, guild->guildName}});
    records.merge(server.AreasPath() + "/" + uid, {{"time", request.time},
                                                   {"order", SeasonOf(request, sent).Order},
                                                   {"area", sent["region"]},
                                                   {"brunch", "DEV"}});
    records.merge(server.LogPath(uid), {{"list", engine::cloud::arrayUnion({win.Stored()})}});
  }
  // Reads the same body again, which therefore has to name guildUid and time beside the two logs.
  return GetMyRanking(records, request);
}

/// The makers ask for this one and for the whole ranking; the game does not.
std::string GetMyLog(Records& records, const ServerRequest& request) {
  auto log = records.get(
      GuildRaidServer(records, request, request.branch()).LogPath(engine::fromJson(request.body)["guildUid"].text()));
  return engine::toJson(log ? (*log)["list"] : Value(engine::List()));
}

/// "region" and "endRank" -1: all. So the whole list is for who names neither.
std::string GetRanking(Records& records, const ServerRequest& request) {
  Value sent = engine::fromJson(request.body);
  // A missing key counts as -1, and a negative number sets no limit. Ranks are counted within an
  // area, so region -1 with endRank 1 gives the best guild of each area.
  auto number = [&](const char* key) { return sent.map().contains(key) ? sent[key].integer() : -1; };
  auto area = number("region"), last = number("endRank");
  std::vector<CurrentGuildRaidData> list;
  for (auto& place : GuildRaidServer(records, request, request.branch()).Ranking(SeasonOf(request, sent)))
    if ((area < 0 || place.record.region == area) && (last < 0 || place.record.rank <= last))
      list.push_back(std::move(place.record));
  return NJson::Encode(list);
}

// Has to stand above the table: globals of one file are initialised in their order, and the rows
// are built from this.
const auto ports = RankingPorts::All(&RankingPorts::guildRaid);
const ServerCommand guildRaidServerCommands[] = {
    {ports, "GuildRaidSetMyLog", SetMyLog},
    {ports, "GuildRaidGetMy", GetMy},
    {ports, "GuildRaidGetMyRanking", GetMyRanking},
    {ports, "GuildRaidGetRanking", GetRanking},
    {ports, "GuildRaidGetMyLog", GetMyLog},
    {ports, "GuildRaidGetTotalRanking",
     [](Records& records, const ServerRequest& request) {
       // Without a region GetRanking lists all areas, while endRank still holds. The change goes
       // into a copy, as the request itself is const.
       Map sent = engine::fromJson(request.body).map();
       sent.remove("region");
       ServerRequest all = request;
       all.body = engine::toJson(sent);
       return GetRanking(records, all);
     }},
};

}  // namespace
