#pragma once
#include "game/account/StoredFields.h"
#include "game/core/OrderedMap.h"

namespace Excel {
struct Achievement;
}

/// How far the player is with one achievement.
class Achievement {
 public:
  int level() const { return _l; }
  int consume() const { return _c; }
  int value(const Excel::Achievement& row) const;  ///< what counts for the next level
  bool CanReceive(const Excel::Achievement& row) const;

  // The account is saved for it when `updateNetwork` is set and something is different.
  void UpdateAddCount(int value, bool updateNetwork);
  bool UppendCount(int value, bool updateNetwork);  ///< false when it was that already
  void SetNextLevel(int value, bool updateNetwork);
  void SetAppendNextLevel(bool updateNetwork, int c);

  void Fields(StoredFields& stored);

 private:
  int _l = 0, _v = 0, _c = 0;
};

class AchievementMap {
 public:
  Achievement* TryGetValue(int key) { return Data.TryGetValue(key); }
  const Achievement* TryGetValue(int key) const { return Data.TryGetValue(key); }
  Achievement& Add(int key) { return Data[key]; }
  auto begin() const { return Data.begin(); }
  auto end() const { return Data.end(); }
  int GetReceiveItem() const;  ///< how many can be claimed

 private:
  friend class AchievementManager;
  OrderedMap<int, Achievement> Data;
};
