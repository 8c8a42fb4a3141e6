// The touch hero as the party's car: he drives in, opens the way for the others, and takes them along in the end.
#include "game/battle/MainBattle.h"
#include "game/battle/party/TouchAttack.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"

// Both ranges rest on the order of UNIT_STATE: a state put between their ends counts as driving,
// too.
bool TouchAttack::IsDriving() const {
  return (_state >= UNIT_STATE::SPAWN_MOVE && _state <= UNIT_STATE::SPAWN_CLOSE) ||
         (_state >= UNIT_STATE::HIDE_MOVE && _state <= UNIT_STATE::HIDE_CLOSE);
}

void TouchAttack::Spawn() {
  const MainBattle::SpawnPoints* points = manager->GetSpawn(CharacterSpawn::State::Car);
  if (!points || points->empty()) return;
  spawn = points->begin()->second.Spawn;
  SpawnMove = points->begin()->second.SpawnMove;
}

void TouchAttack::StopLooping() {
  if (aniMgr && aniMgr->current()) aniMgr->current()->loop = false;
}

void TouchAttack::MoveSpawObj() {
  AppUnitPc::MoveTranslate();
  bool leaves = _state == UNIT_STATE::HIDE_MOVE;
  // On the way out he asks for the fade once past the middle of the view, before he arrives.
  if (leaves && TargetPosition.x > manager->cameraPosition.x) AskForFade();
  if (spawnMoveX == 0 && spawnMoveY == 0) ArriveInPlace();
}

void TouchAttack::ArriveInPlace() {
  isInSpawnPosition = true;
  switch (_state) {
    case UNIT_STATE::SPAWN_MOVE:
      StopLooping();
      GameEventSubject::SendGameEvent(GameEventType::CHARACTER_CAR_REBATCH_POSITION);
      // SetState is refused while he drives, so the steps of driving go through setBaseState.
      return setBaseState(UNIT_STATE::IDLE);
    case UNIT_STATE::HIDE_MOVE:
      // Until HideStage is set he stays in HIDE_MOVE and asks again on the next call; only then
      // does he die and go. CallHideMove has cleared it at the start.
      if (!HideStage) return AskForFade();
      setBaseState(UNIT_STATE::DEAD);
      return SetTerminated();
    case UNIT_STATE::TOUCH_RETREAT:
      Face(true);
      return SetState(UNIT_STATE::IDLE);
    default:
      return setBaseState(UNIT_STATE::IDLE);
  }
}

void TouchAttack::SetHideUnit_ToCar() {
  OnGameEnd();
  StopLooping();
  Face(true);
  CallHideMove();
}

/// To the right from where he stands, if that is ahead of his place.
void TouchAttack::CallHideMove() {
  SetTimeScale(3);
  HideStage = false;
  // With SpawnMove.x at -4 and himself at 2 the goal is 7. A second call, after the door has
  // closed, counts on from there: 7 becomes 12.
  SpawnMove.x = std::max(SpawnMove.x, TargetPosition.x) + 5;
  setBaseState(UNIT_STATE::HIDE_MOVE);
}

/// Held with an open door he waits until everybody is in.
void TouchAttack::SetHideOpenCall() {
  int heroes = 0;
  bool onTheWay = false;
  for (GameUnit& hero : manager->ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT)) {
    heroes++;
    UNIT_STATE state = hero.State();
    onTheWay |=
        hero.unit->charType == UNIT_TYPE::Normal && state >= UNIT_STATE::HIDE_MOVE && state <= UNIT_STATE::HIDE_CLOSE;
  }
  // Only heroes of type Normal in a hiding state hold the door. Each call counts anew and returns
  // while one is left; with a single hero in the list he closes without waiting.
  if (heroes > 1 && onTheWay) return;
  if (aniMgr) aniMgr->set(0, "door_close", false);
  setBaseState(UNIT_STATE::HIDE_CLOSE);
}

void TouchAttack::OnAniComplete(engine::PuppetEntry& track) {
  // Only the end of the current clip moves the door and the states on; the end of a track already
  // replaced must not skip a step.
  bool current = aniMgr && aniMgr->current().get() == &track;
  if (current && track.name == "raid_go") return Staging();
  switch (_state) {
    case UNIT_STATE::HIDE_CLOSE:
      if (current) CallHideMove();
      break;
    case UNIT_STATE::SPAWN_CLOSE:
      if (current) setBaseState(UNIT_STATE::IDLE);
      break;
    case UNIT_STATE::SPAWN_CALL:
      if (!current) break;
      if (aniMgr) aniMgr->set(0, "door_close", false);
      setBaseState(UNIT_STATE::SPAWN_CLOSE);
      GameEventSubject::SendGameEvent(GameEventType::CHARACTER_CAR_REBATCH_POSITION);
      break;
    default:
      AppUnitPc::OnAniComplete(track);
  }
}

// --- Death -----------------------------------------------------------------------------------------------------------

void TouchAttack::UNIT_TOUCHATTACK_IS_DIE(GameEvent&) { ForceDie(); }

void TouchAttack::ForceDie() {
  if (isDieUnit || isDead) return;
  setNowHp(0);
  SetUnitDieStatus();
}

void TouchAttack::OnDeadEvent() {
  SkillEnd();
  // Set before the events go out: the handler of UNIT_TOUCHATTACK_IS_DIE calls ForceDie, which
  // returns at once on isDead.
  isDead = true;
  GameEventSubject::SendGameEvent(GameEventType::GRAYSCALE_CAMERA, true);
  manager->SetTimeScale();
  GameEventSubject::SendGameEvent(GameEventType::UNIT_TOUCHATTACK_IS_DIE);
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_DARK_APPEAR, false, unit->Idx());
  GameEventSubject::SendGameEvent(GameEventType::GRAYSCALE_CAMERA, true);
}
