#pragma once
// What travels between the game and the ranking server about the stone dungeon. Amounts are whole numbers in texts.
#include <cstdint>
#include <string>

#include "game/core/text/NJson.h"
#include "game/hud/ranking/RankedPlace.h"
#include "game/hud/ranking/RankedPlayer.h"

/// A player in the week's ranking.
struct DaesoongsoongDungeonData : RankedPlayer {
  std::string BattlePartyListData;
  std::string TotalDamage = "0";  ///< of the week
  PlaceFromZero rank = 0;
  std::int64_t totalRankCount = 0;
  JSON_MEMBERS(account, nick, iconNum, currentLv, tribeUid, tribeName, flagBg, flagIcon, flagColor, TeamAttak,
               BattlePartyListData, TotalDamage, rank, totalRankCount)

  BigIntegerExtend nbTotalDamage() const { return Number(TotalDamage); }
};

/// One battle.
struct DaesoongsoongDungeonBattleLogData {
  std::string UserFirebaseID, UserNickName;
  std::int64_t BattleTime = 0;
  std::string CurrentDamage, TotalDamage;
  int UserMaxScenario = 0;
  int UserMaxCharacterLv = 0;
  JSON_MEMBERS(UserFirebaseID, UserNickName, BattleTime, CurrentDamage, TotalDamage, UserMaxScenario,
               UserMaxCharacterLv)
};
