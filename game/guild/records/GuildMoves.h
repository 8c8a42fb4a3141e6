#pragma once
// What a player does about his guild, from within a transaction: each move looks and writes as one, and answers an
// outcome of FirebaseManager::DBResult. His own link to the guild changes with the guild's documents, so a game that is
// killed leaves neither a guild without members nor a member who knows nothing of it.
//
// GuildControl starts them; beside them stand those that only a guild's server makes (RivalGuilds.h).
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/cloud/Documents.h"
#include "game/guild/GuildControl.h"
#include "game/guild/records/GuildRecords.h"

namespace Excel {
class GuildBaseDic;
}

/// How many members a guild may have, as values that travel with a transaction.
struct GuildLimits {
  GuildLimits() = default;
  explicit GuildLimits(const Excel::GuildBaseDic& levels);
  /// `pastLast`: for more experience than the last level takes, which no guild can have.
  int MaxMember(int guildExp, int pastLast) const;

 private:
  std::vector<std::pair<float, int>> levels;  // the experience at which each ends, and its members
};

/// Who acts, and what a move needs to know of the game: values only.
struct GuildActor {
  std::string branch, uid, name;
  int icon = 0;
  bool isMember = false;               ///< no applicant, as of his last look
  int rank = GuildControl::NoRanking;  ///< in the stage ranking
  int clearWave = 0, clearStage = 0;   ///< how far he has come
  engine::Value signedIn;              ///< when; null without a session
  std::int64_t now = 0;
  double exitCooltime = 0;  ///< seconds after a leave in which no guild takes him
  int firstSkillPoints = 0;
  GuildLimits limits;

  bool IsCooltimeOver(std::int64_t leaveTime) const;
};

class GuildMoves {
 public:
  GuildMoves(engine::cloud::Transaction& documents, const GuildActor& me);

  struct Settings {
    std::string notice;
    int joinStage = 100, joinType = 0;
    GuildFlag flag;
    engine::Map Fields() const;
  };

  int Found(std::string_view guildUid, const std::string& name, const Settings& settings);
  int Join(std::string_view guildUid);
  int Leave();
  int Withdraw();  ///< an application; who has been let in meanwhile stays in

  // A master's.
  int Approve(std::string_view user);
  int Refuse(std::string_view user);
  int Remove(std::string_view user);
  int Change(const Settings& settings);
  int ChangeFlag(GuildFlag flag);

  // For moves that other rooms add: whether he leads his guild now, and the documents.
  int CheckMaster() const { return CheckMaster(Mine()); }  ///< 0, or why not
  engine::cloud::Transaction& Documents() const { return documents; }

  int Tell(int type, std::string_view data);  ///< to the members, in the guild's news

  /// How things stand. It mends what others have left behind: the count of members, a link to a guild that has ended or
  /// has removed the player; and it tells the guild that he was here. `checkMaster`: a master who stays away is
  /// replaced.
  int Look(bool checkMaster);
  /// Tells the guild how far the player has come, and counts its points for the ranking of guilds. `isGated`: only when
  /// nobody has counted them for ten minutes.
  int CountPoints(bool isGated);
  /// The news, oldest first, as lists of [second, text]. Old days go.
  engine::List Stories();

  /// For the player's game: his link, and the guild if a move has looked at it; or why he has lost it.
  engine::Map Answer(int outcome) const;

 private:
  GuildRecords Mine() const { return At(link); }
  GuildRecords At(std::string_view guildUid) const { return {documents, me.branch, guildUid, me.now}; }
  int CheckMaster(const GuildRecords& guild) const;
  void SetLink(std::string_view guildUid, std::int64_t left);
  int LoseLink(int why, bool wasIn, std::int64_t left);
  void Show(const GuildRecords& guild);
  engine::Map MyEntry(int membership) const;
  bool RankingNames(const GuildRecords& guild) const;
  void ReplaceAbsentMaster(GuildRecords& guild);
  void TellOfMe(GuildRecords& guild);

  engine::cloud::Transaction& documents;
  const GuildActor& me;
  std::string user, link;  // the player's document, and the guild that it names
  std::int64_t leaveTime = 0;
  engine::Map seen;
};
