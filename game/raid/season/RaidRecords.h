#pragma once
// What the raid tells its ranking server and hears from it. Each record keeps some of its content as texts, in the form
// in which it travels; beside them stand views, which are read from the text at the first look. Who changes a view
// calls UpdateDataRefresh before the record is sent.
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/core/text/NJson.h"

class Character;

/// One of the raid team, as he was when he last fought.
struct RaidPartyUnit {
  int CharacterIdx = 0;
  int CostumeIdx = 0;
  int activeSkillID = 0;
  int CharacterGrade = 0;
  JSON_MEMBERS(CharacterIdx, CostumeIdx, activeSkillID, CharacterGrade)

  RaidPartyUnit() = default;
  explicit RaidPartyUnit(const Character& hero);
};

/// How much damage each monster of a boss has taken so far, by its key in the battle, as decimal texts.
using RaidContinueInfo = std::map<int, std::string>;

/// How far a player has come in a season: the unit of every raid ranking.
class CurrentUserRaidData {
 public:
  static constexpr std::size_t MostHeroes = 10;  ///< in a raid team

  int rank = 0;                       ///< in lists, set by the server
  std::int64_t firstKillTime = 0;     ///< when he was the first in the world to kill the last boss; 0: he was not
  std::string ClearListData;          ///< ClearList
  std::string TotalDamage = "0";      ///< of the season
  std::string TotalRemainData = "0";  ///< the progress key that orders the players; "0" before the first battle
  std::string LastRemainData = "1";   ///< what his last battle left of the boss: "1" all, "0" nothing
  std::string TeamAttak = "0";        ///< of all his heroes
  std::string account, nick;
  int iconNum = 0;
  std::string tribeName;  ///< of the guild
  int tribeFlag = 0;      ///< its icon * 10000 + its colour * 100 + its background; 0: no guild
  int CurrentLV = 1;
  std::string BattlePartyListData;  ///< BattlePartyList
  JSON_MEMBERS(rank, firstKillTime, ClearListData, TotalDamage, TotalRemainData, LastRemainData, TeamAttak, account,
               nick, iconNum, tribeName, tribeFlag, CurrentLV, BattlePartyListData)

  // As numbers; what is no number counts as 0. They are kept until the next RefreshSetData.
  const BigIntegerExtend& nbTeamAttak();
  const BigIntegerExtend& nbTotalDamage();
  void RefreshSetData() { teamAttack.reset(), totalDamage.reset(); }

  /// When each boss was killed, by his row.
  std::map<int, std::int64_t>& ClearList();
  /// The raid team, the touch hero first. A record without one shows the player's own team; in the player's own record
  /// the heroes are as they are now.
  std::vector<RaidPartyUnit>& BattlePartyList();

  /// Before the player's own record is sent: writes the views into their texts, and remembers the team on this device.
  void UpdateDataRefresh();

 private:
  std::optional<BigIntegerExtend> teamAttack, totalDamage;
  std::optional<std::map<int, std::int64_t>> clearList;
  std::optional<std::vector<RaidPartyUnit>> partyList;
};

/// The player's fights against one boss. It carries the damage over into the next attempt.
class RaidBattleLog {
 public:
  bool isKillBossThisBattle = false;   ///< the last battle has killed him
  int LastCallMainRaid = -1;           ///< the season's row
  int LastCallBossGroup = -1;          ///< the boss's row
  std::int64_t BattleTime = 0;         ///< when the last battle ended
  std::string BossBattleAttack = "0";  ///< what the boss has taken in all attempts
  std::string remainBossHp = "0";      ///< the part of his HP that is left; "0" when he is dead, "1" when he is whole
  std::string BattleAttackLog;         ///< BattleAttakMonster
  JSON_MEMBERS(isKillBossThisBattle, LastCallMainRaid, LastCallBossGroup, BattleTime, BossBattleAttack, remainBossHp,
               BattleAttackLog)

  static constexpr int BossKey = 9999999;  ///< the boss's own in the damage by monster

  BigIntegerExtend BossDamage() const;
  /// The sheet may have given the boss other HP since his last battle: then the part that was left is left of these.
  void TakeMaxHp(const BigIntegerExtend& maxHp);
  RaidContinueInfo& BattleAttakMonster();
  void ResetRaidBattleData() { monsters.reset(); }  ///< forgets the damage since the last battle's end
  void UpdateDataRefresh();                         ///< writes the damage by monster into its text

 private:
  std::optional<RaidContinueInfo> monsters;
};
