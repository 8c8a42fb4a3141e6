#pragma once
// What the player can be rewarded for: achievements, which go on for ever, and the quests of a day.
#include <unordered_map>
#include <vector>

#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// The rows of a table by what they count, in the order of the table.
template <class Row>
using QuestTypes = std::unordered_map<int, std::vector<const Row*>>;

/// Each level has an entry in both lists.
struct Achievement {
  COLUMNS((int, ID), (LocalizeString, Name), (std::string, Icon), (int, TopPosition), (int, MaxLevel), (int, Type),
          (int, Type_2), (int, RewardType), (int, RewardValue), (std::vector<int>, Ach_Level),
          (std::vector<int>, Reward))

  /// The level after `level` can be reached and pays.
  bool HasNext(int level) const {
    return level >= 0 && level < MaxLevel && std::size_t(level) < std::min(Ach_Level.size(), Reward.size());
  }
};
class AchievementDic : public CustomDic<int, Achievement> {
 public:
  enum QuestType : int {
    MonsterKill = 101,
    BossKill = 102,
    StageClear = 103,
    GetWeapon = 104,
    CharacterLevelup = 105,
    CharacterGradeUp = 106,
    Battle_PvP = 107,
    Battle_Dungeon = 108,
    Battle_CK = 109,
    ADD_CHARACTER = 110,
    ADD_COSTUME = 111,
    Upgrade_Weapon = 112,
    Upgrade_Memorial = 113,
    Upgrade_PartyPassive = 114,
    CharacterKilled = 115,
    AccountLevelUp = 116,
    Stage_50_100_Clear = 117,
    Show_Ad = 120,
    Transcendence_LvUp = 121,
    MileagePurchaseProduct = 122,
    CharacterLevelUpNew = 205,
    CharacterGradeUpNew = 206,
    Legendary_Weapon_Upgrade = 300,
  };
  /// These are told how far the player is, the others what has come on top.
  static constexpr bool IsAbsolute(int type) {
    return type == AccountLevelUp || type == Stage_50_100_Clear || type == Legendary_Weapon_Upgrade || IsStep(type);
  }
  /// Of these, each threshold counts from the one before.
  static constexpr bool IsStep(int type) { return type == CharacterLevelUpNew || type == CharacterGradeUpNew; }

  QuestTypes<Achievement> TypeQuestList;

 private:
  void GenerateTableParse() override;
};

struct DailyQuest {
  COLUMNS((int, Idx), (int, QuestOrder), (LocalizeString, QuestName), (int, QuestType), (int, QuestParameter),
          (int, QuestRewardType), (int, QuestRewardCount), (std::string, ShowPanel), (std::string, SelectTap))
};
class DailyQuestDic : public CustomDic<int, DailyQuest> {
 public:
  enum QuestType : int {
    None = 0,
    PlayTime = 11,  ///< in seconds, told in minutes
    WaveClear = 105,
    DungeonClear = 106,
    PvpPlay = 107,
    MonsterKill = 109,
    BossKill = 110,
    UseCharacterSkill = 113,
    UseTouchSkill = 114,
    CKClear = 116,
    MileagePurchaseProduct = 122,
    FinalDailyQuestType = 1001,  ///< counts the other quests
  };

  const DailyQuest* FinalDailyQuest = nullptr;
  mutable std::vector<int> KeyList;  ///< all quests in the order in which the player sees them now
  QuestTypes<DailyQuest> TypeQuestList;

 private:
  void GenerateTableParse() override;
};

}  // namespace Excel
