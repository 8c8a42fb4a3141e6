#pragma once
#include <cstdint>
#include <vector>

#include "engine/value/Value.h"
#include "game/core/time/StoredMoments.h"
#include "game/tables/heroes/Weapons.h"

class Account;

/// Which weapons can go beyond their limit today: four are drawn each day, or anew for diamonds or an ad.
class TranscendenceData {
 public:
  static constexpr int Offers = 4, MostADay = 5, TopLevel = 3;

  std::vector<int> weaponId;     ///< what is on offer; -1 where nothing was left
  std::vector<int> disableList;  ///< those that have gone beyond since the last draw
  PastMoment lastRefreshTime;
  int transcendenceCount = 0, priceRefreshCount = 0, adRefreshCount = 0;  ///< of today

  void TryRefresh();    ///< on a new day: draws, and counts from 0
  void ForceRefresh();  ///< draws now
  bool CanTranscendence(int weapon) const;

  /// A weapon has gone beyond its limit, to this level.
  void Done(int weapon, int level);

  // For the inventory, which keeps it.
  explicit TranscendenceData(Account& inst) : account(inst) {}
  void SetCandidates();              ///< every weapon that a hero can wield
  void RemoveCandidate(int weapon);  ///< it has reached the top
  void Init(const engine::Map& stored);
  engine::Map GetAllData() const;

 private:
  Account& account;
  Excel::ArmsOffer candidates, picked;
};
