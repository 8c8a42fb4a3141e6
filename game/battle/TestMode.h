#pragma once
// For tests: the game's own content, a new player with some heroes, and room for the battle of a mode.
//
//   struct Lift : TestMode {
//     Ref<MainBattle_Elevator> lift;
//     Lift() : TestMode({1001, 1002}) {}
//     void Ride() { lift = Show(world.make("lift").add<MainBattle_Elevator>()); }
//   };
#include <gtest/gtest.h>

#include <initializer_list>
#include <memory>

#include "game/account/Account.h"
#include "game/account/TestAccount.h"
#include "game/battle/BattleRules.h"
#include "game/battle/MainBattle.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/core/TestGame.h"
#include "game/tables/sheets/ShippedSheets.h"

struct TestMode : testing::Test, TestGame {
  ShippedSheets sheets;
  std::unique_ptr<TestAccount> account;

  explicit TestMode(std::initializer_list<int> heroes) {
    device.content = engine::programFolder() / "../../content";
    world.make("game").add<GameManager>();
    frames();
    account = std::make_unique<TestAccount>();
    for (int id : heroes) (*account)->characters->AddPC(id, nullptr, false);
  }
  ~TestMode() override {
    MainBattle::isClearInst();
    BattleRules::SetNow(nullptr);
    GameManager::Mode = SceneList::Logo;
    Account::AccountInstRelease();
  }
  /// A camera looks at it, and it begins.
  template <class Battle>
  Battle& Show(Battle& battle) {
    battle.AdjustCameraScale(world.make("camera").add<engine::Camera>());
    frames(2);
    return battle;
  }
  void Pass(double seconds) { frames(int(seconds * 60 + 0.5)); }
  template <class F>
  bool Until(double most, F&& happens) {
    for (int i = 0; i < most * 60 && !happens(); i++) frames();
    return happens();
  }
};
