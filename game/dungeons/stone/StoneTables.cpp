/*
 * Answers questions to the dungeon's sheets: what a draw gives, what the next one costs, and which
 * row serves a day, an area or a grade.
 */
#include "game/dungeons/stone/StoneTables.h"

#include <algorithm>

#include "game/battle/units/BaseUnit.h"

namespace Excel {

TABLE(StoneDungeonData)
TABLE(StoneDungeonListData)
TABLE(StoneDungeonCharData)
TABLE(StoneDungeonBattleData)
TABLE(StoneDungeonBossStat)
TABLE(StoneDungeonBossInfo)
TABLE(StoneDungeonRankingReward)

/// A sum that is met exactly belongs to whoever meets it, so the first count has one chance more than its weight.
bool StoneDungeonData::CountOf(int drawn, int& count) const {
  int sum = 0;
  for (std::size_t i = 0; i < RewardRatio.size(); i++)
    if (sum += RewardRatio[i]; sum >= drawn) return count = int(i + 1), true;
  // The weights have ended below the draw. Count is 1 all the same, so only the false tells this
  // from a real 1.
  count = 1;
  return false;
}

bool StoneDungeonData::SelectCount(int& count) const { return CountOf(BaseUnit::RandonSeed().range(0, Whole), count); }

// Refresh_Gem_Count is the first price and Refresh_Gem the number of rises: with 30, 4 and a step
// of 20 the draws cost 30, 50, 70, 90, 110, then 110 again.
int StoneDungeonData::PriceAfter(int bought) const {
  return Refresh_Gem_Count + std::min(bought, Refresh_Gem) * Refresh_Gem_Add;
}

const StoneDungeonData* StoneDungeonDataDic::OfDay(int day) const {
  const StoneDungeonData* found = nullptr;
  // No early end, so a later row of the same day wins; OfArea() stops at the first.
  for (const StoneDungeonData& row : Values())
    if (row.Day == day) found = &row;
  return found;
}

const StoneDungeonListData* StoneDungeonListDataDic::OfArea(int area) const {
  for (const StoneDungeonListData& row : Values())
    if (row.Area == area) return &row;
  return nullptr;
}

void StoneDungeonBossStatDic::GenerateTableParse() {
  for (const StoneDungeonBossStat& row : Values()) grades.try_emplace(row.BattleGrade, &row);
}

const StoneDungeonBossStat* StoneDungeonBossStatDic::TryGetValueWithGrade(int grade) const {
  auto found = grades.find(grade);
  return found == grades.end() ? nullptr : found->second;
}

}  // namespace Excel
