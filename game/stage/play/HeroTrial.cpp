#include "game/stage/play/HeroTrial.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/party/BarricadeUnit.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataNPC.h"
#include "game/core/GameManager.h"
#include "game/stage/battle/MainBattle_Loop.h"
#include "game/stage/units/LoopNpcUnit.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"

using Excel::SheetList;

namespace {

/// Who stands beside the hero in question. He cannot stand beside himself, so there are several, and nobody is in two.
constexpr std::array<int, 3> trios[] = {{1001, 1003, 1008}, {1004, 1002, 1010}, {1011, 1005, 1006}, {1007, 1009, 1013}};

/// Attack types are good against monsters of one landscape and bad against those of another, so all three count alike.
constexpr int landscapes = 3, wavesALandscape = 30;

/// What a party shall lose: little would be a matter of luck, and much of the battles that are lost altogether.
constexpr double wantedLoss = 0.4;

constexpr int usualGrade = 8, ownActionLevel = 3, passiveLevel = 15;  // enough to open all that a hero can
constexpr double longest = 400;                                       // seconds of a battle

/// The main stage's battle, fought for its own sake: it pays nothing and leads nowhere.
class TrialBattle : public MainBattle_Loop {
 public:
  int wave = 1, monstersOf = 1;
  bool isOver = false;
  double lost = 0;
  std::map<int, BigIntegerExtend> damage;  // by the hero who dealt it, without what went beyond death

  AppUnitNPC* CreateNPC(int idx) override;

 protected:
  void LoadWave() override {
    SheetList& sheets = *SheetList::Inst;
    pDesc = sheets.dic_StageData->TryGetValue(wave);
    float level = LevelOf(wave, pDesc->WAVE_ID(), *sheets.dic_StageData_Level);
    AddWaves(
        sheets.dic_StageData_LevelID->GetLevelIdLists(monstersOf), 1, 0,
        [level](int monster) { return std::make_shared<AppDataNPC>(monster, level); },
        [](int idx, MainBattle& battle) { return battle.CreateNPC(idx); });
  }
  void WaveIsThere() override {
    isOver = false;
    damage.clear();
  }
  void CameBack() override {}
  bool IsFirstOfStage() const override { return true; }  // everybody comes anew
  float BossTime() const override { return 0; }
  bool EndWaits(bool) override { return false; }
  void OnBattleEnd(bool pcWin) override {
    isOver = true;
    BarricadeUnit* barricade = BarricadeUnit::inst.held();
    lost = pcWin && barricade ? 1 - (barricade->NowHP / barricade->MaxHP()).ToFloat() : 1;
    SetBattleStatus(STAGE_STATE::IDLE);
  }
};

class TrialMonster : public LoopNpcUnit {
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override {
    BigIntegerExtend before = NowHP;
    LoopNpcUnit::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
    static_cast<TrialBattle&>(*manager).damage[Sender.Data().Idx()] += before - std::max(NowHP, BigIntegerExtend());
  }
};

AppUnitNPC* TrialBattle::CreateNPC(int idx) { return BaseUnit::CreateObject<TrialMonster>(idx, *this); }

struct Sum {
  double seconds = 0, lost = 0, squares = 0, damage = 0;
  int count = 0;
};

double Middle(const std::map<int, double>& parts) {
  std::vector<double> values;
  for (auto& [hero, part] : parts) values.push_back(part);
  std::ranges::sort(values);
  std::size_t half = values.size() / 2;
  return values.size() % 2 ? values[half] : (values[half - 1] + values[half]) / 2;
}

/// What each hero brings about, as if all had stood in the same parties: a hero is missing from the one that he belongs
/// to himself, which must count neither for him nor against him. So each value is taken as the sum of what the hero and
/// what the party brings about, and the two are fitted in turn.
std::map<int, double> PartOfHeroes(const std::map<int, std::map<int, Sum>>& sums, double Sum::* value) {
  std::map<int, double> heroes, parties;
  for (auto& [hero, byParty] : sums)
    for (auto& [party, sum] : byParty) parties[party] = 0;
  for (int round = 0; round < 50; round++) {
    for (auto& [hero, byParty] : sums) {
      double more = 0;
      for (auto& [party, sum] : byParty) more += sum.*value / sum.count - parties[party];
      heroes[hero] = more / double(byParty.size());
    }
    for (auto& [party, part] : parties) {
      double more = 0;
      int count = 0;
      for (auto& [hero, byParty] : sums)
        if (auto found = byParty.find(party); found != byParty.end()) {
          more += found->second.*value / found->second.count - heroes[hero];
          count++;
        }
      part = more / count;
    }
  }
  double usual = 0;
  for (auto& [party, part] : parties) usual += part / double(parties.size());
  for (auto& [hero, part] : heroes) part += usual;
  return heroes;
}

}  // namespace

HeroTrial::HeroTrial(Driver& playing, int number, int battles) : driver(playing), wave(number), battlesEach(battles) {
  for (auto& row : SheetList::Inst->dic_Character->Values())
    if (UNIT_TYPE(row.CharType) == UNIT_TYPE::Normal) heroes.push_back(row.ID);
}

void HeroTrial::Raise(int level, int grade) {
  int steps = SheetList::Inst->dic_CONST->nCharacter_LevelGaugeValue;
  for (auto& [id, hero] : *Account::Inst->characters) {
    hero->Level = (level - 1) * steps + 1;
    hero->OriginGrade = grade;
    hero->CharacterGradeAddSkill();
    for (auto& [skill, learned] : hero->active) {
      auto* row = SheetList::Inst->dic_Active->TryGetValue(std::stoi(skill));
      if (row && Excel::ActiveDic::IsActiveinPassive(row->ID)) learned = ownActionLevel;
    }
    for (auto& [passive, learned] : hero->passive) learned = passiveLevel;
  }
  Account::Inst->ModifyStats();
}

/// The lowest level at which parties lose no more than wanted.
int HeroTrial::FindLevel() {
  int low = 1, high = 500;
  while (low < high) {
    int level = (low + high) / 2;
    Raise(level, usualGrade);
    double lost = 0;
    int count = 0;
    for (auto& trio : trios)
      for (auto& other : trios)
        if (trio != other) lost += Fight(trio, other[0], ++count).lost;
    if (lost / count > wantedLoss)
      low = level + 1;
    else
      high = level;
  }
  Raise(low, usualGrade);
  return low;
}

HeroTrial::Result HeroTrial::Fight(const Trio& trio, int fourth, int seed) {
  auto& battle = dynamic_cast<TrialBattle&>(*MainBattle::Inst);
  auto& roster = *Account::Inst->characters;
  driver.run(fmt::format("seed {}", seed));
  std::ranges::fill(roster.S1_SpawnPosition, -1);
  std::ranges::copy(trio, roster.S1_SpawnPosition.begin());
  roster.S1_SpawnPosition[trio.size()] = fourth;
  roster.UpdateRealSpawnPosition_S1();
  driver.frames(5);  // until their stats are worked out
  // They come from the wave before, where each has used his skill at some time.
  for (auto& [id, hero] : roster)
    if (auto* skill = SheetList::Inst->dic_Active->TryGetValue(hero->activeSkillID)) {
      float rest = driver.world().random().battle.range(0.f, float(skill->Cooltime));
      hero->UpdateSkillCoolTime(SceneList::Scenario_Loop, rest);
    }
  battle.wave = wave;
  battle.monstersOf = wave + wavesALandscape * landscape;
  battle.Load();
  while (battle.TouchHeroDrivesIn()) driver.frames(1);
  int frames = 0;
  for (; !battle.isOver; frames++) {
    if (frames > longest * 60) throw DriverError("the battle does not end:\n" + driver.run("battle"));
    driver.frames(1);
  }
  BigIntegerExtend all;
  for (auto& [id, damage] : battle.damage) all += damage;
  return {frames / 60., battle.lost, (battle.damage[fourth] / all).ToFloat()};
}

std::vector<std::string> HeroTrial::Run() {
  for (int id : heroes) Account::Inst->characters->AddPC(id, nullptr, false);
  BattleControllers::Next([](Node& node) -> MainBattle& { return node.add<TrialBattle>(); });
  GameManager::Inst->LoadScene(SceneList::Scenario_Loop, false);
  driver.frames(2);

  std::map<int, std::map<int, Sum>> sums;  // by hero and party
  std::string levels;
  int battles = 0, defeats = 0;
  for (landscape = 0; landscape < landscapes; landscape++) {
    levels += fmt::format("{}{}", landscape ? ", " : "", FindLevel());
    for (int party = 0; party < int(std::size(trios)); party++)
      for (int id : heroes) {
        const Trio& trio = trios[party];
        if (std::ranges::find(trio, id) != std::end(trio)) continue;
        Sum& sum = sums[id][party];
        for (int seed = 1; seed <= battlesEach; seed++) {
          Result result = Fight(trio, id, seed);
          sum.seconds += result.seconds;
          sum.lost += result.lost;
          sum.squares += result.lost * result.lost;
          sum.damage += result.damage;
          sum.count++;
          battles++;
          defeats += result.lost == 1;
        }
      }
  }

  auto seconds = PartOfHeroes(sums, &Sum::seconds), lost = PartOfHeroes(sums, &Sum::lost);
  auto damage = PartOfHeroes(sums, &Sum::damage);
  double usualTime = Middle(seconds), usualLoss = Middle(lost);
  if (usualLoss < wantedLoss / 4)
    throw DriverError(fmt::format("wave {} costs next to nothing: take a later one", wave));
  std::vector<std::string> rows{
      fmt::format("wave {}, heroes of level {}: {} of {} battles were lost", wave, levels, defeats, battles),
      "hero    seconds           HP lost                  damage"};
  for (int id : heroes) {
    double error = 0;  // of the mean loss, as chance would have it
    for (auto& [party, sum] : sums[id]) {
      double mean = sum.lost / sum.count;
      error += (sum.squares / sum.count - mean * mean) / sum.count;
    }
    error = std::sqrt(std::max(error, 0.)) / double(sums[id].size());
    rows.push_back(fmt::format("{}  {:7.1f}  {:+4.0f} %  {:6.1f} %  {:+4.0f} % ±{:2.0f}  {:6.1f} %", id, seconds[id],
                               100 * (seconds[id] / usualTime - 1), 100 * lost[id], 100 * (lost[id] / usualLoss - 1),
                               100 * error / usualLoss, 100 * damage[id]));
  }
  return rows;
}
