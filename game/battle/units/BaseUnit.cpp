/*
 * Puts units into the battle's tree and list, gives them their time, and takes them out again. A
 * new unit gets its node first and its manager on entering the list; its time comes from that
 * manager unless SetTimeScale gave it its own. SetTerminated marks it once and hands it to the
 * manager for removal, while ClearObject also frees its looks and destroys its node.
 */
#include "game/battle/units/BaseUnit.h"

#include "game/battle/MainBattle.h"
#include "game/core/Game.h"
#include "game/core/Resource.h"
#include "game/core/time/TimeControl.h"

Random& BaseUnit::RandonSeed() { return Game::World().random().battle; }

Node& BaseUnit::NewNode(int idx, MainBattle& parent) {
  Node& made = parent.world().make(std::to_string(idx), &parent.node());
  made.setTag(nameOf(ResourceState::InGameUnit));
  return made;
}

void BaseUnit::Enter(MainBattle& parent) {
  manager = parent;
  parent.ctrlList.AddUnit(*this);
}

void BaseUnit::ClearBaseCtrl() {
  for (auto& object : Game::World().tagged(nameOf(ResourceState::InGameUnit)))
    if (BaseUnit* unit = object ? object->get<BaseUnit>() : nullptr) unit->ClearObject();
}

float BaseUnit::TimeScale() const {
  if (!manager) return 0;
  // A pause wins over the unit's own scale: one set to 2 still gets the battle's scale then.
  return isOnCustomTime && !manager->OnPauseTime() ? ownTimeScale : manager->TimeScale();
}

void BaseUnit::SetTimeScale(float value) {
  ownTimeScale = value;
  isOnCustomTime = true;
  OnTimeScale();
}

void BaseUnit::ResetCustomTimeScale() {
  ownTimeScale = 1;
  isOnCustomTime = false;
  OnTimeScale();
}

float BaseUnit::StepSeconds() const { return TimeControl::CurrentDeltaTime * TimeScale(); }

void BaseUnit::ResetValue() {
  TargetPosition = {20, 0, 0};
  ResetCustomTimeScale();
}

void BaseUnit::PlayNextAction() { TargetPosition = node().position(); }

void BaseUnit::SetTerminated() {
  if (isTerminated) return;
  // Set before the next call, because GameUnit's isDieUnitStateSet reads it.
  isTerminated = true;
  isDieUnitStateSet();
  if (manager) manager->addDelUnit(*this);
}

void BaseUnit::DestoryGameObject() {
  // What Resource does not take back is destroyed here.
  if (goUnit && !Resource::Release(goUnit.get())) goUnit->destroy();
  goUnit.reset();
}

void BaseUnit::Free() {
  DestoryGameObject();
  SetTerminated();
}

void BaseUnit::ClearObject() {
  if (gone()) return;
  Free();
  node().destroy();
}
