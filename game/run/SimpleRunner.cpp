#include "game/run/SimpleRunner.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/run/MainBattle_Run.h"
#include "game/run/RunAreas.h"
#include "game/run/RunStageNum.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/stages/Road.h"

void SimpleRunner::Look() {
  if (GameManager::isSwitching || !MainBattle::isOnInst()) return;
  if (!GameManager::IsRun()) {
    int best = 0;
    auto reached = [](int area) { return RunStageNum::Of(*Account::Inst, area).MaxClearStage; };
    for (int area = 1; area <= RunAreas::count; area++)
      if (RunAreas::IsOpen(area) && (!best || reached(area) > reached(best))) best = area;
    if (!best) return;
    Account::Inst->accountLV->SetRunAreaType(best);
    return GameManager::Inst->LoadScene(SceneList::Scenario_Run, true);
  }
  if (TimeControl::CurTime - lastParty > 600) ChooseParty();
  int wave = Account::Inst->GetCurrentStage();
  if (TouchAttack::Ins) leastHp = std::min(leastHp, TouchAttack::Ins->HpShare());
  if (std::exchange(lastWave, wave) <= wave) return;
  wasEasy = Account::Inst->runStageNum1 && std::exchange(leastHp, 1.f) > 0.5f;
  if (wasEasy) TryBoss();
}

/// The weakest one runs along; of the others the best for each place stay behind.
void SimpleRunner::ChooseParty() {
  lastParty = TimeControl::CurTime;
  StringMapCharacter& roster = *Account::Inst->characters;
  std::vector<Character*> heroes;
  for (auto& [id, hero] : roster)
    if (hero->Tag && hero->Tag->charType == UNIT_TYPE::Normal) heroes.push_back(hero.get());
  if (heroes.size() < 2) return;
  std::ranges::sort(heroes, {}, [](Character* hero) { return hero->Tag->Final_ATK(); });
  std::vector<int> lenders(5, -1), runners(roster.S2_SpawnPosition.size(), -1);
  for (int& place : lenders) {
    if (heroes.size() < 2) break;
    place = heroes.back()->ID;
    heroes.pop_back();
  }
  for (std::size_t i = 0; i < runners.size() && i < heroes.size(); i++) runners[i] = heroes[i]->ID;
  if (lenders == roster.GetS2_AbilityUnits() && runners == roster.S2_SpawnPosition) return;
  roster.S2_SpawnPosition = runners;
  roster.UpdateRealSpawnPosition_S2(&lenders);
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_REPOSITION_SET);
}

void SimpleRunner::TryBoss() {
  PriceAsset& coins = Account::Inst->assets->Assets(REWARD_TYPE::S2_BOSS_COIN);
  if (!coins.CheckCost(1) || Account::Inst->sandClock->isActivate) return;
  coins.Calculator(1);
  Account::Inst->sandClock->ActivateSandClock(Road::run.StageOf(Account::Inst->GetMaxClearStage()), true);
}
