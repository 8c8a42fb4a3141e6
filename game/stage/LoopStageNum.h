#pragma once
#include <cstdint>
#include <vector>

#include "game/account/FireBaseStorageControl.h"

/// How far the player has come on the road of the main stages. Waves are keys of StageData.
class LoopStageNum : public FireBaseStorageControl {
 public:
  explicit LoopStageNum(std::string key) : FireBaseStorageControl(std::move(key)) {}
  LoopStageNum(std::string key, const engine::Map& userData);

  int CurrentStage = 1;             ///< the wave that the next battle fights; written by ChangeStage
  int MaxClearStage = 1;            ///< the highest wave reached: all below it have been won
  bool isRoadWon = false;           ///< and that one, too: the road ends there
  int ifDieRollBackStageId = 1;     ///< where a defeat leads back to: the first wave of the present stage
  int StageTry = 0;                 ///< defeats since then
  int TakedStageMaxRewardStep = 0;  ///< steps of the reward track that were taken
  std::vector<int> StageReward;     ///< rows of the rewards that come by themselves and were paid

  void ChangeStage(int wave) { CurrentStage = wave; }  ///< whoever calls it tells the account, and the next line
  void SetDieRollBackStageId() { setDirRollBackStageId(false); }
  bool HasWon(int wave) const { return wave < MaxClearStage || (isRoadWon && wave == MaxClearStage); }
  void UpdateMaxStage(bool pcWin);  ///< what a battle's end means for the way
  void AddNewStageReward();         ///< pays one of the rewards that come by themselves, if one is due
  void TakeRewardStageIndex() { TakedStageMaxRewardStep++, UpdateFlagSet(); }
  BigIntegerExtend GetThisStageDropGold() const;  ///< what goods are worth that are sold as gold

  void UpdatePlayTime();                  ///< every frame
  std::uint64_t CurrentPlayTime() const;  ///< seconds over the account's whole life
  void AddPlayTime(double seconds) { currentPlayTime += seconds; }

  // The time away. A reward is pending from the loss of focus until the player has taken it.
  std::int64_t LastCallNetworkTime = 0;  ///< since when the player is away
  std::int64_t LastGapWorkTime = 0;      ///< how long that is, in seconds
  bool isRewardGet = false;              ///< nothing is pending
  bool isAdWatched = false;              ///< whose end decides how much it is
  void UpdateLastCallNetworkTime();
  void SetReward(bool val);
  void UpdateOfflineReward();  ///< offers what is pending, if it is worth anything; when the player looks again

  engine::Map GetAllData() override;
  void SetRankingValyeAsync(engine::Map& json);  ///< adds its fields to a post for the ranking

 protected:
  void Fields(StoredFields& stored) override;

 private:
  void setDirRollBackStageId(bool updateTry);
  void Won();
  void Lost();

  std::uint64_t PlayTime = 0;  // before this run
  double currentPlayTime = 0;  // in it
};

LoopStageNum& MyStages();  ///< how far the player is who is signed in
