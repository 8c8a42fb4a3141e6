#pragma once
#include <cstdint>
#include <vector>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/time/StoredMoments.h"

/// The gift of each day, and the days of a player who was away for long. Days turn with the game's calendar.
class EventAttendData : public FireBaseStorageControl {
 public:
  static constexpr int NoTrack = 999;

  explicit EventAttendData(std::string key) : FireBaseStorageControl(std::move(key)) {}
  EventAttendData(std::string key, const engine::Map& userData) : EventAttendData(std::move(key)) { Load(userData); }

  // --- every day --- counted by claims: who stays away goes on where he was
  bool isReward() const;  ///< today's gift is taken
  int CurrentDayNum();    ///< the day to be claimed next, from 1
  void ReceiveUpdate();   ///< it is taken now

  // --- after an absence --- each day with a visit grants one more. Positions count from 0
  bool isComeback();               ///< there are days to come; starts them when the absence was long enough
  void CheckComebackAttendent();   ///< grants today's, when it is due
  void AttentendComebackReward();  ///< grants one more
  bool CanAttendentComeback() { return isComeback() && !IsLastReceiveCombackRewardDay(); }
  bool IsReceiveComebackReward(int position) const;
  void ReceiveComebackReward(int position);
  int GetReceivedComebackItemCount() const { return int(received.size()); }
  bool IsLastReceiveCombackRewardDay() const;              ///< the last day was granted today
  int GetCountCanReceive() const;                          ///< granted, but not taken
  int LastComebackDay() const { return lastComebackDay; }  ///< how many are granted; NoTrack: he was never away

 protected:
  void Fields(StoredFields& stored) override;

 private:
  PastMoment lastUpdateTime;
  int lastDayNum = 1;
  PastMoment lastComebackUpdateTime;
  int lastComebackDay = NoTrack;
  std::vector<int> received;
};
REGISTER_PART(EventAttendData);
