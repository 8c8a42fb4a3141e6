#pragma once
// What the guild raid tells its ranking server and hears from it.
#include <cstdint>
#include <string>

#include "game/core/text/NJson.h"

/// How a guild fights, or fought, in a season.
struct CurrentGuildRaidData {
  std::string serverBrunch, guildUid, guildName;
  int region = 0;  ///< its area
  int flagBg = 0, flagIcon = 0, flagColor = 0;
  int scenarioScore = 0;  ///< how far its members have come on the road, together
  int guildExp = 0;
  std::string masterName;
  bool isOverHeat = false;
  int score = 0;
  int total = 0;  ///< so many guilds fight there
  int rank = 0;   ///< from 1
  JSON_MEMBERS(serverBrunch, guildUid, guildName, region, flagBg, flagIcon, flagColor, scenarioScore, guildExp,
               masterName, isOverHeat, score, total, rank)

  CurrentGuildRaidData() = default;
  explicit CurrentGuildRaidData(const engine::Map& stored);  ///< whatever does not fit keeps its default
};

/// A battle that the player has won for his guild.
struct GuildRaidUserLogData {
  std::int64_t BattleTime = 0;
  int Region = 0;
  std::string UserFirebaseID, UserNickName;
  int StageLevel = 0, EarnPoint = 0, UserMaxScenario = 0, UserMaxCharacterLv = 0;
  JSON_MEMBERS(BattleTime, Region, UserFirebaseID, UserNickName, StageLevel, EarnPoint, UserMaxScenario,
               UserMaxCharacterLv)
};
