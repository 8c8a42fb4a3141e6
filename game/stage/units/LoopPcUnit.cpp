#include "game/stage/units/LoopPcUnit.h"

#include <cmath>

#include "game/battle/MainBattle.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/Looks.h"
#include "game/ui/ParticleLifeCycle.h"

struct LoopPcUnit::Hearing {
  GameEventType type;
  void (LoopPcUnit::*handler)(GameEvent&);
};
const LoopPcUnit::Hearing LoopPcUnit::hearings[] = {
    {GameEventType::CHARACTER_REPOSITION_SET, &LoopPcUnit::CHARACTER_REPOSITION_SET},
    {GameEventType::CHARACTER_UPDATE_LEVELUP, &LoopPcUnit::CHARACTER_UPDATE_LEVELUP},
    {GameEventType::COSTUME_IS_SET, &LoopPcUnit::COSTUME_IS_SET},
    {GameEventType::GAMEINFO_EQUIP_WEAPON, &LoopPcUnit::GAMEINFO_EQUIP_WEAPON},
    {GameEventType::RAID_ENTER_STAGING, &LoopPcUnit::RaidEnterStaging},
};

void LoopPcUnit::reSetTerminated() {
  EventHandlePcUnit::reSetTerminated();
  LastAttachment.reset();
  for (auto& one : hearings) GameEventSubject::RegisterHandler(one.type, {this, one.handler});
}

void LoopPcUnit::ReleaseEvent() {
  EventHandlePcUnit::ReleaseEvent();
  for (auto& one : hearings) GameEventSubject::UnregisterHandler(one.type, {this, one.handler});
}

void LoopPcUnit::ResetValue() {
  EventHandlePcUnit::ResetValue();
  LastAttachment.reset();
}

// --- what the player changes -----------------------------------------------------------------------------------------

void LoopPcUnit::CHARACTER_REPOSITION_SET(GameEvent&) {
  std::vector<int> party = manager->CreateUnitList();
  if (std::ranges::find(party, unit->Idx()) == party.end()) return SetTerminated();
  UNIT_STATE state = State();
  if (state == UNIT_STATE::HIDE_MOVE || state == UNIT_STATE::RAID_ENTER) return;  // he leaves, and comes back there
  Spawn();
  if (state != UNIT_STATE::SPAWN_MOVE) SetPosition(SpawnMove);
}

void LoopPcUnit::CHARACTER_UPDATE_LEVELUP(GameEvent& ge) {
  if (!IsMe(ge.ReadInt()) || LastAttachment || !BattleQueues::IsSeen()) return;
  Node* light = Resource::LoadResource("Effects/Common/eff_Char_Lvup", ResourceState::PoolObject, &manager->node());
  LastAttachment = light ? light->get<ParticleLifeCycle>() : nullptr;
  if (!LastAttachment) return;
  light->setPosition(TargetPosition);
  LastAttachment->OnEndEvent = [self = Ref<LoopPcUnit>(this)] {
    if (self) self->LastAttachment.reset();
  };
}

void LoopPcUnit::GAMEINFO_EQUIP_WEAPON(GameEvent& ge) {
  int weapon = ge.ReadInt();
  if (IsMe(ge.ReadInt())) EquipWeapon(weapon);
}

void LoopPcUnit::COSTUME_IS_SET(GameEvent& ge) {
  if (IsMe(ge.ReadInt())) setUnitSkinData();
}

// --- into the raid ---------------------------------------------------------------------------------------------------

void LoopPcUnit::RaidEnterStaging(GameEvent& ge) {
  constexpr int gateOpens = 0, touchHeroLeaves = 2;
  switch (ge.ReadInt()) {
    case gateOpens:
      return WaitAtTheGate();
    case touchHeroLeaves:
      SetState(UNIT_STATE::RAID_ENTER);
      destination = {manager->cameraWidth * 0.6f, -3, 0};
      delay = float(MyExtensions::Next(RandonSeed(), 0.2, 1.2));
      t = 0.1f;
      return;
    default:
      return;
  }
}

void LoopPcUnit::WaitAtTheGate() {
  if (unit->charType != UNIT_TYPE::Normal) return;
  SkillEnd();
  ClearCurrentSkill();
  SetAni(UNIT_ANI::IDLE);
  std::vector<int> party = manager->CreateUnitList();
  int place = int(std::ranges::find(party, unit->Idx()) - party.begin()) + 1;
  const CharacterSpawn* point = place <= 5 ? manager->GetSpawnPC(place) : nullptr;
  SpawnMove =
      point ? point->SpawnMove : Vec3{-2 - manager->cameraWidth, float(MyExtensions::Next(RandonSeed(), -4, -1.5)), 0};
  SetPosition(SpawnMove);
}

void LoopPcUnit::PlayNextAction() {
  if (State() == UNIT_STATE::RAID_ENTER)
    GoToGate();
  else
    EventHandlePcUnit::PlayNextAction();
}

void LoopPcUnit::GoToGate() {
  if ((delay -= TimeControl::CurrentDeltaTime) > 0) return;
  SetAni(UNIT_ANI::RUN);
  t += StepSeconds();
  float way = std::min(0.6f * (0.3f * t + 0.3f * t * t), 1.f);
  SetPosition(SpawnMove + (destination - SpawnMove) * way);
  Vec3 left = destination - MainTF().position();
  if (std::hypot(left.x, left.y) >= 1) return;
  GameEventSubject::SendGameEvent(GameEventType::RAID_ENTER_STAGING, 5);
  manager->addDelUnit(*this);
}
