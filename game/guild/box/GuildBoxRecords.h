#pragma once
// The box that the members of a guild fill together, in the store, from within a transaction. Whoever brings the last
// point moves the guild on to the next box in the same moment: nobody finds one that is full.
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/Documents.h"
#include "game/tables/RewardItem.h"

class GuildRecords;
namespace Excel {
class GuildBoxDataDic;
class SheetList;
}  // namespace Excel

/// The sheet of the boxes, as values that travel with a transaction.
struct GuildBoxes {
  struct Box {
    int group = 0, points = 0;
    RewardItem reward;
    std::string name;  ///< the key of the reward's text
  };
  explicit GuildBoxes(const Excel::SheetList& sheets);
  explicit GuildBoxes(const Excel::GuildBoxDataDic& table);  ///< without names, for who fills none
  const Box* Find(int idx) const;

  std::map<int, Box> all;
  int first = 0;  ///< with which every guild begins
};

class GuildBoxRecords {
 public:
  // As it is stored. Only the points are a number, but any of them is read as one.
  static constexpr const char *Idx = "idx", *Group = "gid", *RewardValue = "rewardValue", *Require = "require",
                              *Points = "supportPoint", *Next = "nextSupplyBoxIdx", *Claim = "uid";
  // The log: a key of a text, who or what stands in it, and when.
  static constexpr const char *LogText = "localKey", *LogParam = "sender", *LogTime = "time";
  static constexpr const char *FreeText = "Trive_Assist_001", *PaidText = "Trive_Assist_002",
                              *FullText = "Trive_History_006";
  static std::string PathIn(std::string_view guild) { return std::string(guild) + "/SupplyBox/BOX"; }
  static std::string LogIn(std::string_view guild) { return PathIn(guild) + "/GUILD_BOX_LOG"; }

  /// `letter`: four letters that nobody else has, for the names of documents.
  GuildBoxRecords(engine::cloud::Transaction& documents, GuildRecords& guild, const GuildBoxes& boxes,
                  std::string letter);

  bool Exists() const { return isStored; }
  /// The first look of a guild makes its first box. One that is full, or that the sheet no longer has, moves on.
  void Look();
  /// A point of a member. False when the sheet has no box to put it in.
  bool Support(std::string_view name, bool isPaid);
  /// Points of members without a game. The last one is left to the players.
  void Help(int members);
  int Choose(int next);  ///< the box behind this one; an outcome of FirebaseManager::DBResult

 private:
  int Number(const char* field) const;
  void MoveOn();
  void Pay(const GuildBoxes::Box& box);
  void Note(const char* text, std::string_view param, std::int64_t time);
  void TrimLog();

  engine::cloud::Transaction& documents;
  GuildRecords& guild;
  const GuildBoxes& boxes;
  std::string path, letter, giver;
  engine::Map box;
  bool isStored = false;
  int filled = 0;  // here
};
