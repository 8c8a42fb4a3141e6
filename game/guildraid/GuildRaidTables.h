#pragma once
// The sheets of a guild raid: the four areas, the bosses of each, and how such a boss fights.
#include <string>
#include <vector>

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

class SheetList;

/// An area, from 1 to 4.
struct GuildBattleAreaData {
  COLUMNS((int, idx), (int, Bgindex), (LocalizeString, AreaName), (std::vector<int>, AreaRewardType_View),
          (std::vector<int>, AreaRewardValue_View), (std::vector<int>, AreaRewardCount_View),
          (int, GuildBattleAreaBossGroup))
};
class GuildBattleAreaDataDic : public CustomDic<int, GuildBattleAreaData> {};

/// A boss of an area. Those of one area follow each other in the order of the sheet.
struct GuildBattleMonsterData {
  COLUMNS((int, idx), (int, AreaBossGroup), (int, Order), (int, RequiredLevelText), (std::string, BossImageAtlas),
          (std::string, BossImageName), (std::string, BossFaceImageTexture), (std::string, AreaMarkAtlas),
          (std::string, AreaMarkName), (int, BossBattleRewardTable), (int, BossKillTribeScore),
          (int, ClanBattleBossidx), (int, ClanBattleBossPassiveIdx), (int, BossLv_HP), (int, BossLv_ATK),
          (int, BossLv_DEF), (float, CRI), (float, CPOW), (float, DOD), (float, CRIEVADE), (float, CRIDEF),
          (float, ATTSPEED), (std::vector<int>, GuildBattleBeginProjectile), (int, GuildBattleAIIndex),
          (int, GuildBattleSlaveMonsterGroupIndex))

  /// What he has while nothing lowers his level.
  BigIntegerExtend MaxHp;
  void SetMaxHp(const SheetList& sheets);
};
class GuildBattleMonsterDataDic : public CustomDic<int, GuildBattleMonsterData> {
 public:
  void CalcBossAllHp(const SheetList& sheets);  ///< once, when all sheets stand
};

/// One of a boss's skills, and how many seconds he waits before it.
struct GuildBattleBossAi {
  COLUMNS((int, idx), (int, GroupID), (int, SkillIndex), (float, SkillTimer))
};
class GuildBattleBossAiDic : public CustomDic<int, GuildBattleBossAi> {
 public:
  /// In the order of their numbers, whatever that of the sheet.
  std::vector<const GuildBattleBossAi*> GetGroup(int group) const;
};

/// Monsters that come with a boss; the kinds are those of the personal raid.
struct GuildBattleLevelDesign {
  COLUMNS((int, Idx), (int, GroupID), (int, LevelID), (int, MonLv_HP), (int, MonLv_ATK), (int, MonLv_DEF),
          (int, RegenType), (float, RegenParameter), (float, DelayedRespawn))
};
class GuildBattleLevelDesignDic : public CustomDic<int, GuildBattleLevelDesign> {};

}  // namespace Excel
