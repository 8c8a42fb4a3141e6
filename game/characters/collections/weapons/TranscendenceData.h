#pragma once
#include <cstdint>
#include <vector>

#include "game/account/StoredFields.h"
#include "game/tables/heroes/Weapons.h"

class Account;

/// Which weapons can go beyond their limit today: four are drawn each day, or anew for diamonds or an ad.
class TranscendenceData {
 public:
  static constexpr int Offers = 4, MostADay = 5, TopLevel = 3;

  std::vector<int> weaponId;     ///< what is on offer; -1 where nothing was left
  std::vector<int> disableList;  ///< those that have gone beyond since the last draw
  std::int64_t lastRefreshTime = 0;
  int transcendenceCount = 0, priceRefreshCount = 0, adRefreshCount = 0;  ///< of today

  void TryRefresh();    ///< on a new day: draws, and counts from 0
  void ForceRefresh();  ///< draws now
  bool CanTranscendence(int weapon) const;

  void SetCandidates();              ///< every weapon that a hero can wield
  void RemoveCandidate(int weapon);  ///< it has reached the top
  void Fields(StoredFields& stored);
  void Read(const engine::Value& stored);

  explicit TranscendenceData(Account& inst) : account(inst) {}

 private:
  Account& account;
  Excel::ArmsOffer candidates, picked;
};
