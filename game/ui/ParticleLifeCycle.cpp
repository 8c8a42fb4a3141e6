/*
 * Plays a pooled effect once for each showing: enabled starts it, afterUpdate waits until no
 * particle is alive, and OnDestroyObject ends it. Landings reach the effect's owner through the
 * ParticleCollision children, which are linked to it in created.
 */
#include "game/ui/ParticleLifeCycle.h"

#include "engine/templates/Templates.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"

REGISTER_COMPONENT(ParticleLifeCycle);
REGISTER_COMPONENT(ParticleCollision);
REGISTER_COMPONENT(ParticleEndCallbackListener);
REGISTER_COMPONENT(ParticleCliper);

void ParticleLifeCycle::created() {
  ChildList = node().findAll<ParticleCollision>();
  for (auto& child : ChildList) child->ParentComp = this;
  particle = node().find<Particles>();
  if (particle) particle->loop = false;
}

void ParticleLifeCycle::enabled() {
  isDestroy = false;
  ViewEffect();
}

void ParticleLifeCycle::ViewEffect() {
  if (particle) particle->play();
}

void ParticleLifeCycle::afterUpdate() {
  if (particle && !particle->alive()) OnDestroyObject();
}

void ParticleLifeCycle::OnDestroyObject() {
  // Set before the callbacks run, so an action that ends the effect again returns here.
  if (std::exchange(isDestroy, true)) return;
  ClearCollisionAction();
  if (auto ended = std::exchange(OnEndEvent, nullptr)) ended();
  // What the pool does not take back is destroyed.
  if (!Resource::Release(&node())) node().destroy();
}

void ParticleLifeCycle::AddCollisionAction(std::function<void(ParticleLifeCycle&)> action) {
  // Each child gets its own copy, which replaces the action it had.
  for (auto& child : ChildList)
    if (child) child->OnCallbackEvent = action;
}

void ParticleLifeCycle::isLoopOnAndDestoryObj() {
  if (particle) particle->loop = false;
  // Destroys this component and not the node, so afterUpdate no longer hands the object back.
  destroy();
}

void ParticleCollision::created() {
  if (auto* particles = node().get<Particles>())
    particles->onLanded.add([this] {
      auto landed = OnCallbackEvent;  // it may end the effect, and with it itself
      if (landed && ParentComp) landed(*ParentComp);
    });
}

void ParticleEndCallbackListener::created() {
  if (auto* particles = node().get<Particles>())
    particles->onStopped.add([] { GameEventSubject::SendGameEvent(GameEventType::ON_PARTICLE_SYSTEM_STOPED); });
}

void ParticleCliper::SetClipping(bool isOn) {
  for (auto& particles : node().findAll<Particles>()) particles->clipped = isOn;
}
