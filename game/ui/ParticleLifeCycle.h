#pragma once
// The life of a pooled effect: it plays when it is handed out and goes back to its pool when its last particle is gone.
#include <functional>
#include <vector>

#include "engine/motion/Particles.h"
#include "game/ui/effects/CustomSorting.h"

class ParticleCollision;

class ParticleLifeCycle : public CustomSortingObject {
 public:
  /// Runs once, when the effect ends, and is forgotten.
  std::function<void()> OnEndEvent;

  void ViewEffect();       ///< plays it again
  void OnDestroyObject();  ///< ends it now
  /// For each particle that lands. Gone when the effect ends.
  void AddCollisionAction(std::function<void(ParticleLifeCycle&)> action);
  void ClearCollisionAction() { AddCollisionAction({}); }
  /// It goes back to its pool, maybe before its end: those who wait may be gone when it is shown again.
  void ForgetActions() { OnEndEvent = nullptr, ClearCollisionAction(); }
  /// From now on somebody else decides when the object goes: it plays to its end once and stays.
  void isLoopOnAndDestoryObj();

  void created() override;
  void enabled() override;
  void afterUpdate() override;
  void destroyed() override { ChildList.clear(); }

 private:
  std::vector<Ref<ParticleCollision>> ChildList;
  Ref<Particles> particle;
  bool isDestroy = false;  // it has ended for this showing
};

/// On the part of an effect whose particles fall to a floor.
class ParticleCollision : public CustomSortingObject {
 public:
  std::function<void(ParticleLifeCycle&)> OnCallbackEvent;
  Ref<ParticleLifeCycle> ParentComp;
  void created() override;
};

/// Tells the event bus when the particles of its node have stopped.
class ParticleEndCallbackListener : public Component {
 public:
  void created() override;
};

/// Cuts the particles below it at the panel around them, or lets them fly over its edge.
class ParticleCliper : public Component {
 public:
  void SetClipping(bool isOn);
};
