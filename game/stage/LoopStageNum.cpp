/*
 * Keeps the player's place on the road of waves and stores it with the account. A battle's end
 * enters through UpdateMaxStage, which runs Won or Lost and then sets the update flag. Both rely
 * on ifDieRollBackStageId, which is not stored and has to be derived from CurrentStage after
 * loading or changing the wave.
 */
#include "game/stage/LoopStageNum.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/SaveNow.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/GoldProduct.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/RewardItem.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageRewards.h"

using Excel::SheetList;
using Excel::StageDataDic;

REGISTER_PART(LoopStageNum);

LoopStageNum::LoopStageNum(std::string key, const engine::Map& userData) : LoopStageNum(std::move(key)) {
  // Loading comes first, since the next two calls work on the loaded wave and time.
  Load(userData);
  SetDieRollBackStageId();
  UpdateLastCallNetworkTime();
}

void LoopStageNum::Fields(StoredFields& stored) {
  stored.AsText("_C", CurrentStage);
  stored("_L", LastCallNetworkTime);
  stored("_T", TakedStageMaxRewardStep);
  stored("StageReward", StageReward);
  stored("NowMax", MaxClearStage);
  stored("StageTry", StageTry);
  stored("PlayTime", PlayTime);
  if (isRoadWon || stored.IsReading()) stored("RoadIsWon", isRoadWon);
}

engine::Map LoopStageNum::GetAllData() {
  engine::Map all = FireBaseStorageControl::GetAllData();
  // Replaces the stored sum with the one that includes this run. Neither counter changes, so
  // saving twice adds nothing twice.
  all.set("PlayTime", std::int64_t(CurrentPlayTime()));
  return all;
}

void LoopStageNum::SetRankingValyeAsync(engine::Map& json) {
  json.set("StageTry", StageTry);
  json.set("NowMax", MaxClearStage);
  json.set("LastTime", LastCallNetworkTime);
}

// --- the way ---------------------------------------------------------------------------------------------------------

void LoopStageNum::setDirRollBackStageId(bool updateTry) {
  auto* wave = SheetList::Inst->dic_StageData->TryGetValue(CurrentStage);
  if (!wave) {
    CurrentStage = ifDieRollBackStageId = 1;
    return;
  }
  int first = Road::main.FirstWaveOf(wave->STAGE_ID());
  // With stages of five waves, going from 7 to 8 keeps the first wave 6 and the count; going from
  // 10 to 11 clears it.
  if (updateTry && first != ifDieRollBackStageId) StageTry = 0;
  ifDieRollBackStageId = first;
}

void LoopStageNum::UpdateMaxStage(bool pcWin) {
  if (pcWin)
    Won();
  else
    Lost();
  UpdateFlagSet();
}

void LoopStageNum::Won() {
  bool advanced = SheetList::Inst->dic_CONST->Stage_Max > float(CurrentStage);
  if (advanced)
    CurrentStage++;
  else
    isRoadWon = true;
  if (SandClockManager& clock = *Account::Inst->sandClock; clock.isActivate) {
    // CurrentStage is already raised here: from first wave 6, winning 9 gives 10 - 6 = 4 and goes
    // on, winning 10 gives 5 and returns to 6.
    auto* first = SheetList::Inst->dic_StageData->TryGetValue(ifDieRollBackStageId);
    if (clock.isBossTryActive)
      clock.DeactiveateSandClockClearBoss();
    else if (!first)
      clock.DeactiveateSandClock();
    else if (CurrentStage - ifDieRollBackStageId >= Road::main.WavesOf(first->STAGE_ID()))
      CurrentStage = ifDieRollBackStageId;  // the same stage, over and over
  }
  if (MaxClearStage < CurrentStage) {
    // The log takes the old highest wave, so it has to come before the assignment.
    FirebaseManager::Inst->StageClearLog(MaxClearStage);
    MaxClearStage = CurrentStage;
    isRoadWon = false;  // it has become longer
  }
  setDirRollBackStageId(true);
  // On the last wave there is no next one, so its stage starts again. This needs the first wave
  // set just above.
  if (!advanced) CurrentStage = ifDieRollBackStageId;
}

void LoopStageNum::Lost() {
  StageTry++;
  CurrentStage = ifDieRollBackStageId;
  if (SandClockManager& clock = *Account::Inst->sandClock; clock.isBossTryActive) clock.DeactiveateSandClock();
}

void LoopStageNum::AddNewStageReward() {
  for (auto& row : SheetList::Inst->dic_StageReward->Values()) {
    if (std::ranges::find(StageReward, row.ID) != StageReward.end()) continue;
    // Waves below MaxClearStage are won, so a reward at stage 10 is due only from 11 on.
    if (row.Stage >= MaxClearStage) return;  // those behind it wait, too
    RewardAddControl::ApplyRewardList(SheetList::Inst->dic_ArmsBox->GetBoxReward(row.BoxID));
    // Noted before saving, so that the save already holds the row and a reload does not pay it
    // again.
    StageReward.push_back(row.ID);
    UpdateFlagSet();
    SaveNowAndRank();
    return;
  }
}

// Goes from the highest wave to its stage and that stage's gold, so replaying an earlier stage
// does not lower it. A missing row gives a default value.
BigIntegerExtend LoopStageNum::GetThisStageDropGold() const {
  auto* wave = SheetList::Inst->dic_StageData->TryGetValue(MaxClearStage);
  auto* gold = wave ? SheetList::Inst->dic_GoldProduct->TryGetValue(wave->STAGE_ID()) : nullptr;
  return gold ? BigIntegerExtend(*gold) : BigIntegerExtend();
}

// --- time ------------------------------------------------------------------------------------------------------------

void LoopStageNum::UpdatePlayTime() { AddPlayTime(TimeControl::CurrentDeltaTime); }
// The cast drops the fraction: 1000 stored and 100.9 in this run give 1100.
std::uint64_t LoopStageNum::CurrentPlayTime() const { return PlayTime + std::uint64_t(currentPlayTime); }

LoopStageNum& MyStages() { return *Account::Inst->loopStageNum; }
