#include "game/battle/party/BarricadeUnit.h"

#include <gtest/gtest.h>

#include "game/battle/party/EventHandlePcUnit.h"
#include "game/battle/party/TestParty.h"
#include "game/battle/party/TouchAttack.h"
#include "game/combat/stats/TestUnit.h"
#include "game/tables/Looks.h"

namespace {

using Type = GameEventType;

struct Barricade : testing::Test, TestParty {
  Barricade() : TestParty(BattleRules::Of(SceneList::Scenario_Loop)) {}
  BarricadeUnit& Risen() {
    auto& wall = Place<BarricadeUnit>(2000);
    Pass(0.1);
    wall.SetBaricateOpen();
    Pass(1.2);
    EXPECT_EQ(wall.aniName, "idle");
    return wall;
  }
  void Strike(GameUnit& unit, const BigIntegerExtend& damage) {
    unit.DisplayOnDamaged(damage, false, false, unit, {}, true);
  }
};

TEST_F(Barricade, IsAsStrongAsTheParty) {
  struct Known : TestUnit {
    BigIntegerExtend Final_MaxHp() const override { return 500; }
    BigIntegerExtend Final_Def() const override { return 25; }
  };
  auto& wall = Place<BarricadeUnit>(2000);  // before the others, whose stats come later
  Pass(0.1);
  for (int id : {1001, 1002}) BaseUnit::CreateObject<EventHandlePcUnit>(id, *battle)->unit = std::make_shared<Known>();
  GameEventSubject::SendGameEvent(Type::CHARACTER_STATUS_UPDATE);
  EXPECT_EQ(wall.NowHP, 1500);
  EXPECT_EQ(wall.MaxHP(), 1500);
  EXPECT_EQ(wall.Data().Final_Def(), 15);
}

/// Only one that nobody has struck: a change of heroes mends nothing.
TEST_F(Barricade, GrowsWhenAHeroJoinsWhileItIsWhole) {
  struct Known : TestUnit {
    BigIntegerExtend Final_MaxHp() const override { return 500; }
  };
  auto& wall = Risen();
  auto join = [&](int id) {
    BaseUnit::CreateObject<EventHandlePcUnit>(id, *battle)->unit = std::make_shared<Known>();
    GameEventSubject::SendGameEvent(Type::CHARACTER_STATUS_UPDATE);
  };
  BigIntegerExtend before = wall.MaxHP();
  join(1001);
  EXPECT_GT(wall.MaxHP(), before);
  EXPECT_EQ(wall.NowHP, wall.MaxHP());
  Strike(wall, 10);
  BigIntegerExtend left = wall.NowHP;
  join(1002);
  EXPECT_EQ(wall.NowHP, left);
}

TEST_F(Barricade, RisesOnceAndShowsHowMuchIsLeft) {
  auto& wall = Place<BarricadeUnit>(2000);
  Pass(0.2);
  EXPECT_EQ(wall.aniName, "disappear") << "hidden until the touch hero has come";
  GameEventSubject::SendGameEvent(Type::CHARACTER_CAR_REBATCH_POSITION);
  Pass(2);
  EXPECT_EQ(Times(Type::CHARACTER_BARRICADE_SPAWN_COMPLETE), 1);
  BigIntegerExtend fifth = wall.MaxHP() / 5;
  Strike(wall, wall.MaxHP() - fifth - 1);
  Pass(1);
  EXPECT_EQ(wall.aniName, "idle");
  Strike(wall, 1);
  Pass(1);
  EXPECT_EQ(wall.aniName, "idle2");
}

// A blow while it rises shows nothing; a death always does, and its end is the heroes' defeat.
TEST_F(Barricade, KilledWhileItRisesTheBattleIsLost) {
  auto& wall = Place<BarricadeUnit>(2000);
  auto& hero = Stand<EventHandlePcUnit>(1002);
  wall.SetBaricateOpen();
  Pass(0.1);
  Strike(wall, 1);
  Pass(0.05);
  EXPECT_EQ(wall.aniName, "appear");
  Strike(wall, wall.NowHP);
  GameEventSubject::SendGameEvent(Type::CHARACTER_STATUS_UPDATE);
  EXPECT_EQ(wall.NowHP, 0) << "new stats do not heal what falls";
  EXPECT_TRUE(Within(2, [&] { return battle->State == STAGE_STATE::DELAY_BATTLE_FAIL; }));
  EXPECT_EQ(hero.State(), UNIT_STATE::HIDE_MOVE);
}

TEST_F(Barricade, SinksWhenItIsLeftBehindAndBreaksWhenItIsBeaten) {
  auto& wall = Risen();
  wall.SetHideUnit_ToCar();
  EXPECT_EQ(wall.aniName, "disappear");
  EXPECT_TRUE(Within(1, [] { return !BarricadeUnit::inst; }));
  auto& next = Risen();
  Strike(next, next.NowHP);
  Pass(0.1);
  EXPECT_EQ(next.aniName, "defeat");
}

TEST_F(Barricade, KeepsShieldsForItself) {
  auto& hero = Stand<EventHandlePcUnit>(1004);
  const Excel::Projectile& shield = (*Excel::SheetList::Inst->dic_Projectile)[10043];
  auto give = [&](GameUnit& to) { return to.isBuffTarget(shield, 1, false, {}, {}, &hero, nullptr); };
  EXPECT_TRUE(give(hero));
  auto& wall = Risen();
  EXPECT_FALSE(give(hero));
  EXPECT_TRUE(give(wall));
}

}  // namespace
