#pragma once
// What the player gets for the time that he plays: a row of steps, which begins anew every day, and the last step's
// reward once more for an ad. The gem mine and the gold that gathers by itself keep their clocks here, too.
#include <cstdint>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/time/StoredMoments.h"

namespace Excel {
struct ConnectedEvent;
}

class AdvertAttendent : public FireBaseStorageControl {
 public:
  explicit AdvertAttendent(std::string key) : FireBaseStorageControl(std::move(key)) {}
  AdvertAttendent(std::string key, const engine::Map& userData);

  // --- the steps ---
  int curStepLv = 0;                   ///< taken today, and so the number of the present step
  double TodayPassedTime = 0;          ///< seconds played today, as long as there was a step to play for
  std::int64_t TodayReceivedTime = 0;  ///< what the steps that were taken today have asked for
  bool IsLastADRewardReceive = false;
  bool isEndTodayReward = true;  ///< there is something to play for at all

  bool isResetCheck();                                     ///< whether a new day has begun, which starts the steps anew
  const Excel::ConnectedEvent* GetCurrentMaxTime() const;  ///< the present step; none when all are taken
  double Remain() const;                                   ///< seconds to play for it
  bool isNextRewardOn();                                   ///< it can be taken now
  int GetCountCanReceive() const;                          ///< steps that wait to be taken, the one for an ad included
  bool isAdRewardOn() const;                               ///< all are taken, and the reward for an ad is left
  /// Takes the present step, when it is due. Answers the row that is to be paid, or none.
  const Excel::ConnectedEvent* setNextReward();
  /// The same for the reward for an ad.
  const Excel::ConnectedEvent* SetAdRewardReceive();
  void UpdatePassedTime();  ///< every frame

  // --- gold by itself ---
  double AutoGoldTime = 0;
  int AutoGoldCollect = 0;
  void AddAutoGoldTime(float input);  ///< every frame

  // --- the gem mine ---
  Deadline NextDiamondGetTime;  ///< when it is full: in seconds since 1970
  void ResetNextDiamondGetTime();

 protected:
  void Fields(StoredFields& stored) override;

 private:
  PastMoment lastRwdTime;  // when the day of the steps began
};
