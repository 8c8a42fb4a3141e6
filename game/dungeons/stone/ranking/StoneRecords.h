#pragma once
// What travels between the game and the ranking server about the stone dungeon. Amounts are whole numbers in texts.
#include <cstdint>
#include <string>

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/core/text/NJson.h"

/// A player in the week's ranking.
struct DaesoongsoongDungeonData {
  std::string account, nick;
  int iconNum = 0;
  int currentLv = 0;
  std::string tribeUid, tribeName;  ///< his guild, and its flag; empty and 0 without one
  int flagBg = 0, flagIcon = 0, flagColor = 0;
  std::string TeamAttak = "0";  ///< of all his heroes
  std::string BattlePartyListData;
  std::string TotalDamage = "0";  ///< of the week
  std::int64_t rank = 0;          ///< from 0
  std::int64_t totalRankCount = 0;
  JSON_MEMBERS(account, nick, iconNum, currentLv, tribeUid, tribeName, flagBg, flagIcon, flagColor, TeamAttak,
               BattlePartyListData, TotalDamage, rank, totalRankCount)

  BigIntegerExtend nbTeamAttack() const { return Number(TeamAttak); }
  BigIntegerExtend nbTotalDamage() const { return Number(TotalDamage); }

 private:
  /// 0 for what is no number.
  static BigIntegerExtend Number(const std::string& text) {
    BigIntegerExtend number;
    NJson::FromValue(engine::Value(text), number);
    return number;
  }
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
