#pragma once
#include "engine/frame/Task.h"
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the guilds are built: it is not stored.
class GuildControl : public FireBaseStorageControl {
 public:
  // What the account asks of its guild. Each answers an outcome of FirebaseManager::DBResult.
  engine::Task<int> DBGetDataGuildMyGuildInfo(bool /*checkMasterUnconnect*/) { return engine::Task<int>::ready(0); }
  engine::Task<int> DBGetDataGuildPassiveSkill() { return engine::Task<int>::ready(0); }
  engine::Task<int> DBUpdateDataGuildActiveStory(int /*type*/, std::string /*data*/, std::string /*guildUID*/) {
    return engine::Task<int>::ready(0);
  }
  engine::Task<int> DBUpdateDataGuildMissionParameter() { return engine::Task<int>::ready(0); }

  float PassiveSkillValue(int /*stat*/) const { return 0; }  ///< what the guild's skills add to a stat

  void SetRankingValyeAsync(engine::Map& json) { json.set("tribeName", ""), json.set("tribeFlag", 0); }
};
REGISTER_PART(GuildControl);
