#include "game/raid/battle/RaidPlan.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/raid/battle/GuildBattleCharPos.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"

using Excel::SheetList;

const RaidPlan::Seat* RaidPlan::SeatOf(int hero) const {
  auto place = std::size_t(std::ranges::find(party, hero) - party.begin());
  return place < party.size() && place < seats.size() ? &seats[place] : nullptr;
}

namespace {

constexpr int raidField = 501;

/// Whoever is not the player's any more leaves no empty seat. The touch hero leads, wherever he stands in the list.
std::vector<int> Party(const std::vector<RaidPartyUnit>& team) {
  std::vector<int> ids{Excel::CharacterDic::TouchAttackIdx};
  for (const RaidPartyUnit& member : team) {
    Character* owned = Account::Inst->characters->TryGetValue(member.CharacterIdx);
    bool fights = owned && owned->Tag && owned->Tag->charType != UNIT_TYPE::Barricade;
    if (fights && std::ranges::find(ids, owned->ID) == ids.end()) ids.push_back(owned->ID);
  }
  return ids;
}

/// The fog thickens from season to season, and begins anew with the sixth.
std::string Fog(const Excel::BossRaidMain* season) {
  constexpr const char* thin = "Effects/Monster/eff_raid_mon_001_idle";
  int order = season ? season->RaidOrder : 0;
  if (order == 2 || order == 3) return std::string(thin) + "_2";
  return order == 4 || order == 5 ? std::string(thin) + "_3" : thin;
}

template <class Rows>
std::vector<RaidPlan::Seat> Seats(const Rows& rows) {
  std::vector<RaidPlan::Seat> seats;
  for (auto& row : rows) seats.push_back({row.SpawnPos, {row.MeleeType == 1, row.RangeBonus}});
  return seats;
}

template <class Row>
RaidPlan::Wave WaveOf(const Row& row) {
  return {
      row.LevelID, {row.MonLv_HP, row.MonLv_ATK, row.MonLv_DEF}, row.RegenType, row.RegenParameter, row.DelayedRespawn};
}

}  // namespace

RaidPlan RaidPlan::OfPresent(SceneList mode) {
  if (!Account::isSetInst()) return {};
  if (mode == SceneList::GuildRaid) {
    auto* boss = Account::Inst->Guild->raid->CurrentBattle;
    return boss ? Of(*boss) : RaidPlan();
  }
  const Excel::BossRaidGroup* boss = Account::Inst->Raid->BossGroupSheet;
  return boss ? Of(*boss) : RaidPlan();
}

RaidPlan RaidPlan::Of(const Excel::BossRaidGroup& boss) {
  RaidPlan plan;
  const SheetList& sheets = *SheetList::Inst;
  const RaidInfoControl& season = *Account::Inst->Raid;
  plan.group = boss.idx;
  plan.seconds =
      boss.BossRaidTimeLimit + Account::Inst->AccountState[App::Enum::STATS::AC_RAID_INCREASE_TIME_LIMIT].ToFloat();
  plan.landscape = raidField;
  plan.party = Party(season.CurrentPlayRaid ? season.CurrentPlayRaid->BattlePartyList() : std::vector<RaidPartyUnit>());
  plan.seats = Seats(sheets.dic_RaidCharData->Values());

  plan.BossIdx = boss.BossIdx;
  plan.BossLevel = boss.BossLevel;
  plan.levels = {boss.BossLv_HP, boss.BossLv_ATK, boss.BossLv_DEF};
  plan.MaxHp = boss.MaxHp;
  plan.CRI = boss.CRI, plan.CPOW = boss.CPOW, plan.DOD = boss.DOD;
  plan.CRIEVADE = boss.CRIEVADE, plan.CRIDEF = boss.CRIDEF;
  plan.BattleBeginProjectile = boss.BossBattleBeginProjectile;
  plan.fog = Fog(season.CurrentSheet);
  if (auto* steps = sheets.dic_BossRaid_AI->GetAiGroup(boss.BossRaidAIIndex))
    for (auto* step : *steps) plan.skills.push_back({step->SkillIndex, step->SkillTimer});
  for (int key : boss.RespawnIndex) {
    auto* row = sheets.dic_BossRaid_MonsterData->TryGetValue(key);
    if (!row) break;
    plan.waves.push_back(WaveOf(*row));
  }
  return plan;
}

RaidPlan RaidPlan::Of(const Excel::GuildBattleMonsterData& boss) {
  RaidPlan plan;
  const SheetList& sheets = *SheetList::Inst;
  const GuildControl& guild = *Account::Inst->Guild;
  plan.form = &guildRaid;
  plan.seconds = sheets.dic_CONST->GuildBattleTimeLimit +
                 guild.PassiveSkillValue(int(App::Enum::STATS::GUILD_RAID_LIMITE_TIME_UP));
  if (auto* area = sheets.dic_GuildBattleAreaData->TryGetValue(boss.AreaBossGroup)) plan.landscape = area->Bgindex;
  plan.party = Party(*guild.raid->guildBattleTeam);
  plan.seats = Seats(sheets.dic_GuildBattleCharPos->Values());

  plan.group = boss.idx;
  plan.BossIdx = boss.ClanBattleBossidx;
  plan.levels = {boss.BossLv_HP, boss.BossLv_ATK, boss.BossLv_DEF};
  plan.MaxHp = boss.MaxHp;
  plan.CRI = boss.CRI, plan.CPOW = boss.CPOW, plan.DOD = boss.DOD;
  plan.CRIEVADE = boss.CRIEVADE, plan.CRIDEF = boss.CRIDEF, plan.ATTSPEED = boss.ATTSPEED;
  plan.BattleBeginProjectile = boss.GuildBattleBeginProjectile;
  for (auto* step : sheets.dic_GuildBattleBossAi->GetGroup(boss.GuildBattleAIIndex))
    plan.skills.push_back({step->SkillIndex, step->SkillTimer});
  for (auto& row : sheets.dic_GuildBattleLevelDesign->Values())
    if (row.GroupID == boss.GuildBattleSlaveMonsterGroupIndex) plan.waves.push_back(WaveOf(row));
  return plan;
}

void RaidPlan::Weaken(const std::vector<float>& byHeroes, float byGuild) {
  float sum = byGuild;
  for (float levelsOff : byHeroes) sum += std::floor(levelsOff);
  int by = int(sum);
  if (by == 0) return;
  levels = levels.Lower(by);
  for (Wave& wave : waves) wave.levels = wave.levels.Lower(by);
  const Excel::Monster* body = SheetList::Inst->dic_Monster->TryGetValue(BossIdx);
  MaxHp = body ? Status_Unit::calculateByLevel(body->HPAmount, body->HP_inc, levels.HP - 1) : BigIntegerExtend(1);
}
