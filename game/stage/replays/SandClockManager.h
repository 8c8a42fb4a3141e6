#pragma once
#include "game/account/FireBaseStorageControl.h"

/// The hourglass leads the player off the front of his road: back to a stage that then repeats until he ends it, or
/// ahead to a great boss. In the run mode it does the same on the road of the present area.
class SandClockManager : public FireBaseStorageControl {
 public:
  explicit SandClockManager(std::string key) : FireBaseStorageControl(std::move(key)) {}
  SandClockManager(std::string key, const engine::Map& userData) : SandClockManager(std::move(key)) { Load(userData); }

  // Written by the operations below only.
  bool isActivate = false;
  bool isBossTryActive = false;  ///< it has sent the player ahead to a boss
  int StageNumber() const { return stageNum; }

  /// Sends the player to a stage, and starts its battle.
  void ActivateSandClock(int stageID, bool isBossStage);
  void DeactiveateSandClock();           ///< back to the front, where a battle starts
  void DeactiveateSandClockClearBoss();  ///< the boss is beaten: the road goes on behind him
  void BossTryIsOver();                  ///< he had been beaten before: his stage goes on to repeat
  /// Back to the front, without a battle: the player turns to another road, on which his replay means nothing.
  void Leave();

  // Tries at a boss of the main stage, by day.
  void UpdateBossTryDay();
  bool IsBossTryFree() const;
  int BossTryRemain() const;   ///< free ones left today
  int BossTryOverCnt() const;  ///< paid ones made today
  int BossTryPrice() const;    ///< diamonds that the next paid one costs
  void UpdateBossTryPay() { bossTryCnt++; }

 protected:
  void Fields(StoredFields& stored) override;

 private:
  int stageNum = 1;  // the stage that it leads to; after the end the highest wave reached
  int bossTryDay = 0, bossTryCnt = 0;
};
