/*
 * Plays the gate's clips in step with the heroes, who talk with it through RAID_ENTER_STAGING.
 * When the opening clip has run its length it sends gateIsOpen; each goneThrough that comes back
 * plays the entering clip and lowers the count, and the last one queues the closing clip. Either
 * the end of the animation or the time limit leads to EnterRaid.
 */
#include "game/raid/season/RaidGateAnimPlayer.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"

REGISTER_COMPONENT(RaidGateAnimPlayer);

using enum GameEventType;

namespace {

enum Step { gateIsOpen = 1, goneThrough = 5 };  // what RAID_ENTER_STAGING tells
enum Clip : std::size_t { opening, idle, entering };
constexpr float longest = 10;  // seconds; then the raid begins without those who are stuck

}  // namespace

void RaidGateAnimPlayer::Listen(bool isOn) {
  if (isOn)
    GameEventSubject::RegisterHandler(RAID_ENTER_STAGING, {this, &RaidGateAnimPlayer::HandleGameEvent});
  else
    GameEventSubject::UnregisterHandler(RAID_ENTER_STAGING, {this, &RaidGateAnimPlayer::HandleGameEvent});
}

void RaidGateAnimPlayer::enabled() {
  auto names = ClipNames();
  last.reset();
  forceT = t = 0;
  isInit = isOver = false;
  // The clips are found by their place in the list, so at least three are needed; without them t
  // stays 0 and the gate reports itself open at once.
  if (anim && names.size() > entering) {
    t = anim->set(0, names[opening], false)->length();
    anim->add(0, names[idle], true);
    Resource::LoadAudioClip(SoundEnum::DUNGEON_ENTER, true);
  }
  characterCount = Account::Inst ? int(Account::Inst->characters->Count()) - 1 : 0;  // the barricade stays behind
  Listen(true);
  SpineAnimPlayer::update();
}

void RaidGateAnimPlayer::disabled() {
  Listen(false);
  isOver = true;
}

void RaidGateAnimPlayer::update() {
  SpineAnimPlayer::update();
  if (isOver) return;
  forceT += TimeControl::CurrentDeltaTime;
  t -= TimeControl::CurrentDeltaTime;
  // The exchange lets this go out once. The gate hears its own message too, and ignores it because
  // it is not goneThrough.
  if (t < 0 && !std::exchange(isInit, true)) GameEventSubject::SendGameEvent(RAID_ENTER_STAGING, int(gateIsOpen));
  if (forceT <= longest) return;
  EnterRaid();
  if (!Resource::Release(&node())) node().destroy();
}

void RaidGateAnimPlayer::HandleGameEvent(GameEvent& ge) {
  auto names = ClipNames();
  if (ge.ReadInt() != goneThrough || isOver || !anim || names.size() <= entering) return;
  anim->set(0, names[entering], false);
  // With three heroes, the first two entries return to idle and the third brings the count to 0
  // and closes the gate.
  if (--characterCount < 1)
    last = anim->add(0, names.back(), false);
  else
    anim->add(0, names[idle], true);
}

void RaidGateAnimPlayer::EnterRaid() {
  // The clip's end and the time limit can both arrive here, and a disabled gate is over as well;
  // only the first call on a gate still running loads the scene.
  if (std::exchange(isOver, true)) return;
  GameManager::Inst->LoadScene(SceneList::Raid, true);
}
