#pragma once
// For tests: the whole game in the run mode, with a party that is strong enough.
//
//   TestRun run;
//   EXPECT_TRUE(run.ArrivesAt(2));
#include "game/core/GameManager.h"
#include "game/run/MainBattle_Run.h"
#include "game/run/RunStageNum.h"
#include "game/stage/battle/TestRoad.h"
#include "game/tables/stages/StageData.h"

struct TestRun : TestRoad {
  explicit TestRun(int area = 1) {
    for (int id : {1001, 1002, 1003, 1005, 1006}) run("give CHARACTER 1 " + std::to_string(id));
    run("raise 120 8");
    run("skip-tutorial");
    way().MaxClearStage = 121;
    GoRunning(area);
  }
  void GoRunning(int area) {
    Account::Inst->accountLV->SetRunAreaType(area);
    GameManager::Inst->LoadScene(SceneList::Scenario_Run, false);
    driver->frames(3);
  }
  MainBattle_Run& running() { return dynamic_cast<MainBattle_Run&>(*MainBattle::Inst); }
  bool IsRunning() { return dynamic_cast<MainBattle_Run*>(MainBattle::Inst.get()); }
  RunStageNum& progress() { return RunStageNum::Of(*Account::Inst, Account::Inst->accountLV->runAreaStageType); }
  /// The wave is there, and somebody in it.
  bool ArrivesAt(int wave, double seconds = 20) {
    return Within(seconds, [&] {
      return !GameManager::isSwitching && IsRunning() && running().pDesc && running().pDesc->Stage == wave &&
             running().State == STAGE_STATE::BATTLE && Monsters() > 0;
    });
  }
};
