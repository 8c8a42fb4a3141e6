/*
 * Receives the calls that animation clips make by name and passes them on to panels, sounds or a
 * stored callback. An argument is read from the animator on the calling node and becomes a slot or
 * sound number where one is needed. The dungeon panel is looked up anew at each call, and when
 * none is found the call does nothing.
 */
#include "game/ui/screens/AnimationHooks.h"

#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/ui/BasePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(AnimationEventHandler);
REGISTER_COMPONENT(AniParamStop);

namespace {

const std::string& argumentOf(Node& by) { return by.get<Animator>()->argument(); }
// Reads the clip's argument as a number: argument="2" means slot 2.
int numberOf(Node& by) {
  int number = 0;
  readSetting(argumentOf(by), number);
  return number;
}

RouletteAnimation* roulette(UI_PANEL panel) {
  // The cast gives null for a missing panel as well as for one that is no RouletteAnimation, so
  // callers test a single pointer.
  return UICtrl::Inst ? dynamic_cast<RouletteAnimation*>(UICtrl::Inst->GetComponetPanel(panel)) : nullptr;
}
RouletteAnimation* dungeon() { return roulette(UI_PANEL::QX_RouletteDungeonEnterPanel); }
RouletteAnimation* stoneDungeon() { return roulette(UI_PANEL::QX_DaeSoongSoongDungeonPanel); }

}  // namespace

void AnimationEventHandler::AnimCallBack() {
  // Emptied before the action runs: the action may set a callback for the next clip without losing
  // it, and a repeated call finds nothing to run.
  if (auto run = std::exchange(callbackAction, nullptr)) run();
}

void AnimationEventHandler::DungeonPlaySlotAnimation(Node& by) {
  if (auto* panel = dungeon()) panel->StartRouletteAnimation(numberOf(by));
}
void AnimationEventHandler::DungeonRouletteShowResult(Node& by) {
  if (auto* panel = dungeon()) panel->ShowRouletteResult(numberOf(by));
}
void AnimationEventHandler::DungeonRouletteResultFinish() {
  if (auto* panel = dungeon()) panel->ShowFinalRouletteResult();
}
void AnimationEventHandler::StoneDungeonPlaySlotAnimation(Node& by) {
  if (auto* panel = stoneDungeon()) panel->StartRouletteAnimation(numberOf(by));
}
void AnimationEventHandler::StoneDungeonRouletteShowResult(Node& by) {
  if (auto* panel = stoneDungeon()) panel->ShowRouletteResult(numberOf(by));
}
void AnimationEventHandler::StoneDungeonRouletteResultFinish() {
  if (auto* panel = stoneDungeon()) panel->ShowFinalRouletteResult();
}

void AnimationEventHandler::PlaySoundByEnum(Node& by) { Resource::LoadAudioClip(numberOf(by), false); }
void AnimationEventHandler::PlaySoundByName(Node& by) {
  GameManager::PlayEffectSound(Resource::LoadAudioClip(argumentOf(by)), false);
}

// Also runs from created(), so isPlay is off until isAniPlay is called.
void AniParamStop::isAniStop() { ApplyAni->setFlag("isPlay", false); }
void AniParamStop::isAniPlay() {
  ApplyAni->play("ani.play", true);
  ApplyAni->setFlag("isPlay", true);
}
void AniParamStop::isRelease() { Resource::Release(&node()); }
