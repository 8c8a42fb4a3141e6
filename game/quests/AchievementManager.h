#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the quests are built: it is not stored.
class AchievementManager : public FireBaseStorageControl {
 public:
  /// What players do. The values are part of the game's tables.
  enum State : int {
    MonsterKill = 0,
    BossKill = 1,
    WaveClear = 2,
    StageClear = 3,
    GetWeapon = 4,
    CharacterLevelup = 5,
    CharacterGradeUp = 6,
    UseCharacterSkill = 7,
    UseTouchSkill = 8,
    Battle_PvP = 9,
    Battle_Dungeon = 10,
    Battle_Elevator = 11,
    ADD_CHARACTER = 12,
    ADD_COSTUME = 13,
    Upgrade_Weapon = 14,
    Upgrade_Memorial = 15,
    Upgrade_PartyPassive = 16,
    CharacterKilled = 17,
    AccountLevelUp = 18,
    Stage_50_100_Clear = 19,
    Battle_GuildRaid = 20,
    GuildSupport = 21,
    CharacterLevelUpNew = 22,
    CharacterGradeUpNew = 23,
    UpgradeLegendaryWeapon = 24,
    Show_Ad = 25,
    Transcendence_LvUp = 26,
    Milage_Product_Purchase = 27,
  };

  /// Counts one action. `isType` below 0: for quests of every kind. `updateNetwork`: the account is saved for it.
  void UpdateQuestData(State state, int addCount, int isType, bool updateNetwork) {
    LastUpdate = {state, addCount, isType, updateNetwork};
  }
  void DayGoblinAchieve() {}  ///< counts once what older versions did not

  struct Update {
    State state;
    int addCount, isType;
    bool updateNetwork;
    bool operator==(const Update&) const = default;
  } LastUpdate{};
};
REGISTER_PART(AchievementManager);
