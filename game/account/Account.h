#pragma once
// Stand-in until the account is built: nobody is signed in.
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/frame/Task.h"
#include "engine/value/Value.h"

class AccountLevel {
 public:
  bool isRun = false;
  int runAreaStageType = 1;  ///< the present run area, 1 to 5
  void SetScenarioType(bool setRun) { isRun = setRun; }
  static std::string RandomString(int length, bool addTime = false);
  std::int64_t GetCreateAccountTime() { return 0; }  ///< seconds since 1970
  std::string UID;    ///< the account id that players see
  std::string Nick;   ///< empty until the player chose one
  int CurrentLV = 1;
};

class LoopStageNum {
 public:
  bool isRewardGet = false;
  void SetReward(bool val) { isRewardGet = val; }
  std::uint64_t CurrentPlayTime = 0;  ///< seconds over the account's whole life
  int MaxClearStage = 1;              ///< the highest cleared main stage
};

/// What the player has seen: menu entries, tutorial steps, cut-scenes.
class MenuNotifi {
 public:
  bool ContainsKey(std::string_view key) const { return seen.contains(key); }
  bool TryGetValue(std::string_view key, bool& done) const {
    auto found = seen.find(key);
    done = found != seen.end() && found->second;
    return found != seen.end();
  }
  void UpdateMenunotifi(const std::string& key) { seen[key] = true; }

 private:
  std::map<std::string, bool, std::less<>> seen;
};

class SandClockManager {
 public:
  bool isActivate = false, ChangeSceneWaiting = false;
};

class CostumeMap {
 public:
  int Count() const { return 0; }
};

/// The live player state.
class Account : public std::enable_shared_from_this<Account> {
 public:
  static inline std::shared_ptr<Account> Inst;
  static inline bool isSetInst = false;  ///< the live account's data is set
  static void AccountInstRelease() { Inst = nullptr, isSetInst = false; }

  // At login, in this order: one of the first two, the third, then the stats.
  engine::Task<> AccountSetAsync(engine::Map userData);     ///< from the stored document
  engine::Task<> CreateAccountAsync(bool firstCall);        ///< makes what is missing, and writes it
  engine::Task<> InitDataAsync();                           ///< the account is live from here on
  void ModifyStats() {}
  engine::Map GetAllData() { return {}; }                   ///< every part but the profile, by its key
  void ReleaseAccountEvent() { isSetInst = false; }         ///< no more saves; the account itself stays

  AccountLevel accountLV;
  LoopStageNum loopStageNum;
  SandClockManager sandClock;
  CostumeMap costumeMap;
  MenuNotifi menuNotifi;
};
