#pragma once
#include <cstdint>

#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the main stage is built: it is not stored.
class LoopStageNum : public FireBaseStorageControl {
 public:
  int MaxClearStage = 1;  ///< the highest wave reached
  int CurrentStage = 1;   ///< the wave that the next battle fights
  int TakedStageMaxRewardStep = 0;
  int StageTry = 0;
  std::int64_t LastCallNetworkTime = 0;
  std::uint64_t CurrentPlayTime = 0;  ///< seconds over the account's whole life
  bool isRewardGet = false;

  void TakeRewardStageIndex() { TakedStageMaxRewardStep++, UpdateFlagSet(); }
  void ChangeStage(int wave) { CurrentStage = wave; }
  void SetDieRollBackStageId() {}  ///< where a defeat leads back to, from the current wave
  void SetReward(bool val) { isRewardGet = val; }
  BigIntegerExtend GetThisStageDropGold() const;  ///< what "some gold" is for this player; 0 before any stage
  void UpdatePlayTime() {}
  void UpdateLastCallNetworkTime() {}
  void SetRankingValyeAsync(engine::Map& json) {  ///< adds its fields to a post for the ranking
    json.set("StageTry", StageTry), json.set("NowMax", MaxClearStage), json.set("LastTime", LastCallNetworkTime);
  }
};
REGISTER_PART(LoopStageNum);
