/*
 * Plays the guild raid for the rivals and settles its seasons, one step of six hours at a time. Go
 * collects the seasons that are due and owes one Season errand; this handles the first of them,
 * owes a Fight for each guild and, once the season has closed, an End, and then owes itself for
 * the rest. The errands carry the bounds of their step in their map. Apart from that they share
 * only the records: the choices of areas, the logs of wins and the results.
 */
#include "game/guildraid/server/GuildRaidSeasons.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <set>

#include "engine/cloud/Errors.h"
#include "engine/cloud/local/Errand.h"
#include "engine/value/Json.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/core/GameManager.h"
#include "game/guild/records/GuildRecords.h"
#include "game/guild/records/RivalGuilds.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/hud/ranking/PlaceLetters.h"
#include "game/tables/sheets/ServerTable.h"
#include "game/tables/stages/Road.h"

using engine::List;
using engine::Map;
using engine::Value;
using engine::cloud::local::Errand;
using engine::cloud::local::Records;
using engine::cloud::local::ServerMoment;
using engine::cloud::local::ServerWork;
using Excel::GuildBattle;
using Guild = GuildControl;

namespace {

constexpr const char* begun = "guild raids are fought";
constexpr std::int64_t day = 86400;

/// Such an errand knows for which step it was noted.
template <void (GuildRaidSeasons::*Part)(const Map&)>
void Do(Records& records, const ServerMoment& now, const Map& what) {
  // Both bounds come from the note and not from the time of the run, so an errand that runs late
  // still writes the wins of its own step.
  ServerWork::Turn turn;
  static_cast<ServerMoment&>(turn) = now;
  turn.since = what["since"].integer(), turn.moment = what["moment"].integer();
  (GuildRaidSeasons(records, turn).*Part)(what);
}

const Errand wholeSeason("GuildRaidSeason", Do<&GuildRaidSeasons::Season>);
const Errand fight("GuildRaidFight", Do<&GuildRaidSeasons::Fight>);
const Errand end("GuildRaidEnd", Do<&GuildRaidSeasons::End>);

std::shared_ptr<const Excel::GuildBattleDic> Seasons(const ServerMoment& moment) {
  return ServerTable<Excel::GuildBattleDic>(moment, "GuildBattle");
}

/// The guilds of the rivals come with "GuildDay", which runs before this.
const ServerWork seasons(
    "GuildRaidSeasons",
    [](Records& records, const ServerMoment& now, std::int64_t before) -> std::optional<std::int64_t> {
      auto table = Seasons(now);
      // Without rivals or seasons no time is given. Go relies on this when it takes the first row
      // of the table.
      if (!records.live("RIVAL_GUILDS") || !table->Count()) return {};
      std::int64_t first = table->begin()->second.SelectDay;
      // The next step strictly after the last one, counted from the first choosing day: seven
      // hours after it give 7 / 6 + 1 = 2 steps, so twelve hours after it.
      return before < first ? first : first + ((before - first) / GuildRaidSeasons::Step + 1) * GuildRaidSeasons::Step;
    },
    [](Records& records, const ServerWork::Turn& turn) { GuildRaidSeasons(records, turn).Go(); });

}  // namespace

void GuildRaidSeasons::Go() {
  if (!records.kept(begun)) {
    auto table = Seasons(turn);
    const GuildBattle* last = table->GetBeforSeasonRaidInfo(turn.moment);
    // One second before the choosing day, so that Season sees this season begin and lets the
    // rivals choose. If no season came before, the first of the table serves.
    since = (last ? last : &table->begin()->second)->SelectDay - 1;
    records.keep(begun, true);
  }
  List due;
  for (const GuildBattle* one : Due()) due.push_back(one->Order);
  // Hands on the member and not turn.since, because a new store has just set the member back.
  if (!due.empty())
    wholeSeason.owe(records, std::to_string(turn.moment), {{"due", due}, {"since", since}, {"moment", turn.moment}});
}

void GuildRaidSeasons::Season(const Map& due) {
  List orders = due["due"].list();
  const GuildBattle& present = SeasonOf(orders.front().integer());
  // True only for the step that passes the choosing day. Choosing again later could move guilds to
  // other areas, since their order by experience changes.
  const bool begins = present.SelectDay > since;
  if (begins) ChooseAreas(present);
  Map next = due;
  next.set("order", present.Order);
  next.set("begins", begins);
  for (auto& [uid, choice] : records.find(server.AreasPath())) {
    // A guild that has not chosen anew still has its choice of an earlier season, and does not
    // fight in this one.
    if (choice["order"].integer() != present.Order) continue;
    next.set("guild", uid);
    fight.owe(records, fmt::format("{} {}", turn.moment, uid), next);
  }
  // Owed after the fights, because End ranks the logs that they fill.
  if (present.CloseDay <= turn.moment) end.owe(records, std::to_string(present.Order), next);
  orders.erase(orders.begin());
  if (orders.empty()) return;
  next.set("due", orders);
  // The next season has to wait until now: a guild has a single record for its choice, and
  // ChooseAreas overwrites it with the new order. End would then no longer find the rivals' guilds
  // in the old season.
  wholeSeason.owe(records, std::to_string(turn.moment), next);
}

const GuildBattle& GuildRaidSeasons::SeasonOf(std::int64_t order) const {
  for (const GuildBattle& one : Seasons(turn)->Values())
    if (one.Order == order) return one;
  throw engine::cloud::Error(fmt::format("there is no guild raid {}", order));
}

/// Of many seasons that passed while nobody was here the middle ones are left out: nobody has fought in them.
std::vector<const GuildBattle*> GuildRaidSeasons::Due() const {
  std::vector<const GuildBattle*> due;
  // A season is due from its choosing day on, up to and including the first step at or after its
  // closing. In the step after that, since has reached CloseDay and the season drops out.
  for (const GuildBattle& season : Seasons(turn)->Values())
    if (season.SelectDay <= turn.moment && season.CloseDay > since) due.push_back(&season);
  // Of six seasons the first, the fifth and the sixth remain. The first may have been under way at
  // the last step, and still has to be ended.
  if (due.size() > 3) due.erase(due.begin() + 1, due.end() - 2);
  return due;
}

/// Seven, four, three and two of sixteen go to the same area, so that one overheats and one stays quiet. In each there
/// is one of the four best and of the four newest guilds.
void GuildRaidSeasons::ChooseAreas(const GuildBattle& season) {
  constexpr int middle[] = {0, 0, 0, 0, 0, 1, 1, 2};
  constexpr std::size_t areas = GuildRaidControl::Areas;
  for (std::string_view branch : LiveBranches::All) {
    std::vector<std::pair<int, std::string>> guilds;  // the best first
    for (auto& [uid, fields] : records.find(fmt::format("{}_GUILD", branch)))
      if (GuildRecords::IsRival(fields[Guild::FIELD_MASTER_UID].text()))
        guilds.emplace_back(-int(fields[Guild::FIELD_EXP].integer()), uid);
    std::ranges::sort(guilds);
    for (std::size_t i = 0; i < guilds.size(); i++) {
      std::size_t left = guilds.size() - i - 1;
      // The best and the newest guilds take the kinds in turn, those between follow the table.
      // With sixteen guilds and four areas its index runs from 0 to 7. With up to twice as many
      // guilds as areas the first case takes them all, so the divisor cannot be zero.
      int kind = i < areas || left < areas ? int(i % areas)
                                           : middle[(i - areas) * std::size(middle) / (guilds.size() - 2 * areas)];
      const std::string& uid = guilds[i].second;
      // The order of the season shifts the kinds: in season 9 kind 0, the crowded one, goes to
      // area (0 + 9) % 4 + 1 = 2, and kind 3 to area 1. A season later each is one area further.
      records.merge(server.AreasPath() + "/" + uid, {{"time", season.SelectDay},
                                                     {"order", season.Order},
                                                     {"area", (kind + season.Order) % int(areas) + 1},
                                                     {"brunch", branch}});
    }
  }
}

/// Who has come to a stage beats whom the road would show there, again and again. Some win twice a day, some every
/// other day, and each at another hour every time. They are those until the next step: nobody sees a win before its
/// time.
List GuildRaidSeasons::Wins(const GuildBattle& season, int area, const GuildRecords::Entry& rival) const {
  // Stage 29 gives level 174, stage 30 gives 232.
  int stage = Road::main.StageOf(rival.ClearStage), level = stage < 30 ? 6 * stage : 202 + stage;
  const Excel::GuildBattleMonsterData* boss = nullptr;
  // Takes the last row of the area whose level is reached, or the area's first row if none is.
  // This relies on rows that stand in rising order.
  for (auto& row : ServerTable<Excel::GuildBattleMonsterDataDic>(turn, "GuildBattleMonsterData")->Values())
    if (row.AreaBossGroup == area && (!boss || row.RequiredLevelText <= level)) boss = &row;
  List wins;
  if (!boss) return wins;
  constexpr std::int64_t opening = 1800;  // seconds: room for Apart
  std::size_t habit = RivalGuilds::HabitOf(rival.UID);
  for (std::int64_t i = 0; season.OpenDay + i * day < season.CloseDay; i++) {
    // Wins per day by habit: none or one by turns, one, one, or two. For none the loop below does
    // not run, so nothing is divided by zero.
    std::int64_t times[] = {(i + season.Order) % 2, 1, 1, 2};
    for (std::int64_t win = 0; win < times[habit % 4]; win++) {
      std::int64_t length = day / times[habit % 4], begin = season.OpenDay + i * day + win * length;
      std::size_t hour = RivalGuilds::HabitOf(fmt::format("{}{}", rival.UID, begin));
      // With two wins a day each has a length of 43200 seconds and falls 1800 to 43199 seconds
      // after its begin, so the halves do not mix. The time depends only on the rival and on
      // begin, and so comes out the same in every step.
      std::int64_t at = begin + opening + std::int64_t(hour % std::size_t(length - opening));
      // Writes one step ahead: between the steps at 6 and 12 hours, the wins after 12 and up to 18
      // hours. The next step goes on from there, so none is missed or written twice.
      if (at <= since + Step || at > turn.moment + Step) continue;
      GuildRaidControl::RaidMemberLog log{rival.UID, rival.Nickname, 0, boss->BossKillTribeScore, boss->Order, at};
      wins.push_back(log.Stored());
    }
  }
  return wins;
}

/// Nobody believes in colleagues who win in the same minute: one of them was a little earlier.
static void Apart(Value& win, std::set<std::int64_t>& minutes) {
  // Goes back minute by minute to a free one: with 10:05 and 10:04 taken, a win at 10:05 moves to
  // 10:03.
  std::int64_t at = win["ti"].integer();
  while (!minutes.insert(at / 60).second) at -= 60;
  win.toMap().set("ti", at);
}

/// Rivals win for whatever guild they belong to.
void GuildRaidSeasons::Fight(const Map& one) {
  const GuildBattle& present = SeasonOf(one["order"].integer());
  const std::string uid = one["guild"].text();
  const Map choice = records.get(server.AreasPath() + "/" + uid).value_or(Map());
  // Read anew, because the choice may have changed since the errand was noted.
  if (choice["order"].integer() != present.Order || !server.IsBranch(choice["brunch"].text())) return;
  GuildRecords guild(records, choice["brunch"].text(), uid, turn.time);
  if (!guild.Exists()) return;
  List all;
  std::set<std::int64_t> minutes;
  const Map log = records.get(server.LogPath(uid)).value_or(Map());
  // With a new season a guild that rivals lead begins a new log.
  const bool isNew = one["begins"].boolean() && GuildRecords::IsRival(guild.Master());
  for (const Value& win : log["list"].list()) {
    std::int64_t at = GameManager::GetParse_Long(win["ti"]);
    minutes.insert(at / 60);
    if (!isNew || at >= present.OpenDay) all.push_back(win);
  }
  std::map<std::string, Value> icons;
  // Members that are rivals bear the account of their row with "~" before it.
  for (const Value& row : RivalGuilds::Rows(records, {})) icons.emplace("~" + row["account"].text(), row["iconNum"]);
  const std::size_t before = all.size();
  for (auto& member : guild.Entries()) {
    if (member.Membership != Guild::EMember || !GuildRecords::IsRival(member.UID)) continue;
    for (Value& win : Wins(present, int(choice["area"].integer()), member)) {
      win.toMap().set("ic", icons[member.UID]);
      Apart(win, minutes);
      all.push_back(std::move(win));
    }
  }
  // A new log is written even without a win, so that the list of the last season goes. Otherwise
  // the record is touched only if something was added.
  if (isNew || all.size() > before) records.merge(server.LogPath(uid), {{"list", std::move(all)}});
}

void GuildRaidSeasons::End(const Map& one) {
  const GuildBattle& season = SeasonOf(one["order"].integer());
  auto places = server.Ranking(season);
  for (const GuildRaidServer::Place& place : places) {
    records.set(fmt::format("{}/{}", server.ResultPath(season.OpenDay), place.record.guildUid),
                NJson::ToValue(place.record).map());
    Pay(season, place);
  }
  auto best = std::ranges::max_element(places, {}, [](auto& place) { return place.record.score; });
  // If nobody has won there is no news, and the earlier news stays.
  if (best == places.end()) return;
  Map news{{"NoticeType", 1}, {"RaidOpenTime", season.OpenDay}, {"GuildName", best->record.guildName}};
  for (std::string_view branch : LiveBranches::All)
    records.setLive(fmt::format("{}/NoticeGuildNews", branch), toJson(news));
}

void GuildRaidSeasons::Pay(const GuildBattle& season, const GuildRaidServer::Place& place) {
  using Reward = Excel::GuildBattleWeeklyReward;
  auto rewards = ServerTable<Excel::GuildBattleWeeklyRewardDic>(turn, "GuildBattleWeeklyReward");
  auto ofArea = [&](const Reward& row) { return row.CharIdx == place.record.region; };
  PlaceLetters letters(rewards->Values() | std::views::filter(ofArea), &Reward::PvPRewardMailTitle,
                       &Reward::PvPRewardMailBody);
  // Fighters are players who have won and are still members, so neither rivals nor idle members
  // get a letter.
  for (const std::string& fighter : place.fighters)
    letters.Pay(records, turn, place.record.serverBrunch, fighter, fmt::format("GuildRaidSeason_{}", season.Order),
                place.record.rank, std::size_t(place.record.total));
}
