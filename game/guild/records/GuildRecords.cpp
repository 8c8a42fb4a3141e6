/*
 * Reads and changes one guild within a transaction. The constructor fetches the guild's document
 * once, and Update() writes to the store and to that copy alike, so later questions see earlier
 * changes; entries, notes and news are read from the store when they are needed. The count of
 * members is derived from the entries whenever somebody is admitted or dismissed. Whatever reads a
 * field or calls Update() needs a guild that exists, so ask Exists() or IsMember() first.
 */
#include "game/guild/records/GuildRecords.h"

#include <algorithm>
#include <tuple>

#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/ranking/GuildRankRecord.h"

using engine::Map;

// `path` is declared before `uid` and so is initialised first; it is built from the parameters,
// not from the members.
GuildRecords::GuildRecords(engine::cloud::Transaction& documents, std::string_view branch, std::string_view uid,
                           std::int64_t now)
    : documents(documents), branch(branch), path(fmt::format("{}_GUILD/{}", branch, uid)), uid(uid), now(now) {
  // Without an id there is nothing to fetch, and Exists() answers false.
  if (!uid.empty()) guild = documents.get(path);
}

int GuildRecords::Number(std::string_view field) const { return GameManager::GetParse_Int((*guild)[field]); }

bool GuildRecords::Has(std::initializer_list<std::string_view> fields) const {
  return std::ranges::all_of(fields, [&](std::string_view field) { return guild->contains(field); });
}

// The copy is changed too, or Number() and Master() would answer with old values for the rest of
// the transaction.
void GuildRecords::Update(const Map& fields) {
  documents.update(path, fields);
  for (auto& [field, value] : fields) guild->set(field, value);
}

std::string GuildRecords::Master() const { return (*guild)[GuildControl::FIELD_MASTER_UID].text(); }

// --- who belongs to it -----------------------------------------------------------------------------------------------

std::string GuildRecords::EntryPath(std::string_view user) const { return fmt::format("{}/MEMBER/{}", path, user); }

std::vector<GuildRecords::Entry> GuildRecords::Entries() const {
  std::vector<Entry> all;
  for (auto& [id, fields] : documents.find(path + "/MEMBER")) {
    all.push_back(GuildControl::ParseMemberInfo(fields));
    // The document's id decides who it is, whatever the entry's own uid field says.
    all.back().UID = id;
  }
  return all;
}

std::optional<GuildRecords::Entry> GuildRecords::EntryOf(std::string_view user) const {
  auto fields = user.empty() ? std::nullopt : documents.get(EntryPath(user));
  if (!fields) return {};
  Entry entry = GuildControl::ParseMemberInfo(*fields);
  entry.UID = user;
  return entry;
}

// An applicant has an entry too, so its existence alone proves nothing.
bool GuildRecords::IsMember(std::string_view user) const {
  if (!Exists()) return false;
  auto entry = EntryOf(user);
  return entry && entry->Membership == GuildControl::EMember;
}

int GuildRecords::MemberCount() const {
  return int(std::ranges::count(Entries(), int(GuildControl::EMember), &Entry::Membership));
}

// Replaces the whole entry, so nothing of an application lingers. The count comes after the write
// and relies on the transaction finding what it has just stored.
void GuildRecords::Admit(const Map& entry) {
  documents.set(EntryPath(entry[GuildControl::FIELD_UID].text()), entry);
  Update({{GuildControl::FIELD_MEMBERCNT, MemberCount()}});
}

// Looks for the successor while the leaver's entry is still there, skipping him by id. With ann,
// bob and cat, ann's leave counts 2.
bool GuildRecords::Dismiss(std::string_view user) {
  auto leaving = EntryOf(user);
  if (!leaving || leaving->Membership != GuildControl::EMember) {
    documents.remove(EntryPath(user));
    return true;
  }
  // In the order of the ids, so that the smaller one leads among equals. His rank each member writes himself: where the
  // server of a group knows who belongs to it longest, that one leads (heir() in rights.sql).
  auto place = [](const Entry& one) { return std::tuple(IsRival(one.UID), one.Since, one.Ranking); };
  const Entry* next = nullptr;
  // Must outlive the loop, as `next` points into it.
  auto all = Entries();
  int count = 0;
  for (const Entry& one : all) {
    if (one.Membership != GuildControl::EMember || one.UID == user) continue;
    count++;
    // Strictly smaller, so the first of equals stays.
    if (!next || place(one) < place(*next)) next = &one;
  }
  if (!next) return End(user), false;
  documents.remove(EntryPath(user));
  Map changes{{GuildControl::FIELD_MEMBERCNT, count}};
  if (Master() == user) {
    changes.set(GuildControl::FIELD_MASTER_UID, next->UID);
    changes.set(GuildControl::FIELD_MASTER_NAME, next->Nickname);
  }
  Update(changes);
  return true;
}

/// Applications and the notes of removals stay: their owners read them when they look the next time.
void GuildRecords::End(std::string_view last) {
  documents.remove(fmt::format("{}/{}", GuildRankRecord::Collection(branch), uid));
  // The log is listed by itself because it hangs below a document of SupplyBox, and finding the
  // documents of SupplyBox does not reach it.
  for (const char* below : {"MISSION", "ACTIVESTORY", "SupplyBox/BOX/GUILD_BOX_LOG", "SupplyBox", "PASSIVE"}) {
    std::string collection = fmt::format("{}/{}", path, below);
    for (auto& document : documents.find(collection)) documents.remove(collection + "/" + document.id);
  }
  documents.remove(EntryPath(last));
  documents.remove(path);
  // From here on Exists() is false within this same transaction.
  guild.reset();
}

std::optional<std::int64_t> GuildRecords::RemovedAt(std::string_view user) const {
  auto note = documents.get(fmt::format("{}/KICK/{}", path, user));
  return note && note->contains("t") ? std::optional(GameManager::GetParse_Long((*note)["t"])) : std::nullopt;
}

// --- its news --------------------------------------------------------------------------------------------------------

/// Each second of a day has room for one.
void GuildRecords::AddStory(int type, std::string_view data, std::string_view nick) {
  DateTime today = TimeControl::BaseTime.AddSeconds(now);
  std::string day = fmt::format("{}/ACTIVESTORY/{}{:02}{:02}", path, today.Year(), today.Month(), today.Day());
  Map stories = documents.get(day).value_or(Map());
  // If the second is taken, the next free one serves: three stories at 1767538800 get the keys
  // ending in 800, 801 and 802.
  std::int64_t second = now;
  while (stories.contains(std::to_string(second))) second++;
  documents.merge(day, {{std::to_string(second), fmt::format("{}_{}_{}", type, data, nick)}});
}

// Cuts back to midnight before adding the day, so midnight itself leads to the next one.
std::int64_t GuildRecords::NextDay(std::int64_t now) {
  return TimeControl::BaseTime.AddSeconds(now).Date().AddDays(1) - TimeControl::BaseTime;
}
