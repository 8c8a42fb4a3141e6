#include "game/raid/battle/RaidWaves.h"

#include <algorithm>

#include "game/battle/party/TouchAttack.h"
#include "game/core/time/TimeControl.h"
#include "game/raid/battle/AppDataRaid.h"
#include "game/raid/battle/MainBattle_Raid.h"
#include "game/raid/battle/boss/RaidBoss.h"
#include "game/raid/season/RaidRecords.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"

using Excel::SheetList;
using Wave = RaidPlan::Wave;

namespace {

const Excel::LevelDesign* designOf(const Wave& wave) {
  return SheetList::Inst->dic_LevelDesign->TryGetValue(wave.LevelID);
}

BigIntegerExtend fullHp(int monster, int level) {
  const Excel::Monster* row = SheetList::Inst->dic_Monster->TryGetValue(monster);
  return row ? Status_Unit::calculateByLevel(row->HPAmount, row->HP_inc, level - 1) : BigIntegerExtend();
}

}  // namespace

/// 0: its monsters always come back whole. The first of a wave has the next number, and so on.
int RaidWaves::SpawnLevelDisignClass::Key() const {
  int place = 10000 * idx + 100 * count;
  return md->RegenType == Wave::SemiBoss ? semiBossKey + place : md->RegenType == Wave::Ambush ? ambushKey + place : 0;
}

void RaidWaves::SetSpawnLevelDesign() {
  for (List* list :
       {&timeLevelDesignList, &ambushLevelDesignList, &semiBossLevelDesignList, &BossLevelDesignList, &delayed})
    list->clear();
  semiBoss.clear();
  int idx = -1;
  for (const Wave& wave : battle.Plan().waves) {
    idx++;
    List* list = wave.RegenType == Wave::SemiBoss                                       ? &semiBossLevelDesignList
                 : wave.RegenType == Wave::Timed                                        ? &timeLevelDesignList
                 : wave.RegenType == Wave::Boss                                         ? &BossLevelDesignList
                 : wave.RegenType == Wave::Ambush || wave.RegenType == Wave::AmbushAnew ? &ambushLevelDesignList
                                                                                        : nullptr;
    if (!list) continue;
    SpawnLevelDisignClass entry{&wave, idx, int(list->size())};
    entry.seconds = wave.RegenParameter * float(entry.count + 1);
    list->push_back(entry);
    const Excel::LevelDesign* design = designOf(wave);
    if (wave.RegenType != Wave::SemiBoss || !design || design->ID.empty()) continue;
    if (battle.Carried(entry.Key() + 1) >= fullHp(design->ID[0], wave.levels.HP)) continue;
    auto* point = design->POS.empty() ? nullptr : SheetList::Inst->dic_Spwan->TryGetValue(design->POS[0]);
    semiBoss.push_back((point ? point->posX : 0) + wave.RegenParameter);
  }
  CountCarried();
}

void RaidWaves::CountCarried() {
  carriedToCome = {};
  for (const List* list : {&ambushLevelDesignList, &semiBossLevelDesignList, &delayed})
    for (auto& wave : *list) {
      const Excel::LevelDesign* design = designOf(*wave.md);
      for (int i = 0; wave.Key() && design && i < int(design->ID.size()); i++)
        carriedToCome +=
            std::min(battle.Carried(wave.Key() + i + 1), fullHp(design->ID[std::size_t(i)], wave.md->levels.HP));
    }
  if (!BossLevelDesignList.empty())
    carriedToCome += std::min(battle.Carried(RaidBattleLog::BossKey), battle.Plan().MaxHp);
}

BigIntegerExtend RaidWaves::HpOf(const Wave& wave) const {
  if (wave.RegenType == Wave::Boss) return battle.Plan().MaxHp;
  BigIntegerExtend sum;
  const Excel::LevelDesign* design = designOf(wave);
  if (design && (wave.RegenType == Wave::SemiBoss || wave.RegenType == Wave::Ambush))
    for (int monster : design->ID) sum += fullHp(monster, wave.levels.HP);
  return sum;
}

BigIntegerExtend RaidWaves::AllHp() const {
  BigIntegerExtend sum;
  for (const Wave& wave : battle.Plan().waves) sum += HpOf(wave);
  return sum;
}

std::vector<RaidWaves::ToCome> RaidWaves::StillToCome() const {
  std::vector<ToCome> all;
  for (const List* list :
       {&ambushLevelDesignList, &semiBossLevelDesignList, &BossLevelDesignList, &timeLevelDesignList})
    for (auto& wave : *list)
      all.push_back({wave.md->RegenType, wave.md->RegenType == Wave::Timed ? wave.seconds : wave.md->RegenParameter,
                     HpOf(*wave.md)});
  std::ranges::stable_sort(all, {}, &ToCome::at);
  return all;
}

// --- When they come --------------------------------------------------------------------------------------------------

void RaidWaves::Step() {
  float seconds = TimeControl::CurrentDeltaTime * battle.TimeScale();
  CheckTimeSpawnWave(seconds);
  if (TouchAttack::Ins) {
    float x = TouchAttack::Ins->TargetPosition.x;
    Trigger(ambushLevelDesignList, x);
    Trigger(semiBossLevelDesignList, x);
    CheckBossSpawnWave(x);
  }
  for (std::size_t i = 0; i < delayed.size();) {
    if (delayed[i].seconds > 0) {
      delayed[i++].seconds -= seconds;
      continue;
    }
    SpawnLevelDisignClass due = delayed[i];
    delayed.erase(delayed.begin() + std::ptrdiff_t(i));
    Spawn(due, due.md->RegenParameter);
  }
}

void RaidWaves::CheckTimeSpawnWave(float seconds) {
  for (auto& wave : timeLevelDesignList) {
    wave.seconds -= seconds;
    if (wave.seconds > 0 || wave.md->RegenParameter <= 0) continue;
    wave.seconds += wave.md->RegenParameter;
    Spawn(wave, battle.BossPos().x);
  }
}

void RaidWaves::Trigger(List& list, float x) {
  std::erase_if(list, [&](SpawnLevelDisignClass& wave) {
    if (wave.md->RegenParameter >= x || !designOf(*wave.md)) return false;
    wave.seconds = wave.md->DelayedRespawn;
    delayed.push_back(wave);
    return true;
  });
}

// --- Who comes -------------------------------------------------------------------------------------------------------

void RaidWaves::Spawn(const SpawnLevelDisignClass& wave, float baseXPos) {
  const Excel::LevelDesign* design = designOf(*wave.md);
  if (!design) return;
  int key = wave.Key();
  auto full = [](const SpawnList::SpawnControl& one) { return one.data->Calc_MaxHp(0, 0, false); };
  auto carried = [&](const SpawnList::SpawnControl& one) {
    return key ? battle.Carried(key + one.number) : BigIntegerExtend();
  };
  SpawnList list(*design, [&](int monster) -> std::shared_ptr<AppDataLevelNPC> {
    if (battle.Plan().form->byGuild) return std::make_shared<AppDataGuildRaidNormalNPC>(monster, wave.md->levels);
    return std::make_shared<AppDataLevelNPC>(monster, wave.md->levels);
  });
  list.statsAtOnce = true;
  list.comes = [&](auto& one) {
    if (key) battle.UpdateCurrentHP(full(one));  // also of those who are dead already
    return carried(one) < full(one);
  };
  list.beforePlaced = [&](auto& one, AppUnitNPC& monster) {
    auto& unit = static_cast<RaidNpcUnitBase&>(monster);
    unit.baseXPos = baseXPos;
    unit.uniqueIdx = key ? key + one.number : 0;
  };
  list.afterPlaced = [&](auto& one, AppUnitNPC& monster) { monster.setNowHp(monster.MaxHP() - carried(one)); };
  list.CallSpawnList(battle, [](int idx, MainBattle& of) { return BaseUnit::CreateObject<RaidNpcUnitBase>(idx, of); });
  CountCarried();
  if (key) battle.ShowTotalHp();
}

void RaidWaves::CheckBossSpawnWave(float x) {
  const RaidPlan& plan = battle.Plan();
  for (std::size_t i = 0; i < BossLevelDesignList.size();) {
    if (BossLevelDesignList[i].md->RegenParameter >= x) {
      i++;
      continue;
    }
    BossLevelDesignList.erase(BossLevelDesignList.begin() + std::ptrdiff_t(i));
    CountCarried();
    battle.UpdateCurrentHP(plan.MaxHp);
    BigIntegerExtend carried = battle.Carried(RaidBattleLog::BossKey);
    if (carried >= plan.MaxHp) continue;
    RaidBoss* boss = plan.form->bossWalks
                         ? static_cast<RaidBoss*>(BaseUnit::CreateObject<GuildRaidNpcBossUnit>(plan.BossIdx, battle))
                         : BaseUnit::CreateObject<RaidNpcBossUnit>(plan.BossIdx, battle);
    boss->Init(std::make_shared<AppDataRaidBossNPC>(plan), battle, true);
    boss->Spawn();
    boss->uniqueIdx = RaidBattleLog::BossKey;
    boss->setNowHp(plan.MaxHp - carried);
    battle.ShowTotalHp();
  }
}
