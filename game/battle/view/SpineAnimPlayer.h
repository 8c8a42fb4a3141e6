#pragma once
#include <string>
#include <vector>

#include "engine/puppets/Puppet.h"
#include "game/core/events/GameEventHandler.h"

/// On an effect that is a puppet: plays its clips one after another at the pace of the battle, then goes back to its
/// pool.
class SpineAnimPlayer : public GameEventHandler {
 public:
  SETTING(std::string, animationNames, "");  ///< "appear, idle, disappear"

  void HandleGameEvent(GameEvent&) override {}
  std::vector<GameEventType> EventList() override { return {}; }
  virtual void AnimationState_End() {}  ///< the last clip is over

  void created() override;
  void enabled() override;
  void update() override;

 protected:
  std::vector<std::string> ClipNames() const;
  Ref<engine::Puppet> anim;
  engine::PuppetEntryRef last;  ///< with its end the effect ends
};

/// On an effect of a skill: plays one clip whenever it is shown.
class SkillSpineController : public Component {
 public:
  SETTING(std::string, animationToPlay, "");
  SETTING(bool, isLoop, false);
  void enabled() override;
};
