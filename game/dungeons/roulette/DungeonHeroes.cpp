/*
 * Fits a follower and a leader to a dungeon that is run from left to right. The guest measures
 * himself against the shared TouchAttack::Ins: too far off he runs after it, near enough he may
 * look for a target. The touch hero walks towards the gate and is held up by living monsters
 * within reach. His strength is derived from the heroes listed in S1_SpawnPosition each time
 * ApplyGameStats runs: his own stats first, then attack, then defence and HP. His maximum HP is
 * the exception, set once after each ResetValue.
 */
#include "game/dungeons/roulette/DungeonHeroes.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/core/UnitID.h"
#include "game/dungeons/roulette/MainBattle_RouletteDungeon.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

using STATS = App::Enum::STATS;

// --- The guest -------------------------------------------------------------------------------------------------------

bool DungeonPcUnit::CanMoveToTouchAttack() const {
  if (!TouchAttack::Ins) return false;
  // Height counts like distance along the road: 3 across and 3 up make about 4.24, more than
  // closeBy, so he still has to move. Without a touch hero he counts as near.
  Vec3 way = TouchAttack::Ins->TargetPosition - TargetPosition;
  return std::hypot(way.x, way.y, way.z) > closeBy;
}

/// First he catches up: otherwise he would strike from where he is, and stay behind.
void DungeonPcUnit::FindTarget() {
  if (!CanMoveToTouchAttack()) FollowingHero::FindTarget();
}

void DungeonPcUnit::GoOn() {
  if (!TouchAttack::Ins) return;
  Vec3 leader = TouchAttack::Ins->TargetPosition;
  SetAni(UNIT_ANI::RUN);
  GoTo(leader.x, TouchPace());
  // The height closes by the share of the step: a gap of 2 shrinks by 0.2 at a step of 0.1. The
  // cap at 1 keeps a long frame from carrying him past his leader's height.
  MoveTranslate(0, (leader.y - TargetPosition.y) * std::min(StepSeconds(), 1.f));
}

/// Before the fight he walks in beside the touch hero, and after a defeat he walks off.
void DungeonPcUnit::PlayNextAction() {
  if (manager->State == STAGE_STATE::IDLE) return EventHandlePcUnit::PlayNextAction();
  FollowingHero::PlayNextAction();
}

void DungeonPcUnit::StepInPeace() {
  bool walks = _state == UNIT_STATE::SPAWN_MOVE || _state == UNIT_STATE::HIDE_MOVE;
  SetAni(walks ? UNIT_ANI::RUN : UNIT_ANI::IDLE);
  if (walks) MoveSpawObj();
}

bool DungeonPcUnit::WaitsForTouchHero() const {
  // While he still walks in he does not count as waiting, whatever the base would answer.
  return _state != UNIT_STATE::SPAWN_MOVE && FollowingHero::WaitsForTouchHero();
}

bool DungeonPcUnit::StrikesFromAfar() const {
  return unit->Idx() == App::Enum::UnitID::BaegSeo && pSkill && pSkill->IsSkill == 1;
}

Vec3 DungeonPcUnit::SkillOrigin() const {
  return TouchAttack::Ins ? TouchAttack::Ins->TargetPosition : FollowingHero::SkillOrigin();
}

/// Nothing begins behind him: the screen of the defeat is to be seen.
void DungeonPcUnit::UNIT_TOUCHATTACK_IS_DIE(GameEvent& ge) {
  FollowingHero::UNIT_TOUCHATTACK_IS_DIE(ge);
  HideStage = true;
}

// --- The touch hero --------------------------------------------------------------------------------------------------

float DungeonTouchAttackUnit::WalksTo() const {
  // The cast is unchecked, so this unit may only live under a MainBattle_RouletteDungeon.
  return static_cast<MainBattle_RouletteDungeon&>(*manager).GatePosition().x;
}

/// Flyers hold him up, too: here he strikes them.
bool DungeonTouchAttackUnit::IsHeldUp() const {
  // The reach follows the camera: a cameraWidth of 9 gives (9 - 1) * 0.75 = 6. It is a radius, so
  // a living monster behind him stops him too.
  float reach = (manager->cameraWidth - 1) * 0.75f;
  for (GameUnit& monster : manager->ctrlList.GetUnit(AttackGroup())) {
    Vec3 way = monster.TargetPosition - TargetPosition;
    if (!monster.isDieUnit && std::hypot(way.x, way.y) <= reach) return true;
  }
  return false;
}

/// Flyers he strikes from below.
void DungeonTouchAttackUnit::MoveTranslate(float x, float y) {
  bool flies = TouchAttackTarget && TouchAttackTarget->Data().IsAirGround();
  LeadingTouchHero::MoveTranslate(x, flies ? 0 : y);
}

void DungeonTouchAttackUnit::ResetValue() {
  LeadingTouchHero::ResetValue();
  // Without this SetBaricateStatus would return before it sets the HP of the new life.
  realMaxHpSetted = false;
  unit->Buffs.InitializeBuff();
}

void DungeonTouchAttackUnit::ApplyGameStats() {
  // Comes first, because the two steps after it read their shares from his own stats.
  unit->CalcFinalStatus(0, 0);
  SetAdditional();
  SetBaricateStatus();
  isDieUnitStateSet();
}

/// Those who are placed on the road, with stats of this moment.
template <class F>
static void EachPlaced(F&& take) {
  if (!Account::isSetInst()) return;
  for (int id : Account::Inst->characters->S1_SpawnPosition) {
    // A listed id may have no character, or one without a Tag; such ids are passed over, and so
    // are types other than Normal.
    Character* hero = Account::Inst->characters->TryGetValue(id);
    if (!hero || !hero->Tag || hero->Tag->charType != UNIT_TYPE::Normal) continue;
    hero->Tag->CalcFinalStatus(0, 0);
    take(*hero->Tag);
  }
}

void DungeonTouchAttackUnit::SetAdditional() {
  if (!DataUnit) return;
  // The maximum counts, not the sum: heroes with 100 and 300 give 300, and a share of 0.2 makes
  // that 60 before his ATK buffs.
  BigIntegerExtend strongest;
  EachPlaced([&](const Status_Unit& hero) { strongest = std::max(strongest, hero.Final_ATK()); });
  float share = Excel::SheetList::Inst->dic_CONST->MainCharAtkRatio +
                DataUnit->GetStats()[STATS::TouchAttack_IncreaseAtk].ToFloat();
  DataUnit->SetAdditionalATK(unit->Buffs.ApplyBuff(strongest * share, STATS::ATK));
}

void DungeonTouchAttackUnit::SetBaricateStatus() {
  if (!DataPc) return;
  BigIntegerExtend defence, hp;
  EachPlaced([&](const Status_Unit& hero) { defence += hero.Final_Def(), hp += hero.Final_MaxHp(); });
  auto& constants = *Excel::SheetList::Inst->dic_CONST;
  const StatusDetail& his = unit->GetStats();
  DataPc->ReplaceDef(defence * (his[STATS::Barricade_DEF].ToFloat() + constants.BarricadeDefRatio));
  // The exchange sets the flag and answers its old value: the first pass goes on to the HP, later
  // ones refresh only the defence. New stats in mid-fight therefore neither heal him nor move his
  // maximum.
  if (std::exchange(realMaxHpSetted, true)) return;
  // With a party HP of 1000, shares of 0.1 and 0.4 and an addition of 500 this gives 1000 * 0.5 +
  // 500 = 1000.
  realMaxhp = hp * (his[STATS::Barricade_HP].ToFloat() + constants.BarricadeHPRatio) + constants.BarricadeHPAdd;
  setNowHp(realMaxhp);
}

/// What still hurts after the end changes it no more.
void DungeonTouchAttackUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill,
                                              GameUnit& Sender, const EffectTarget& effectTarget,
                                              bool isIgnoreProtect) {
  if (manager->State != STAGE_STATE::BATTLE) return;
  LeadingTouchHero::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
}
