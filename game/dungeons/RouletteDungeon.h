#pragma once
// What the account keeps of both dungeons: the ladder of the roulette dungeon, that of its event, and the day of the
// stone dungeon.
//
//   auto& dungeon = *Account::Inst->rouletteDungeon;
//   dungeon.NowLevel; dungeon.Event.NowLevel; dungeon.doubleCount;
//
// Draws and victories ask for a save themselves, or their callers do: what stands in one frame is stored together.
#include <string>
#include <vector>

#include "game/account/FireBaseStorageControl.h"
#include "game/dungeons/RouletteLadder.h"
#include "game/dungeons/stone/StoneDay.h"

/// The event's ladder has the same guest on all its levels.
class EventRouletteLadder : public RouletteLadder {
 public:
  int LevelCount() const override;
  const Excel::RouletteDungeonData* Row(int level) const override;
  int TryGetHelper(int selectedLevel) const override;
  int SetHelper(int selectedLevel) override { return TryGetHelper(selectedLevel); }
  void ResetRouletteHelper(int) override {}

 private:
  friend class RouletteDungeon;
  void ClearLog(int level) const override;
};

class RouletteDungeon : public FireBaseStorageControl, public RouletteLadder, public StoneDay {
 public:
  explicit RouletteDungeon(std::string baseKey);
  RouletteDungeon(std::string baseKey, const engine::Map& userData);

  EventRouletteLadder Event;
  RouletteLadder& Ladder(bool isEvent) { return isEvent ? static_cast<RouletteLadder&>(Event) : *this; }

  int LevelCount() const override;
  const Excel::RouletteDungeonData* Row(int level) const override;
  /// From level 20 on he may be a hero whom the player does not have; below, one who was his when the game started.
  int SetHelper(int selectedLevel) override;
  int TryGetHelper(int selectedLevel) const override;
  void ResetRouletteHelper(int selectedLevel) override;
  std::vector<int> RouletteHelperList;

  static void SaveData() { UpdateFlagSet(); }

  // Not stored.
  /// Ten levels were skipped at once, as the next victory screen is to know. Asking forgets it.
  bool Is10TimeSkipReward() { return std::exchange(is10TimeSkipReward, false); }
  void Set10TimeSkipReward() { is10TimeSkipReward = true; }
  /// Whoever falls may come back once in a battle.
  bool IsAlreadyRevived() const { return isAlreadyRevive; }
  void SetAlreadyRevive() { isAlreadyRevive = true; }
  void ResetAlreadyRevive() { isAlreadyRevive = false; }

 private:
  void Fields(StoredFields& stored) override;
  void ClearLog(int level) const override;
  void OpenGrownLadder();
  static std::vector<int> Guests(bool owned);

  int currentEventTarget;  ///< the event's guest; when he changes, its ladder begins anew
  std::vector<int> chCandidatesUnder20;
  bool is10TimeSkipReward = false, isAlreadyRevive = false;
};
REGISTER_PART(RouletteDungeon);
