#pragma once
// The sheets of the stone dungeon: its week, its lands, who stands where, and the giant.
#include <map>
#include <string>
#include <vector>

#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// What it has on a day of the week (Sunday 0). Days without a land of their own (Area -1) borrow the row of another.
struct StoneDungeonData {
  COLUMNS((int, idx), (int, Day), (int, Area), (int, Open), (std::vector<int>, RewardStoneIdx),
          (std::vector<int>, RewardRatio), (int, Refresh_Ad), (int, Refresh_Gem), (int, Refresh_Gem_Count),
          (int, Refresh_Gem_Add), (int, Refresh_Double))

  static constexpr int Whole = 1000000;  ///< what the weights add up to
  /// How many stones a slot pays, from 1. False when the weights don't reach what was drawn.
  bool SelectCount(int& count) const;
  /// The same for what was drawn, from 0 to Whole - 1.
  bool CountOf(int drawn, int& count) const;
  /// Diamonds for a draw anew, by how many were bought on this day.
  int PriceAfter(int bought) const;
};
class StoneDungeonDataDic : public CustomDic<int, StoneDungeonData> {
 public:
  const StoneDungeonData* OfDay(int day) const;  ///< the last one of a weekday; none when there is none
};

/// A land: who is at home there, how it looks, and which stone each slot pays.
struct StoneDungeonListData {
  COLUMNS((int, idx), (int, Area), (std::vector<int>, CharID), (std::string, CharAreaImgAtlas),
          (std::string, CharAreaImg), (std::vector<int>, StoneImage))
};
class StoneDungeonListDataDic : public CustomDic<int, StoneDungeonListData> {
 public:
  const StoneDungeonListData* OfArea(int area) const;
};

/// A place around the giant, from 1.
struct StoneDungeonCharData {
  COLUMNS((int, idx), (int, SpawnPos), (int, MeleeType), (float, RangeBonus))
};
class StoneDungeonCharDataDic : public CustomDic<int, StoneDungeonCharData> {};

/// What the giant does, one row after the other, and after how many seconds. The last one repeats.
struct StoneDungeonBattleData {
  COLUMNS((int, idx), (float, BattleTime), (int, UseSkill))
};
class StoneDungeonBattleDataDic : public CustomDic<int, StoneDungeonBattleData> {};

/// How strong he is; each rage brings the next grade.
struct StoneDungeonBossStat {
  COLUMNS((int, idx), (int, BattleGrade), (int, HPLv), (int, AtkLv), (int, DefLv), (float, DOD), (float, CRIDOD),
          (float, CRIDEF), (int, BuffProjectile))
};
class StoneDungeonBossStatDic : public CustomDic<int, StoneDungeonBossStat> {
 public:
  const StoneDungeonBossStat* TryGetValueWithGrade(int grade) const;  ///< the first one of a grade

 protected:
  void GenerateTableParse() override;

 private:
  std::map<int, const StoneDungeonBossStat*> grades;
};

/// What the player is told about a grade.
struct StoneDungeonBossInfo {
  COLUMNS((int, idx), (int, Wave), (LocalizeString, BossSkillName), (LocalizeString, BossSkillDesc),
          (std::string, BossSkillIconAtlas), (std::string, BossSkillIconName))
};
class StoneDungeonBossInfoDic : public CustomDic<int, StoneDungeonBossInfo> {};

/// What a place in the week's ranking earns: FixedLevel is the place, or 0 for a share of all.
struct StoneDungeonRankingReward {
  COLUMNS((int, Index), (std::string, StoneRewardMailTitle), (std::string, StoneRewardMailBody), (int, FixedLevel),
          (int, RankingPercent), (std::vector<int>, RewardType), (std::vector<int>, RewardValue),
          (std::vector<int>, RewardCount))
};
class StoneDungeonRankingRewardDic : public CustomDic<int, StoneDungeonRankingReward> {};

}  // namespace Excel
