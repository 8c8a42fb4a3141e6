/*
 * Carries a stolen amount of life along a curve to the unit it heals and pays it out on arrival.
 * Fly takes a pooled node and sets its start, target, progress and amount; update moves it until
 * the progress reaches 1, and End lets go of the target before the node returns to the pool.
 */
#include "game/battle/units/LifeStealEffectManager.h"

#include <cmath>

#include "engine/motion/Particles.h"
#include "engine/templates/Templates.h"
#include "game/battle/units/GameUnit.h"
#include "game/core/Resource.h"

REGISTER_COMPONENT(LifeStealEffectManager);

namespace {

constexpr float speed = 2;  // it takes half a second
constexpr Vec3 chest{0, 1, 0};

// Starts and ends at rest: 0 gives 0, 0.5 gives 0.125 * 4 = 0.5, and 1 gives 1.
float smootherStep(float t) { return t * t * t * (10 + t * (6 * t - 15)); }

/// Around the origin rather than straight on: the direction turns evenly, and so does the distance.
Vec3 onTheArc(Vec3 from, Vec3 to, float t) {
  float a = from.length(), b = to.length();
  // A point at the origin has no direction to turn from, and the division by its length would
  // fail, so the way is straight.
  if (a < 1e-4f || b < 1e-4f) return from + (to - from) * t;
  float cosine = std::clamp((from.x * to.x + from.y * to.y + from.z * to.z) / (a * b), -1.f, 1.f);
  float angle = std::acos(cosine), sine = std::sin(angle);
  if (sine < 1e-3f) return from + (to - from) * t;
  Vec3 direction = from * (std::sin((1 - t) * angle) / sine / a) + to * (std::sin(t * angle) / sine / b);
  return direction * (a + (b - a) * t);
}

}  // namespace

void LifeStealEffectManager::Fly(Node& parent, GameUnit& to, GameUnit& from, BigIntegerExtend value) {
  Node* made = Resource::LoadResource("Effects/Pc/eff_003_S2", ResourceState::PoolObject, &parent);
  auto* flight = made ? made->get<LifeStealEffectManager>() : nullptr;
  if (!flight) return;
  Random& random = parent.world().random().looks;
  flight->fromPos = from.TargetPosition + chest + Vec3{random.range(-1.f, 1.f), random.range(-1.f, 1.f), 0};
  flight->to = to;
  flight->t = 0;
  flight->stealedValue = std::move(value);
  made->setPosition(flight->fromPos);
  // A node from the pool can still hold the trail of its last flight.
  if (auto* trail = made->find<engine::Trail>()) trail->clear();
}

void LifeStealEffectManager::update() {
  if (!to || to->isDieUnit) return End();  // nobody is brought back to life
  t += speed * time().delta;
  // The target's place is read anew each frame, so the flight follows a unit that moves.
  if (t < 1) return node().setPosition(onTheArc(fromPos, to->TargetPosition + chest, smootherStep(t)));
  EffectTarget heal;
  heal.hardCodeType = EffectTarget::stolenLife;
  to->RecoverHpValue(stealedValue, &heal);
  End();
}

void LifeStealEffectManager::End() {
  to.reset();
  if (!Resource::Release(&node())) node().destroy();
}
