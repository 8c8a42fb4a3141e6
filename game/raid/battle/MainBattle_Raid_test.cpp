#include "game/raid/battle/MainBattle_Raid.h"

#include <cmath>

#include "engine/motion/Particles.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/core/time/TimeControl.h"
#include "game/raid/battle/RaidPcUnit.h"
#include "game/raid/battle/TestRaid.h"
#include "game/tables/Buffs.h"
#include "game/tables/heroes/Actives.h"

namespace {

using Wave = RaidPlan::Wave;

struct Raid : TestRaid {};

TEST_F(Raid, TheFlightEndsWithThePortalOrByItself) {
  Begin();
  EXPECT_EQ(raid->State, STAGE_STATE::IDLE);
  double seconds = Until(12, [&] { return raid->State == STAGE_STATE::BATTLE; });
  EXPECT_GT(seconds, 3);
  EXPECT_LT(seconds, 8.8);
  // Whatever ends later begins nothing.
  raid->EndBattle(false);
  GameEventSubject::SendGameEvent(GameEventType::ON_PARTICLE_SYSTEM_STOPED);
  EXPECT_NE(raid->State, STAGE_STATE::BATTLE);
}

TEST_F(Raid, TheFlightTakesNoLongerThanItsOwnTime) {
  Begin();
  for (auto& light : raid->MainCamera->node().findAll<engine::Particles>()) light->loop = true;
  EXPECT_NEAR(Until(12, [&] { return raid->State == STAGE_STATE::BATTLE; }), 8.67, 0.1);
}

TEST_F(Raid, TwoMustStand) {
  Fight();
  Hero(1001).SetUnitDieStatus();
  Pass(0.1);
  EXPECT_EQ(raid->State, STAGE_STATE::BATTLE) << "a field without monsters is no victory";
  Hero(1002).SetUnitDieStatus();
  Pass(0.1);
  EXPECT_EQ(raid->State, STAGE_STATE::DELAY_BATTLE_FAIL);
  EXPECT_TRUE(raid->isNpcWin);
}

TEST_F(Raid, IsLostWithTheTouchHeroAndWithTheTime) {
  Fight();
  TouchAttack::Ins->ForceDie();
  EXPECT_LT(Until(6, [&] { return raid->State != STAGE_STATE::BATTLE; }), 5.9) << "the others run off";
  EXPECT_TRUE(raid->isNpcWin);
}

TEST_F(Raid, TapsChargeTheTouchHero) {
  Fight();
  constexpr auto fill = [](GameEvent&) { TouchAttack::Ins->autoSkillGauge = 0.5f; };
  const GameEventSubject::EventCaller pad(+fill);
  GameEventSubject::RegisterHandler(GameEventType::PC_UNIT_TOUCH_ATTACK, pad);
  for (UNIT_STATE state : {UNIT_STATE::ATTACK_END, UNIT_STATE::SPAWN_MOVE}) {
    TouchAttack::Ins->SetState(state);
    EXPECT_EQ(TouchAttack::Ins->autoSkillGauge, 0.5f) << "a blow ends, and he walks to his place";
  }
  GameEventSubject::UnregisterHandler(GameEventType::PC_UNIT_TOUCH_ATTACK, pad);
}

TEST_F(Raid, TheTimeStandsInAPause) {
  plan.seconds = 2;
  Fight();
  raid->StopTimeScale(raid->node());
  Pass(10);
  EXPECT_GT(raid->RemainTime(), 1.9f);
  raid->ResetTimeScale(raid->node());
  Pass(2.1);
  EXPECT_EQ(raid->State, STAGE_STATE::DELAY_BATTLE_FAIL);
  EXPECT_TRUE(raid->isNpcWin);
}

TEST_F(Raid, TheBossKeepsHisClock) {
  Fight();
  auto& boss = Boss();
  EXPECT_EQ(boss.NextSkill(), slam);
  double standing = 0;
  std::vector<int> fired;
  std::vector<double> when;
  int next = boss.NextSkill();
  for (int i = 0; i < 60 * 60 && fired.size() < 3; i++) {
    standing += boss.State() == UNIT_STATE::IDLE ? 1 / 60. : 0;
    for (int id : {1001, 1002}) Hero(id).setNowHp(1000000);
    frames();
    if (boss.NextSkill() == next) continue;
    fired.push_back(std::exchange(next, boss.NextSkill()));
    when.push_back(standing);
  }
  EXPECT_EQ(fired, (std::vector{slam, throws, slam}));
  ASSERT_EQ(when.size(), 3u);
  EXPECT_NEAR(when[0], 5, 0.2);
  EXPECT_NEAR(when[1], 8, 0.3);
  EXPECT_NEAR(when[2], 13, 0.4);
}

TEST_F(Raid, ABossWhoWaitsForNobodyGoesOn) {
  Fight();
  auto& boss = Boss();
  boss.SetPosition({Hero(1001).TargetPosition.x + 20, -2, 0});  // further than his skill reaches
  boss.TargetPosition = boss.MainTF().position();
  const Excel::Active* skill = Excel::SheetList::Inst->dic_Active->TryGetValue(slam);
  AttackTargets found = FindUnitTarget::FindTargetUnit(boss, skill);
  boss.FindThreadTarget(skill, found);
  ASSERT_EQ(boss.State(), UNIT_STATE::MOVE);
  for (auto& part : boss.attackTargets) part.targetList.clear();
  frames(2);
  EXPECT_EQ(boss.State(), UNIT_STATE::IDLE);
}

TEST_F(Raid, BlowsAreCappedAndStrongerByCostumes) {
  Fight();
  RaidNpcUnitBase& monster = Monster(0, 1000);
  std::vector<std::unique_ptr<Excel::Buff>> rows;
  auto row = [&](int type, double value) -> const Excel::Buff& {  // of the sheet, with another value
    Excel::Buff made = Excel::SheetList::Inst->dic_Buff->Values().front();
    made.Index = std::uint64_t(90000 + type), made.Type = type, made.Apply_Value = float(value), made.Apply_Time = 1000;
    return *rows.emplace_back(std::make_unique<Excel::Buff>(made));
  };
  for (auto [type, value] : {std::pair{Excel::Buff::maxDamage, 0.1}, {Excel::Buff::decrease, 0.2}})
    monster.Data().Buffs.AddBuf(row(type, value), 1, &monster, nullptr);
  Account::Inst->AccountState.Set(App::Enum::STATS::COS_RAID_TEAM_DMG_DECREASE, 0.15);
  monster.DisplayOnDamaged(5000, false, false, Hero(1001), {}, false);
  EXPECT_EQ(monster.NowHP, 1000 - 92);
  EXPECT_EQ(raid->Damage().Of(1001), 92);

  monster.Data().Buffs.AddShield(row(Excel::Buff::shield, 0), 1, 1000, 0.05f);
  monster.DisplayOnDamaged(5000, false, false, Hero(1001), {}, false);
  EXPECT_EQ(monster.NowHP, 1000 - 92 - 42) << "fifty went into the shield";
  EXPECT_EQ(raid->Damage().Of(1001), 2 * 92) << "which counts as damage";
  monster.Data().Buffs.InitializeBuff();  // it must not outlive its rows
}

TEST_F(Raid, EachOfNineStrikesTheBossWithinTenSeconds) {
  FightWithNine();
  Boss();
  Pass(10);
  for (int id : plan.party)
    if (id != himself) EXPECT_GT(raid->Damage().Of(id), 0) << id;
}

/// On the road an arrow takes a part of the enemy's full HP now and then. Here it strikes three times as hard.
TEST_F(Raid, WrensArrowsDoNotGrowWithTheBoss) {
  auto* passive =
      const_cast<Excel::ActiveinPassive*>(Excel::SheetList::Inst->dic_ActiveinPassive->GetPassive3Sheet(1003, 10));
  const float chance = std::exchange(passive->ActiveRate, 1.f);
  Character& wren = *(*account)->characters->AddPC(1003, nullptr, false);
  plan.party[2] = 1003;
  Fight();
  Hero(1003).SetMaxHP(1000000000), Hero(1003).setNowHp(1000000000);
  Boss();
  auto damageOf = [&](float seconds) {
    BigIntegerExtend before = raid->Damage().Of(1003);
    Pass(seconds);
    return raid->Damage().Of(1003) - before;
  };
  BigIntegerExtend plain = damageOf(20);
  wren.active["103003"] = 10;
  BigIntegerExtend harder = damageOf(20);
  passive->ActiveRate = chance;
  EXPECT_GT(harder, plain * 2);
  EXPECT_LT(harder, plain * 4);
}

/// On the road she mends the barricade; here she helps whoever needs it.
TEST_F(Raid, MarisHealsTheWounded) {
  Fight();
  Monster(0, BigIntegerExtend("1000000000000"), 9);
  Pass(3);
  GameUnit &maris = Hero(1001), &wounded = Hero(1002);
  for (GameUnit* hero : {&maris, &wounded}) hero->SetMaxHP(10000), hero->setNowHp(10000);
  wounded.setNowHp(5000);
  auto healed = [&] { return wounded.NowHP > 5000; };
  Pass(0.5);
  EXPECT_FALSE(healed());
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL, 1001, true);
  EXPECT_LT(Until(5, healed), 5);
}

TEST_F(Raid, ThrownBackHeStrikesAtOnce) {
  Fight();
  auto& hero = static_cast<RaidPcUnit&>(Hero(1002));
  hero.setNowHp(1000000);
  hero.SetPosition({20, -2, 0});
  hero.TargetPosition = hero.MainTF().position();
  EffectTarget blow;
  blow.ActiveData = Excel::SheetList::Inst->dic_Active->TryGetValue(throws);
  hero.DisplayOnDamaged(1, false, true, hero, blow, false);
  EXPECT_EQ(hero.State(), UNIT_STATE::KNOCK_BACK);
  double seconds = Until(2, [&] { return hero.State() != UNIT_STATE::KNOCK_BACK; });
  EXPECT_NEAR(seconds, 1 / 3., 0.05);
  EXPECT_GE(hero.MainTF().position().x, 7.99f);
  EXPECT_LE(hero.MainTF().position().x, 10.01f);
  EXPECT_EQ(hero.State(), UNIT_STATE::IDLE);
}

TEST_F(Raid, TheDeadOfEarlierAttemptsStayDeadAndTheGaugeKnowsThem) {
  RaidContinueInfo& carried = Remember();
  // Two lesser bosses, and what comes by the clock.
  plan.waves = {{20014, {1, 1, 1}, Wave::SemiBoss, -1, 0},
                {20014, {1, 1, 1}, Wave::SemiBoss, -1, 0.5f},
                {20016, {1, 1, 1}, Wave::Timed, 3, 0},
                {0, {}, Wave::Boss, 1000, 0}};
  carried[1000001] = "100000";
  carried[1010101] = "30";
  plan.MaxHp = 1000;
  Fight();
  EXPECT_EQ(raid->Waves().semiBoss.size(), 1u);
  auto count = [&] {
    int monsters = 0;
    for (GameUnit& unit : raid->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT)) monsters += !unit.isDieUnit;
    return monsters;
  };
  Pass(0.2);
  EXPECT_EQ(count(), 0);
  Pass(0.6);
  ASSERT_EQ(count(), 1);
  for (GameUnit& unit : raid->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT)) EXPECT_EQ(unit.NowHP, unit.MaxHP() - 30);
  float share = -1;
  static float* heard = &share;
  heard = &share;
  static constexpr auto hear = [](GameEvent& ge) {
    if (ge.ReadBool()) *heard = ge.ReadFloat();
  };
  GameEventSubject::RegisterHandler(GameEventType::UNIT_UPDATE_TOTAL_HP, +hear);
  Pass(3);  // the timed wave does not fill it again
  raid->ShowTotalHp();
  GameEventSubject::UnregisterHandler(GameEventType::UNIT_UPDATE_TOTAL_HP, +hear);
  EXPECT_GT(count(), 1);
  BigIntegerExtend left;
  for (GameUnit& unit : raid->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    if (!unit.isDieUnit && static_cast<RaidNpcUnitBase&>(unit).uniqueIdx) left += unit.NowHP;
  EXPECT_NEAR(share, (left.ToFloat() + 1000) / (2 * 330 + 1000), 0.001);
}

}  // namespace
