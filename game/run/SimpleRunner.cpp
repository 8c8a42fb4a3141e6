#include "game/run/SimpleRunner.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/season2/Season2Skills.h"
#include "game/characters/details/season2/SkillCost.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/run/MainBattle_Run.h"
#include "game/run/RunAreas.h"
#include "game/run/RunStageNum.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/stages/Road.h"
#include "game/ui/screens/TouchPanel.h"

void SimpleRunner::Look() {
  if (GameManager::isSwitching || !MainBattle::isOnInst()) return;
  if (!GameManager::IsRun()) {
    int best = 0;
    auto reached = [](int area) { return RunStageNum::Of(*Account::Inst, area).MaxClearStage; };
    for (int area = 1; area <= RunAreas::count; area++)
      if (RunAreas::IsOpen(area) && (!best || reached(area) > reached(best))) best = area;
    if (!best) return;
    Account::Inst->accountLV->SetRunAreaType(best);
    return GameManager::Inst->LoadScene(SceneList::Scenario_Run, true);
  }
  if (TimeControl::CurTime - lastParty > 600) {
    lastParty = TimeControl::CurTime;
    ChooseParty();
    if (usesSkills) ChooseSkills();
  }
  Strike();
  int wave = Account::Inst->GetCurrentStage();
  if (TouchAttack::Ins) leastHp = std::min(leastHp, TouchAttack::Ins->HpShare());
  if (std::exchange(lastWave, wave) <= wave) return;
  wasEasy = Account::Inst->runStageNum1 && std::exchange(leastHp, 1.f) > 0.5f;
  if (wasEasy) TryBoss();
}

/// The weakest one runs along; of the others the best for each place stay behind.
void SimpleRunner::ChooseParty() {
  StringMapCharacter& roster = *Account::Inst->characters;
  std::vector<Character*> heroes;
  for (auto& [id, hero] : roster)
    if (hero->Tag && hero->Tag->charType == UNIT_TYPE::Normal) heroes.push_back(hero.get());
  if (heroes.size() < 2) return;
  std::ranges::sort(heroes, {}, [](Character* hero) { return hero->Tag->Final_ATK(); });
  std::vector<int> lenders(5, -1), runners(roster.S2_SpawnPosition.size(), -1);
  for (int& place : lenders) {
    if (heroes.size() < 2 || !borrows) break;
    place = heroes.back()->ID;
    heroes.pop_back();
  }
  for (std::size_t i = 0; i < runners.size() && i < heroes.size(); i++) runners[i] = heroes[i]->ID;
  if (lenders == roster.GetS2_AbilityUnits() && runners == roster.S2_SpawnPosition) return;
  roster.S2_SpawnPosition = runners;
  roster.UpdateRealSpawnPosition_S2(&lenders);
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_REPOSITION_SET);
}

/// The dearest are the best. What is tapped he takes when there is room.
void SimpleRunner::ChooseSkills() {
  Character* hero = TouchSkill::TouchHero();
  if (!hero) return;
  std::vector<Season2Skills::One> known;
  for (const Season2Skills::One& skill : Season2Skills::Of(*hero)) {
    if (skill.row->SkillActivePasiveType == 0) continue;
    auto price = skill.level > 0 ? SkillCost::ToRaise(hero->ID, skill.row->ID) : SkillCost::ToLearn(skill.row->ID);
    if (price && price->IsCovered()) {
      price->Pay();
      hero->UpdateChracterSkill(skill.row, nullptr);
    }
    if (hero->GetActiveSkillLevel(skill.row->ID) > 0) known.push_back(skill);
  }
  std::ranges::stable_sort(known, std::greater(), [](auto& skill) { return skill.row->Grade; });
  for (int place = 0; place < RunSkills::places && std::size_t(place) < known.size(); place++)
    if (int id = known[std::size_t(place)].row->ID; hero->GetEquipSeason2SkillID(place) != id)
      hero->SetEquipSeason2Skill(place, id);
}

/// A finger on the field, and one on each skill that waits for it.
void SimpleRunner::Strike() {
  auto* battle = dynamic_cast<MainBattle_Run*>(MainBattle::Inst.get());
  if (!battle || !TouchAttack::Ins || battle->State != STAGE_STATE::BATTLE) return;
  TouchPanel::MousePress(TouchAttack::Ins->TargetPosition);
  if (TouchAttack::Ins->CheckNormalAttack())
    for (int place = 0; place < RunSkills::places; place++) battle->skills.Tap(place);
}

void SimpleRunner::TryBoss() {
  PriceAsset& coins = Account::Inst->assets->Assets(REWARD_TYPE::S2_BOSS_COIN);
  if (!coins.CheckCost(1) || Account::Inst->sandClock->isActivate) return;
  coins.Calculator(1);
  Account::Inst->sandClock->ActivateSandClock(Road::run.StageOf(Account::Inst->GetMaxClearStage()), true);
}
