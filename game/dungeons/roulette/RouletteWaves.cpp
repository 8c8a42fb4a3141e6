/*
 * Decides which monsters enter a level and when. Set reads the sheets once into four lists: those
 * who stand there from the start, those due at a second, those due at a place, and those who come
 * from the gate in turn. CallLevel then calls the first list, and Step, once per frame, advances
 * the clocks and calls whatever is due. The lists hold pointers into the sheets, which therefore
 * must outlive this object.
 */
#include "game/dungeons/roulette/RouletteWaves.h"

#include <algorithm>

#include "game/battle/party/TouchAttack.h"
#include "game/combat/stats/AppDataNPC.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/RouletteTables.h"
#include "game/dungeons/roulette/DungeonNpcUnit.h"
#include "game/dungeons/roulette/MainBattle_RouletteDungeon.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"

using Excel::LevelDesign;
using Excel::SheetList;

/// None when nobody of it exists.
static const LevelDesign* Design(int id) {
  const LevelDesign* design = SheetList::Inst->dic_LevelDesign->TryGetValue(id);
  auto exists = [](int monster) { return SheetList::Inst->dic_Monster->ContainsKey(monster); };
  return design && std::ranges::any_of(design->ID, exists) ? design : nullptr;
}

// An unknown monster is no gate.
static bool IsGate(int monster) {
  auto* of = SheetList::Inst->dic_Monster->TryGetValue(monster);
  return of && of->IsBoss();
}

std::vector<RouletteWaves::Group> RouletteWaves::Matched(const std::vector<int>& designs,
                                                         const std::vector<int>& at) const {
  std::vector<Group> groups;
  // Entry i of one list belongs to entry i of the other; a longer list's surplus is ignored, as
  // are designs without any existing monster.
  for (std::size_t i = 0; i < std::min(designs.size(), at.size()); i++)
    if (auto* design = Design(designs[i])) groups.push_back({design, at[i]});
  return groups;
}

bool RouletteWaves::Set(const Excel::RouletteDungeonData& of, const Excel::DungeonLevelData& level) {
  // The row is kept for Wave and Step, so neither may run before Set. The two lists further down
  // are added to, not replaced: a second Set would mix two levels.
  row = &of;
  timed = Matched(of.RegenMonsterLevelID, of.RegenMonsterLevelIDTime);
  placed = Matched(of.PositionSpawnLevelID, of.PositionSpawnXPos);
  for (int id : of.RegenLevelSetID)
    if (auto* design = Design(id)) fromGate.push_back(design);
  bool hasGate = false;
  for (int id : level.LevelData) {
    auto* wave = SheetList::Inst->dic_DungeonStageData->TryGetValue(id);
    if (!wave) continue;
    for (std::size_t i = 0; i < std::min(wave->LevelID.size(), wave->LevelSpawnTime.size()); i++) {
      const LevelDesign* design = Design(wave->LevelID[i]);
      if (!design) continue;
      inTheWay.push_back(design);
      for (std::size_t k = 0; k < std::min(design->ID.size(), design->POS.size()); k++)
        if (const CharacterSpawn* point = IsGate(design->ID[k]) ? battle.GetSpawnNPC(design->POS[k]) : nullptr) {
          // If several gates have a valid point, the last one found gives the position. A boss
          // whose point is missing from the field does not count.
          gate = point->SpawnMove;
          hasGate = true;
        }
    }
  }
  return hasGate;
}

SpawnList RouletteWaves::Wave(const LevelDesign& design) const {
  return SpawnList(design, [this](int id) -> std::shared_ptr<Status_Unit> {
    // An id without a sheet row gets no status; the others get the monster level of the dungeon
    // row.
    if (!SheetList::Inst->dic_Monster->ContainsKey(id)) return nullptr;
    return std::make_shared<AppDataNPC>(*row, id, float(row->DungeonMonLv));
  });
}

/// Only the gate itself is one, whoever stands in its group.
void RouletteWaves::CallLevel() {
  auto kind = [](int id, MainBattle& of) -> AppUnitNPC* {
    if (IsGate(id)) return BaseUnit::CreateObject<DungeonNpcBossUnit>(id, of);
    return BaseUnit::CreateObject<DungeonNpcUnit>(id, of);
  };
  for (auto* design : inTheWay) Wave(*design).CallSpawnList(battle, kind);
}

template <class Kind>
void RouletteWaves::CallPassed(std::vector<Group>& groups, double now) {
  // Strictly less: a group set for second 10 comes in the first frame after 10.
  auto isPassed = [&](const Group& group) { return group.at < now; };
  for (Group& group : groups)
    if (isPassed(group)) Wave(*group.design).CallSpawnList(battle, BaseUnit::CreateObject<Kind>);
  // Called groups are removed by the same test, so each comes once, even if the hero walks back
  // and passes its place again.
  std::erase_if(groups, isPassed);
}

void RouletteWaves::Step() {
  double step = double(TimeControl::CurrentDeltaTime) * battle.TimeScale();
  fightTime += step;
  CallPassed<DungeonNpcUnit>(timed, fightTime);
  sinceGate += step;
  // The first group also waits a full interval. An empty list must be ruled out here, as the index
  // and the remainder below need at least one entry.
  if (!fromGate.empty() && sinceGate >= double(row->RegenLevelSetIDTimer)) {
    Wave(*fromGate[nextFromGate]).CallSpawnList(battle, BaseUnit::CreateObject<DungeonNpcBossRegenUnit>);
    nextFromGate = (nextFromGate + 1) % fromGate.size();
    // The surplus is dropped: with an interval of 10 and steps of 0.3 a group comes after 34
    // steps, at 10.2, and counting restarts from 0.
    sinceGate = 0;
  }
  if (TouchAttack::Ins)
    CallPassed<DungeonNpcAroundTouchAttackUnit>(placed, double(TouchAttack::Ins->MainTF().position().x));
}
