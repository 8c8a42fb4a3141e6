#pragma once
#include <cstdint>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/time/StoredMoments.h"

namespace Excel {
struct StageTimerBuff;
}

/// The buff that runs for a while on the road, and the offer of the next one: drawn by chance, it first has to ripen.
class StageBuff : public FireBaseStorageControl {
 public:
  explicit StageBuff(std::string key) : FireBaseStorageControl(std::move(key)) {}
  StageBuff(std::string key, const engine::Map& userData) : StageBuff(std::move(key)) { Load(userData); }

  // Rows of the sheet StageTimerBuff; none for -1 and for what the sheet no longer knows.
  const Excel::StageTimerBuff* Running() const;
  const Excel::StageTimerBuff* Offered() const;
  std::int64_t RemainTime() const;  ///< seconds that the running buff still has; 0 or less: it is over
  std::int64_t CoolTime() const;    ///< seconds until the offer may be taken
  /// Until one may be taken again, also while one runs; 0: now.
  std::int64_t SecondsToNext() const;
  bool HasRun() const { return remainTime > 0; }  ///< a buff was taken and has not been cleared away
  bool IsCooling() const { return coolTime > 0; }

  /// The offer, drawn anew when there is none. False when chance brings none.
  bool SetNextNewBuff(const Excel::StageTimerBuff*& row);
  /// Another offer in place of this one, counted against the day's limit. Nothing when there is no other.
  void RerollNewBuff();
  bool CanRerollBuff();         ///< today
  bool HasAnotherBuff() const;  ///< chance could bring another offer
  int RefreshCount() const { return refreshCount; }

  void SetNewBuff(bool viewAd) { SetNewBuff(nextBuff, viewAd); }
  /// For whoever had to wait for an advert: the offer that it was about.
  void SetNewBuff(int offered, bool viewAd);
  void RemoveCurBuff();
  void RemoveCoolTime();

  /// Clears the buff away when its time is over, with what it gave. Answers whether it did.
  bool EndWhenOver();
  void Resume();  ///< a new battle of the road has begun, and knows of no buff yet

 protected:
  void Fields(StoredFields& stored) override;

 private:
  static const Excel::StageTimerBuff* Draw();
  void Apply(const Excel::StageTimerBuff& row) const;

  int curBuff = -1, nextBuff = -1;
  // On the game clock; 0: none.
  Deadline remainTime;  // when the running buff ends
  Deadline coolTime;    // from when the offer may be taken
  PastMoment lastRefreshTime;
  int refreshCount = 0;  // on that day
};

StageBuff& MyStageBuff();  ///< of the player who is signed in
