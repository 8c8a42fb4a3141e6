/*
 * Moves a party hero behind the touch hero, lets him strike in a fixed rhythm and answers calls
 * for his passive. Each frame PlayNextAction steps the dust, settles an interrupted call, runs the
 * cooldown and the blow timer, and then leaves the rest to FollowingHero, whose hooks are narrowed
 * here. A call arrives as an event in UseSkill, which plays a clip; TellSkillUsed sends the
 * callback at the clip's key event, or earlier if the clip is lost. RefreshPassive4 fills the
 * shared passive record from the hero's learned skills.
 */
#include "game/run/RunPcUnit.h"

#include <charconv>
#include <cmath>

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

using Param = PROJECTILE_PARAM;
using Excel::SheetList;

namespace {

constexpr float atkTime = 2;  // seconds between two blows, however fast he is
constexpr float size = 0.7f;  // of a hero in other modes: there is much field
constexpr const char *stands = "idle2", *calledOn = "buff";

constexpr int hurriesHisSkills = 1211;  // the number of a blow

}  // namespace

// --- What he does for the touch hero ---------------------------------------------------------------------------------

bool RunPcUnit::Passive4th::isOn() const {
  auto owner = parentCharacter.lock();
  // Both counters must have reached their thresholds; a threshold of 0 asks for no blows or hits.
  if (!sheet || !owner || owner->S2HitValue < hitCount || owner->S2BeHitValue < beHitCount || owner->IsS2Cooldown())
    return false;
  // This one skips the chance and draws no random number; the others compare a fresh draw with
  // ActiveRate.
  return sheet->SkillNumber == strikesDodgers || float(RandonSeed().unit()) <= sheet->ActiveRate;
}

float RunPcUnit::Passive4th::cooldownTime() const {
  // The third value of the row is the cooldown; without a row, or with a shorter one, the usual 60
  // seconds hold.
  constexpr std::size_t entry = 2;
  constexpr float usual = 60;
  return sheet && sheet->Value.size() > entry ? float(sheet->Value[entry]) : usual;
}

bool RunPcUnit::Passive4th::Is(int number) const { return sheet && sheet->SkillNumber == number; }

double RunPcUnit::Passive4th::Value(std::size_t index) const {
  return sheet && index < sheet->Value.size() ? sheet->Value[index] : 0;
}

void RunPcUnit::RefreshPassive4() {
  // Assigned before the check: without a character the link becomes empty, and isOn then answers
  // false.
  passive4->parentCharacter = character;
  if (!character) return;
  for (auto& [key, level] : character->active) {
    int id = 0;
    // A key that does not begin with a number leaves id at 0.
    std::from_chars(key.data(), key.data() + key.size(), id);
    const Excel::Active* skill = SheetList::Inst->dic_Active->TryGetValue(id);
    if (!skill || !Excel::ActiveDic::IsActiveInPassive4(id)) continue;
    auto* row = skill->SkillNumber ? SheetList::Inst->dic_ActiveinPassive->GetPassive3Sheet(skill->SkillNumber, level)
                                   : nullptr;
    // The first skill of this kind decides. If it has no row, the former sheet and counts stay as
    // they are.
    if (!row) return;
    passive4->sheet = row;
    // Rounded, not cut off: 14.9999 counts as 15. Passives that wait for neither blows nor hits
    // get 0 for both counts.
    int count = int(std::nearbyint(passive4->Value(0)));
    using enum Passive4th::Number;
    passive4->hitCount = passive4->Is(stealsLife) || passive4->Is(strikesTwice) ? count : 0;
    passive4->beHitCount = passive4->Is(steadies) || passive4->Is(sharpens) ? count : 0;
    return;
  }
}

void RunPcUnit::UseSkill(GameEvent& ge) {
  if (!IsMe(ge.ReadInt())) return;
  // Answers a call that is still open before the flag is set again, so that each call gets its own
  // callback.
  TellSkillUsed();
  isSkillToBeTold = true;
  if (passive4->sheet) CreateEffectActiveinPassive(passive4->sheet->ActiveEffect);
  // In these states no clip is played. The flag stays set, and PlayNextAction tells it in a later
  // frame because another clip is running.
  if (_state == UNIT_STATE::SPAWN_MOVE || _state == UNIT_STATE::HIDE_MOVE || _state == UNIT_STATE::RAID_ENTER) return;
  SetState(UNIT_STATE::ATTACK_ING);
  aniNow = UNIT_ANI::NONE;
  Play(UNIT_ANI::NONE, {calledOn});
}

/// Once for each call, and also when something cuts his clip short.
void RunPcUnit::TellSkillUsed() {
  // The flag is cleared before the event goes out, so a listener that leads back here cannot cause
  // a second callback.
  if (std::exchange(isSkillToBeTold, false))
    GameEventSubject::SendGameEvent(GameEventType::S2_ActivateSkill_Callback, unit->Idx());
}

void RunPcUnit::AniKeyEvent(std::string_view name) {
  FollowingHero::AniKeyEvent(name);
  if (name == calledOn) TellSkillUsed();
}

void RunPcUnit::OnAniComplete(engine::PuppetEntry& track) {
  if (track.name == calledOn) SetState(UNIT_STATE::IDLE);
  FollowingHero::OnAniComplete(track);
}

// --- Coming and going ------------------------------------------------------------------------------------------------

void RunPcUnit::reSetTerminated() {
  FollowingHero::reSetTerminated();
  road.Reset();
  road.Listen(true);
  hearsRun.Open();
}

void RunPcUnit::ReleaseEvent() {
  FollowingHero::ReleaseEvent();
  road.Listen(false);
  hearsRun.Close();
}

void RunPcUnit::SetTerminated() {
  // Told before the base call, while he still counts as present; a second call on one already
  // terminated tells nothing.
  if (manager && !IsTerminated()) TellSkillUsed();
  FollowingHero::SetTerminated();
}

void RunPcUnit::ResetValue() {
  FollowingHero::ResetValue();
  road.Reset();
  atkT = 0;
}

void RunPcUnit::ChildInit() {
  FollowingHero::ChildInit();
  // Multiplies the scale that the base has left: 1 becomes 0.7.
  if (goUnit) goUnit->setScale(goUnit->scale() * size);
  RefreshPassive4();
}

void RunPcUnit::Spawn() {
  std::vector<int> party = manager->CreateUnitList();
  // Seats count from 1: in a party of 5, 8, 3 number 8 sits on seat 2. One who is not in the party
  // gets the seat after the last.
  int seat = int(std::ranges::find(party, unit->Idx()) - party.begin()) + 1;
  const CharacterSpawn* point = manager->GetSpawn(CharacterSpawn::State::Run_Pc, seat);
  if (!point) return;
  Vec3 camera{manager->cameraPosition.x, 0, 0};
  spawn = point->Spawn + camera;
  SpawnMove = point->SpawnMove + camera;
  // Taken from the point without the camera. With SpawnMove.x at -3 and the camera at 50 he goes
  // to 47, and the distance is 3.
  distanceToTouch = std::abs(point->SpawnMove.x);
}

void RunPcUnit::CHARACTER_REPOSITION_SET(GameEvent&) {
  std::vector<int> party = manager->CreateUnitList();
  // Whoever has left the party goes at once. The rest take new places, except those who are just
  // leaving or entering the raid.
  if (std::ranges::find(party, unit->Idx()) == party.end()) return SetTerminated();
  if (_state != UNIT_STATE::HIDE_MOVE && _state != UNIT_STATE::RAID_ENTER) Spawn();
}

// --- The frame -------------------------------------------------------------------------------------------------------

void RunPcUnit::DestoryGameObject() {
  // The dust hangs on his node, so it is given back before the base takes the object down.
  dust.Release();
  FollowingHero::DestoryGameObject();
}

void RunPcUnit::PlayNextAction() {
  // Comes before the early return, so the dust also follows him on his way to the gate.
  dust.Step(*this);
  if (isSkillToBeTold && aniName != calledOn) TellSkillUsed();
  if (road.GoesToGate()) return;
  if (manager->State == STAGE_STATE::BATTLE && character)
    character->TickS2Cooldown(TimeControl::CurrentDeltaTime * manager->TimeScale());
  // Stands after the gate check: the way to the gate does not count towards the next blow.
  atkT += StepSeconds();
  FollowingHero::PlayNextAction();
}

bool RunPcUnit::StandsHere() const {
  return TouchAttack::Ins && std::abs(TouchAttack::Ins->TargetPosition.x - TargetPosition.x) < distanceToTouch;
}

/// The farther he is out of the picture, the faster he runs.
float RunPcUnit::CatchesUpBy() const {
  // With a camera width of 10, a distance of 25 gives 2.5; anything up to 10 gives 1, so he is
  // never slowed down.
  return std::max(1.f, std::abs(TargetPosition.x - manager->cameraPosition.x) / manager->cameraWidth);
}

// --- His blows -------------------------------------------------------------------------------------------------------

/// He looks for somebody only when he may strike, and has not to run.
void RunPcUnit::FindTarget() {
  if (atkT >= atkTime && StandsHere()) FollowingHero::FindTarget();
}

bool RunPcUnit::CheckUseSkill(bool iscallThread, GameUnit*& Target) {
  Target = nullptr;
  bool isAsked = pSkill && pSkill->IsSkill == 1;  // for his skill, by a script: it waits for no rhythm
  if (!pSkill || (atkT < atkTime && !isAsked)) return false;
  // The rhythm starts again even if the base then finds nobody to strike.
  atkT = 0;
  return FollowingHero::CheckUseSkill(iscallThread, Target);
}

/// In full, although he stands so far behind.
bool RunPcUnit::IsInReach(const AttackTarget& set, GameUnit& target) const {
  // The difference keeps its sign, so a target behind him is in reach as well. From x 10, with
  // distance 4 and two widths of 0.5, he reaches up to 15.
  return target.TargetPosition.x - TargetPosition.x <=
         set.activeGroup->Distance + unit->Width() + target.Data().Width();
}

GameUnit::Clip RunPcUnit::ClipOf(UNIT_ANI ani, int idx, GameUnit* Target) {
  Clip clip = FollowingHero::ClipOf(ani, idx, Target);
  if (ani == UNIT_ANI::IDLE && marks && marks->length.contains(stands)) clip.name = stands;
  if (ani == UNIT_ANI::SKILL) {
    // For a normal blow the delay takes over the factor that the clip loses: at speed 2
    // AtkDelayTime doubles and the clip runs at 1.
    if (pSkill && pSkill->IsSkill == 0) AtkDelayTime *= clip.speed;
    clip.speed = 1;
  }
  return clip;
}

// The number follows from the hero's own: hero 1001 would own 1201.
bool RunPcUnit::IsPassive3(const Excel::Active& skill) const { return skill.SkillNumber == unit->Idx() + 200; }

/// Now and then a blow of his becomes another one. Some of these mean the touch hero.
void RunPcUnit::SetPassive3Param(const Excel::ActiveinPassive& row) {
  constexpr int boostedClip = 7;
  // Other numbers, and rows without values, leave _param as it was.
  if (row.SkillNumber < 1201 || row.SkillNumber > 1213 || row.SkillNumber == 1212 || row.Value.empty()) return;
  _param = {{Param::CHANGE_CURRENT_SKILL, double(int(row.Value[0]))}, {Param::CHANGE_SKILL_SEQ, boostedClip}};
  for (int aimed : {1201, 1202, 1204, 1207, 1209})
    if (row.SkillNumber == aimed) _param.Set(Param::S2_FIXED_TARGET, Excel::CharacterDic::TouchAttackIdx);
}

ProjectileParam* RunPcUnit::projectileParam() { return pSkill && setPassive3NextAttack ? &_param : nullptr; }

/// One of them only lets the touch hero's skills come sooner.
void RunPcUnit::CreateProjectileHelper(std::string_view name) {
  if (!pSkill || pSkill->SkillNumber != hurriesHisSkills) return FollowingHero::CreateProjectileHelper(name);
  // Only the first group's key counts, so one blow shortens the cooldown once even if its clip has
  // several keys.
  if (pSkill->Group().empty() || pSkill->Group()[0]->KeyName != name) return;
  // Level 1 gives the base alone: with base 1 and 0.5 for each level, level 3 gives 2 seconds.
  float seconds = pSkill->SkillBasePercent + pSkill->Value_Level * float(unit->GetSkillLevel(pSkill->ID) - 1);
  GameEventSubject::SendGameEvent(GameEventType::TOUCHATTACK_DECREASE_SKILL_COOLTIME, seconds);
}

/// Blows show their numbers and do nothing; heals count.
void RunPcUnit::setNowHp(const BigIntegerExtend& newHp) {
  // At 100, a change to 80 is dropped and one to 120 goes through.
  if (newHp >= NowHP) FollowingHero::setNowHp(newHp);
}
