#pragma once
#include "game/account/FireBaseStorageControl.h"
#include "game/tables/RewardItem.h"

namespace Excel {
struct StageReward_S2;
}

/// How far the player has come in one area of the run mode. Waves are keys of StageData, ten to a stage: nine of them
/// make a lap that repeats, and the tenth, the boss's, comes only when he is tried.
class RunStageNum : public FireBaseStorageControl {
 public:
  explicit RunStageNum(std::string key) : FireBaseStorageControl(std::move(key)) {}
  RunStageNum(std::string key, const engine::Map& userData);
  static constexpr int areas = 5;
  static RunStageNum& Of(const Account& account, int area);  ///< from 1; any other number means the first

  int CurrentStage = 1;             ///< the wave that the next battle fights; written by ChangeStage
  int MaxClearStage = 1;            ///< the highest wave reached
  int ifDieRollBackStageId = 1;     ///< where a defeat leads back to: the first wave of the present stage
  int StageTry = 0;                 ///< defeats since then
  int TakedStageMaxRewardStep = 0;  ///< steps of the reward track that were taken
  int LastRewardGetStage = 0;       ///< the highest stage whose first victory was paid

  void ChangeStage(int wave) { CurrentStage = wave; }  ///< whoever calls it tells the account, and the next line
  void SetDieRollBackStageId() { setDirRollBackStageId(false); }
  void SetBossStage(int stageID);  ///< the boss of a stage is next; below 1: that of the highest one reached
  /// Whose boss the hourglass offers: that of the present stage, or of one ahead to whom nothing on the way could hold
  /// up a player who has come so far on the road. Not again before he has beaten one, when that was too much.
  int StageOfBoss() const;
  /// The highest one, too: then his road ends there.
  bool HasBeatenBossOf(int stage) const;
  void TakeRewardStageIndex() { TakedStageMaxRewardStep++, UpdateFlagSet(); }
  void UpdateMaxStage(bool pcWin);  ///< what a battle's end means for the way
  /// Pays for the boss who has just been beaten, and answers what. Before UpdateMaxStage: it goes by the wave that was
  /// won.
  std::vector<RewardItem> AddNewStageReward(int area);
  static const Excel::StageReward_S2* GetStageReward(int area, int stage);  ///< none when it gives nothing

 protected:
  void Fields(StoredFields& stored) override;

 private:
  void setDirRollBackStageId(bool updateTry);
  void AddSkipped(int area, int stage, std::vector<RewardItem>& rewards) const;
  void Won();
  void Lost();
};
REGISTER_PART(RunStageNum);
