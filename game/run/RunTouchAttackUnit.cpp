#include "game/run/RunTouchAttackUnit.h"

#include <cmath>

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/season2/LentStats.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/run/skills/Season2SkillCooltimeControl.h"
#include "game/tables/heroes/Actives.h"

using STATS = App::Enum::STATS;

// --- The frame -------------------------------------------------------------------------------------------------------

void RunTouchAttackUnit::Spawn() {
  const MainBattle::SpawnPoints* points = manager->GetSpawn(CharacterSpawn::State::Run_Touch);
  if (!points || points->empty()) return;
  spawn = points->begin()->second.Spawn;
  SpawnMove = points->begin()->second.SpawnMove;
}

void RunTouchAttackUnit::reSetTerminated() {
  LeadingTouchHero::reSetTerminated();
  hearsRun.Open();
}

void RunTouchAttackUnit::ReleaseEvent() {
  LeadingTouchHero::ReleaseEvent();
  hearsRun.Close();
}

void RunTouchAttackUnit::DestoryGameObject() {
  dust.Release();
  LeadingTouchHero::DestoryGameObject();
}

/// The red of a blow fades, also on the dead.
void RunTouchAttackUnit::update() {
  constexpr float perSecond = 5, strongest = 0.55f;
  if (flash > 0) {
    if (aniMgr) aniMgr->effect.fill = {1, 0.1f, 0.1f, strongest * flash};
    flash = std::max(0.f, flash - StepSeconds() * perSecond);
    if (flash == 0 && aniMgr) aniMgr->effect.fill = engine::Color::clear();
  }
  LeadingTouchHero::update();
}

void RunTouchAttackUnit::PlayNextAction() {
  dust.Step(*this);
  TryUseSkill();
  bool isPeace = manager->State != STAGE_STATE::BATTLE && manager->State != STAGE_STATE::IDLE;
  if (isPeace && _state == UNIT_STATE::HIDE_MOVE) {  // the others come to him
    BaseUnit::PlayNextAction();
    return SetAni(UNIT_ANI::IDLE);
  }
  if (_state != UNIT_STATE::DASH && _state != UNIT_STATE::PUSH_ATTACK) return LeadingTouchHero::PlayNextAction();
  TouchAttack::PlayNextAction();
  PlayDashAction();
  PlayDumpAction();
}

/// Whoever comes to him brings the fade. Alone he calls it himself.
void RunTouchAttackUnit::SetHideUnit_ToCar() {
  LeadingTouchHero::SetHideUnit_ToCar();
  for (GameUnit& hero : manager->ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT))
    if (&hero != this) return;
  AskForFade();
}

/// He goes for whoever is nearest to him, wherever the finger points.
float RunTouchAttackUnit::TapDistance(const GameUnit& monster, Vec3) const {
  return std::abs(monster.TargetPosition.x - TargetPosition.x);
}

/// A skill with a clip rests from the moment in which that begins.
void RunTouchAttackUnit::SetAni(UNIT_ANI ani, int idx, GameUnit* Target) {
  LeadingTouchHero::SetAni(ani, idx, Target);
  if (ani == UNIT_ANI::SKILL && AutoActionSkill && pSkill && pSkill->IsSkill == 1)
    Account::Inst->s2CooltimeManager->SetSkillCooltime(AutoActionSkill->ID);
}

float RunTouchAttackUnit::SkillReach(const Excel::Active& skill, const Excel::ActiveDataGroup&) const {
  return skill.Group()[0]->Distance;
}

// --- Stats -----------------------------------------------------------------------------------------------------------

void RunTouchAttackUnit::ApplyGameStats() {
  if (realMaxhp == 0) unit->Buffs.InitializeBuff();
  unit->CalcFinalStatus(0, 0);
  SetAdditional();
  isDieUnitStateSet();
}

/// What each place lends comes on top of his own. Without buffs: those that he has change the sum.
void RunTouchAttackUnit::SetAdditional() {
  if (!DataUnit || !Account::isSetInst()) return;
  AppDataPc own(DataUnit->GetCharacter());
  own.CalcFinalStatus(0, 0);
  std::vector<int> lenders = Account::Inst->characters->GetS2_AbilityUnits();
  auto lender = [&](std::size_t place) {
    return place < lenders.size() ? Account::Inst->characters->TryGetValue(lenders[place]) : nullptr;
  };
  auto share = [&](std::size_t place) {
    Character* hero = lender(place);
    return hero ? LentStats::Share(*hero, place) : LentStats::Value();
  };
  enum Place { attack, defence, health, chance, power };

  Character* strongest = lender(attack);
  BigIntegerExtend more = strongest ? LentStats::Of(*strongest, attack).big : BigIntegerExtend();
  BigIntegerExtend lent = share(attack).big + more * DataUnit->GetStats()[STATS::TouchAttack_IncreaseAtk];
  DataUnit->SetAdditionalATK(lent);
  // Screens read the record that fights on the road. There the next battle puts in its own.
  if (auto* shown = dynamic_cast<AppDataTouchAttack*>(DataUnit->GetCharacter().Tag.get()))
    shown->SetAdditionalATK(std::move(lent));
  DataUnit->ReplaceDef(own.Final_Def() + share(defence).big);
  auto buffed = [&](Place place, STATS stat) {
    return unit->Buffs.ApplyBuff(BigIntegerExtend(share(place).fraction), stat).ToFloat();
  };
  DataUnit->ReplaceCrit(own.Final_Crit() + buffed(chance, STATS::CRIT));
  DataUnit->ReplaceCPow(own.Final_CPOW() + buffed(power, STATS::CPOW));

  BigIntegerExtend highest = own.Final_MaxHp() + share(health).big;
  if (highest == realMaxhp) return;
  bool isFirst = realMaxhp == 0;
  realMaxhp = highest;
  FirstCallHpSet = true;
  if (isFirst || NowHP > highest) setNowHp(highest);
}
