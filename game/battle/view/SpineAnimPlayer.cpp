/*
 * Plays the clips of effects that are puppets. SpineAnimPlayer queues its listed clips each time
 * it is enabled and remembers the last entry, whose completion calls AnimationState_End and
 * returns the node to the pool. SkillSpineController plays a single clip and releases nothing.
 */
#include "game/battle/view/SpineAnimPlayer.h"

#include "engine/templates/Templates.h"
#include "game/battle/MainBattle.h"
#include "game/core/Resource.h"

REGISTER_COMPONENT(SpineAnimPlayer);
REGISTER_COMPONENT(SkillSpineController);

void SpineAnimPlayer::created() {
  anim = node().find<engine::Puppet>();
  if (!anim) return;
  anim->onComplete.add([this](engine::PuppetEntry& entry) {
    // The clips before the last complete too, and must not end the effect.
    if (&entry != last.get()) return;
    last.reset();
    AnimationState_End();
    if (!Resource::Release(&node())) node().destroy();
  });
}

std::vector<std::string> SpineAnimPlayer::ClipNames() const {
  std::vector<std::string> names;
  std::string_view left = animationNames;
  while (!left.empty()) {
    std::string_view name = left.substr(0, left.find(','));
    // The last name has no comma after it, so the step is held to what is left.
    left.remove_prefix(std::min(left.size(), name.size() + 1));
    while (!name.empty() && name.front() == ' ') name.remove_prefix(1);
    if (!name.empty()) names.emplace_back(name);
  }
  return names;
}

void SpineAnimPlayer::enabled() {
  if (!anim) return;
  bool first = true;
  for (const std::string& name : ClipNames())
    last = std::exchange(first, false) ? anim->set(0, name, false) : anim->add(0, name, false);
  // Sets the pace of the battle at once, rather than with the next update.
  update();
}

void SpineAnimPlayer::update() {
  if (anim) anim->speed = MainBattle::isOnInst() ? MainBattle::Inst->TimeScale() : 1;
}

void SkillSpineController::enabled() {
  if (auto* puppet = node().find<engine::Puppet>(); puppet && !animationToPlay.empty())
    puppet->set(0, animationToPlay, isLoop)->speed = 1;
}
