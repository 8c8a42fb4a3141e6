#pragma once
#include "engine/puppets/Puppet.h"
#include "game/core/Prelude.h"

/// The bubble around whoever is shielded. It appears, stays, and bursts when it is told to.
class ShieldEffectManager : public Component {
 public:
  void BreakShield();
  void created() override;
  void enabled() override;
  void disabled() override { isBreak = false; }

 private:
  Ref<engine::Puppet> anim;
  bool isBreak = false;
};
