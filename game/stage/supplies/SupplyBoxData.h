#pragma once
#include <cstdint>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/time/StoredMoments.h"

/// What the player may still find today in boxes of three kinds: those on the field, those of bosses, and what every so
/// many kills bring. It also knows the box on the field, which is there again after a restart.
class SupplyBoxData : public FireBaseStorageControl {
 public:
  explicit SupplyBoxData(std::string key) : FireBaseStorageControl(std::move(key)) { TurnDays(); }
  SupplyBoxData(std::string key, const engine::Map& userData) : FireBaseStorageControl(std::move(key)) {
    Load(userData);
    TurnDays();
  }

  // Today's counts and their limits. A limit with a fraction allows one more.
  int MaxTodayGetCount() { return field.Today(); }
  float SupplyBoxCountLimit() const;
  bool isEnableGetBox() { return SupplyBoxCountLimit() > float(MaxTodayGetCount()); }
  void AddNewSupplyBox() { field.Add(); }

  int MaxBossTodayGetCount() { return boss.Today(); }
  float BossBoxCountLimit() const;
  bool isBossEnableGetBox() { return BossBoxCountLimit() > float(MaxBossTodayGetCount()); }
  void AddNewBossSupplyBox() { boss.Add(); }

  int maxTodayGotchaCount();
  float gotchaTicketCountLimit() const;
  bool canGetMoreGotchaTicket() { return gotchaTicketCountLimit() > float(maxTodayGotchaCount()); }
  void AddGotchaTicketSupplyBox();

  std::int64_t monsterKillCount = 0;  ///< towards the next of the third kind
  bool isGotchaEnableGetBox() const;  ///< enough of them
  void AddKillCount() { monsterKillCount++, UpdateFlagSet(); }
  void ResetKillCount() { monsterKillCount = 0, UpdateFlagSet(); }

  // The box on the field, in seconds of the game clock.
  PastMoment SendLastTime;        ///< when it appeared, or when the last one went away
  int SendLastIndex = 0;          ///< its row; -1 after it went away or was opened
  double RemainTime = 0;          ///< when it goes away; 0 when none lies there
  bool IsRemain = false;          ///< one lies there; never stored
  bool UpdateRemainTime() const;  ///< its time is over
  void SendSupplyBoxData();       ///< it went away
  /// What is in it was given. It still lies there, but must not come back after a restart.
  void Spend();

  engine::Map GetAllData() override;

 protected:
  void Fields(StoredFields& stored) override;

 private:
  /// A count that begins anew at midnight.
  struct Daily {
    PastMoment last;  // when it changed
    int count = 0;
    bool Turn();  // answers whether a new day has begun
    int Today();
    void Add();
  };
  void TurnDays();  // which alone is nothing to save

  Daily field, boss, gotcha;
};
