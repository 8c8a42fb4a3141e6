#pragma once
// For tests: a raid of the game's own content on a short road, and its frames.
#include <gtest/gtest.h>

#include "game/battle/TestMode.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/raid/battle/MainBattle_Raid.h"
#include "game/raid/battle/boss/RaidBoss.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"

/// A raid of the game's own content on a short road: the boss stands right behind its beginning.
struct TestRaid : TestMode {
  static constexpr int himself = 1000, slam = 200000201, throws = 200000205;
  BattleRules rules = BattleRules::Of(SceneList::Raid);
  RaidPlan plan;
  Ref<MainBattle_Raid> raid;

  TestRaid() : TestMode({himself, 1001, 1002}) {
    BattleRules::SetNow(&rules);
    plan.seconds = 120;
    plan.landscape = 501;
    plan.party = {himself, 1001, 1002};
    for (int i = 0; i < 3; i++) plan.seats.push_back({801 + i, {false, i ? -6.f : 0.f}});
    plan.BossIdx = 10911;
    plan.MaxHp = 1000000000;
    plan.skills = {{slam, 5}, {throws, 3}};
  }
  void Begin() {
    raid = world.make("raid").add<MainBattle_Raid>();
    raid->SetPlan(plan);
    Show(*raid);
  }
  void Fight() {
    Begin();
    raid->SetBattleStatus(STAGE_STATE::BATTLE);
    frames();
  }
  template <class F>
  double Until(double most, F&& happens) {
    int i = 0;
    for (; i < most * 60 && !happens(); i++) frames();
    return i / 60.;
  }
  /// A monster with a key of its own, which does nothing.
  RaidNpcUnitBase& Monster(int uniqueIdx, const BigIntegerExtend& hp, float x = 4) {
    auto& monster = *BaseUnit::CreateObject<RaidNpcUnitBase>(10101, *raid);
    monster.Init(std::make_shared<AppDataLevelNPC>(10101, AppDataLevelNPC::Levels{}), *raid, true);
    monster.uniqueIdx = uniqueIdx;
    monster.SetMaxHP(hp);
    monster.setNowHp(hp);
    monster.SetPosition({x, -2, 0});
    return monster;
  }
  /// What earlier attempts have done to the boss and his people.
  RaidContinueInfo& Remember() {
    auto& season = *Account::Inst->Raid;
    season.CurrentBattleLog = std::make_shared<RaidBattleLog>();
    season.CurrentBattleLog->LastCallBossGroup = plan.group = 101;
    return season.CurrentBattleLog->BattleAttakMonster();
  }
  /// Nine heroes on the places of the game's own team, who don't fall.
  void FightWithNine() {
    plan.party = {himself, 1001, 1002, 1003, 1004, 1005, 1006, 1008, 1009, 1010};
    plan.seats.clear();
    for (auto& seat : Excel::SheetList::Inst->dic_RaidCharData->Values())
      plan.seats.push_back({seat.SpawnPos, {seat.MeleeType == 1, seat.RangeBonus}});
    for (int id : plan.party) (*account)->characters->AddPC(id, nullptr, false);
    Fight();
    for (int id : plan.party) Hero(id).SetMaxHP(1000000000), Hero(id).setNowHp(1000000000);
  }
  GameUnit& Hero(int id) { return *raid->ctrlList.GetPC(id); }
  /// The boss, turned round, with nobody but the team before him.
  RaidNpcBossUnit& Boss() {
    auto& boss = *BaseUnit::CreateObject<RaidNpcBossUnit>(plan.BossIdx, *raid);
    boss.Init(std::make_shared<AppDataLevelNPC>(plan.BossIdx, plan.levels), *raid, true);
    boss.SetMaxHP(plan.MaxHp);
    boss.setNowHp(plan.MaxHp);
    boss.SetPosition({4, -2, 0});
    Until(10, [&] { return boss.State() == UNIT_STATE::IDLE; });
    return boss;
  }
};
