#include "game/raid/battle/AppDataRaid.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/battle/units/BaseUnit.h"
#include "game/core/GameManager.h"
#include "game/guild/GuildControl.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

using STATS = App::Enum::STATS;

BigIntegerExtend AppDataRaidPc::ModeBonus(STATS of) const {
  if (form.byGuild) return {};
  const StatusDetail& bag = GetStats();
  return bag[of == STATS::HP ? STATS::RAID_HP : of == STATS::ATK ? STATS::RAID_ATK : STATS::RAID_DEF];
}

float AppDataRaidPc::TeamBonus(STATS costumes, int passive) const {
  if (!form.byGuild) return Bonus(costumes);
  return Account::isSetInst() ? Account::Inst->Guild->PassiveSkillValue(passive) : 0;
}

float AppDataRaidPc::Calc_HIT() const {
  return AppDataPlacedPc::Calc_HIT() + TeamBonus(STATS::COS_RAID_TEAM_HIT, int(STATS::GUILD_RAID_TEAM_HIT));
}

float AppDataRaidPc::Calc_ATTSPEED() const {
  float speed =
      AppDataPlacedPc::Calc_ATTSPEED() + TeamBonus(STATS::COS_RAID_TEAM_ATTSPEED, int(STATS::GUILD_RAID_TEAM_ATTSPEED));
  return std::min(speed, GameManager::IsRun() ? Max_ATTSPEED_S2() : Max_ATTSPEED());
}

float AppDataGuildRaidNormalNPC::Calc_MOVSPD() const {
  float pace = AppDataLevelNPC::Calc_MOVSPD();
  originMoveSpd += BaseUnit::RandonSeed().range(0.f, Excel::SheetList::Inst->dic_CONST->GuildBattle_RandomMovSpd);
  return pace;
}

AppDataRaidBossNPC::AppDataRaidBossNPC(const RaidPlan& plan)
    : AppDataLevelNPC(plan.BossIdx, plan.levels),
      MaxHp(plan.MaxHp),
      CRI(plan.CRI),
      CPow(plan.CPOW),
      Dod(plan.DOD),
      AttSpeed(plan.ATTSPEED),
      CRIEVADE(plan.CRIEVADE),
      CRIDEF(plan.CRIDEF) {
  SetLevel(plan.BossLevel);
}
