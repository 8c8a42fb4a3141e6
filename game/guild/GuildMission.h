#pragma once
// What the members of a guild do for it, and what this player has done since his game last told it.
#include <map>
#include <vector>

#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

struct GuildMission {
  COLUMNS((int, Idx), (int, MissionOrder), (LocalizeString, MissionName), (int, MissionType), (int, MissionParameter),
          (int, MissionRewardType), (int, MissionRewardValue), (int, MissionRewardCount), (int, MissionRewardGuildExp))
};

class GuildMissionDic : public CustomDic<int, GuildMission> {
 public:
  enum Type : int {
    None = 0,
    AccountLevelUp = 1,
    GetGold = 2,
    GetSoul = 3,
    Upgrade_Weapon = 4,
    WaveClear = 5,
    Battle_Dungeon = 6,
    Battle_PvP = 7,
    GetWeapon = 8,
    MonsterKill = 9,
    BossKill = 10,
    PlayGameTime = 11,
    Gacha_Weapon = 12,
    UseCharacterSkill = 13,
    UseTouchSkill = 14,
    StageClear = 15,
    Battle_GuildRaid = 16,
    GuildSupport = 17,
  };
  /// Which missions count an action of the player, an AchievementManager::State; None for most.
  static Type TypeOf(int state, int isType);

  /// What every action of the player is reported to. It counts for a member of a guild, and for nobody else.
  static void UpdateGuildMissionData(int state, int addCount, int isType, bool updateNetwork);
  int GetCompleteValue(int index) const;  ///< the goal; -1 when there is no such mission

  static inline std::map<int, int> UpdateParameter;  ///< by mission: counted, and not told to the guild yet
  static void ClearUpdateParameter() { UpdateParameter.clear(); }

 protected:
  void GenerateTableParse() override;

 private:
  std::map<int, std::vector<int>> byType;
};

}  // namespace Excel
