/*
 * Counts the time limit of a battle down in the battle's own scaled time and ends the battle as
 * lost when nothing is left.
 */
#include "game/battle/BattleClock.h"

#include <cmath>

#include "game/battle/MainBattle.h"
#include "game/core/time/TimeControl.h"

void BattleClock::Set(float seconds) {
  remain = total = seconds;
  over = false;
}

void BattleClock::Add(float seconds) {
  remain += seconds;
  total += seconds;
}

bool BattleClock::Step(MainBattle& battle) {
  if (over || total <= 0) return false;
  remain -= double(TimeControl::CurrentDeltaTime) * battle.TimeScale();
  if (remain > 0) return false;
  // Set before EndBattle, so that a Step from within it does nothing.
  over = true;
  battle.isNpcWin = true;
  battle.EndBattle(false);
  return true;
}

std::string BattleClock::Text() const {
  // Rounded up: 64.2 seconds show as 1:05.
  int seconds = int(std::ceil(RemainTime()));
  return fmt::format("{}:{:02}", seconds / 60, seconds % 60);
}
