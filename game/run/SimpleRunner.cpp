/*
 * Plays the run mode without a person, one small step per call of Look. Outside the mode it picks
 * an open area and loads the scene; inside, it sets up party and skills once a minute, then taps
 * and watches the touch hero's health. A wave number lower than the one before ends a lap, and the
 * lowest health seen in it decides whether a boss is tried. The party is chosen before anything is
 * learned, because TeachParty reads the places that ChooseParty has filled.
 */
#include "game/run/SimpleRunner.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/season2/Season2Skills.h"
#include "game/characters/details/season2/SkillCost.h"
#include "game/characters/details/skills/SkillInterFace.h"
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
#include "game/tables/heroes/Passives.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Road.h"
#include "game/ui/screens/TouchPanel.h"

// Does nothing while scenes change or no battle exists, since what follows reads the battle and
// its heroes.
void SimpleRunner::Look() {
  if (GameManager::isSwitching || !MainBattle::isOnInst()) return;
  if (!GameManager::IsRun()) {
    int best = 0;
    auto reached = [](int area) { return RunStageNum::Of(*Account::Inst, area).MaxClearStage; };
    // Only a greater stage replaces the choice, so on a tie the lower area number wins: with areas
    // 2 and 5 both at 121 he goes to 2. Zero means that none is open.
    for (int area = 1; area <= RunAreas::count; area++)
      if (RunAreas::IsOpen(area) && (!best || reached(area) > reached(best))) best = area;
    if (!best) return;
    Account::Inst->accountLV->SetRunAreaType(best);
    return GameManager::Inst->LoadScene(SceneList::Scenario_Run, true);
  }
  // lastParty starts far in the past, so the first look in the mode does this at once.
  if (TimeControl::CurTime - lastParty > 60) {
    lastParty = TimeControl::CurTime;
    ChooseParty();
    if (usesSkills) ChooseSkills();
    if (usesSkills || borrows) TeachParty();
  }
  Strike();
  int wave = Account::Inst->GetCurrentStage();
  if (TouchAttack::Ins) leastHp = std::min(leastHp, TouchAttack::Ins->HpShare());
  // Going from wave 5 to 1 ends a lap; the same or a higher wave does not. lastWave starts at 0,
  // so the first look cannot end one.
  if (std::exchange(lastWave, wave) <= wave) return;
  constexpr int few = 4;  // with his last coins he takes no risk
  bool isPoor = Account::Inst->assets->Assets(REWARD_TYPE::S2_BOSS_COIN).Value() < few;
  // The lowest health is taken and set back to 1 for the new lap. If it was 0.6, four coins are
  // enough to try the boss, but with three he waits for a lap above 0.7.
  wasEasy = std::exchange(leastHp, 1.f) > (isPoor ? 0.7f : 0.45f);
  if (wasEasy) TryBoss();
}

/// The weakest one runs along; of the others the best for each place stay behind.
void SimpleRunner::ChooseParty() {
  StringMapCharacter& roster = *Account::Inst->characters;
  std::vector<Character*> heroes;
  for (auto& [id, hero] : roster)
    if (hero->Tag && hero->Tag->charType == UNIT_TYPE::Normal) heroes.push_back(hero.get());
  // With fewer than two there is nothing to share out, and the places stay as they are.
  if (heroes.size() < 2) return;
  // Weakest first: lenders are taken from the back, runners from the front.
  std::ranges::sort(heroes, {}, [](Character* hero) { return hero->Tag->Final_ATK(); });
  std::vector<int> lenders(5, -1), runners(roster.S2_SpawnPosition.size(), -1);
  for (int& place : lenders) {
    // One hero is always left to run along: of four, three lend and the other two lending places
    // stay at -1.
    if (heroes.size() < 2 || !borrows) break;
    place = heroes.back()->ID;
    heroes.pop_back();
  }
  for (std::size_t i = 0; i < runners.size() && i < heroes.size(); i++) runners[i] = heroes[i]->ID;
  // Without a change no event is sent, since RunTouchAttackUnit refreshes its passives on each
  // one.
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
    // Each skill rises by one step at most per call, so a rich player still climbs a level a
    // minute.
    auto price = skill.level > 0 ? SkillCost::ToRaise(hero->ID, skill.row->ID) : SkillCost::ToLearn(skill.row->ID);
    if (price && price->IsCovered()) {
      price->Pay();
      hero->UpdateChracterSkill(skill.row, nullptr);
    }
    // Asked of the hero again, because skill.level is from before the purchase and would miss a
    // skill just learned.
    if (hero->GetActiveSkillLevel(skill.row->ID) > 0) known.push_back(skill);
  }
  // Skills of equal grade keep the order of the list, so they do not change places from one minute
  // to the next.
  std::ranges::stable_sort(known, std::greater(), [](auto& skill) { return skill.row->Grade; });
  for (int place = 0; place < RunSkills::places && std::size_t(place) < known.size(); place++)
    if (int id = known[std::size_t(place)].row->ID; hero->GetEquipSeason2SkillID(place) != id)
      hero->SetEquipSeason2Skill(place, id);
}

/// What those who run along do for him, and what those who stay behind lend more.
void SimpleRunner::TeachParty() {
  constexpr int little = 5;  // part of his karma
  constexpr int firstLent = int(App::Enum::STATS::S2_ADDITIONAL_CRIT),
                lastLent = int(App::Enum::STATS::S2_ADDITIONAL_ATK);
  auto learn = [](const SkillInterFace& skill) {
    // The price is fixed before the skill rises, so what is paid is the step just made and not the
    // next one.
    SkillPrice price = skill.Price();
    // He must own five times the cost: a step for 300 waits until he has 1500.
    if (skill.level() < 0 || price.IsMax() || !price.IsCovered() ||
        Account::Inst->assets->Assets(price.currency).Value() < price.cost * little)
      return;
    skill.selectChar->UpdateChracterSkill(skill.acitve, skill.passive);
    price.Pay();
  };
  StringMapCharacter& roster = *Account::Inst->characters;
  auto& sheets = *Excel::SheetList::Inst;
  // A hero's own two skills follow from his id: 1002 has 104002 and 105002. Each is learned only
  // if its row exists and his grade has reached OpenGrade.
  for (int id : roster.S2_SpawnPosition)
    if (Character* hero = roster.TryGetValue(id))
      for (int own : {104000, 105000})
        if (auto* row = sheets.dic_Active->TryGetValue(own + id - 1000); row && hero->Grade() >= row->OpenGrade)
          learn({hero->shared_from_this(), row, nullptr});
  for (int id : roster.GetS2_AbilityUnits())
    if (Character* hero = roster.TryGetValue(id))
      for (auto& [key, level] : hero->passive)
        if (auto* row = sheets.dic_Passive->TryGetValue(std::stoi(key));
            row && row->Type >= firstLent && row->Type <= lastLent) {
          // Opened first, so that the step below finds a skill that can be raised.
          if (level == Character::NotShown) hero->OpenUpPassiveSkill(*row);
          learn({hero->shared_from_this(), nullptr, row});
        }
  GameEventSubject::SendGameEvent(GameEventType::UPGRADE_ACTIVE);
}

/// A finger on the field, and one on each skill that waits for it.
void SimpleRunner::Strike() {
  auto* battle = dynamic_cast<MainBattle_Run*>(MainBattle::Inst.get());
  if (!battle || !TouchAttack::Ins || battle->State != STAGE_STATE::BATTLE) return;
  // The finger goes where the touch hero is already aiming.
  TouchPanel::MousePress(TouchAttack::Ins->TargetPosition);
  // Skills are tapped only when he can strike, and then every place in turn.
  if (TouchAttack::Ins->CheckNormalAttack())
    for (int place = 0; place < RunSkills::places; place++) battle->skills.Tap(place);
}

// Both conditions are checked before the coin is charged, so none is spent while a sand clock is
// running.
void SimpleRunner::TryBoss() {
  PriceAsset& coins = Account::Inst->assets->Assets(REWARD_TYPE::S2_BOSS_COIN);
  if (!coins.CheckCost(1) || Account::Inst->sandClock->isActivate) return;
  coins.Calculator(1);
  Account::Inst->sandClock->ActivateSandClock(Road::run.StageOf(Account::Inst->GetMaxClearStage()), true);
}
