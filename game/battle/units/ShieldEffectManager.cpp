/*
 * Plays the clips of a shield and gives its node back to the pool after the last one.
 */
#include "game/battle/units/ShieldEffectManager.h"

#include "engine/templates/Templates.h"
#include "game/core/Resource.h"

REGISTER_COMPONENT(ShieldEffectManager);

void ShieldEffectManager::created() {
  anim = node().get<engine::Puppet>();
  if (!anim) return;
  anim->onEnd.add([this](engine::PuppetEntry& entry) {
    // Clips also end when another replaces them, so only "disappear" after BreakShield may release
    // the node.
    if (!isBreak || entry.name != "disappear") return;
    isBreak = false;
    if (!Resource::Release(&node())) node().destroy();
  });
}

void ShieldEffectManager::enabled() {
  isBreak = false;
  if (!anim) return;
  anim->set(0, "appear", false);
  anim->add(0, "idle", true);
}

void ShieldEffectManager::BreakShield() {
  isBreak = true;
  if (anim) anim->set(0, "disappear", false);
}
