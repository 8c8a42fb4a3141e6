#pragma once
// The sheets of the personal raid: a season, the chain of bosses that it opens, and what comes with each of them.
#include <cstdint>
#include <map>
#include <vector>

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

class SheetList;

/// A season. It runs from its first second to its last one, both on the game clock.
struct BossRaidMain {
  COLUMNS((int, idx), (int, GroupID), (int, RaidOrder), (std::int64_t, OpenDay), (std::int64_t, CloseDay),
          (LocalizeString, RaidInfoText_01), (LocalizeString, RaidInfoText_02), (LocalizeString, RaidInfoText_03),
          (LocalizeString, FirstKillPopup_Title), (LocalizeString, FirstKillPopup_Desc), (int, FirstKillReward_Type),
          (int, FirstKillReward_Value), (int, FirstKillReward_Count), (LocalizeString, FirstKillUserMailTitle),
          (LocalizeString, FirstKillUserMailBody))

  bool IsOpenAt(std::int64_t now) const { return OpenDay <= now && now <= CloseDay; }
};
class BossRaidMainDic : public CustomDic<int, BossRaidMain> {};

/// A boss of a chain. Those with one GroupID follow each other in the order of the sheet.
struct BossRaidGroup {
  COLUMNS((int, idx), (int, GroupID), (std::string, BossImage), (std::string, BossPortraitAtlas),
          (std::string, BossPortraitName), (int, BossFirstKillReward), (std::vector<int>, BossKillRewardType),
          (std::vector<int>, BossKillRewardValue), (std::vector<int>, BossKillRewardCount),
          (LocalizeString, BossKillRewardText), (LocalizeString, BossKillRewardMailTitle),
          (LocalizeString, BossKillRewardMailBody), (LocalizeString, BossName),
          (std::vector<LocalizeString>, BossSkillName), (std::vector<LocalizeString>, BossSkillDesc),
          (std::vector<std::string>, BossSkillIconAtlas), (std::vector<std::string>, BossSkillIconName),
          (float, BossRaidTimeLimit), (int, BossIdx), (int, BossLevel), (int, BossLv_HP), (int, BossLv_ATK),
          (int, BossLv_DEF), (float, CRI), (float, CPOW), (float, DOD), (float, CRIEVADE), (float, CRIDEF),
          (std::vector<int>, BossBattleBeginProjectile), (int, BossRaidAIIndex), (std::vector<int>, RespawnIndex),
          (int, Stage))  ///< whose heroes he is made for

  /// All that he has before the first attempt. The battle starts from it, too: worked out a second time, the last
  /// digits may differ, and who is dead in one place would live in the other.
  BigIntegerExtend MaxHp;
  void SetMaxHp(const SheetList& sheets);
};
class BossRaidGroupDic : public CustomDic<int, BossRaidGroup> {
 public:
  void CalcBossAllHp(const SheetList& sheets);  ///< once, when all sheets stand
};

/// Monsters that come with a boss.
struct BossRaid_MonsterData {
  enum Regen : int { SemiBoss = 1, Ambush = 2, Timed = 3, Boss = 4, AmbushAnew = 5 };
  COLUMNS((int, Idx), (int, LevelID), (int, MonLv_HP), (int, MonLv_ATK), (int, MonLv_DEF), (int, RegenType),
          (float, RegenParameter), (float, DelayedRespawn))
};
class BossRaid_MonsterDataDic : public CustomDic<int, BossRaid_MonsterData> {};

/// One of a boss's skills, and after how many seconds it comes.
struct BossRaid_AI {
  COLUMNS((int, idx), (int, GroupID), (int, SkillIndex), (float, SkillTimer))
};
class BossRaid_AIDic : public CustomDic<int, BossRaid_AI> {
 public:
  /// In the order of the sheet; none for a group without rows.
  const std::vector<const BossRaid_AI*>* GetAiGroup(int groupIdx) const;

 protected:
  void GenerateTableParse() override;

 private:
  std::map<int, std::vector<const BossRaid_AI*>> groups;
};

// What a place in the ranking earns: after each battle, and at the end of the season.
#define RAID_REWARD_COLUMNS                                                                                       \
  (int, Index), (std::string, BossRaidRewardMailTitle), (std::string, BossRaidRewardMailBody), (int, FixedLevel), \
      (int, RankingPercent), (std::vector<int>, RewardType), (std::vector<int>, RewardValue),                     \
      (std::vector<int>, RewardCount)
struct BossRaidReward_Fight {
  COLUMNS(RAID_REWARD_COLUMNS)
};
class BossRaidReward_FightDic : public CustomDic<int, BossRaidReward_Fight> {};
struct BossRaidReward_Result {
  COLUMNS(RAID_REWARD_COLUMNS)
};
class BossRaidReward_ResultDic : public CustomDic<int, BossRaidReward_Result> {};
#undef RAID_REWARD_COLUMNS

/// A prize on the wheel of whoever is the first in the world to kill a season's last boss.
struct BossRaid_FirstKillRoulette {
  COLUMNS((int, idx), (std::string, FirstKillRouletteImage_Atlas), (std::string, FirstKillRouletteImage_Name),
          (int, FirstKillRouletteImage_Count), (int, FirstKillRoulette_Type), (int, FirstKillRoulette_Value),
          (int, FirstKillRoulette_Count), (LocalizeString, FirstKillRewardMailTitle),
          (LocalizeString, FirstKillRewardMailBody))
};
class BossRaid_FirstKillRouletteDic : public CustomDic<int, BossRaid_FirstKillRoulette> {};

/// A place in the raid team, from 1; the first also serves the touch hero. Each reaches a little further than the one
/// before it, so that nobody stands inside another, and all strike.
struct RaidCharData {
  COLUMNS((int, idx), (int, SpawnPos), (int, MeleeType), (float, RangeBonus))
};
class RaidCharDataDic : public CustomDic<int, RaidCharData> {};

}  // namespace Excel
