#pragma once
#include <vector>

#include "engine/frame/Task.h"
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the shop is built: it is not stored.
class MonthlyManager : public FireBaseStorageControl {
 public:
  engine::Task<bool> Check() { return engine::Task<bool>::ready(false); }  ///< mails what is due today
  engine::Task<> Initialize() { return engine::Task<>::ready(); }
  void AddToFirebase(int boxID) { begun.push_back(boxID); }  ///< starts the monthly product of a box
  bool CanSkipAd() const { return false; }  ///< whether the player has bought himself free of ads
  std::vector<int> begun;
};
REGISTER_PART(MonthlyManager);
