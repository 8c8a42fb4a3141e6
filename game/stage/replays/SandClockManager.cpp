/*
 * Holds the state of a replay or boss try and moves the player into it and back to the front.
 * Activating sets the flags, changes the stage and loads the scene; leaving clears them and
 * returns to the first wave of the highest stage. It also counts the tries at great bosses per day
 * and derives their price. UpdateBossTryDay has to run before the count is read, or yesterday's
 * tries still apply.
 */
#include "game/stage/replays/SandClockManager.h"

#include "game/account/Account.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"

REGISTER_PART(SandClockManager);

using Excel::SheetList;

void SandClockManager::Fields(StoredFields& stored) {
  stored("isActivate", isActivate);
  stored("stageNum", stageNum);
  stored("isBossActivate", isBossTryActive);
  stored("bossTryDay", bossTryDay);
  stored("bossTryCnt", bossTryCnt);
}

void SandClockManager::ActivateSandClock(int stageID, bool isBossStage) {
  Account& account = *Account::Inst;
  stageNum = stageID;
  isActivate = true;
  isBossTryActive = isBossStage;
  UpdateFlagSet();
  // A replay starts at the first wave of its stage, a boss try at the last: stage 3 begins at wave
  // 11, stage 200 ends at wave 1920.
  if (!isBossStage)
    account.ChangeStage(Road::Now().FirstWaveOf(stageID));
  else if (GameManager::IsRun())
    account.SetBossStage(stageID);
  else
    account.ChangeStage(Road::Now().LastWaveOf(stageID));
  account.SetDieRollBackStageId();
  GameManager::Inst->LoadMainScene(true);
}

void SandClockManager::DeactiveateSandClock() {
  if (!isActivate) return;
  Leave();
  GameManager::Inst->LoadMainScene(true);
}

// Goes back without loading the scene, which DeactiveateSandClock adds afterwards.
void SandClockManager::Leave() {
  if (!isActivate) return;
  Account& account = *Account::Inst;
  isActivate = isBossTryActive = false;
  UpdateFlagSet();
  stageNum = account.GetMaxClearStage();
  if (auto* front = SheetList::Inst->dic_StageData->TryGetValue(stageNum))
    account.ChangeStage(Road::Now().FirstWaveOf(Road::Now().StageOf(front->Stage)));
  account.SetDieRollBackStageId();
}

void SandClockManager::BossTryIsOver() { isBossTryActive = false, UpdateFlagSet(); }

// Unlike Leave, this neither moves the player nor loads a scene; the event closes panels that
// still offer to end the replay.
void SandClockManager::DeactiveateSandClockClearBoss() {
  if (!isActivate) return;
  isActivate = isBossTryActive = false;
  UpdateFlagSet();
  stageNum = Account::Inst->GetMaxClearStage();
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_REFRESH_SANDCLOCK_UI);
}

// --- tries at a boss -------------------------------------------------------------------------------------------------

void SandClockManager::UpdateBossTryDay() {
  int day = TimeControl::UTCNOW().Day();
  if (day == bossTryDay) return;
  bossTryDay = day, bossTryCnt = 0;
  UpdateFlagSet();
}

static int FreeTries() { return int(SheetList::Inst->dic_CONST->BossChallengeS1Count); }
bool SandClockManager::IsBossTryFree() const { return bossTryCnt < FreeTries(); }
int SandClockManager::BossTryRemain() const { return std::max(0, FreeTries() - bossTryCnt); }
int SandClockManager::BossTryOverCnt() const { return std::max(0, bossTryCnt - FreeTries()); }
// With two free tries at a cost of 100, the count 2 gives (0 + 1) * 100 = 100 and the count 4
// gives 300.
int SandClockManager::BossTryPrice() const {
  return (BossTryOverCnt() + 1) * int(SheetList::Inst->dic_CONST->BossChallengeS1Cost);
}
