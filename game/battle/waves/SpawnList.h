#pragma once
// Monsters come in waves. A wave is made of the row that says who comes and where, and of what builds their records:
//
//   SpawnList wave(*row, [&](int id) { return std::make_shared<AppDataNPC>(id, level); }, seconds);
//   wave.SetDrops(gold, experience, karma);
//   spawnLists->Add(std::move(wave));
#include <functional>
#include <memory>
#include <vector>

#include "game/core/numbers/BigIntegerExtend.h"

class AppUnitNPC;
class MainBattle;
class Status_Unit;
namespace Excel {
struct LevelDesign;
}

/// Makes a monster's object, without record and place: `BaseUnit::CreateObject<LoopNpcUnit>`.
using MonsterKind = std::function<AppUnitNPC*(int idx, MainBattle& battle)>;

/// One wave.
class SpawnList {
 public:
  struct SpawnControl {
    int number = 0;   ///< among those of the wave, from 1; it stays when others don't come
    int spawPos = 0;  ///< the number of its point
    std::shared_ptr<Status_Unit> data;
  };

  SpawnList() = default;  ///< nobody
  SpawnList(const Excel::LevelDesign& design, const std::function<std::shared_ptr<Status_Unit>(int monsterId)>& record,
            float time = 0);
  /// What the whole wave yields. Gold and karma are shared out, gold not below 1 each; experience is whole and each
  /// monster's own.
  void SetDrops(const BigIntegerExtend& gold, const BigIntegerExtend& experience, const BigIntegerExtend& soul);

  std::vector<SpawnControl> spawnControls;
  float spawnTime = 0;                           ///< battle seconds after the wave before
  int isBoss = -1;                               ///< the defence type of its boss; -1: none
  BigIntegerExtend DropGold, DropExp, DropSoul;  ///< each monster's

  // What a mode adds to the calling of its waves.
  std::function<bool(const SpawnControl&)> comes;  ///< false: this one does not come, and nothing is made for it
  std::function<void(const SpawnControl&, AppUnitNPC&)> beforePlaced, afterPlaced;
  bool statsAtOnce = false;  ///< the records are worked out before the monsters are placed

  /// All its monsters take the field. True when one of them is a boss.
  bool CallSpawnList(MainBattle& battle, const MonsterKind& kind) const;
};

/// The waves that are still to come, and the clock that calls them: each counts from the call of the one before. It
/// runs in battle time, and only while a touch hero stands on the field and is not driving in.
class SpawnAllList {
 public:
  explicit SpawnAllList(MainBattle& Mode, MonsterKind monsters);

  void Add(SpawnList wave) { waves.push_back(std::move(wave)); }
  bool Empty() const { return waves.empty(); }
  std::size_t Count() const { return waves.size(); }
  bool HasCalled() const { return called; }  ///< one has come since the list was cleared
  const std::vector<SpawnList>& Waves() const { return waves; }

  void CallSpawnObj();   ///< starts the clock for the first wave anew
  void CallSpawnList();  ///< calls the first wave now, and starts the clock for the next
  void StopAllSpawCorList() { running = false; }
  void Clear();
  void Step();  ///< once a frame, by the battle

 private:
  bool IsDue() const;

  MainBattle& Mode;
  MonsterKind kind;
  std::vector<SpawnList> waves;
  bool running = false, called = false;
  float DeltaTime = 0;
};
