// The touch hero's part in the way from a stage into a raid: he waits for the gate, calls the others, and goes through.
#include <cmath>

#include "game/battle/MainBattle.h"
#include "game/battle/party/TouchAttack.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

/// What RAID_ENTER_STAGING tells.
enum Step { gateOpens = 0, gateIsOpen = 1, heroesFollow = 2, goneThrough = 5 };
constexpr float beforeOthers = 2;  // where the barricade stood: they see whom they follow
constexpr GameEventType staging = GameEventType::RAID_ENTER_STAGING;

}  // namespace

// Reacts to the first two steps only. The later ones he sends himself, from Staging and GoToGate,
// and they must not start the scene again.
void TouchAttack::RaidEnterStaging(GameEvent& ge) {
  int step = ge.ReadInt();
  if (isDieUnit || (step != gateOpens && step != gateIsOpen)) return;
  if (step == gateOpens) {
    manager->SetTimeScale();
    GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_DARK_APPEAR, false, unit->Idx());
    ClearCurrentSkill();
    GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_ATTACK_END);
    setBaseState(UNIT_STATE::IDLE);
    SetAni(UNIT_ANI::IDLE);
    // From here PlayNextAction runs only the part of BaseUnit, and taps are refused, until Staging
    // clears the flag.
    isRaidIdle = true;
    Spawn();
    // With the camera at x 30 this moves him 32 to the right. GoToGate measures its way from
    // SpawnMove too.
    SpawnMove.x += manager->cameraPosition.x + beforeOthers;
    SetPosition(SpawnMove);
  } else {
    manager->SetTimeScale();
    ShowDialogue(LocalizationUI::GetUiText(Excel::LanguageEnum::RaidEntranceText));
    if (aniMgr) aniMgr->set(0, "raid_go", false);
  }
  LastLookAt = true;
  node().setScale({1, 1, 1});
}

void TouchAttack::Staging() {
  node().setScale({1, 1, 1});
  manager->SetTimeScale();
  ResetDialogue();
  SetState(UNIT_STATE::RAID_ENTER);
  isRaidIdle = false;
  SetAni(UNIT_ANI::RUN);
  GameEventSubject::SendGameEvent(staging, int(heroesFollow));
  destination = RaidGate();
  t = 0.1f;
}

// With the camera at x 0 and a width of 10 the gate is at x 6.
Vec3 TouchAttack::RaidGate() const { return {manager->cameraPosition.x + manager->cameraWidth * 0.6f, -3, 0}; }

void TouchAttack::GoToGate() {
  SetAni(UNIT_ANI::RUN);
  t += TimeControl::CurrentDeltaTime * 2 * manager->TimeScale();
  // This is 0.18 * (t + t * t): 0.36 at t = 1, and the whole way at about t = 1.91. He speeds up
  // as he goes.
  float way = std::clamp(0.6f * (0.3f * t + 0.3f * t * t), 0.f, 1.f);
  Vec3 to{destination.x, destination.y, destination.y};
  Vec3 at = SpawnMove + (to - SpawnMove) * way;
  SetPosition(at);
  // Being near is not enough: without the limit on t, a start close to the gate would end the
  // scene at once.
  if (std::hypot(at.x - to.x, at.y - to.y) >= 0.2f || t <= 0.8f) return;
  GameEventSubject::SendGameEvent(staging, int(goneThrough));
  SetTerminated();
}
