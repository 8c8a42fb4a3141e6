/*
 * Turns rows of the level design into waves of monsters and sends them in when their time comes. A
 * SpawnList holds the records and drops of one wave and places its monsters. SpawnAllList keeps
 * the waves in order: Step runs the clock, IsDue compares it with the first wave, and
 * CallSpawnList takes that wave out, places it and starts the clock for the next.
 */
#include "game/battle/waves/SpawnList.h"

#include "game/battle/BattleRules.h"
#include "game/battle/MainBattle.h"
#include "game/battle/units/AppUnitNPC.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/ShopBuff.h"
#include "game/tables/stages/Monsters.h"

SpawnList::SpawnList(const Excel::LevelDesign& design,
                     const std::function<std::shared_ptr<Status_Unit>(int monsterId)>& record, float time)
    : spawnTime(time) {
  for (std::size_t i = 0; i < design.ID.size(); i++) {
    if (design.ID[i] == 0) continue;
    auto data = record(design.ID[i]);
    if (!data) continue;
    if (data->isBoss) isBoss = data->DefType;
    // Numbers count only the monsters kept, while positions go by the column: IDs 0, 7, 9 give
    // numbers 1 and 2 with the second and third position.
    int number = int(spawnControls.size()) + 1;
    spawnControls.push_back({number, i < design.POS.size() ? design.POS[i] : 0, std::move(data)});
  }
}

void SpawnList::SetDrops(const BigIntegerExtend& gold, const BigIntegerExtend& experience,
                         const BigIntegerExtend& soul) {
  BigIntegerExtend least = 1;
  DropExp = std::max(experience, least).ToOrigin();
  // An empty wave would divide by zero below.
  if (spawnControls.empty()) return;
  BigIntegerExtend count = spawnControls.size();
  // Gold is shared out among the monsters, but each drops at least 1; soul has no such minimum and
  // can come to nothing.
  DropGold = std::max(gold / count, least);
  DropSoul = soul / count;
}

bool SpawnList::CallSpawnList(MainBattle& battle, const MonsterKind& kind) const {
  bool boss = false;
  for (const SpawnControl& control : spawnControls) {
    if (comes && !comes(control)) continue;
    AppUnitNPC* monster = kind(control.data->Idx(), battle);
    if (!monster) continue;
    monster->Init(control.data, battle, statsAtOnce);
    if (beforePlaced) beforePlaced(control, *monster);
    monster->Spawn(control.spawPos);
    if (afterPlaced) afterPlaced(control, *monster);
    // The drops are set last, so they replace whatever the hooks above put there.
    monster->DropGold = DropGold;
    monster->DropExp = DropExp;
    monster->DropSoul = DropSoul;
    boss = boss || control.data->isBoss;
  }
  return boss;
}

// ---------------------------------------------------------------------------------------------------------------------

SpawnAllList::SpawnAllList(MainBattle& battle, MonsterKind monsters) : Mode(battle), kind(std::move(monsters)) {}

void SpawnAllList::CallSpawnObj() {
  running = !waves.empty();
  DeltaTime = 0;
  if (IsDue()) CallSpawnList();
}

void SpawnAllList::CallSpawnList() {
  if (waves.empty()) return;
  // The wave leaves the list before it is placed, so a Clear in the meantime cannot destroy it.
  SpawnList wave = std::move(waves.front());
  waves.erase(waves.begin());
  // While the wave is being placed, IsDue and Step find nothing to do.
  running = false;
  called = true;
  bool boss = wave.CallSpawnList(Mode, kind);
  Mode.CallSapwnList(boss);
  // Starts the clock for the next wave at zero. One with a time of 0 follows at once, by recursion
  // that ends with the list.
  CallSpawnObj();
}

void SpawnAllList::Clear() {
  waves.clear();
  running = called = false;
}

void SpawnAllList::Step() {
  // The clock stands still until the car is there and while the touch hero drives in.
  if (!running || waves.empty() || !Mode.HeroOfType(UNIT_TYPE::Car) || Mode.TouchHeroDrivesIn()) return;
  DeltaTime += TimeControl::CurrentDeltaTime * Mode.TimeScale();
  if (IsDue()) CallSpawnList();
}

bool SpawnAllList::IsDue() const {
  if (!running || !Mode.HeroOfType(UNIT_TYPE::Car) || Mode.TouchHeroDrivesIn()) return false;
  float faster = BattleRules::Now().turboWaves ? MainBattle::Turbo(ShopBuff::MONSTER_SPAWNSPEED_INCREASE) : 1;
  // A factor of 2 brings a wave set for 3 seconds after 1.5.
  return DeltaTime * faster >= waves.front().spawnTime;
}
