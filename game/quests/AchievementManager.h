#pragma once
// Whatever the player does counts here. Each room reports its actions, and nothing else is needed:
//
//   Account::Inst->achievement->UpdateQuestData(AchievementManager::WaveClear, 1, -1, true);
//
// It counts for achievements, for the quests of the day and for those of the guild.
#include <span>

#include "game/account/FireBaseStorageControl.h"
#include "game/quests/counting/Achievement.h"
#include "game/quests/counting/DailyQuestMap.h"

struct RewardItem;
namespace Excel {
struct DailyQuest;
}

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

  explicit AchievementManager(std::string key) : FireBaseStorageControl(std::move(key)) {}
  AchievementManager(std::string key, const engine::Map& data) : AchievementManager(std::move(key)) { Load(data); }

  /// Counts one action. `addCount`: how many; for levels and the like the new one. `isType` below 0: for quests of
  /// every kind. `updateNetwork`: the account is saved for it.
  virtual void UpdateQuestData(State state, int addCount, int isType, bool updateNetwork);
  void DayGoblinAchieve();  ///< counts once what older versions did not

  // Claiming. What can't be claimed changes nothing and shows nothing.
  void ReceiveAchiveMent(int index, bool updateNetwork);  ///< its next level
  void ReceiveAchiveMentAll(bool updateNetwork);
  void ReceiveDailyQuest(int index, bool updateNetwork);
  void ReceiveDailyQuestAll(bool updateNetwork);
  // The claim alone: the caller gives the reward.
  bool ReceiveAchiveMent(int index, RewardItem& reward, bool updateNetwork);
  bool ReceiveDailyQuest(int index, RewardItem& reward, bool updateNetwork);

  /// Tells the screens what has changed since the last time.
  void InterfaceUpdate(bool updateNetwork);
  /// The order in which the quests of the day show: below 0 when x comes first.
  int SortedAchive(int x, int y) const;

  AchievementMap& Achievements() { return _a; }
  DailyQuestMap& DailyQuests() { return _d; }

 protected:
  void Fields(StoredFields& stored) override;

 private:
  void UpdateQuestTypeList(int questType, int addCount, int isType, bool updateNetwork);
  void UpdateQuestTypeList(std::span<const Excel::DailyQuest* const> rows, int addCount, bool updateNetwork);

  AchievementMap _a;
  DailyQuestMap _d;
  int achieveVersion = 0;  // how many of the counts that came later were made up for
  bool updateAchive = false, updateDaily = false;
};
REGISTER_PART(AchievementManager);
