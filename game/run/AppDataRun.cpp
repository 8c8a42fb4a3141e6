/*
 * Fits a monster's stats to the area in which it runs. Each override asks AppDataNPC first and
 * then applies one field of the area's row: rates and powers get an addend, while life, attack and
 * defence are multiplied by a factor.
 */
#include "game/run/AppDataRun.h"

#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/RunStages.h"

// The constructor binds a reference to this when it gets no area, so it has to outlive the
// records; a temporary would dangle.
static const Excel::StageData_AreaStat_S2 noArea{};

AppDataRunNPC::AppDataRunNPC(const Excel::StageData_AreaStat_S2* area, int npc, float level)
    : AppDataNPC(npc, level), bonus(area ? *area : noArea) {
  // Only a monster with a row in the table gets another sequence; otherwise what AppDataNPC has
  // set stays.
  if (auto* sequence = Excel::SheetList::Inst->dic_S2_BossAttackAI->TryGetNewSeq(npc)) SkillSeq = SeqList(*sequence);
}

float AppDataRunNPC::CRIT() const { return AppDataNPC::CRIT() + bonus.CRI; }
float AppDataRunNPC::CPOW() const { return AppDataNPC::CPOW() + bonus.CRIPOW; }
float AppDataRunNPC::HIT() const { return AppDataNPC::HIT() + bonus.HIT; }
float AppDataRunNPC::DOD() const { return AppDataNPC::DOD() + bonus.DOD; }
float AppDataRunNPC::Calc_EVDCRIT() const { return AppDataNPC::Calc_EVDCRIT() + bonus.CRIDOD; }
float AppDataRunNPC::Calc_CPOWDEF() const { return AppDataNPC::Calc_CPOWDEF() + bonus.CRIDEF; }

BigIntegerExtend AppDataRunNPC::Calc_MaxHp(int level, int grade, bool ignoreAddStatus) const {
  return AppDataNPC::Calc_MaxHp(level, grade, ignoreAddStatus) * bonus.HPFactor;
}
BigIntegerExtend AppDataRunNPC::Calc_ATK(int level, int grade, bool ignoreAddStatus) const {
  return AppDataNPC::Calc_ATK(level, grade, ignoreAddStatus) * bonus.AtkFactor;
}
BigIntegerExtend AppDataRunNPC::Calc_DEF(int level, int grade, bool ignoreAddStatus) const {
  return AppDataNPC::Calc_DEF(level, grade, ignoreAddStatus) * bonus.DefFactor;
}
