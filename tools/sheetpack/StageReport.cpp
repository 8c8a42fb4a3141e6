/*
 * Plays a rough idle account through the stages in rising order and prints a row of numbers for
 * each. PrintStages keeps one RoughGame for the whole run, so heroes, money and seconds carry over
 * from stage to stage. Play sends the waves of a stage to Fight, which adds up the time they take,
 * and each wave that is won to Earn, which pays for it and spends the money at once on the heroes.
 * They then strike harder in the next Fight. The simulation counts in doubles, while the HP and
 * gold in the printed row are summed as BigIntegerExtend.
 */
#include "tools/sheetpack/StageReport.h"

#include <cmath>
#include <functional>

#include <fmt/format.h>

#include "game/combat/stats/Status_Unit.h"
#include "game/shop/tables/GoldProduct.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageIncome.h"
#include "game/tables/stages/StageRewards.h"

namespace {

using Excel::SheetList;

// Measured with the driver's command "play".
constexpr double StrikesPerSecond = 2.5;  // a hero's damage in a second, in parts of his attack, skills and all
constexpr double SecondsToWalk = 3;       // from where monsters appear to where heroes reach them
constexpr double SecondsBetweenStages = 8;
// Ends the loop in Play when the heroes no longer grow enough to win.
constexpr int MostTries = 500;

/// Exact enough here, and quick: the game itself counts in numbers without an end.
double ToDouble(const BigIntegerExtend& value) { return std::stod(value.ToOriginString(true)); }

struct Hero {
  const Excel::Character* row;
  int level = 1, grade = 1;
};

class RoughGame {
 public:
  // The order of joining counts, because Fight and PrintStages go by index: with one row of
  // CharType 2 it stands at 0, and character 1001 at 1.
  explicit RoughGame(const SheetList& sheets) : sheets_(sheets) {
    for (auto& row : sheets.dic_Character->Values())
      if (row.CharType == 2) Join(row.ID);
    Join(1001);
  }

  /// Plays a stage until it is won. False when it never is.
  bool Play(int stage) {
    int first = Road::main.FirstWaveOf(stage), count = Road::main.WavesOf(stage);
    // A lost try begins again at the first wave of the stage. The waves won before are paid again,
    // so the heroes come back stronger. The count starts anew with each stage: a win on the third
    // try leaves 3.
    for (tries = 1; tries <= MostTries; tries++) {
      bool won = true;
      for (int wave = first; wave < first + count && won; wave++) {
        // The time limit holds only in the last wave of the stage.
        won = Fight(wave, wave == first + count - 1);
        if (won) Earn(wave);
      }
      seconds += SecondsBetweenStages;
      if (won) return true;
    }
    return false;
  }

  std::vector<Hero> heroes;  // the touch hero first, then the party, then those who wait on the bench
  // Since the first stage, lost tries and the pauses behind them included.
  double seconds = 0;
  int tries = 0;

 private:
  void Join(int id) {
    if (auto* row = sheets_.dic_Character->TryGetValue(id)) heroes.push_back({row});
  }

  // With ATK 100, ATT_inc 1.1 and CHAR_GRADEUP_INC_PAR1 2, a hero of level 3 and grade 1 strikes
  // with 100 * 1.21 * 2 = 242.
  double Strike(const Hero& hero) const {
    return hero.row->ATK * std::pow(hero.row->ATT_inc, hero.level - 1) *
           std::pow(sheets_.dic_CONST->CHAR_GRADEUP_INC_PAR1, hero.grade);
  }

  bool Fight(int wave, bool limited) {
    double level = sheets_.dic_StageData_Level->TryGetValue(wave) ? (*sheets_.dic_StageData_Level)[wave] : wave;
    // Both count from the start of the wave: when the last monster fell, and when the current
    // group came out.
    double now = 0, appears = 0;
    for (int design : sheets_.dic_StageData_LevelID->GetLevelIdLists(wave)) {
      auto* row = sheets_.dic_LevelDesign->TryGetValue(design);
      if (!row) continue;
      // A group that came out at 10 is fought from 13 on, or later if the group before it still
      // stands then.
      now = std::max(now, appears + SecondsToWalk);
      for (int id : row->ID) {
        auto* monster = sheets_.dic_Monster->TryGetValue(id);
        if (!monster) continue;
        // The heroes kill one monster at a time, together. Where IsAirGround holds, those at 1 and
        // 2 do not strike. Defence is taken from each strike, but at least 1 stays.
        double defence = monster->DEF * std::pow(monster->DEF_inc, level - 1), damage = 0;
        for (std::size_t i = 0; i < Fighters(); i++)
          if (!monster->IsAirGround() || i == 0 || i > 2)
            damage += std::max(Strike(heroes[i]) - defence, 1.) * StrikesPerSecond;
        double needed = monster->HP * std::pow(monster->HP_inc, level - 1) / std::max(damage, 1.);
        now += needed;
        // The limit is held against the time for this boss alone. If he needs 50 seconds of 30 and
        // would fall at 65, the try ends at 65 - 50 + 30 = 45.
        if (limited && monster->IsBoss() && needed > sheets_.dic_CONST->TimeLimit) {
          seconds += now - needed + sheets_.dic_CONST->TimeLimit;
          return false;
        }
      }
      // The next group comes after LevelSpawnTime, or as soon as the field is empty. With 10
      // seconds, a first group that falls at 7 brings the second at 7, and one that falls at 14
      // brings it at 10.
      appears = std::min<double>(now, appears + sheets_.dic_CONST->LevelSpawnTime);
    }
    seconds += now;
    return true;
  }

  void Earn(int wave) {
    double dropped = ToDouble(sheets_.dic_StageData_Gold->GetDropGold(wave));
    gold += dropped, karma += dropped * sheets_.dic_StageData_Soul->GetRatio(wave);
    for (auto& step : sheets_.dic_StageReward3->Values())
      if (REWARD_TYPE(step.EventType) == REWARD_TYPE::CHARACTER && step.Stage == wave) Join(step.Class_Type);
    // Turns a level into its step: with a gauge of 10, levels 1 to 10 are step 1 and level 11 is
    // step 2.
    int gauge = sheets_.dic_CONST->nCharacter_LevelGaugeValue;
    // Each call buys one step, until Raise returns false. The price of a level stands in the row
    // of the level that the hero has, that of a grade in the row of the grade he gets, hence the
    // offsets 0 and 1.
    while (Raise(gold, &Hero::level, *sheets_.dic_CharLvUp, 0, &Excel::CharLvUp::needGold,
                 &Excel::LvUpLimit::LvLimit_Char, [gauge](int level) { return (level - 1) / gauge + 1; })) {
    }
    while (Raise(karma, &Hero::grade, *sheets_.dic_Reborn, 1, &Excel::Reborn::Cost,
                 &Excel::LvUpLimit::LvLimit_CharGrade, std::identity())) {
    }
  }

  std::size_t Fighters() const {
    return std::min(heroes.size(), std::size_t(1 + sheets_.dic_CONST->nChar_Slot_Travel));
  }

  /// The lowest of those who fight; one of the bench when the next step waits for him.
  template <class Table, class Row, class Shown>
  bool Raise(double& money, int Hero::* what, const Table& prices, int offset, BigIntegerExtend Row::* price,
             int Excel::LvUpLimit::* step, Shown shown) {
    // Among equals the one who joined first is taken. There must be one hero at least, since the
    // result is dereferenced.
    auto lowest = [&](std::size_t of) {
      return &*std::ranges::min_element(heroes.begin(), heroes.begin() + std::ptrdiff_t(of), {}, what);
    };
    Hero *next = lowest(Fighters()), *last = lowest(heroes.size());
    // The highest limit that the lowest fighter has reached. With limits at 5 and 10 and a fighter
    // at 7 it is 5, so a bench hero at 4 is raised before him.
    int reached = 0;
    for (auto& limit : sheets_.dic_LvUpLimit->Values())
      if (limit.*step <= shown(next->*what)) reached = std::max(reached, limit.*step);
    if (shown(last->*what) < reached) next = last;
    const Row* row = prices.TryGetValue(next->*what + offset);
    if (!row) return false;
    double cost = ToDouble(row->*price);
    // Nobody cheaper is looked for: the money is saved for this hero.
    if (cost > money) return false;
    money -= cost;
    (next->*what)++;
    return true;
  }

  const SheetList& sheets_;
  double gold = 0, karma = 0;
};

BigIntegerExtend HP(const SheetList& sheets, int wave) {
  BigIntegerExtend sum;
  for (int design : sheets.dic_StageData_LevelID->GetLevelIdLists(wave))
    if (auto* row = sheets.dic_LevelDesign->TryGetValue(design))
      for (int id : row->ID)
        if (auto* monster = sheets.dic_Monster->TryGetValue(id))
          sum +=
              Status_Unit::calculateByLevel(monster->HP, monster->HP_inc, int((*sheets.dic_StageData_Level)[wave]) - 1);
  return sum;
}

}  // namespace

void sheetpack::PrintStages(const SheetList& sheets) {
  fmt::print("{:>5} {:>9} {:>6} {:>9} {:>9} {:>9} {:>9}   {:>6} {:>5} {:>9} {:>5} {:>9} {:>6} {:>7}\n", "Stage",
             "Waves", "Level", "First HP", "Last HP", "Gold", "For sale", "Heroes", "Level", "Next", "Grade", "Next",
             "Tries", "Time");
  RoughGame game(sheets);
  int waves = int(sheets.dic_CONST->Stage_Max);
  for (int stage = 1;; stage++) {
    // A stage ends one wave before the next begins. Stage_Max counts waves, so a stage that
    // reaches beyond it is not printed.
    int first = Road::main.FirstWaveOf(stage), last = Road::main.FirstWaveOf(stage + 1) - 1;
    if (last > waves) break;
    // Must come before the row is put together, which shows the heroes as they are after the
    // stage.
    bool won = game.Play(stage);
    BigIntegerExtend gold;
    for (int wave = first; wave <= last; wave++) gold += sheets.dic_StageData_Gold->GetDropGold(wave);
    const float* sold = sheets.dic_GoldProduct->TryGetValue(stage);
    const Hero& hero = game.heroes[1];
    auto* level = sheets.dic_CharLvUp->TryGetValue(hero.level);
    auto* grade = sheets.dic_Reborn->TryGetValue(hero.grade + 1);
    // Time is the total so far in hours and minutes: 7500 seconds are 125 minutes, printed as
    // 2:05.
    int minutes = int(game.seconds / 60);
    fmt::print("{:>5} {:>9} {:>6} {:>9} {:>9} {:>9} {:>9}   {:>6} {:>5} {:>9} {:>5} {:>9} {:>6} {:>4}:{:02}\n", stage,
               fmt::format("{}-{}", first, last), (*sheets.dic_StageData_Level)[last], HP(sheets, first).ToDisplay(),
               HP(sheets, last).ToDisplay(), gold.ToDisplay(), sold ? BigIntegerExtend(*sold).ToDisplay() : "-",
               game.heroes.size() - 1, hero.level, level ? level->needGold.ToDisplay() : "-", hero.grade,
               grade ? grade->Cost.ToDisplay() : "-", game.tries, minutes / 60, minutes % 60);
    if (!won) {
      fmt::print("Nobody gets past stage {}.\n", stage);
      return;
    }
  }
}
