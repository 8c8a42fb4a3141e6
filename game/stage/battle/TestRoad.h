#pragma once
// For tests: the whole game on the main stage, as a player gets it, whose tutorial is over. Nobody touches anything.
//
//   TestRoad road;
//   road.StandAt(5);                                             // the wave
//   EXPECT_TRUE(road.Within(60, [&] { return road.way().CurrentStage == 6; }));
#include <random>

#include "engine/cloud/Cloud.h"
#include "engine/cloud/Faults.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/device/Files.h"
#include "engine/driver/Driver.h"
#include "engine/frame/TestWorld.h"
#include "game/Start.h"
#include "game/account/Account.h"
#include "game/battle/units/AppUnitNPC.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/battle/MainBattle_Loop.h"

struct TestRoad : engine::TestWorld {
  std::unique_ptr<engine::Driver> driver;

  TestRoad() {
    device.applicationVersion = gameVersion;
    device.content = engine::programFolder() / "../../content";
    device.data = engine::programFolder() / "data";
    auto local = std::make_shared<engine::cloud::local::LocalBackend>(world);
    world.part<engine::cloud::Cloud>().use(std::make_shared<engine::cloud::Faults>(world, std::move(local)));
    driver = std::make_unique<engine::Driver>(world, device, startGame);
    run("seed 1");
    run("enter");
  }

  /// A command of the driver.
  std::string run(const std::string& command) { return driver->run(command); }
  void Pass(double seconds) { driver->frames(int(seconds * 60 + 0.5)); }
  /// Whether it comes true within so many seconds of the game.
  template <class F>
  bool Within(double seconds, F&& happens) {
    for (int i = 0; i < seconds * 60 && !happens(); i++) driver->frames(1);
    return happens();
  }

  /// A whole number below `count`, the same in every run.
  int Chance(int count) { return int(chance() % unsigned(count)); }
  std::minstd_rand chance;

  MainBattle_Loop& battle() { return dynamic_cast<MainBattle_Loop&>(*MainBattle::Inst); }
  LoopStageNum& way() { return *Account::Inst->loopStageNum; }
  const BigIntegerExtend& Owned(REWARD_TYPE type) { return Account::Inst->assets->Assets(type).Value(); }

  /// There, and the party has taken its places.
  void StandAt(int wave) {
    run("stage " + std::to_string(wave));
    if (!Within(10, [&] { return !battle().TouchHeroDrivesIn() && Monsters() > 0; }))
      throw std::runtime_error("nobody comes in wave " + std::to_string(wave));
  }
  int Monsters() {
    int count = 0;
    for ([[maybe_unused]] GameUnit& monster : MainBattle::Inst->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT)) count++;
    return count;
  }
};
