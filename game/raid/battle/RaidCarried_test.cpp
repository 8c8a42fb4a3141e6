// What an attempt leaves behind.
#include "game/raid/battle/TestRaid.h"

namespace {

struct RaidCarried : TestRaid {
  void Strike(RaidNpcUnitBase& monster, double damage) {
    monster.DisplayOnDamaged(damage, false, false, Hero(1001), {}, false);
  }
};

TEST_F(RaidCarried, WhoWasStruckDownStaysDownWhateverWasCutFromEachBlow) {
  RaidContinueInfo& carried = Remember();
  Fight();
  const BigIntegerExtend hp = 665.343;
  struct Case {
    int blows;
    double damage;
    BigIntegerExtend left;  // at the next attempt
  };
  int key = 1000000;
  for (auto& [blows, damage, left] : {Case{2, 500.5, 0}, Case{54, 12.3456, 0}, Case{1, 300.7, 365.343}}) {
    RaidNpcUnitBase& monster = Monster(++key, hp);
    for (int i = 0; i < blows; i++) Strike(monster, damage);
    EXPECT_EQ(monster.isDieUnit, left == 0) << damage;
    EXPECT_EQ(std::max(hp - raid->Carried(key), BigIntegerExtend()), left) << damage;
    EXPECT_EQ(carried[key].find('.'), std::string::npos) << "whole numbers travel";
  }
}

/// Somebody in mid-swing when the time is up fells nobody.
TEST_F(RaidCarried, AfterTheEndNoBlowCounts) {
  RaidContinueInfo& carried = Remember();
  Fight();
  RaidNpcUnitBase& monster = Monster(1000001, 1000);
  Strike(monster, 100);
  raid->EndBattle(false);
  raid->isNpcWin = true;
  Strike(monster, 5000);
  Strike(Boss(), 1e12);
  Pass(1);
  EXPECT_FALSE(monster.isDieUnit);
  EXPECT_TRUE(raid->isNpcWin) << "and the result says so";
  EXPECT_EQ(carried[1000001], "100");
  EXPECT_EQ(raid->Damage().Of(1001), 100);
}

TEST_F(RaidCarried, TheGaugeBeginsWithWhatIsLeft) {
  static float share;
  constexpr auto hear = [](GameEvent& ge) { share = ge.ReadBool() ? ge.ReadFloat() : 1; };
  const GameEventSubject::EventCaller gauge(+hear);
  GameEventSubject::RegisterHandler(GameEventType::UNIT_UPDATE_TOTAL_HP, gauge);
  RaidContinueInfo& carried = Remember();
  plan.MaxHp = 670;
  plan.waves = {{20014, {1, 1, 1}, RaidPlan::Wave::SemiBoss, 50, 0}, {0, {}, RaidPlan::Wave::Boss, 75, 0}};  // 330 HP
  carried[1000001] = "100000";
  carried[RaidBattleLog::BossKey] = "170";
  Begin();
  EXPECT_NEAR(share, 0.5, 0.001);
  GameEventSubject::UnregisterHandler(GameEventType::UNIT_UPDATE_TOTAL_HP, gauge);
}

/// The season hears of his end with the report: it must be whole by then.
TEST_F(RaidCarried, TheBossIsDeadInTheSeasonWhenHeIsDeadInTheField) {
  Remember();
  plan.MaxHp = 665.343;
  Fight();
  RaidNpcBossUnit& boss = Boss();
  boss.uniqueIdx = RaidBattleLog::BossKey;
  for (int i = 0; i < 54; i++) Strike(boss, 12.3456);
  ASSERT_TRUE(boss.isDieUnit);
  // The last hero falls in the same moment.
  for (int id : {1001, 1002}) Hero(id).SetUnitDieStatus();
  Pass(0.1);
  EXPECT_EQ(raid->State, STAGE_STATE::DELAY_BATTLE_END);
  EXPECT_FALSE(raid->isNpcWin);
  EXPECT_GE(raid->Carried(RaidBattleLog::BossKey), plan.MaxHp);
}

}  // namespace
