#pragma once
// Stand-in until the account is built: nobody is signed in.
#include <memory>
#include <string>

class AccountLevel {
 public:
  bool isRun = false;
  int runAreaStageType = 1;  ///< the present run area, 1 to 5
  void SetScenarioType(bool setRun) { isRun = setRun; }
  static std::string RandomString(int length, bool addTime = false);
};

class LoopStageNum {
 public:
  bool isRewardGet = false;
  void SetReward(bool val) { isRewardGet = val; }
};

class SandClockManager {
 public:
  bool isActivate = false, ChangeSceneWaiting = false;
};

/// The live player state.
class Account {
 public:
  static inline std::shared_ptr<Account> Inst;
  static inline bool isSetInst = false;  ///< the live account's data is set
  static void AccountInstRelease() { Inst = nullptr, isSetInst = false; }

  AccountLevel accountLV;
  LoopStageNum loopStageNum;
  SandClockManager sandClock;
};
