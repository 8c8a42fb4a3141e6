#pragma once
// The live player state: one object for each part of what the player owns, and how all of it is made, loaded and saved.
//
//   if (Account::isSetInst()) Account::Inst->ticket->DungeonTicket.UseTicketCount();
//
// This header only names the parts; include the header of the one that you use. FireBaseStorageControl.h shows how a
// part is written. Tests make a live account with TestAccount.h.
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/frame/Routine.h"
#include "engine/frame/Task.h"
#include "engine/value/Value.h"
#include "game/account/AccountLevel.h"
#include "game/account/FireBaseStorageControl.h"
#include "game/account/StatusDetail.h"

class DungeonRankingControl;
class EventRouletteManager;
class GameEvent;
class MailBoxManager;
namespace engine::cloud {
class Transaction;
}
enum class REWARD_TYPE : int;
namespace Excel {
struct ActiveSkillLvUp;
struct ActiveSkillUnlock;
}  // namespace Excel

/// Where the account keeps one of its parts.
template <class T>
class AccountPart {
 public:
  T* get() const { return static_cast<T*>(part.get()); }
  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  explicit operator bool() const { return part != nullptr; }
  AccountPart& operator=(std::unique_ptr<T> other) {
    part = std::move(other);
    return *this;
  }

 private:
  friend class Account;
  std::unique_ptr<FireBaseStorageControl> part;
};

class Account : public std::enable_shared_from_this<Account> {
 public:
  /// None before the first login. While the game loads anew after a lost connection it is still the old one.
  static inline std::shared_ptr<Account> Inst;
  /// The account is loaded, and changes to it are saved.
  static bool isSetInst() { return InstDataSet && Inst && Inst->isOnAutoUpdate; }
  static void AccountInstRelease();

  // One for each line of the list.
#define PART(Class, member, key, order, shown) AccountPart<class Class> member;
#include "game/account/AccountParts.inc"
  // These live only while the game runs.
  std::shared_ptr<MailBoxManager> mailBox;
  std::shared_ptr<DungeonRankingControl> dungeonRanking;
  std::shared_ptr<EventRouletteManager> EventRoulette;

  Account();
  ~Account();
  const std::string& UID() const { return accountLV->UID; }

  // --- loading --- at login, in this order: one of the first two, the third, then the stats
  engine::Task<> AccountSetAsync(engine::Map userData);  ///< from the stored document
  engine::Task<> CreateAccountAsync(bool firstCall);     ///< makes the parts that are missing, and writes them
  engine::Task<> InitDataAsync();                        ///< the account is live from here on
  /// No more saves, and nothing of it listens any longer. The account itself stays: a battle may still point at it.
  void ReleaseAccountEvent();

  /// Makes one part from its stored map. Answers whether a part has this key.
  bool SetPart(std::string_view key, const engine::Map& stored, bool isConverteJson = false);
  void CreateParts();        ///< those that are missing; their changes are to be saved
  engine::Map GetAllData();  ///< every stored part but the profile, by its key

  // --- saving ---
  bool UpdateCall = false;  ///< something changed since the last write began

  void TimeUpdate();  ///< every frame of a battle: the timers, and a save once a minute
  void ResetLastUpdateTime();
  double GetLastUpdateTime() const { return LastUpdateTime; }
  /// Saves now, in full. Answers whether it did: not while a tutorial is open, without a connection, or when another
  /// device has taken over. An error is raised.
  engine::Task<bool> UpdateDataForceAsync();
  /// Answers true once everything that has changed until now is stored, by whichever save; false when this session ends
  /// before. Whoever must not forget something before its effect is saved waits for this.
  engine::Task<bool> WhenStored();
  /// Lets other documents change in the very write that stores the account next: all of it happens, or nothing does.
  /// `write` holds values only. It is repeated when nobody knows whether it was done, so let it look at what is there.
  /// What the cloud refuses is left out, and not tried again: no `write` keeps the account from being stored. So what
  /// must not be refused for something else's sake comes by itself, and what was given for it is noted in the account,
  /// too.
  void WithNextSave(std::function<void(engine::cloud::Transaction&)> write);
  /// Before the game closes, or starts anew in another language: saves what has changed, but takes a few seconds at
  /// most.
  static engine::Task<> LastSave();
  bool IsUnifyRankActivation();

  // --- rules that span several parts ---
  // Tickets, by their kind. What is no ticket counts 0.
  int GetTicketCount(REWARD_TYPE ticketType);
  bool TryUseTicket(REWARD_TYPE ticketType);

  // The way through the stages: of the run mode's present area while that is played, else of the main stage.
  int GetMaxClearStage();
  int GetCurrentStage();
  int GetTakedStageMaxRewardStep();
  void TakeRewardStageIndex();
  void ChangeStage(int idx);
  void SetDieRollBackStageId();
  // Always of the run mode's present area.
  void UpdateMaxRun(bool isWin);
  void SetBossStage(int stageID);

  /// Asks for the stats of the account and its heroes anew; CHARACTER_STATUS_UPDATE tells when they are there.
  void ModifyStats();
  bool statusUpdate = false;               ///< they are on their way
  StatusDetail AccountState;               ///< the bonuses of the whole account
  std::map<int, StatusDetail> charStatus;  ///< those of each character, by its id

  // A random ability of a hero or a costume; both are ids of their tables.
  int GetRandomCharAbilityPassiveIndex();
  int GetRandomCostumeAbilityPassiveIndex();
  // What learning a skill costs, and its next level. None when there is no such step.
  static const Excel::ActiveSkillUnlock* GetS2_ActiveSkillUnlock(int skillID);
  static const Excel::ActiveSkillLvUp* GetS2_ActiveSkillLvUp(int unitID, int skillID);

 private:
  friend struct TestAccount;
  struct Place;  // of a part: its key, its order, how it is reached
  static const std::vector<Place>& Places();
  std::vector<FireBaseStorageControl*> TotalStorage();   // what is stored, in the order of the document
  FireBaseStorageControl* PartOf(std::string_view key);  // none when there is none

  /// Whether the session that this account was loaded in still goes on. Asked after every wait: an old account must
  /// never be written over the new one.
  bool IsCurrent() const;
  void GoLive();
  void HandleGameEvent(GameEvent& ge);
  engine::Task<bool> UpdateDataAsyncCall();                          // one save cycle; answers whether it wrote
  engine::Task<bool> UpdateDataAsync(bool firstCall, bool isNewId);  // the write in it, when anything changed
  engine::Task<bool> WriteChanges(bool firstCall, bool isNewId);
  engine::Task<bool> WriteAll(bool isNewId);
  void PostRanking();
  engine::Task<bool> IsUserMultiDeviceConnectCheck();  // true: nothing may be written
  engine::Task<bool> CheckOtherDevice();
  engine::Task<> SaveWhatWasPaid();

  bool RepairRunArea();
  RunStageNum& RunTrack();
  template <class F>
  auto OnTrack(F action);
  static engine::Routine CalculateStats(std::shared_ptr<Account> account);
  void UpdateInvoke();  // the stats are there

  static inline bool InstDataSet = false;
  std::string loginKey;  // of the session that it was loaded in
  bool isOnAutoUpdate = false;
  double LastUpdateTime = 0;                   // on the game clock: when the present minute began
  int iFirebaseData_NotRedis_ForceUpdate = 0;  // 1: the next cycle posts no ranking values; 2: the running one does not
  std::vector<engine::TaskSource<bool>> awaitedStores;  // those who wait for the next write that begins
  std::vector<std::function<void(engine::cloud::Transaction&)>> withNextSave;
  std::optional<engine::Task<bool>> guard;    // the last question whether another device has signed in
  std::optional<engine::Task<bool>> writing;  // the last write that began
  int failedSaves = 0;                        // in a row
  bool statsAsked = false;                    // since the last bonuses were calculated
};
