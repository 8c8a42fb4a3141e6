#pragma once
#include "engine/frame/Task.h"
#include "game/account/FireBaseStorageControl.h"
#include "game/raid/season/RaidRecords.h"

namespace Excel {
struct GuildBattleMonsterData;
}

/// How a guild fought in a season of the guild raid. Stand-in until that is built.
struct CurrentGuildRaidData {
  std::string guildName, serverBrunch;
  std::int64_t score = 0;
};

/// Stand-in until the guilds are built: it is not stored.
class GuildControl : public FireBaseStorageControl {
 public:
  struct GuildInfo {
    std::string GuildUID, GuildName;
  };
  GuildInfo MyGuildInfo;
  int GuildLevel() const { return 1; }  ///< of the player's guild, which some goods of its shop ask for; 1 without one
  bool IsMembershipGuild() const { return false; }                       ///< a member, or somebody who would be one
  int GetMembership(const std::string& /*userUid*/) const { return 1; }  ///< 0: a member
  static GuildInfo CreateGuildInfoParsing(const engine::Map& guild) { return {"", guild["name"].text()}; }
  bool IsMembershipRegular(const std::string& /*uid*/ = "") const { return false; }  ///< "": the player
  bool CanReceiveNewsItem() const { return false; }  ///< a gift of today waits in the news
  // The seasons of the guild raid, by the day on which they open; the best guild of an area, or none.
  engine::Task<> GetLastSeasonData(std::int64_t /*seasonOpenDay*/) { return engine::Task<>::ready(); }
  const CurrentGuildRaidData* GetRaidLastSeasonTopRankData(int /*area*/) const { return nullptr; }

  // What the account asks of its guild. Each answers an outcome of FirebaseManager::DBResult.
  engine::Task<int> DBGetDataGuildMyGuildInfo(bool /*checkMasterUnconnect*/) { return engine::Task<int>::ready(0); }
  engine::Task<int> DBGetDataGuildPassiveSkill() { return engine::Task<int>::ready(0); }
  engine::Task<int> DBUpdateDataGuildActiveStory(int /*type*/, std::string /*data*/, std::string /*guildUID*/) {
    return engine::Task<int>::ready(0);
  }
  engine::Task<int> DBUpdateDataGuildMissionParameter() { return engine::Task<int>::ready(0); }

  // The guild raid. Whoever sends the player into a battle says before whom he stands, and with whom.
  const Excel::GuildBattleMonsterData* CurrentBattle = nullptr;
  std::vector<RaidPartyUnit> guildBattleTeam;
  int raidArea = 0;                                                                    ///< until guilds choose one
  int GetRaidChoiceAreaIndex(const std::string& /*guild*/) const { return raidArea; }  ///< "": the player's; 0: none

  float PassiveSkillValue(int /*stat*/) const { return 0; }  ///< what the guild's skills add to a stat

  void SetRankingValyeAsync(engine::Map& json) { json.set("tribeName", ""), json.set("tribeFlag", 0); }
};
REGISTER_PART(GuildControl);
