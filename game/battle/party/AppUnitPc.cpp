/*
 * Takes a party member through a battle, with his state deciding what he may do. Spawn points
 * supply where he enters and where he stands; while he walks in or out, MoveSpawObj steps him
 * there and strikes are withheld. Animation keys drive his skills: one begins the skill, named
 * shot keys search for targets and fire, and another ends it, as do stun, death and reset.
 * ResetValue fetches his record and character, which healing, last words and cooldowns rely on.
 */
#include "game/battle/party/AppUnitPc.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/party/BarricadeUnit.h"
#include "game/battle/party/SkillMoments.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/Character.h"
#include "game/characters/team/QX_ViewSpineCharacter.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/shots/Projectile.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/GuideQuestControl.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/QX_StageFadeOut.h"

namespace {

// Weapons of this grade and above carry the glow.
constexpr int firstHolyGrade = 6;
constexpr const char* holyGlow = "Effects/Common/eff_Fx_holly";

/// Places count as equal when they agree to a tenth.
int tenths(float value) { return int(value * 10); }
// Answers 1, -1 or 0. From 2.31 to 2.38 both ends become 23, so the result is 0 and the way counts
// as done.
int direction(float from, float to) { return (tenths(to) > tenths(from)) - (tenths(to) < tenths(from)); }
float distance(Vec3 a, Vec3 b) { return std::hypot(a.x - b.x, a.y - b.y, a.z - b.z); }

/// Until when somebody who has fallen is heard. Of several who fall together one speaks, or their bubbles would cover
/// each other and the numbers.
double lastWordsEnd = 0;
FORGET([] { lastWordsEnd = 0; });

}  // namespace

AppUnitPc::AppUnitPc() { LastLookAt = true; }  // as heroes are drawn
AppUnitPc::~AppUnitPc() = default;

// --- Coming and going ------------------------------------------------------------------------------------------------

void AppUnitPc::ResetValue() {
  SkillEnd();
  // Whoever is still walking in keeps his places and record; clearing SpawnMove here would send
  // him to the origin.
  if (_state == UNIT_STATE::SPAWN_MOVE) return;
  GameUnit::ResetValue();
  DataPc = dynamic_cast<AppDataPc*>(unit.get());
  // The shared pointer keeps the character alive for as long as he holds it. Without a hero's
  // record it stays empty.
  character = DataPc ? DataPc->GetCharacter().weak_from_this().lock() : nullptr;
  HideStage = false;
  spawnMoveX = spawnMoveY = 0;
  spawn = SpawnMove = {};
}

void AppUnitPc::ChildInit() {
  MoveSpawn();
  LookAt({});
}

void AppUnitPc::Spawn() {
  std::vector<int> party = manager->CreateUnitList();
  // Places count from 1: in a party of 7, 4, 9 the hero 4 has place 2. One who is not listed gets
  // the size plus 1.
  auto place = std::ranges::find(party, unit->Idx()) - party.begin() + 1;
  // Without a point for that place both positions stay as they were.
  if (const CharacterSpawn* point = manager->GetSpawnPC(int(place))) {
    spawn = point->Spawn;
    SpawnMove = point->SpawnMove;
  }
}

void AppUnitPc::MoveSpawn() {
  Spawn();
  SetPosition(spawn);
  // Movement reckons from TargetPosition, so it has to be brought in line whenever the node is
  // placed directly.
  TargetPosition = node().position();
  SetState(UNIT_STATE::SPAWN_MOVE);
}

void AppUnitPc::ReviveSpawn() {
  Spawn();
  SetPosition(SpawnMove);
  TargetPosition = node().position();
  SetState(UNIT_STATE::IDLE);
}

void AppUnitPc::ResetPC() {
  ResetValue();
  TargetPosition = node().position();  // he stays where he stands
  SetAni(UNIT_ANI::IDLE);
  setRendereData();
  ResetDialogue();
  // The callback holds a reference to him and remembers the record, so a result that arrives after
  // he has gone or taken another record is dropped.
  Status_Calculator::AddCalcStatus(*unit, [self = Ref<AppUnitPc>(*this), of = unit.get()](Status_Unit&) {
    if (self && self->unit.get() == of) self->UpdateSalcHpStatus();
  });
}

void AppUnitPc::RecoverHp() {
  BigIntegerExtend missing = MaxHP() - NowHP;
  if (missing <= 0 || !DataPc) return;
  // The share is taken of the full HP but capped at what is missing: with 900 of 1000 and a share
  // of 0.3 he gains 100, not 300.
  BigIntegerExtend heal = std::min(missing, MaxHP() * DataPc->HPrecover());
  setNowHp(NowHP + heal);
  auto& sheets = *Excel::SheetList::Inst;
  DisplayText(sheets.dic_CONST_STRING->FONTCOLOR_PLAYER_RECOVER, heal.ToDisplay(), sheets.dic_CONST->DAMAGED_HEAL,
              false);
}

void AppUnitPc::SetHideUnit_ToCar() {
  OnGameEnd();
  // SpawnMove now serves as the goal of the way out. Without a touch hero it stays his own place,
  // and he leaves from there.
  if (TouchAttack::Ins) SpawnMove = TouchAttack::Ins->CarDoorPosition();
  // Cleared so that this walk can ask for the fade once more.
  HideStage = false;
  SetState(UNIT_STATE::HIDE_MOVE);
}

void AppUnitPc::MoveTranslate() {
  // The directions are kept in members because MoveSpawObj reads them afterwards to see whether he
  // has arrived.
  spawnMoveX = direction(TargetPosition.x, SpawnMove.x);
  spawnMoveY = direction(TargetPosition.y, SpawnMove.y);
  float step = unit->Final_MOVSPD() * StepSeconds();
  // Each axis moves on its own and stops at its goal: with a step of 0.5 and 0.2 to go he moves
  // 0.2.
  MoveTranslate(std::min(step, std::abs(SpawnMove.x - TargetPosition.x)) * float(spawnMoveX),
                std::min(step, std::abs(SpawnMove.y - TargetPosition.y)) * float(spawnMoveY));
}

bool AppUnitPc::WaitsForTouchHero() const {
  if (!TouchAttack::Ins) return false;
  UNIT_STATE his = TouchAttack::TouchAttackState();
  return his == UNIT_STATE::SPAWN_MOVE || his == UNIT_STATE::SPAWN_CALL || his == UNIT_STATE::TOUCH_RETREAT;
}

void AppUnitPc::MoveTranslate(float x, float y) {
  if (!WaitsForTouchHero()) GameUnit::MoveTranslate(x, y);
}

void AppUnitPc::AskForFade() {
  // Later calls find the flag set and return, so one walk starts one fade.
  if (std::exchange(HideStage, true)) return;
  QX_StageFadeOut::CoverBattle(1);
}

void AppUnitPc::MoveSpawObj() {
  MoveTranslate();
  bool leaves = _state == UNIT_STATE::HIDE_MOVE, fades = leaves && BattleRules::Now().scrolls;
  // On a scrolling field the fade begins once he is right of the camera's position, before he
  // reaches his goal.
  if (fades && TargetPosition.x > manager->cameraPosition.x) AskForFade();
  // The directions date from before the step just taken, so arrival shows on the call after the
  // last step.
  if (spawnMoveX != 0 || spawnMoveY != 0) return;
  // Covers a goal that he reaches without passing the middle of the view.
  if (fades) AskForFade();
  if (leaves) SetTerminated();
  GameUnit::SetState(UNIT_STATE::IDLE);
  node().setScale({1, 1, 1});
  // Arrival is judged in tenths; this removes the small rest that may be left.
  SetPosition(SpawnMove);
}

/// Heroes are drawn looking to the right. A mode may have mirrored one who comes from there.
void AppUnitPc::TurnUnit() {
  bool mirrored = goUnit && goUnit->scale().x < 0;
  manager->AddLookAtUpdate(*this, {LastLookAt != mirrored ? 1.f : -1.f, 1, 1});
}

// --- What he does ----------------------------------------------------------------------------------------------------

/// Party heroes fight from where they stand; only the touch hero goes to his targets.
void AppUnitPc::SetState(UNIT_STATE value) {
  if (value == UNIT_STATE::MOVE && !BattleRules::Now().heroesMove && unit->Idx() != Excel::CharacterDic::TouchAttackIdx)
    return;
  GameUnit::SetState(value);
}

bool AppUnitPc::MayStrike() {
  // The range test relies on the order of UNIT_STATE: all values from HIDE_MOVE to RAID_ENTER
  // count as walking off.
  bool walksOff = _state >= UNIT_STATE::HIDE_MOVE && _state <= UNIT_STATE::RAID_ENTER;
  return _state != UNIT_STATE::SPAWN_MOVE && !walksOff && GameUnit::MayStrike();
}

void AppUnitPc::PlayNextAction() {
  GameUnit::PlayNextAction();
  // Asked after the base action, so a stun that sets in during it ends the skill in the same call.
  if (unit->Buffs.isStun) SkillEnd();
}

void AppUnitPc::StepInPeace() {
  if (!BattleRules::Now().walksInBefore) return;
  // Buffs go on being updated while there is no fighting.
  UpdateBuff();
  if (_state == UNIT_STATE::SPAWN_MOVE || _state == UNIT_STATE::HIDE_MOVE) {
    SetAni(UNIT_ANI::RUN);
    MoveSpawObj();
  } else if (_state != UNIT_STATE::ATTACK_ING) {  // a blow that has begun ends as it is
    SetAni(UNIT_ANI::IDLE);
  }
}

void AppUnitPc::MoveToTarget() {
  if (!isDieUnit && manager->isBattlePlay()) GameUnit::MoveToTarget();
}

void AppUnitPc::OnDeadEvent() {
  // The skill ends before the base class handles the death, so its slow motion and darkness do not
  // outlast him.
  SkillEnd();
  GameUnit::OnDeadEvent();
  if (!character) return;
  character->UpdateDieDate(GameManager::Mode);
  // DataPc needs no test of its own here: the character is set only from a record that exists.
  std::string line = DataPc->CharDeadTalk();
  // One without a line leaves the turn to others. If a line is heard for 3 seconds from time 10, a
  // hero who falls at 12 is silent and one at 13 speaks.
  if (line.empty() || TimeControl::CurTime < lastWordsEnd) return;
  lastWordsEnd = TimeControl::CurTime + Excel::SheetList::Inst->dic_CONST->Dialogue_Sustain;
  ShowDialogue(std::move(line));
}

bool AppUnitPc::IsMe(int id) const { return GENERIC() == UNIT_GENERIC::PC_UNIT && unit->Idx() == id; }

// --- Skills ----------------------------------------------------------------------------------------------------------

void AppUnitPc::AniKeyEvent(std::string_view name) {
  if (name == "attack_end") {
    // Without a skill the key is dropped, and the base class does not hear of it either.
    if (!pSkill) return;
    if (pSkill->IsSkill == 1 && unit->charType == UNIT_TYPE::Normal && GENERIC() == UNIT_GENERIC::PC_UNIT)
      GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_ATTACK_END);
    return GameUnit::AniKeyEvent(name);
  }
  if (name == "skill_start") {
    bool players = GENERIC() == UNIT_GENERIC::PC_UNIT;
    if (players && Account::isSetInst())
      Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_007, 1, unit->Idx());
    // The cost is packed up now, with its own hold on the character and the cooldown copied,
    // because pSkill may have changed by the time the skill ends. For units outside the party, or
    // without a skill, it charges nothing.
    auto costs = [who = players ? character : nullptr, seconds = pSkill ? float(pSkill->Cooltime) : 0,
                  fired = !!pSkill] {
      if (who && fired) who->UpdateSkillCoolTime(GameManager::Mode, seconds);
    };
    return SkillMoments::Of(*manager).Begin(*this, unit->Idx(), BattleRules::Now().skillsDarkenField, std::move(costs));
  }
  if (name == "skill_end") {
    SkillEnd();
    return;
  }
  if (name == "skill_text") {
    if (pSkill) SkillMoments::Speak(*this, *pSkill);
    return;
  }
  GameUnit::AniKeyEvent(name);
}

// Without a manager there is no battle to ask, so the answer is false; ResetValue can thus call
// this at any time.
bool AppUnitPc::SkillEnd() { return manager && SkillMoments::Of(*manager).End(*this); }

float AppUnitPc::SkillReach(const Excel::Active& skill, const Excel::ActiveDataGroup&) const {
  // The reach comes from the skill's first group. A skill without groups reaches everywhere, so
  // distance removes nobody.
  return skill.Group().empty() ? everywhere : skill.Group()[0]->Distance;
}

void AppUnitPc::OrderTargets(Targets& targets) const {
  if (!BattleRules::Now().skillsTakeGroundFirst || !unit->canAtkAirground()) return;
  // The partition is stable, so within the ground targets and within the rest the order of the
  // search holds. Air 1, ground 2, air 3, ground 4 becomes 2, 4, 1, 3. Empty references go behind
  // with the flyers.
  std::ranges::stable_partition(targets, [](auto& target) { return target && !target->unit->IsAirGround(); });
}

void AppUnitPc::CreateProjectileHelper(std::string_view name) {
  // Ordinary blows take the base class's way; what follows is for skills.
  if (!pSkill || pSkill->IsSkill != 1) return GameUnit::CreateProjectileHelper(name);
  const Excel::Active& skill = *pSkill;  // a shot may end the skill at once
  ProjectileParam* param = projectileParam();
  AttackTargets found = FindUnitTarget::FindTargetUnit(*this, &skill);
  bool fired = false;
  for (AttackTarget& part : found) {
    // A skill may have several parts, each fired by the key that bears its name.
    if (part.activeGroup->KeyName != name) continue;
    OrderTargets(part.targetList);
    float reach = SkillReach(skill, *part.activeGroup);
    // Whoever has died or stands out of reach is taken out. The list may end up empty, and the
    // part is still fired.
    std::erase_if(part.targetList, [&](auto& target) {
      return !target || target->isDieUnit || distance(target->TargetPosition, SkillOrigin()) > reach;
    });
    Projectile::CreateProjectile(*this, skill, part.targetList, part.activeGroup, param);
    fired = true;
  }
  // A key that matches no part must not end the attack.
  if (!fired) return;
  FireAlong(param);
  isCreateProjectileAttakEnd();
}

/// While a barricade stands, shields are for it alone.
bool AppUnitPc::isBuffTarget(const Excel::Projectile& desc, int skillLevel, bool bApplyEffect, Vec3 ProjectilePosition,
                             Vec3 ParentPosition, GameUnit* sender, const Excel::Active* nowSkill) {
  // A buff number without a row in the table affects nobody.
  const Excel::Buff* row = Excel::SheetList::Inst->dic_Buff->TryGetValue(std::uint64_t(desc.Buff_Par));
  if (!row || (row->Type == Excel::Buff::shield && BarricadeUnit::inst && unit->charType != UNIT_TYPE::Barricade))
    return false;
  return GameUnit::isBuffTarget(desc, skillLevel, bApplyEffect, ProjectilePosition, ParentPosition, sender, nowSkill);
}

// --- Looks -----------------------------------------------------------------------------------------------------------

void AppUnitPc::SetSkinSystem() {
  GameUnit::SetSkinSystem();
  setUnitSkinData();
}

void AppUnitPc::setUnitSkinData() {
  auto* record = dynamic_cast<AppDataPc*>(unit.get());  // he is dressed before his record is taken over
  if (!record || !aniMgr) return;
  auto costume = aniMgr->data().skinOf(record->GetCharacter().CostumeName());
  if (!costume) return;
  // EquipWeapon dresses him from LastSetSkin, so the costume has to be noted first.
  LastSetSkin = costume;
  // The plain costume goes on when he has no weapon, which a number below 1 means, or when
  // equipping fails.
  if (int weapon = record->Weapon(); weapon < 1 || !EquipWeapon(weapon)) SetSkin(costume);
}

bool AppUnitPc::EquipWeapon(int idx) {
  const Excel::Arms* row = Excel::SheetList::Inst->dic_Arms->TryGetValue(idx);
  // On failure the glow stays as it was, since nothing below runs.
  if (!row || !aniMgr ||
      !QX_ViewSpineCharacter::EquipWeapon(idx, LastSetSkin, *aniMgr, unit->Ani->Prefab, weaponSprite))
    return false;
  bool holy = row->Grade >= firstHolyGrade;
  if (!holy && hollyArmsEffectObj) {
    Resource::Release(hollyArmsEffectObj.get());
    hollyArmsEffectObj.reset();
  }
  // A change from one holy weapon to another keeps the glow that is there already.
  if (holy && !hollyArmsEffectObj)
    hollyArmsEffectObj = Resource::LoadResource(holyGlow, ResourceState::PoolObject, &node(), 5);
  return true;
}

void AppUnitPc::DestoryGameObject() {
  // The glow hangs under his node, so it is released before the base class takes that node down.
  if (hollyArmsEffectObj) Resource::Release(hollyArmsEffectObj.get());
  hollyArmsEffectObj.reset();
  GameUnit::DestoryGameObject();
}
