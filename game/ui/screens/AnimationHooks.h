#pragma once
// What the clips of animators call by name: <call at="0.4" operation="AnimCallBack"/>
#include <functional>

#include "engine/motion/Animator.h"
#include "game/core/Prelude.h"

/// A panel with a slot machine, whose clips tell when a slot turns and stops.
class RouletteAnimation {
 public:
  virtual ~RouletteAnimation() = default;
  virtual void StartRouletteAnimation(int slot) = 0;
  virtual void ShowRouletteResult(int slot) = 0;
  virtual void ShowFinalRouletteResult() = 0;
};

class AnimationEventHandler : public Component {
 public:
  void SetCallback(std::function<void()> action) { callbackAction = std::move(action); }

  void AnimCallBack();
  // The argument is the slot. They reach the open panel of the dungeon, if it is still open.
  void DungeonPlaySlotAnimation(Node& by);
  void DungeonRouletteShowResult(Node& by);
  void DungeonRouletteResultFinish();
  void StoneDungeonPlaySlotAnimation(Node& by);
  void StoneDungeonRouletteShowResult(Node& by);
  void StoneDungeonRouletteResultFinish();
  // The argument is the sound's id in the sound table, or its resource path.
  void PlaySoundByEnum(Node& by);
  void PlaySoundByName(Node& by);

  CLICK(AnimationEventHandler, AnimCallBack);
  CLICK(AnimationEventHandler, DungeonPlaySlotAnimation);
  CLICK(AnimationEventHandler, DungeonRouletteShowResult);
  CLICK(AnimationEventHandler, DungeonRouletteResultFinish);
  CLICK(AnimationEventHandler, StoneDungeonPlaySlotAnimation);
  CLICK(AnimationEventHandler, StoneDungeonRouletteShowResult);
  CLICK(AnimationEventHandler, StoneDungeonRouletteResultFinish);
  CLICK(AnimationEventHandler, PlaySoundByEnum);
  CLICK(AnimationEventHandler, PlaySoundByName);

 private:
  std::function<void()> callbackAction;  // for the next time only
};

/// Stops and starts the animator of an object that goes back to its pool when its clip is over.
class AniParamStop : public Component {
 public:
  void created() override { isAniStop(); }
  void isAniStop();
  void isAniPlay();
  void isRelease();
  CLICK(AniParamStop, isAniStop);
  CLICK(AniParamStop, isAniPlay);
  CLICK(AniParamStop, isRelease);

 private:
  LINK(Animator, ApplyAni);
};
