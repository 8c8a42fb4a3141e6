#pragma once
// A guild in the store, from within a transaction. The players' games and the server change it through this, so each of
// them sees what the others have done: who is a member, who leads, and whether there still is a guild.
//
//   documents.transact(path, [=](engine::cloud::Transaction& documents) -> engine::Value {
//     GuildRecords guild(documents, branch, guildUid, now);
//     if (!guild.IsMember(uid)) return FirebaseManager::DBResult_ErrorGuildNotMember;
//     documents.merge(guild.Path() + "/PASSIVE/EnableSkill", ...);
//     guild.AddStory(GuildControl::ActiveStoryType_PassiveUp, id, name);
//     return 0;
//   });
//
// It runs on the store's thread: nothing here may ask the game.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/Documents.h"
#include "game/guild/GuildControl.h"

class GuildRecords {
 public:
  /// `now`: seconds since 1970.
  GuildRecords(engine::cloud::Transaction& documents, std::string_view branch, std::string_view uid, std::int64_t now);

  const std::string& Path() const { return path; }  ///< of its document
  const std::string& Branch() const { return branch; }
  const std::string& Uid() const { return uid; }
  std::int64_t Now() const { return now; }
  bool Exists() const { return guild.has_value(); }
  const engine::Map& Fields() const { return *guild; }
  int Number(std::string_view field) const;  ///< 0 when it cannot be read
  bool Has(std::initializer_list<std::string_view> fields) const;
  void Update(const engine::Map& fields);
  std::string Master() const;

  // --- who belongs to it --- applicants wait with the membership 1
  using Entry = GuildControl::GuildInfo::MemberInfo;
  std::vector<Entry> Entries() const;  ///< members and applicants, by their ids
  std::optional<Entry> EntryOf(std::string_view uid) const;
  bool IsMember(std::string_view uid) const;
  int MemberCount() const;
  std::string EntryPath(std::string_view uid) const;
  /// Takes somebody in, or makes a member of an applicant.
  void Admit(const engine::Map& entry);
  /// A member goes, by whoever's will. When he led, the next of the rest leads on; the last one ends the guild, and
  /// false is the answer. An applicant just goes.
  bool Dismiss(std::string_view uid);
  std::optional<std::int64_t> RemovedAt(std::string_view uid) const;  ///< when a master last removed him

  // --- its news --- `type`: a GuildControl::ActiveStoryType
  void AddStory(int type, std::string_view data, std::string_view nick);

  /// A master who has not been here for so long is replaced, in seconds.
  static constexpr std::int64_t LongestAbsence = 7 * 86400;
  /// Behind the ids of all players stand those of the rivals whom nobody plays.
  static bool IsRival(std::string_view uid) { return uid.starts_with('~'); }
  /// The next midnight of the game's calendar.
  static std::int64_t NextDay(std::int64_t now);

 private:
  void End(std::string_view last);

  engine::cloud::Transaction& documents;
  std::string branch, path, uid;
  std::int64_t now;
  std::optional<engine::Map> guild;
};
