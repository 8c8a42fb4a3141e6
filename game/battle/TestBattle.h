#pragma once
// For tests: a battle without rules of its own, and somebody who stands in it.
//
//   TestBattle& battle = TestBattle::Begin(world);      // MainBattle::Inst, until its node goes
//   battle.Add<TestFighter>(1).Init(std::make_shared<TestUnit>(), battle, true);
#include "game/battle/MainBattle.h"
#include "game/battle/units/GameUnit.h"
#include "game/combat/stats/TestUnit.h"

struct TestBattle : MainBattle {
  static TestBattle& Begin(engine::World& world) { return world.make("battle").add<TestBattle>(); }
  template <class T>
  T& Add(int idx = 0) {
    return *BaseUnit::CreateObject<T>(idx, *this);
  }
  AppUnitPc* CreatePC(int) override { return nullptr; }
  int BgmSoundId() const override { return 0; }
};

/// A hero without looks.
struct TestFighter : GameUnit {
  UNIT_GENERIC side = UNIT_GENERIC::PC_UNIT;
  UNIT_GENERIC GENERIC() const override { return side; }
  void ChildInit() override {}
  void Spawn() override {}
};
