/*
 * Prepares an account, an opponent who mirrors it, and the means to start a fight between them.
 * The constructor switches the mode and the rules to PvP before it takes the snapshot of the
 * player's team. Begin hands `opponent` over and then creates the battle, so a test has to change
 * either team before that call.
 */
#pragma once
// For tests: two teams of the game's own heroes in the arena.
#include <gtest/gtest.h>

#include "engine/value/Json.h"
#include "game/battle/TestMode.h"
#include "game/battle/party/LoopDummyUnit.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/pvp/PvPInfo.h"
#include "game/pvp/TeamSnapshot.h"
#include "game/pvp/battle/MainBattle_Pvp.h"

struct TestPvp : TestMode {
  std::shared_ptr<PvPRanking> opponent = std::make_shared<PvPRanking>();
  Ref<MainBattle_Pvp> fight;

  TestPvp() : TestMode({1001, 1002, 1007}) {
    GameManager::Mode = SceneList::PvP;
    BattleRules::SetNow(&BattleRules::Of(SceneList::PvP));
    *(*account)->pvp->team = {1001, 1002, 1007, -1, -1};
    opponent->nick = "Mirror", opponent->account = "mirror", opponent->ranking = 10;
    opponent->GetAllData = TeamSnapshot::Of(*Account::Inst);
    *opponent->team = *(*account)->pvp->team;
  }

  void Begin() {
    MainBattle_Pvp::CurrentRanking = opponent;
    fight = Show(world.make("fight").add<MainBattle_Pvp>());
  }
  void Fight() {
    Begin();
    // Skips the countdown: the state is set directly, without waiting for the panel's animation.
    fight->SetBattleStatus(STAGE_STATE::BATTLE);
    frames();
  }
  GameUnit& Hero(int id, bool his = false) {
    for (GameUnit& unit : fight->ctrlList.GetUnit(his ? UNIT_GENERIC::NPC_UNIT : UNIT_GENERIC::PC_UNIT))
      if (unit.Data().Idx() == id && unit.GetDummyType() == UNIT_DUMMY_TYPE::NONE) return unit;
    // A missing hero ends the test with his id instead of handing back a reference to nothing.
    throw std::runtime_error(fmt::format("{} is not there", id));
  }
};
