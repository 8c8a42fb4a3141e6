#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the run mode is built: it is not stored.
class RunStageNum : public FireBaseStorageControl {
 public:
  int MaxClearStage = 1;
  int CurrentStage = 1;
  int TakedStageMaxRewardStep = 0;

  void TakeRewardStageIndex() { TakedStageMaxRewardStep++, UpdateFlagSet(); }
  void ChangeStage(int wave) { CurrentStage = wave; }
  void SetDieRollBackStageId() {}
  void UpdateMaxStage(bool /*pcWin*/) {}  ///< the result of a wave
  void SetBossStage(int /*stageID*/) {}   ///< below 1: the boss of the highest wave reached
};
REGISTER_PART(RunStageNum);
