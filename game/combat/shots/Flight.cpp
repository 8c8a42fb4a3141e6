// How shots fly: each kind prepares its way once and then moves a step in each frame of battle work.
#include "engine/puppets/Puppet.h"
#include "game/battle/MainBattle.h"
#include "game/battle/arena/BattleTrace.h"
#include "game/battle/party/EventHandlePcUnit.h"
#include "game/battle/units/GameUnit.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/shots/Blow.h"
#include "game/combat/shots/Projectile.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/tables/Looks.h"

namespace {

constexpr float Speed = 10;                    // of a shot that flies straight, for a Velocity of 1
constexpr float GlaiveSpeed = 0.3f;            // of a glaive that flies on, compared with its first curve
constexpr float HighArc = 3;                   // where a glaive and the shots of some bosses turn
constexpr float NearEnough = 0.2f;             // in height
constexpr int EndsAtHalfHeight = 7;            // the Type whose curve rises half as high as its target
const std::string Idle = "idle", Hit = "hit";  // the clips of a delayed rocket

/// Degrees, counter-clockwise from the right.
float AngleBetweenVector2(Vec3 from, Vec3 to) { return std::atan2(to.y - from.y, to.x - from.x) * float(180 / M_PI); }

Vec3 MoveTowards(Vec3 from, Vec3 to, float most) {
  Vec3 way = to - from;
  float length = way.length();
  return length <= most ? to : from + way * (most / length);
}

}  // namespace

void Projectile::CallMoveNext(const BattleSides& units) {
  if (BattleTrace::on && TargetPosition == bezier.p0) BattleTrace::Tell(this, "takes its first step");
  switch (flight) {
    case Flight::none:
      break;
    case Flight::straight:
      return Straight(units);
    case Flight::curve:
      return Curve(units);
    case Flight::glaive:
      return Glaive(units);
    case Flight::rocket:
      return Rocket(units);
    case Flight::delayedRocket:
      return DelayedRocket(units);
    case Flight::fixedRocket:
      return FixedPositionRocket(units);
  }
}

void Projectile::SetBezierP3(const GameUnit& unit) {
  bezier.p3 = unit.TargetPosition;
  if (unit.Data().charType == UNIT_TYPE::Barricade)
    bezier.p3.y = sender->TargetPosition.y + desc->PosY;
  else
    bezier.p3.y += unit.Data().Height() * 0.5f;
  bReverse = bezier.p0.x < bezier.p3.x;
}

// --- preparing -------------------------------------------------------------------------------------------------------

void Projectile::Prepare() {
  attacked.clear();
  t = 0;
  float forwards = bReverse ? 1 : -1, senderY = sender->TargetPosition.y;
  switch (flight) {
    case Flight::none:
      break;
    case Flight::straight:
      StartAhead();
      if (desc->Pass == 1) {
        bezier.p3.x = bezier.p0.x + Parameter(0) * forwards;
        bezier.p3.y = bezier.p0.y;
      } else {
        FaceEnd();
      }
      break;
    case Flight::curve:
      StartAhead();
      Arch(desc->Type == EndsAtHalfHeight ? senderY + (bezier.p3.y - senderY) * 0.5f : senderY + desc->Height);
      if (sender->ShootsHigh()) {
        bezier.p1 = {bezier.p0.x, HighArc, sender->TargetPosition.z};
        bezier.p2 = {bezier.p3.x, HighArc, sender->TargetPosition.z};
      }
      break;
    case Flight::glaive: {
      float away = bezier.p0.x < bezier.p3.x ? 8 : -8;
      bezier.p1 = {bezier.p3.x + away, HighArc, sender->TargetPosition.z};
      bezier.p2 = {bezier.p0.x - away, HighArc, sender->TargetPosition.z};
      break;
    }
    case Flight::rocket:
      PrepareRocket();
      break;
    case Flight::delayedRocket:
      StartAhead();
      Arch((senderY + bezier.p3.y) * 0.5f);
      rocketState = RocketState::IDLE;
      clipIsOver = false;
      aniMgr->clear();
      aniMgr->set(0, Idle, false);
      OnTimeScale();
      break;
    case Flight::fixedRocket:
      PrepareFixedRocket();
      break;
  }
}

/// As far before the sender as the row says.
void Projectile::StartAhead() {
  bezier.p0 = {bezier.p0.x + (bReverse ? desc->PosX : -desc->PosX), bezier.p0.y + desc->PosY, desc->PosZ};
  TargetPosition = bezier.p0;
}

void Projectile::Arch(float peak) {
  float step = (bezier.p3.x - bezier.p0.x) / 10, z = sender->TargetPosition.z;
  bezier.p1 = {bezier.p0.x + 4 * step, peak, z};
  bezier.p2 = {bezier.p0.x + 6 * step, peak, z};
}

void Projectile::FaceEnd() { turn = AngleBetweenVector2(bezier.p0, bezier.p3) + (bReverse ? 0 : 180); }

/// It comes from beside its target and lands somewhere around him.
void Projectile::PrepareRocket() {
  Vec3 at = target->TargetPosition;
  bezier.p0 = {at.x + desc->PosX, at.y + desc->PosY, desc->PosZ};
  Random& random = RandonSeed();
  auto scattered = [&] {
    float far = float(random.unit() * Parameter(0) / 2);
    return random.range(0, 2) == 0 ? far : -far;
  };
  bezier.p3.x += scattered();
  bezier.p3.y += scattered();
  TargetPosition = bezier.p0;
  FaceEnd();
  endsByHeight = std::abs(bezier.p0.y - bezier.p3.y) > 2;
}

/// Those of one skill come down side by side, wherever its targets stand.
void Projectile::PrepareFixedRocket() {
  int number = dynamic_cast<EventHandlePcUnit&>(*sender).projectileOrder();
  float end = manager->StrikePlace({desc->PosX - 0.25f * float(number - 1), 0}).x, start = end - manager->StrikeSlant();
  if (sender->GENERIC() != UNIT_GENERIC::PC_UNIT) {
    start = -start;
    end = -end;
    bReverse = true;
  }
  bezier.p0 = TargetPosition = {start, 5, 0};
  bezier.p3 = {end, desc->PosY * float(number), 0};
  FaceEnd();
}

// --- flying ----------------------------------------------------------------------------------------------------------

void Projectile::MoveOn() {
  TargetPosition = MoveTowards(TargetPosition, bezier.p3, StepSeconds() * desc->Velocity * Speed);
}

bool Projectile::Reached(float x) const { return bReverse ? x >= bezier.p3.x : x <= bezier.p3.x; }

void Projectile::Straight(const BattleSides& units) {
  Vec3 before = TargetPosition;
  MoveOn();
  if (desc->Pass == 1) {  // through everybody
    if (std::abs(TargetPosition.x - bezier.p3.x) < 0.3f) return Finish(true, units);
    CheckCollision(units, false, true);
    return;
  }
  bool hasTarget = FindNewTarget(units) != TargetState::FindFail;
  if (hasTarget && target->IsCollision(before)) {
    OnCollision(units);
    return Finish(true, units);
  }
  if (desc->Pass == 0 && CheckCollision(units, true, false)) return Finish(true, units);
  if (!Reached(before.x)) return;
  if (desc->Pass == 2) OnCollision(units);  // it bursts
  Finish(desc->Pass == 2, units);
}

void Projectile::Curve(const BattleSides& units) {
  if (FindNewTarget(units) == TargetState::ReFind) SetBezierP3(*target);
  t += StepSeconds() * desc->Velocity;
  Vec3 at = bezier.GetPointAtTime(t);
  TargetPosition = {at.x, at.y, TargetPosition.z};
  if (!RotateAt(TargetPosition) || t > 1) OnCollision(units);
}

void Projectile::Glaive(const BattleSides& units) {
  if (FindNewTarget(units) == TargetState::ReFind) SetBezierP3(*target);
  t += StepSeconds() * desc->Velocity * GlaiveSpeed;
  Vec3 at = bezier.GetPointAtTime(t);
  TargetPosition = {at.x, at.y, TargetPosition.z};
  Rotate(TargetPosition);
  if (t > 1) OnCollision(units);
}

void Projectile::Rocket(const BattleSides& units) {
  bool hasTarget = FindNewTarget(units) != TargetState::FindFail;
  Vec3 before = TargetPosition;
  MoveOn();
  if (hasTarget && target->IsCollision(before)) {
    OnCollision(units);
    return Finish(true, units);
  }
  if (endsByHeight ? std::abs(before.y - bezier.p3.y) < NearEnough : Reached(before.x))
    Finish(CheckCollision(units, true, false), units);
}

void Projectile::DelayedRocket(const BattleSides& units) {
  switch (rocketState) {
    case RocketState::IDLE: {
      t += StepSeconds() * desc->Velocity;
      Vec3 at = bezier.GetPointAtTime(t);
      TargetPosition = {at.x, at.y, TargetPosition.z};
      if (!RotateAt(TargetPosition) || t > 1) Burst();
      break;
    }
    case RocketState::HIT:
      break;
    case RocketState::COLLISION:
      ApplySendTargetDamage(target.get(), units);
      rocketState = RocketState::WAITING_ANICOMPLETE;
      [[fallthrough]];  // the clip may have ended in the frame of its key
    case RocketState::WAITING_ANICOMPLETE:
      if (clipIsOver) EndFlight(units);
      break;
  }
}

/// Whether its puppet has a clip that says when it hits: it would lie there for ever.
bool Projectile::CanBurst() const {
  auto* clip = aniMgr ? aniMgr->data().clip(Hit) : nullptr;
  return clip && std::ranges::any_of(clip->keys, [](auto& key) { return key.name == Hit; });
}

void Projectile::Burst() {
  rocketState = RocketState::HIT;
  auto clip = aniMgr->set(0, Hit, false);
  OnTimeScale();
  if (onKey) return;
  onKey = aniMgr->onKey.add([this](PuppetEntry& entry, const std::string& key) {
    if (entry.name == Hit && key == Hit && rocketState == RocketState::HIT) rocketState = RocketState::COLLISION;
  });
  onComplete = aniMgr->onComplete.add([this](PuppetEntry& entry) { clipIsOver |= entry.name == Hit; });
}

void Projectile::FixedPositionRocket(const BattleSides& units) {
  Vec3 before = TargetPosition;
  MoveOn();
  if (std::abs(before.y - bezier.p3.y) >= NearEnough || !Reached(before.x)) return;
  NowBlow().ApplySendTargetDamage(nullptr, bezier.p3, bezier.p3, units, false);
  ProjectileEffectCall(*manager, *desc, bezier.p3, bezier.p3, bezier.p3);
  EndFlight(units);
}

// --- the end ---------------------------------------------------------------------------------------------------------

void Projectile::ShowEnd() {
  ProjectileEffectCall(*manager, *desc, TargetPosition, TargetPosition, sender->TargetPosition);
}

/// Ends the flight, once more if a hit has ended it already: a glaive loses its next flight with that. `hit`: it has
/// met somebody, and so its end has been seen.
void Projectile::Finish(bool hit, const BattleSides& units) {
  if (!hit) ShowEnd();
  EndFlight(units);
}

void Projectile::EndFlight(const BattleSides& units) {
  if (IsTerminated()) return;
  if (BattleTrace::on) BattleTrace::Tell(this, "has arrived");
  if (lifeCount < countToLimit)
    FlyOn(units);
  else
    SetTerminated();
}

/// A glaive flies to somebody else, back only when there is nobody. Its flights run out when there is no target at all.
void Projectile::FlyOn(const BattleSides& units) {
  Ref<GameUnit> last = target;
  target = nullptr;
  while (lifeCount < countToLimit) {
    lifeCount++;
    const std::vector<GameUnit*>* found = &Seek(units, last.get());
    if (found->empty()) found = &Seek(units);
    if (found->empty()) {
      ShowEnd();
      continue;
    }
    target = found->back();
    flight = Flight::glaive;
    bezier.p0 = TargetPosition;
    SetBezierP3(*target);
    Prepare();
    return PlayNextAction();
  }
  SetTerminated();
}

// --- turning ---------------------------------------------------------------------------------------------------------

/// Up, level, down. False behind the end of the way.
bool Projectile::RotateAt(Vec3 move) {
  float side = bReverse ? 1 : -1;
  auto before = [&](Vec3 point) { return (point.x - move.x) * side > 0; };
  if ((move.x - bezier.p3.x) * side > 0) return false;
  if (!goUnit) return true;  // nothing that could be turned
  if (before(bezier.p1))
    turn = AngleBetweenVector2(move, bezier.p2) - (bReverse ? 0 : 180);
  else if (before(bezier.p2))
    turn = 0;
  else if (before(bezier.p3))
    turn = AngleBetweenVector2(move, bezier.p3) + (bReverse ? 0 : 180);
  return true;
}

void Projectile::Rotate(Vec3 move) {
  if (goUnit && lastVector != Vec2{})
    turn = bReverse ? AngleBetweenVector2({lastVector.x, lastVector.y, 0}, move)
                    : AngleBetweenVector2(move, {lastVector.x, lastVector.y, 0});
  lastVector = move.flat();
}
