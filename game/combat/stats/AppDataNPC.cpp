/*
 * Turns a monster's table row into the stats it fights with. Construction draws a reach, cuts the
 * level and builds the skill sequence; the plain getters then read the row whenever they are
 * asked. For HP, attack and defence, AppDataNPC takes the result of the base class and scales it
 * by the player's present stage, and by the account's weakening where that applies. These
 * calculations read the loaded account and the sheets, so both must exist before such a monster is
 * made. Each of its constructors sets its extra stats first and reports to the battle last.
 */
#include "game/combat/stats/AppDataNPC.h"

#include "engine/frame/World.h"
#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/battle/MainBattle.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/core/Game.h"
#include "game/core/MyExtensions.h"
#include "game/shop/ShopBuff.h"
#include "game/stage/TurboMode.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/tables/stages/StageData.h"

using Excel::SheetList;

namespace {

/// By how much the loaded account weakens its enemies; a malus of its own strengthens nobody.
float Minus(App::Enum::STATS stat) {
  // A stat that is missing, zero or negative gives 0, so callers can use 1 - Minus(stat) as a
  // factor without a check: 0.2 leaves 0.8 of the value, and 0 leaves all of it.
  const BigIntegerExtend* value = Account::Inst->AccountState.TryGetValue(stat);
  return value && *value > 0 ? value->ToFloat() : 0;
}

/// What the player's present stage makes of a monster's stat.
BigIntegerExtend OnStage(const BigIntegerExtend& value,
                         Excel::StageData_StatBonus::Factor Excel::StageData_StatBonus::* stat) {
  // The member pointer chooses which factor of the stage's row applies. Multiplying comes before
  // dividing: 100 with Multi 3 and Div 2 becomes 150. A stage without a row leaves the value as it
  // is.
  auto* stage = SheetList::Inst->dic_StageData_StatBonus->GetStatBonus(Account::Inst->GetCurrentStage());
  return stage ? value * (stage->*stat).Multi / (stage->*stat).Div : value;
}

}  // namespace

// --- all monsters ----------------------------------------------------------------------------------------------------

Status_Monster::Status_Monster(int npc, float level) : Status_Unit(npc, true) {
  // The draw comes from the battle's own generator, so one draw more or less here shifts every
  // later result taken from it.
  SetAddDistance(
      float(MyExtensions::Next(Game::World().random().battle, 0, SheetList::Inst->dic_CONST->MonterAddRandomRange)));
  DefType = EnemySheet->Type2;
  isBoss = EnemySheet->IsBoss();
  SetLevel(int(level));
  // The map is filled from the whole skill list before SeqList is called, because the sequence is
  // built from the map and the row together.
  std::map<int, const Excel::Active*> skills;
  for (int id : EnemySheet->skill) CreateCActiveList(id, skills);
  SkillSeq = SeqList(skills, *EnemySheet);
}

// Called by the constructors of AppDataNPC and not by that of Status_Monster, where the derived
// part does not exist yet and its overrides could not be reached. The HP is reported from the
// callback, and only if a main battle is present at that moment.
void Status_Monster::CountInBattle() {
  Status_Calculator::AddCalcStatus(*this, [](Status_Unit& monster) {
    if (MainBattle::isOnInst()) MainBattle::Inst->UpdateMaxHp(monster.Final_MaxHp());
  });
}

float Status_Monster::Calc_MOVSPD() const {
  // Turbo counts only if the battle's rules allow it and an account is set; a turbo mode without
  // this buff gives the factor 1.
  auto* turbo = BattleRules::Now().turboSpeed && Account::isSetInst() ? Account::Inst->turboMode.get() : nullptr;
  float faster = turbo ? turbo->TryGetValue(ShopBuff::MONSTER_MOVESPEED_INCREASE).value_or(1) : 1;
  // The result is also stored, although the method is const, because RecalcMoveSpd needs the speed
  // from before the account's slowing.
  return originMoveSpd = Status_Unit::Calc_MOVSPD() * faster;
}

void Status_Monster::RecalcMoveSpd() {
  if (!Account::isSetInst()) return;
  // Always starts from the stored speed and not from the final one, so repeated calls do not add
  // up: 2 slowed by 0.25 is 1.5 after every step. With no slowing the final speed is not touched.
  if (float slower = Minus(STATS::AC_STAGE_MONSTER_MOVESPD_MINUS)) SetFinal_MOVSPD(originMoveSpd * (1 - slower));
}

int Status_Monster::HIT_inc_start_Lv() const { return EnemySheet->HIT_inc_start_Lv; }
float Status_Monster::HIT_inc() const { return EnemySheet->HIT_inc; }
float Status_Monster::DOD_inc() const { return EnemySheet->DOD_inc; }

bool Status_Monster::IsAirGround() const { return EnemySheet->IsAirGround(); }
float Status_Monster::Height() const { return EnemySheet->Height; }
// Half of the column: a Width of 3 in the row is given as 1.5.
float Status_Monster::Width() const { return EnemySheet->Width * 0.5f; }
int Status_Monster::TargetType() const { return EnemySheet->Type1 + EnemySheet->Type2; }
int Status_Monster::Type1() const { return EnemySheet->Type1; }
int Status_Monster::Type2() const { return EnemySheet->Type2; }
BigIntegerExtend Status_Monster::HP() const { return EnemySheet->HPAmount; }
BigIntegerExtend Status_Monster::ATK() const { return EnemySheet->ATKAmount; }
BigIntegerExtend Status_Monster::DEF() const { return EnemySheet->DEFAmount; }
float Status_Monster::CRIT() const { return EnemySheet->CRIT; }
float Status_Monster::CPOW() const { return EnemySheet->CPOW; }
float Status_Monster::HIT() const { return EnemySheet->HIT; }
float Status_Monster::DOD() const { return EnemySheet->DOD; }
float Status_Monster::ATTSPEED() const { return EnemySheet->ATTSPEED; }
float Status_Monster::MOVSPD() const { return EnemySheet->MOVSPD; }
float Status_Monster::HP_inc() const { return EnemySheet->HP_inc; }
float Status_Monster::ATT_inc() const { return EnemySheet->ATT_inc; }
float Status_Monster::DEF_inc() const { return EnemySheet->DEF_inc; }
// Unlike the getters above, the four break values add the monster's bonus to the column, so they
// can change during its life.
float Status_Monster::Breakrate() const { return EnemySheet->break_rate + Bonus(STATS::Breakrate); }
float Status_Monster::Breakrateinc() const { return EnemySheet->break_rate_inc + Bonus(STATS::Breakrateinc); }
float Status_Monster::Breaktime() const { return EnemySheet->break_time + Bonus(STATS::Breaktime); }
float Status_Monster::Breaktimeinc() const { return EnemySheet->break_time_inc + Bonus(STATS::Breaktimeinc); }

// --- main stages, dungeon, capsule kingdom ---------------------------------------------------------------------------

AppDataNPC::AppDataNPC(int npc, float level) : Status_Monster(npc, level), isLoopBattleNpc(true) {
  // Counts from the level after it was cut. At level 12 with a start of 10 and an increase of 0.5,
  // the hit bonus is 1; below the start neither stat is set.
  if (int grown = Level() - HIT_inc_start_Lv(); grown >= 0) {  // there is no other start for dodging
    gameStats.Set(STATS::HIT, HIT_inc() * float(grown));
    gameStats.Set(STATS::DOD, DOD_inc() * float(grown));
  }
  CountInBattle();
}

AppDataNPC::AppDataNPC(const Excel::RouletteDungeonData&, int npc, float level) : Status_Monster(npc, level) {
  CountInBattle();
}

// The stage's rates go into gameStats before CountInBattle asks for the final stats, so that these
// already include them.
AppDataNPC::AppDataNPC(const Rates& stage, int npc, float level) : Status_Monster(npc, level) {
  gameStats.Set(STATS::HIT, stage.HIT);
  gameStats.Set(STATS::CRIT, stage.CRIT);
  gameStats.Set(STATS::CPOW, stage.CPOW);
  gameStats.Set(STATS::DOD, stage.DOD);
  CountInBattle();
}

// The one place that decides whether the account counts; a 0 from here leaves the formulas below
// unchanged.
float AppDataNPC::Weakened(STATS by) const { return isLoopBattleNpc ? Minus(by) : 0; }

// Dodging loses a fixed amount, while attack speed loses a share: 0.25 takes a speed of 2 down to
// 1.5.
float AppDataNPC::DOD() const { return Status_Monster::DOD() - Weakened(STATS::AC_STAGE_MONSTER_DOD_DECREASE); }
float AppDataNPC::ATTSPEED() const {
  return Status_Monster::ATTSPEED() * (1 - Weakened(STATS::AC_STAGE_MONSTER_ATTSPEED_DECREASE));
}

// The order counts, since each product is cut: the account comes last for HP, and first for attack.
BigIntegerExtend AppDataNPC::Calc_MaxHp(int level, int grade, bool ignoreAddStatus) const {
  // With 1000 HP, a stage factor of 3/2 and a weakening of 0.1, the value goes to 1500 and then to
  // 1350.
  return OnStage(Status_Monster::Calc_MaxHp(level, grade, ignoreAddStatus), &Excel::StageData_StatBonus::HP) *
         (1 - Weakened(STATS::AC_STAGE_MONSTER_HP_MINUS));
}

BigIntegerExtend AppDataNPC::Calc_ATK(int level, int grade, bool ignoreAddStatus) const {
  BigIntegerExtend attack = OnStage(
      Status_Monster::Calc_ATK(level, grade, ignoreAddStatus) * (1 - Weakened(STATS::AC_STAGE_MONSTER_ATK_MINUS)),
      &Excel::StageData_StatBonus::ATK);
  // A boss gets one more factor, from the first row of the present wave, after account and stage.
  // Without a row it attacks like any other monster.
  if (!isBoss) return attack;
  auto rows = SheetList::Inst->dic_StageBossBuffData->OfPresentWave();
  return rows.empty() ? attack : attack * rows.front()->AtkFactor;
}

BigIntegerExtend AppDataNPC::Calc_DEF(int level, int grade, bool ignoreAddStatus) const {
  // Defence follows the stage alone; no weakening by the account enters here.
  return OnStage(Status_Monster::Calc_DEF(level, grade, ignoreAddStatus), &Excel::StageData_StatBonus::DEF);
}
