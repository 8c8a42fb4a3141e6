/*
 * Carries out what a player does with guilds, inside one transaction that covers his own document,
 * the guild, its member entries and the ranking. The constructor reads his link and leave time,
 * and a move then checks its conditions, writes, and returns an outcome, where 0 is success. Show
 * gathers the guild and its members into what the player will see; Answer adds the outcome, the
 * link and the leave time, so it belongs after the move. Look also mends what has gone stale, such
 * as a link to a guild that is gone.
 */
#include "game/guild/records/GuildMoves.h"

#include <algorithm>

#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/core/GameManager.h"
#include "game/guild/GuildTables.h"
#include "game/guild/ranking/GuildRankRecord.h"

using engine::Map;
using Guild = GuildControl;
using Result = FirebaseManager;

GuildLimits::GuildLimits(const Excel::GuildBaseDic& table) {
  for (const Excel::GuildBase& row : table.Values()) levels.emplace_back(row.exp_need_stack, row.GuildMaxMember);
}

// Takes the first level whose threshold lies above the experience, so the table must rise. With
// thresholds 100 and 300 for 10 and 15 seats, 99 gives 10, 100 already gives 15, and from 300 on
// the caller's pastLast decides.
int GuildLimits::MaxMember(int guildExp, int pastLast) const {
  auto level = std::ranges::find_if(levels, [&](auto& one) { return one.first > float(guildExp); });
  return level == levels.end() ? pastLast : level->second;
}

// A leave time of 0 or less means there is nothing to wait for. With a wait of 3600, who left at
// 1000 is free again at 4600 exactly.
bool GuildActor::IsCooltimeOver(std::int64_t leaveTime) const {
  return leaveTime <= 0 || exitCooltime <= double(now - leaveTime);
}

Map GuildMoves::Settings::Fields() const {
  return {{Guild::FIELD_NOTICE, notice},      {Guild::FIELD_JOINSTAGE, joinStage},
          {Guild::FIELD_JOINTYPE, joinType},  {Guild::FIELD_FLAGBG, flag.background},
          {Guild::FIELD_FLAGICON, flag.icon}, {Guild::FIELD_FLAGCOLOR, flag.color}};
}

// --- the player's link -----------------------------------------------------------------------------------------------

GuildMoves::GuildMoves(engine::cloud::Transaction& documents, const GuildActor& me)
    : documents(documents), me(me), user(fmt::format("{}_USER/{}", me.branch, me.uid)) {
  auto stored = documents.get(user);
  const engine::Value& part = stored ? (*stored)[Guild::Key] : engine::Value();
  link = part[Guild::FIELD_UID].text();
  leaveTime = GameManager::GetParse_Long(part[Guild::FIELD_LEAVETIME]);
  // A clock that ran ahead when he left would keep all guilds shut until that date.
  if (leaveTime > me.now) SetLink(link, me.now);
}

// Members and document change together, since Answer reports from the members and later steps of
// the move read them.
void GuildMoves::SetLink(std::string_view guildUid, std::int64_t left) {
  link = guildUid, leaveTime = left;
  documents.merge(user, {{Guild::Key, Map{{Guild::FIELD_UID, link}, {Guild::FIELD_LEAVETIME, left}}}});
}

/// The player hears of it when he next looks at guilds, which may be days later: it is stored with the link. Whom
/// nobody had let in yet has lost nothing.
int GuildMoves::LoseLink(int why, bool wasIn, std::int64_t left) {
  SetLink("", left);
  // Without a loss to tell, the outcome alone goes back and nothing more is stored.
  if (!wasIn) return why;
  documents.merge(user, {{Guild::Key, Map{{Guild::FIELD_LOSS, why}}}});
  seen = {{Guild::FIELD_LOSS, why}};
  return why;
}

Map GuildMoves::Answer(int outcome) const {
  Map answer = seen;
  answer.set("outcome", outcome);
  answer.set(Guild::FIELD_UID, link);
  answer.set(Guild::FIELD_LEAVETIME, leaveTime);
  return answer;
}

void GuildMoves::Show(const GuildRecords& guild) {
  engine::List members;
  // Reads the entries as they stand now, which is why the moves call Show after their writes.
  for (auto& [id, fields] : documents.find(guild.Path() + "/MEMBER"))
    // Who has no name is nobody, but for the player himself.
    if (id == me.uid || !fields[Guild::FIELD_MEMBER_NAME].text().empty()) members.push_back(fields);
  seen = {{"guild", guild.Fields()}, {"members", std::move(members)}};
}

Map GuildMoves::MyEntry(int membership) const {
  return {{Guild::FIELD_UID, me.uid},
          {Guild::FIELD_MEMBERSHIP, membership},
          {Guild::FIELD_MEMBER_NAME, me.name},
          {Guild::FIELD_MEMBER_RANK, me.rank},
          {Guild::FIELD_MEMBER_TIME, me.signedIn},
          {Guild::FIELD_MEMBER_CLEARSTAGE, me.clearWave}};
}

// --- in and out ------------------------------------------------------------------------------------------------------

int GuildMoves::Found(std::string_view guildUid, const std::string& name, const Settings& settings) {
  if (!link.empty()) return Result::DBResult_ErrorGuildJoinUser;
  if (guildUid.empty()) return Result::DBResult_ErrorGuildNotJoin;
  if (!me.IsCooltimeOver(leaveTime)) return Result::DBResult_ErrorGuildLeaveCooltime;
  // Name and id must be free in each branch that shares names with this one, not just in the
  // player's own. One hit is enough, hence the limit.
  for (std::string_view branch : LiveBranches::WithNamesOf(me.branch)) {
    std::string guilds = fmt::format("{}_GUILD", branch);
    engine::cloud::Query byName{.where = {{Guild::FIELD_NAME, engine::cloud::Compare::equal, name}}, .limit = 1};
    if (!documents.find(guilds, byName).empty()) return Result::DBResult_ErrorNameOverlap;
    if (documents.get(fmt::format("{}/{}", guilds, guildUid))) return Result::DBResult_ErrorUnknown;
  }
  Map fields = settings.Fields();
  // With the time of the last count at 0, the first gated CountPoints finds the rest long over and
  // writes the ranking.
  fields.merge({{Guild::FIELD_NAME, name},
                {Guild::FIELD_EXP, 0},
                {Guild::FIELD_SKILLPOINT, me.firstSkillPoints},
                {Guild::FIELD_MASTER_UID, me.uid},
                {Guild::FIELD_MASTER_NAME, me.name},
                {Guild::FIELD_MASTER_PARTYICON, me.icon},
                {Guild::FIELD_CREATE, me.now},
                {Guild::FIELD_MISSION_INITTIME, GuildRecords::NextDay(me.now)},
                {Guild::FIELD_MEMBERCNT, 1},
                {Guild::FIELD_TPINITTIME, 0}});
  // Guild and founder's entry come before the ranking line, which copies the fields of the one and
  // sums the stage of the other.
  documents.merge(At(guildUid).Path(), fields);
  documents.set(At(guildUid).EntryPath(me.uid), MyEntry(Guild::EMember));
  SetLink(guildUid, 0);
  GuildRankRecord::Write(documents, Mine());
  Show(Mine());
  return Result::DBResult_Success;
}

int GuildMoves::Join(std::string_view guildUid) {
  if (!link.empty()) return Result::DBResult_ErrorGuildNotJoin;
  GuildRecords guild = At(guildUid);
  if (!guild.Exists()) return Result::DBResult_ErrorGuildNotExists;
  if (!guild.Has({Guild::FIELD_EXP, Guild::FIELD_MEMBERCNT, Guild::FIELD_JOINSTAGE, Guild::FIELD_MASTER_UID,
                  Guild::FIELD_JOINTYPE}))
    return Result::DBResult_ErrorNotField;
  if (!me.IsCooltimeOver(leaveTime)) return Result::DBResult_ErrorGuildLeaveCooltime;
  if (me.clearStage < guild.Number(Guild::FIELD_JOINSTAGE)) return Result::DBResult_ErrorGuildJoinNotConditionStage;
  constexpr int pastLast = 20;
  // Checked for applicants too: a full guild takes no applications.
  if (guild.MemberCount() >= me.limits.MaxMember(guild.Number(Guild::FIELD_EXP), pastLast))
    return Result::DBResult_ErrorGuildOverMember;

  // The join type uses the numbers of membership. EMember lets the player in at once, and another
  // value leaves him waiting for the master.
  if (guild.Number(Guild::FIELD_JOINTYPE) == Guild::EMember) {
    guild.Admit(MyEntry(Guild::EMember));
    guild.AddStory(Guild::ActiveStoryType_NewJoin, me.name, me.name);
  } else {
    // An applicant gets an entry of his own but no story.
    documents.set(guild.EntryPath(me.uid), MyEntry(Guild::EWaiting));
  }
  // The link is set for an applicant as well, so he can't apply to a second guild before he
  // withdraws or is refused. The 0 clears his old leave time.
  SetLink(guildUid, 0);
  Show(guild);
  return Result::DBResult_Success;
}

int GuildMoves::Leave() {
  if (link.empty()) return Result::DBResult_ErrorGuildNotJoin;
  GuildRecords guild = Mine();
  auto mine = guild.EntryOf(me.uid);
  // An applicant may apply elsewhere at once.
  std::int64_t left = mine && mine->Membership == Guild::EMember ? me.now : 0;
  // The guild is gone but the link was still there: his leftover entry goes too, and the loss is
  // stored for him to hear of.
  if (!guild.Exists()) {
    documents.remove(guild.EntryPath(me.uid));
    return LoseLink(Result::DBResult_ErrorGuildNotExists, true, left);
  }
  if (!mine) return Result::DBResult_ErrorGuildNotMember;
  // The story needs both: Dismiss answered true, and he was a member. For an applicant the leave
  // time is 0, which silences it.
  if (guild.Dismiss(me.uid) && left) guild.AddStory(Guild::ActiveStoryType_Leave, me.name, me.name);
  SetLink("", left);
  return Result::DBResult_Success;
}

int GuildMoves::Withdraw() {
  GuildRecords guild = Mine();
  auto mine = guild.Exists() ? guild.EntryOf(me.uid) : std::nullopt;
  // He may have been let in or refused since his screen was drawn. Then nothing is withdrawn, and
  // Look tells him where he stands.
  if (!mine || mine->Membership == Guild::EMember) return Look(false);
  guild.Dismiss(me.uid);
  SetLink("", 0);
  return Result::DBResult_Success;
}

// --- a master's ------------------------------------------------------------------------------------------------------

int GuildMoves::CheckMaster(const GuildRecords& guild) const {
  // Success is 0, so callers can return whatever else comes out of here as the refusal.
  if (link.empty()) return Result::DBResult_ErrorGuildNotJoin;
  if (!guild.Exists()) return Result::DBResult_ErrorGuildNotExists;
  return guild.Master() == me.uid ? Result::DBResult_Success : Result::DBResult_ErrorGuildNotMaster;
}

int GuildMoves::Approve(std::string_view applicant) {
  GuildRecords guild = Mine();
  if (int refusal = CheckMaster(guild)) return refusal;
  auto entry = documents.get(guild.EntryPath(applicant));
  if (!entry) return Result::DBResult_ErrorGuildNotMember;
  if (!guild.Has({Guild::FIELD_EXP, Guild::FIELD_MEMBERCNT})) return Result::DBResult_ErrorNotField;
  int outcome = Result::DBResult_Success;
  // Asked before the seats are counted. Otherwise a repeated approval in a guild that has just
  // filled up would dismiss the new member.
  if (guild.IsMember(applicant)) {
    // Two taps, or two devices: he is in.
  } else if (guild.MemberCount() < me.limits.MaxMember(guild.Number(Guild::FIELD_EXP), 0)) {
    // The entry written when he applied becomes the member's, with the name, rank and stage that
    // it holds.
    entry->set(Guild::FIELD_MEMBERSHIP, int(Guild::EMember));
    guild.Admit(*entry);
    guild.AddStory(Guild::ActiveStoryType_NewJoin, (*entry)[Guild::FIELD_MEMBER_NAME].text(), me.name);
  } else {
    // No seat is left: the application is dropped although the outcome is an error, and Show lets
    // the master see the list without it.
    guild.Dismiss(applicant);
    outcome = Result::DBResult_ErrorGuildOverMember;
  }
  Show(guild);
  return outcome;
}

int GuildMoves::Refuse(std::string_view applicant) {
  GuildRecords guild = Mine();
  if (int refusal = CheckMaster(guild)) return refusal;
  auto entry = guild.EntryOf(applicant);
  // Who has become a member meanwhile is removed as one, or not at all.
  if (!entry || entry->Membership == Guild::EMember) return Result::DBResult_ErrorGuildNotMember;
  guild.Dismiss(applicant);
  Show(guild);
  return Result::DBResult_Success;
}

int GuildMoves::Remove(std::string_view member) {
  GuildRecords guild = Mine();
  if (int refusal = CheckMaster(guild)) return refusal;
  // A master can't remove himself this way.
  if (member == me.uid || !guild.EntryOf(member)) return Result::DBResult_ErrorGuildNotMember;
  guild.Dismiss(member);
  // The moment is kept beside the guild, so that the removed player's wait can count from here.
  documents.merge(fmt::format("{}/KICK/{}", guild.Path(), member), {{"t", me.now}});
  Show(guild);
  return Result::DBResult_Success;
}

int GuildMoves::Change(const Settings& settings) {
  GuildRecords guild = Mine();
  if (int refusal = CheckMaster(guild)) return refusal;
  // Overwrites all six settings, the flag included, so the caller must fill in those that stay as
  // they are.
  guild.Update(settings.Fields());
  Show(guild);
  return Result::DBResult_Success;
}

int GuildMoves::ChangeFlag(GuildFlag flag) {
  GuildRecords guild = Mine();
  if (int refusal = CheckMaster(guild)) return refusal;
  // Touches the three flag fields alone. Without a Show, the answer carries no guild or members.
  guild.Update({{Guild::FIELD_FLAGICON, flag.icon},
                {Guild::FIELD_FLAGCOLOR, flag.color},
                {Guild::FIELD_FLAGBG, flag.background}});
  return Result::DBResult_Success;
}

// --- news ------------------------------------------------------------------------------------------------------------

int GuildMoves::Tell(int type, std::string_view data) {
  if (link.empty()) return Result::DBResult_ErrorGuildNotJoin;
  if (data.empty()) return Result::DBResult_ErrorUnknown;
  GuildRecords guild = Mine();
  if (!guild.Exists()) return Result::DBResult_ErrorGuildNotExists;
  // An applicant has a link but may not tell stories.
  if (!guild.IsMember(me.uid)) return Result::DBResult_ErrorGuildNotMember;
  guild.AddStory(type, data, me.name);
  return Result::DBResult_Success;
}

engine::List GuildMoves::Stories() {
  GuildRecords guild = Mine();
  std::string days = guild.Path() + "/ACTIVESTORY";
  auto found = documents.find(days);  // by their ids, which are dates
  engine::List all;
  for (auto& day : found) {
    std::vector<std::pair<std::int64_t, engine::Value>> stories;
    // The keys are seconds written as text. They are sorted as numbers, because as text 1000 would
    // stand before 999.
    for (auto& [second, text] : day.fields) stories.emplace_back(GameManager::GetParse_Long(second), text);
    std::ranges::stable_sort(stories, {}, [](auto& one) { return one.first; });
    for (auto& [second, text] : stories) all.push_back(engine::List{second, text});
  }
  // The busier a guild, the fewer days it keeps.
  constexpr std::size_t fewest = 80, step = 40, mostDays = 5;
  // Up to 80 stories all five days stay. Each begun 40 beyond that costs a day: 81 leave four
  // days, 200 leave two, and from 201 on one day remains. The comparison comes first because the
  // sizes are unsigned and 80 must not be taken from less.
  std::size_t busy = all.size() > fewest ? (all.size() - fewest + step - 1) / step : 0;
  // At most four days are taken off, so the newest is always kept. With seven days found and four
  // to keep, the loop below removes the first three.
  std::size_t kept = mostDays - std::min(busy, mostDays - 1);
  // An applicant reads, and clears nothing away.
  if (guild.IsMember(me.uid))
    for (std::size_t i = 0; i + kept < found.size(); i++) documents.remove(days + "/" + found[i].id);
  // The days just removed are still in this answer.
  return all;
}

// --- looking ---------------------------------------------------------------------------------------------------------

int GuildMoves::Look(bool checkMaster) {
  if (link.empty()) return Result::DBResult_ErrorGuildNotJoin;
  GuildRecords guild = Mine();
  // A guild that is gone costs no waiting time, hence the 0.
  if (!guild.Exists()) {
    documents.remove(guild.EntryPath(me.uid));
    return LoseLink(Result::DBResult_ErrorGuildNotExists, true, 0);
  }
  if (!guild.EntryOf(me.uid)) {
    // From his removal on he has to wait, not from the moment in which he hears of it.
    auto removed = guild.RemovedAt(me.uid);
    // One sign of membership is enough for the loss to be told: a noted removal, the player's own
    // state, or the stage ranking. Without a noted removal there is no wait.
    return LoseLink(Result::DBResult_ErrorGuildNotMember, removed || me.isMember || RankingNames(guild),
                    removed.value_or(0));
  }
  // With the count missing or below 1, the guild is shown as it is and the repairs below are
  // skipped.
  if (!guild.Has({Guild::FIELD_MEMBERCNT})) return Show(guild), Result::DBResult_ErrorNotField;
  if (guild.Number(Guild::FIELD_MEMBERCNT) < 1) return Show(guild), Result::DBResult_ErrorGuildNotExists;
  // The stored number is brought in line with the entries, by a member only; an applicant's look
  // leaves it alone.
  if (int count = guild.MemberCount(); count != guild.Number(Guild::FIELD_MEMBERCNT) && guild.IsMember(me.uid))
    guild.Update({{Guild::FIELD_MEMBERCNT, count}});
  // Comes before TellOfMe, which asks who the master is now.
  if (checkMaster) ReplaceAbsentMaster(guild);
  TellOfMe(guild);
  // Last, so that the player sees the guild with the changes made above.
  Show(guild);
  return Result::DBResult_Success;
}

/// An absent master goes without a note of it, and so does an applicant who is refused. But only of a member the stage
/// ranking says to which guild he belongs, until he plays on.
bool GuildMoves::RankingNames(const GuildRecords& guild) const {
  auto row = documents.get(fmt::format("{}_RANKING/{}", me.branch, me.uid));
  std::string name = guild.Fields()[Guild::FIELD_NAME].text();
  return row && !name.empty() && (*row)["tribeName"] == name;
}

void GuildMoves::ReplaceAbsentMaster(GuildRecords& guild) {
  // The master himself and applicants replace nobody.
  if (guild.Master() == me.uid || !guild.IsMember(me.uid)) return;
  auto master = guild.EntryOf(guild.Master());
  // A connect time of 0 is unknown, not an absence. Exactly the longest absence is still
  // tolerated.
  if (master && master->ConnectTime > 0 && me.now - master->ConnectTime > GuildRecords::LongestAbsence)
    guild.Dismiss(master->UID);
}

void GuildMoves::TellOfMe(GuildRecords& guild) {
  constexpr std::int64_t sameVisit = 60;  // seconds
  // Look has made sure that the entry exists, and ReplaceAbsentMaster dismisses only somebody
  // else. Another caller would have to check first.
  auto entry = *guild.EntryOf(me.uid);
  Map changes;
  if (entry.Nickname != me.name) changes.set(Guild::FIELD_MEMBER_NAME, me.name);
  // A player without a ranking at the moment keeps the rank stored earlier.
  if (me.rank != Guild::NoRanking && entry.Ranking != me.rank) changes.set(Guild::FIELD_MEMBER_RANK, me.rank);
  if (entry.ClearStage != me.clearWave) changes.set(Guild::FIELD_MEMBER_CLEARSTAGE, me.clearWave);
  // The distance counts in both directions, so a stored time far ahead of the clock is corrected
  // too.
  if (std::abs(me.now - entry.ConnectTime) > sameVisit) changes.set(Guild::FIELD_MEMBER_TIME, me.now);
  if (!changes.empty()) documents.update(guild.EntryPath(me.uid), changes);

  // The guild's document holds copies of its master's name and icon. Only he keeps them fresh.
  if (guild.Master() != me.uid) return;
  changes.clear();
  if (guild.Fields()[Guild::FIELD_MASTER_NAME].text() != me.name) changes.set(Guild::FIELD_MASTER_NAME, me.name);
  if (guild.Number(Guild::FIELD_MASTER_PARTYICON) != me.icon) changes.set(Guild::FIELD_MASTER_PARTYICON, me.icon);
  if (!changes.empty()) guild.Update(changes);
}

// Brings the player's stage up to date, and rewrites the guild's ranking line if the rest is over
// or the call is not gated. It succeeds either way and shows the guild.
int GuildMoves::CountPoints(bool isGated) {
  constexpr std::int64_t rest = 600;  // seconds
  if (link.empty()) return Result::DBResult_ErrorGuildNotJoin;
  GuildRecords guild = Mine();
  if (!guild.Exists()) return Result::DBResult_ErrorGuildNotExists;
  auto mine = guild.EntryOf(me.uid);
  // His entry is gone. He is told of a loss only if his own state had him as a member, and he need
  // not wait.
  if (!mine) return LoseLink(Result::DBResult_ErrorGuildNotMember, me.isMember, 0);
  if (mine->Membership != Guild::EMember) return Result::DBResult_ErrorGuildNotMember;
  // Written before the ranking line, whose sum is meant to include the new stage.
  if (mine->ClearStage != me.clearWave)
    documents.update(guild.EntryPath(me.uid),
                     {{Guild::FIELD_MEMBER_CLEARSTAGE, me.clearWave}, {Guild::FIELD_MEMBER_TIME, me.now}});
  // The time lies with the guild, so one member's count begins the rest for all. Last at 5000, a
  // gated call at 5300 leaves the ranking alone and one at 5600 writes it. A time in the future
  // counts as over.
  std::int64_t since = me.now - GameManager::GetParse_Long(guild.Fields()[Guild::FIELD_TPINITTIME]);
  if (!isGated || since < 0 || since >= rest) {
    guild.Update({{Guild::FIELD_TPINITTIME, me.now}});
    GuildRankRecord::Write(documents, guild);
  }
  Show(guild);
  return Result::DBResult_Success;
}
