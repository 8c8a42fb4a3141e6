#pragma once
#include <cstdint>

#include "game/account/StoredFields.h"
#include "game/core/OrderedMap.h"
#include "game/core/time/StoredMoments.h"

/// How far the player is with one quest today.
class DailyQuest {
 public:
  enum class State : int { Idle = 0, RewardGetEnable = 1, RewardGetComplete = 2 };

  int value() const { return _v; }
  State state() const { return _s; }

  // The account is saved for it when `updateNetwork` is set.
  void UpdateAddCount(int value, bool updateNetwork) { ForceSet(_v + value, _s, updateNetwork); }
  void ForceSet(int value, State type, bool updateNetwork);
  void SetRewardGetComplete(bool updateNetwork) { ForceSet(_v, State::RewardGetComplete, updateNetwork); }

  void Fields(StoredFields& stored) {
    stored("_s", _s);
    stored.AsText("_v", _v);
  }

 private:
  int _v = 0;
  State _s = State::Idle;
};

/// The quests of the day. They all begin anew at the game's midnight; what was not claimed by then is lost.
class DailyQuestMap {
 public:
  DailyQuestMap() { Init(false); }
  explicit DailyQuestMap(const engine::Map& objDic);
  engine::Map GetAllData();

  bool ResetCurrentTime(bool NetworkUpdate);  ///< answers whether a new day has begun
  void FinalDailyQuestObjectSet(bool updateNetwork);

  DailyQuest* TryGetValue(int key) { return Data.TryGetValue(key); }
  const DailyQuest* TryGetValue(int key) const { return Data.TryGetValue(key); }
  DailyQuest& Add(int key) { return Data[key]; }
  auto begin() const { return Data.begin(); }
  auto end() const { return Data.end(); }
  int GetReceiveItem() const;  ///< how many can be claimed

 private:
  void Init(bool NetworkUpdate);
  void DataResetting();

  PastMoment _T;  // when the day's quests began
  OrderedMap<int, DailyQuest> Data;
};
