/*
 * Packs the three windows of a level into one decimal number and moves the player up the ladder. A
 * draw clears the old result, asks the level's row for a grade per window, and stores and saves
 * the number only when all three succeed; the readers then take single digits out of it.
 */
#include "game/dungeons/RouletteLadder.h"

#include <algorithm>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/SaveNow.h"
#include "game/dungeons/RouletteTables.h"

static int Power(int slot) { return slot == 0 ? 1 : 10 * Power(slot - 1); }

void RouletteLadder::FillLists() {
  std::size_t levels = std::size_t(LevelCount());
  RouletteResultList.resize(std::max(levels, RouletteResultList.size()));
  RouletteFirstRewardList.resize(std::max(levels, RouletteFirstRewardList.size()));
}

int RouletteLadder::TryGetRewardResult(int level) const {
  return Holds(RouletteResultList, level) ? RouletteResultList[std::size_t(level) - 1] : 0;
}

void RouletteLadder::ResetRouletteReward(int level) {
  if (Holds(RouletteResultList, level)) RouletteResultList[std::size_t(level) - 1] = 0;
}

bool RouletteLadder::SetRouletteReward(int level, int& resultData) {
  resultData = 0;
  ResetRouletteReward(level);
  auto* row = Row(level);
  if (!row) return false;
  for (int slot = 0; slot < Windows; slot++) {
    int grade;
    if (!row->SelectReward(grade)) return false;
    // Grades 2, 1 and 3 make 2 + 10 + 300 = 312. A grade above 9 would spill into the next
    // window's digit.
    resultData += grade * Power(slot);
  }
  // The sheet may know a level that the list does not reach yet; the write below needs its place.
  FillLists();
  RouletteResultList[std::size_t(level) - 1] = resultData;
  FireBaseStorageControl::UpdateFlagSet();
  SaveNow();
  return true;
}

int RouletteLadder::GetRewardType(int slot, int level) const {
  return TryGetRewardResult(level) % Power(slot + 1) / Power(slot);
}

bool RouletteLadder::IsJackpot(int level) const {
  int first = GetRewardType(0, level);
  return first == GetRewardType(1, level) && first == GetRewardType(2, level);
}

bool RouletteLadder::IsFirstRewardAcquired(int level) const {
  return Holds(RouletteFirstRewardList, level) && RouletteFirstRewardList[std::size_t(level) - 1];
}

void RouletteLadder::FirstRewardAcquired(int level) {
  if (Holds(RouletteFirstRewardList, level)) RouletteFirstRewardList[std::size_t(level) - 1] = true;
}

void RouletteLadder::LevelUp() {
  if (MaxLevel != NowLevel || MaxLevel >= LevelCount()) return;
  // Called before MaxLevel rises, so that the level just won is logged and not the one being
  // opened.
  ClearLog(MaxLevel);
  NowLevel = ++MaxLevel;
}
