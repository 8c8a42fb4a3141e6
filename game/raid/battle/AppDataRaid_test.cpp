#include "game/raid/battle/AppDataRaid.h"

#include <gtest/gtest.h>

#include "game/characters/collections/TestBelongings.h"

namespace {

using App::Enum::STATS;

TEST(RaidRecords, OnlyThePlayersOwnRaidCountsItsBonuses) {
  struct : TestBelongings {
    using TestBelongings::hero, TestBelongings::live;
  } game;
  game.live().characters->AddPC(1001, nullptr, false);
  Character& hero = game.hero(1001);
  hero.OriginGrade = 3, hero.Level = 50;
  game.live().AccountState = {};
  game.live().charStatus.clear();
  Status_Unit::ClearPow(), Status_Unit::ClearGradePow();
  const std::pair<STATS, double> bonuses[] = {{STATS::BASE_HP, 10},       {STATS::HP, 0.2},
                                              {STATS::ADDBONUS_HP, 0.1},  {STATS::RAID_HP, 0.15},
                                              {STATS::FINAL_MUL_HP, 0.1}, {STATS::ABILITYPASSIVE_HP, 0.05}};
  for (auto [stat, value] : bonuses) game.live().charStatus[1001].Set(stat, value);
  AppDataRaidPc own(hero, {}, personalRaid), guilds(hero, {}, guildRaid);
  own.CalcFinalStatus(0, 0);
  guilds.CalcFinalStatus(0, 0);
  EXPECT_NEAR(own.Final_MaxHp().ToFloat(), 544.4444, 1e-3);
  EXPECT_NEAR(guilds.Final_MaxHp().ToFloat(), 488.1226, 1e-3);
}

}  // namespace
