/*
 * Founds the guilds of the rivals once, then gives each guild a day of work. The timer's Day marks
 * the rivals who already stand in some guild, picks at most one seeker for each guild and owes an
 * errand for it; the errand builds a new object and calls DayOf, which visits, helps and joins. So
 * isFree counts only within one Day, and the choice travels in the errand's map. Rows only reads
 * the same documents, to label the ranking.
 */
#include "game/guild/records/RivalGuilds.h"

#include <algorithm>
#include <cctype>
#include <map>

#include "engine/cloud/local/Errand.h"
#include "engine/value/Json.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/guild/GuildTables.h"
#include "game/guild/records/GuildMoves.h"
#include "game/guild/records/GuildRecords.h"
#include "game/guild/records/RivalHelp.h"
#include "game/tables/sheets/ServerTable.h"
#include "game/tables/stages/Road.h"

using engine::List;
using engine::Map;
using engine::Value;
using engine::cloud::Document;
using engine::cloud::local::Records;
using engine::cloud::local::ServerMoment;
using engine::cloud::local::ServerWork;
using Guild = GuildControl;

namespace {

constexpr const char *rivalsPath = "RANKING_RIVALS", *guildsPath = "RIVAL_GUILDS", *founded = "the rivals have guilds";

// A path that holds nothing reads as an empty list, so callers simply loop over no rows.
List LiveList(Records& records, const char* path) { return engine::fromJson(records.live(path).value_or("[]")).list(); }

// Account "1" becomes "~1", the key under which a rival stands in MEMBER and in the entries.
std::string IdOf(const Value& row) { return "~" + row["account"].text(); }

std::vector<Document> GuildsOf(Records& records, std::string_view branch) {
  return records.find(fmt::format("{}_GUILD", branch));
}

/// As long as the ids that players' guilds have.
std::string GuildId(std::string_view branch, std::string_view name) {
  // "Moss" in branch LIVE gives "LIVEMoss" and 22 zeros. Signs and spaces drop out, and what
  // passes 30 characters is cut. The same branch and name give the same id each time. The letters
  // are taken as unsigned because isalnum is undefined for negative values.
  constexpr std::size_t length = 30;
  std::string id(branch);
  std::ranges::copy_if(name, std::back_inserter(id), [](unsigned char letter) { return std::isalnum(letter); });
  id.resize(length, '0');
  return id;
}

// While the path of the guilds is empty no next moment is given, so the founding cannot run on a
// missing list and be marked as done.
const ServerWork day(
    "GuildDay",
    [](Records& records, const ServerMoment&, std::int64_t before) -> std::optional<std::int64_t> {
      // A new cloud is told of the guilds by its first call, after this was asked.
      if (!records.live(guildsPath)) return {};
      return GuildRecords::NextDay(before);
    },
    [](Records& records, const ServerWork::Turn& turn) { RivalGuilds(records, turn).Day(); });

// The time is that of the errand's own run, while the moment is the one Day was working for. The
// turn is a local that outlives the object below, which keeps only a reference to it.
const engine::cloud::local::Errand guildDay("GuildDay", [](Records& records, const ServerMoment& now, const Map& what) {
  ServerWork::Turn turn;
  static_cast<ServerMoment&>(turn) = now;
  turn.moment = what["moment"].integer();
  RivalGuilds(records, turn).DayOf(what["branch"].text(), what["guild"].text(), what["seeker"].text());
});

}  // namespace

// Everyone starts as free; Day corrects that. The list does not change afterwards, so pointers
// into it stay valid as long as this object. Both arguments are kept by reference and must outlive
// it.
RivalGuilds::RivalGuilds(Records& records, const ServerWork::Turn& turn) : records(records), turn(turn) {
  for (const Value& row : LiveList(records, rivalsPath)) rivals.push_back({row.map(), IdOf(row)});
}

// Only full members count, so one who still waits shows no guild. If a rival belongs to guilds in
// several branches, emplace keeps the first one found, so the order of the branches decides.
List RivalGuilds::Rows(Records& records, const std::vector<std::string_view>& ofBranches) {
  std::map<std::string, Map, std::less<>> guildOf;
  for (std::string_view branch : ofBranches)
    for (auto& [id, guild] : GuildsOf(records, branch))
      for (auto& [member, entry] : records.find(fmt::format("{}_GUILD/{}/MEMBER", branch, id)))
        if (GuildRecords::IsRival(member) && entry[Guild::FIELD_MEMBERSHIP].integer() == Guild::EMember)
          guildOf.emplace(member, guild);
  List rows = LiveList(records, rivalsPath);
  // Each row is overwritten, also for those without a guild: the name from the list would
  // otherwise stay after a rival has left. The order of the ranking is kept.
  for (Value& row : rows) {
    auto found = guildOf.find(IdOf(row));
    auto info = found == guildOf.end() ? Guild::GuildInfo() : Guild::CreateGuildInfoParsing(found->second);
    row.toMap().set("tribeName", info.GuildName);
    row.toMap().set("tribeFlag", found == guildOf.end() ? 0 : info.Flag().Pack());
  }
  return rows;
}

int RivalGuilds::Rival::Wave() const { return int(row["NowMax"].integer()); }

/// Without a place in the ranking: he leads only when no player is left. Each has looked in at an hour of his own.
Map RivalGuilds::Rival::Entry(int membership, std::int64_t now) const {
  // The hash modulo 20 puts the visit 0 to 19 hours before now. It is thus never a whole day old
  // on the day it is written, and one id keeps its hour while the program runs.
  return {{Guild::FIELD_UID, id},
          {Guild::FIELD_MEMBERSHIP, membership},
          {Guild::FIELD_MEMBER_NAME, row["nick"]},
          {Guild::FIELD_MEMBER_RANK, Guild::NoRanking},
          {Guild::FIELD_MEMBER_CLEARSTAGE, Wave()},
          {Guild::FIELD_MEMBER_TIME, now - std::int64_t(std::hash<std::string>()(id) % 20) * 3600}};
}

std::size_t RivalGuilds::HabitOf(std::string_view account) {
  // Their ids differ in a digit or two. The last steps make that a difference in every part of the number.
  std::uint64_t habit = 0;
  // "12" gives 49 * 31 + 50 = 1569 and "13" gives 1570: neighbours, which the steps below pull
  // apart. Overflow wraps, as the number is unsigned.
  for (char letter : account) habit = habit * 31 + std::uint64_t(letter);
  // A product carries differences only upwards, so the shift before it first folds the high bits
  // into the low ones.
  habit = (habit ^ (habit >> 30)) * 0xBF58476D1CE4E5B9;
  habit = (habit ^ (habit >> 27)) * 0x94D049BB133111EB;
  // The upper 31 bits remain, so the number is below 2^31 and stays positive even in an int.
  return std::size_t(habit >> 33);  // it fits whatever a caller counts with
}

// The founding is kept as done and not repeated, or rivals who have left would be put back into
// their first guild.
void RivalGuilds::Day() {
  if (!records.kept(founded)) {
    for (std::string_view branch : LiveBranches::All) Found(branch);
    records.keep(founded, true);
  }
  // All guilds are read before a seeker is chosen, since a rival may stand in one that comes late
  // in the list. An entry that only waits also makes him not free.
  std::vector<GuildRecords> guilds;
  for (std::string_view branch : LiveBranches::All)
    for (auto& found : GuildsOf(records, branch)) {
      const GuildRecords& guild = guilds.emplace_back(records, branch, found.id, turn.time);
      for (auto& entry : guild.Entries())
        if (auto rival = std::ranges::find(rivals, entry.UID, &Rival::id); rival != rivals.end()) rival->isFree = false;
    }
  for (const GuildRecords& guild : guilds) {
    // He is taken at once, so that no second guild gets the same rival on this day.
    Rival* seeker = SeekerFor(guild);
    if (seeker) seeker->isFree = false;
    // The key joins branch and id, because ids need only be unique within their branch.
    guildDay.owe(records, fmt::format("{} {}", guild.Branch(), guild.Uid()),
                 {{"moment", turn.moment},
                  {"branch", guild.Branch()},
                  {"guild", guild.Uid()},
                  {"seeker", seeker ? seeker->id : ""}});
  }
}

// Joining comes last, so a newcomer gives no help on the day he arrives. The guild may have
// changed since Day chose: it is looked up again, and a seeker who has an entry by now is not
// entered twice.
void RivalGuilds::DayOf(std::string_view branch, std::string_view uid, std::string_view seeker) {
  GuildRecords guild(records, branch, uid, turn.time);
  if (!guild.Exists()) return;  // its last member has left meanwhile
  Visit(guild);
  RivalHelp::Day(records, turn, guild);
  auto rival = std::ranges::find(rivals, seeker, &Rival::id);
  if (rival != rivals.end() && !guild.EntryOf(rival->id)) Join(guild, *rival);
}

// Writes each listed guild with its members into one branch. The members are those rows whose
// "tribeName" is the guild's name; a guild that nobody names is left out, as it would have no
// master.
void RivalGuilds::Found(std::string_view branch) {
  auto levels = ServerTable<Excel::GuildBaseDic>(turn, "GuildBase");
  for (const Value& guild : LiveList(records, guildsPath)) {
    std::vector<const Rival*> members;  // the farthest first: he leads
    for (const Rival& rival : rivals)
      if (rival.row["tribeName"] == guild["name"]) members.push_back(&rival);
    if (members.empty()) continue;
    // The points start with those of the first level, and each level whose needed experience is
    // reached adds its own. A level needing exactly the guild's experience counts as reached.
    int exp = int(guild["exp"].integer()), points = levels->begin()->second.GuildLvGetSkillPoint;
    for (const Excel::GuildBase& level : levels->Values())
      if (level.exp_need_stack <= float(exp)) points += level.GuildLvGetSkillPoint;
    auto flag = GuildFlag::Unpack(int(members.front()->row["tribeFlag"].integer()));
    GuildMoves::Settings settings{guild["notice"].text(), int(guild["joinStage"].integer()),
                                  int(guild["joinType"].integer()), flag};
    Map fields = settings.Fields();
    fields.merge({{Guild::FIELD_NAME, guild["name"]},
                  {Guild::FIELD_EXP, exp},
                  {Guild::FIELD_SKILLPOINT, points},
                  {Guild::FIELD_MASTER_UID, members.front()->id},
                  {Guild::FIELD_MASTER_NAME, members.front()->row["nick"]},
                  {Guild::FIELD_MASTER_PARTYICON, members.front()->row["iconNum"]},
                  {Guild::FIELD_CREATE, turn.time},
                  {Guild::FIELD_MISSION_INITTIME, GuildRecords::NextDay(turn.time)},
                  {Guild::FIELD_MEMBERCNT, members.size()},
                  {Guild::FIELD_TPINITTIME, 0}});
    GuildRecords made(records, branch, GuildId(branch, guild["name"].text()), turn.time);
    records.set(made.Path(), fields);
    for (const Rival* rival : members) records.set(made.EntryPath(rival->id), rival->Entry(Guild::EMember, turn.time));
  }
}

// Writes the rivals' entries anew, so that their stage and time move on while their membership
// stays as it was. Where a rival leads, it then admits those who wait.
void RivalGuilds::Visit(GuildRecords& guild) {
  auto entries = guild.Entries();
  for (const Rival& rival : rivals) {
    auto entry = std::ranges::find(entries, rival.id, &GuildRecords::Entry::UID);
    if (entry != entries.end()) records.set(guild.EntryPath(rival.id), rival.Entry(entry->Membership, turn.time));
  }
  // In a guild led by a player, the player decides who gets in.
  if (!GuildRecords::IsRival(guild.Master())) return;
  GuildLimits limits(*ServerTable<Excel::GuildBaseDic>(turn, "GuildBase"));
  int room = limits.MaxMember(guild.Number(Guild::FIELD_EXP), 0) - guild.MemberCount();
  for (auto& applicant : entries) {
    // Members are skipped before room is touched, so only applicants use it up. With room for one
    // and two waiting, the first sees 1 and gets in, the second sees 0 and goes on waiting.
    if (applicant.Membership == Guild::EMember || room-- <= 0) continue;
    // Read again, because the entries were taken before the loop above rewrote those of the
    // rivals.
    Map entry = *records.get(guild.EntryPath(applicant.UID));
    entry.set(Guild::FIELD_MEMBERSHIP, int(Guild::EMember));
    guild.Admit(entry);
    guild.AddStory(Guild::ActiveStoryType_NewJoin, applicant.Nickname, guild.Fields()[Guild::FIELD_MASTER_NAME].text());
  }
}

/// One a day for each guild that a player leads, until it is half full.
RivalGuilds::Rival* RivalGuilds::SeekerFor(const GuildRecords& guild) {
  if (GuildRecords::IsRival(guild.Master())) return nullptr;
  GuildLimits limits(*ServerTable<Excel::GuildBaseDic>(turn, "GuildBase"));
  auto entries = guild.Entries();
  auto members = std::ranges::count(entries, int(Guild::EMember), &GuildRecords::Entry::Membership);
  // Fewer members than entries means that somebody waits, and then nobody else asks. With a limit
  // of 30, a guild of 14 still gets a seeker (28 < 30), one of 15 does not.
  if (members < std::ssize(entries) || members * 2 >= limits.MaxMember(guild.Number(Guild::FIELD_EXP), 0))
    return nullptr;
  auto candidates = Candidates(guild);
  // The number of the day walks through the candidates: on day 7 with five of them it is index 2,
  // the third.
  return candidates.empty() ? nullptr : candidates[std::size_t(turn.moment / 86400) % candidates.size()];
}

// Only a guild whose join type equals EMember takes him at once. Otherwise he leaves a waiting
// entry, without Admit and without a story.
void RivalGuilds::Join(GuildRecords& guild, const Rival& rival) {
  if (guild.Number(Guild::FIELD_JOINTYPE) != Guild::EMember) {
    records.set(guild.EntryPath(rival.id), rival.Entry(Guild::EWaiting, turn.time));
    return;
  }
  guild.Admit(rival.Entry(Guild::EMember, turn.time));
  std::string name = rival.row["nick"].text();
  // His own name stands twice, since nobody let him in; Visit gives the master's name there.
  guild.AddStory(Guild::ActiveStoryType_NewJoin, name, name);
}

/// Some who have come about as far as the master, and may join.
std::vector<RivalGuilds::Rival*> RivalGuilds::Candidates(const GuildRecords& guild) {
  // The stage is compared with the guild's, the distance to the master with waves. For a master at
  // 900, a rival at 1000 (100 away) comes before one at 1500 (600 away). Equal distances keep the
  // order of the ranking, as the sort is stable. A master without an entry counts as wave 0, which
  // puts the least advanced first.
  constexpr std::size_t most = 5;
  std::vector<Rival*> all;
  for (Rival& rival : rivals)
    if (rival.isFree && Road::main.StageOf(rival.Wave()) >= guild.Number(Guild::FIELD_JOINSTAGE) &&
        !guild.RemovedAt(rival.id))
      all.push_back(&rival);
  auto master = guild.EntryOf(guild.Master());
  int wave = master ? master->ClearStage : 0;
  std::ranges::stable_sort(all, {}, [&](const Rival* rival) { return std::abs(rival->Wave() - wave); });
  if (all.size() > most) all.resize(most);
  return all;
}
