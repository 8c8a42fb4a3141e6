#pragma once
// For tests: two teams of the game's own heroes in the arena.
#include <gtest/gtest.h>

#include "engine/value/Json.h"
#include "game/account/TestAccount.h"
#include "game/battle/party/LoopDummyUnit.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/core/TestGame.h"
#include "game/pvp/PvPInfo.h"
#include "game/pvp/TeamSnapshot.h"
#include "game/pvp/battle/MainBattle_Pvp.h"
#include "game/tables/sheets/ShippedSheets.h"

struct TestPvp : testing::Test, TestGame {
  ShippedSheets sheets;
  std::unique_ptr<TestAccount> account;
  std::shared_ptr<PvPRanking> opponent = std::make_shared<PvPRanking>();
  Ref<MainBattle_Pvp> fight;

  TestPvp() {
    device.content = engine::programFolder() / "../../content";
    world.make("game").add<GameManager>();
    frames();
    account = std::make_unique<TestAccount>();
    GameManager::Mode = SceneList::PvP;
    BattleRules::SetNow(&BattleRules::Of(SceneList::PvP));
    for (int id : {1001, 1002, 1007}) (*account)->characters->AddPC(id, nullptr, false);
    *(*account)->pvp->team = {1001, 1002, 1007, -1, -1};
    opponent->nick = "Mirror", opponent->account = "mirror", opponent->ranking = 10;
    opponent->GetAllData = TeamSnapshot::Of(*Account::Inst);
    *opponent->team = *(*account)->pvp->team;
  }
  ~TestPvp() {
    MainBattle::isClearInst();
    BattleRules::SetNow(nullptr);
    GameManager::Mode = SceneList::Logo;
    Account::AccountInstRelease();
  }

  void Begin() {
    MainBattle_Pvp::CurrentRanking = opponent;
    fight = world.make("fight").add<MainBattle_Pvp>();
    fight->AdjustCameraScale(world.make("camera").add<engine::Camera>());
    frames(2);
  }
  void Fight() {
    Begin();
    fight->SetBattleStatus(STAGE_STATE::BATTLE);
    frames();
  }
  void Pass(double seconds) { frames(int(seconds * 60 + 0.5)); }
  GameUnit& Hero(int id, bool his = false) {
    for (GameUnit& unit : fight->ctrlList.GetUnit(his ? UNIT_GENERIC::NPC_UNIT : UNIT_GENERIC::PC_UNIT))
      if (unit.Data().Idx() == id && unit.GetDummyType() == UNIT_DUMMY_TYPE::NONE) return unit;
    throw std::runtime_error(fmt::format("{} is not there", id));
  }
};
