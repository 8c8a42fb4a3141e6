/*
 * Joins a party hero's life in the stage battle to his RoadHero. While the way to the gate runs,
 * the base class gets no turn at the next action. Both sets of hearings open in reSetTerminated()
 * and close in ReleaseEvent().
 */
#include "game/stage/units/LoopPcUnit.h"

#include "game/battle/MainBattle.h"
#include "game/combat/stats/Status_Unit.h"

void LoopPcUnit::reSetTerminated() {
  EventHandlePcUnit::reSetTerminated();
  road.Reset();
  hearsParty.Open();
  road.Listen(true);
}

void LoopPcUnit::ReleaseEvent() {
  EventHandlePcUnit::ReleaseEvent();
  hearsParty.Close();
  road.Listen(false);
}

void LoopPcUnit::ResetValue() {
  EventHandlePcUnit::ResetValue();
  road.Reset();
}

void LoopPcUnit::PlayNextAction() {
  if (!road.GoesToGate()) EventHandlePcUnit::PlayNextAction();
}

void LoopPcUnit::CHARACTER_REPOSITION_SET(GameEvent&) {
  std::vector<int> party = manager->CreateUnitList();
  if (std::ranges::find(party, unit->Idx()) == party.end()) return SetTerminated();
  // Read before Spawn(), so that the last test sees the state he was in until now.
  UNIT_STATE state = State();
  if (state == UNIT_STATE::HIDE_MOVE || state == UNIT_STATE::RAID_ENTER) return;  // he leaves, and comes back there
  Spawn();
  if (state != UNIT_STATE::SPAWN_MOVE) SetPosition(SpawnMove);
}
