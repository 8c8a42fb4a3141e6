// What the final stats of one monster cost, and the bonuses of an account that owns every hero and every weapon at
// level 500; by turns with the same sums in doubles and plain arrays, which must agree.
#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "engine/frame/Bench.h"
#include "engine/frame/TestWorld.h"
#include "game/account/TestAccount.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/combat/stats/AppDataNPC.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/core/Game.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ShippedSheets.h"
#include "game/tables/stages/Monsters.h"

using App::Enum::STAT_TARGET;
using App::Enum::STATS;

namespace {

// Each round sums up the whole account once, and the times are divided by the number of rounds.
constexpr int level = 500, rounds = 200;

template <class F>
double Timed(F action) {
  double start = microseconds();
  action();
  return microseconds() - start;
}

// Takes total times and prints them per run. A ratio above 1 means that the doubles were faster.
void Report(const char* name, double amounts, double doubles, int times) {
  std::printf("%s: %.2f us, in doubles %.2f us, ratio %.1f\n", name, amounts / times, doubles / times,
              amounts / doubles);
}

/// The compiler must take it for read and written.
void Escape(void* data) { asm volatile("" : : "g"(data) : "memory"); }

void Agree(const char* what, double amount, double number) {
  // The tolerance is a thousandth of the number, but at least 0.001: 2000 may be off by 2, and 0.5
  // by 0.001. A greater gap ends the program with exit code 1.
  if (std::abs(amount - number) <= 1e-3 * std::max(1.0, std::abs(number))) return;
  std::printf("%s differ: %g in amounts, %g in doubles\n", what, amount, number);
  std::exit(1);
}

// --- in doubles ------------------------------------------------------------------------------------------------------

constexpr int heroes = 3000, stats = 256;
using Bag = std::array<double, stats>;
// Hero ids and stats serve directly as indexes, so ids must stay below 3000 and stats below 256.
std::vector<Bag> bags(heroes);

void SumInDoubles(Account& account, const Excel::SheetList& sheets) {
  // Filled from all weapons first, because a hero's collection level depends on the total of his
  // weapons.
  std::map<int, double> experience;
  // All bags are emptied before anything is added, since GROUP rows write into the bags of other
  // heroes.
  for (auto& [id, hero] : *account.characters) bags[std::size_t(id)] = {};
  for (auto& [id, weapon] : *account.weaponInven) {
    auto& bag = bags[std::size_t(sheets.dic_Character->GetUnitType(weapon.Type))];
    for (auto* row : sheets.dic_ArmsPassive->TryGetValue(id)->rows) {
      // Such rows count only while the weapon is worn.
      if (row->EquipPossess == 1 && !weapon.Equipped()) continue;
      double by = row->UpgradeValue.ToFloat(), value = row->BaseValue.ToFloat();
      int steps = weapon.Level - row->OpenLevel;
      // Growth is either by a factor or by equal steps. With a value of 2 and 10 steps, a factor
      // of 1.1 gives about 5.19, and steps of 0.1 give 3.
      bag[std::size_t(row->Type)] += row->contains ? value * std::pow(by, steps) : value + by * steps;
    }
    // A weapon without a row here brings no experience.
    if (auto* each = sheets.dic_ArmsCollectionExp->TryGetValue(id))
      experience[sheets.dic_Character->GetUnitType(weapon.Type)] += double(*each) * weapon.Level;
  }
  for (auto& [id, hero] : *account.characters) {
    int reached = 0;
    for (auto& [step, needed] : *sheets.dic_ArmsCollectionLv) {
      // Each step is paid for out of what is left. With 35 to spend and costs of 10, 20 and 30,
      // two steps are reached and 5 remains.
      if (experience[id] < double(needed)) break;
      experience[id] -= double(needed), reached = step;
    }
    for (auto& row : sheets.dic_ArmsCollection->Values()) {
      // Rows of other heroes and rows that open above the reached level give nothing.
      if (row.armIdx != id || row.OpenLevel > reached) continue;
      double value = double(row.Base_Value) + double(row.Upgrade_Value) * (reached - row.OpenLevel);
      // UNIT strengthens this hero alone, GROUP every hero of the account including himself. Rows
      // with other targets are not summed.
      if (STAT_TARGET(row.Target) == STAT_TARGET::UNIT) bags[std::size_t(id)][std::size_t(row.Type)] += value;
      if (STAT_TARGET(row.Target) == STAT_TARGET::GROUP)
        for (auto& [other, unused] : *account.characters) bags[std::size_t(other)][std::size_t(row.Type)] += value;
    }
  }
}

struct Record {
  // The rates stand in the order in which RecordInDoubles lists them, from CRIT to MOVSPD.
  double hp, atk, def, rates[8];
};
// The growth factors come in ready, so their powers are not part of the time measured for the
// doubles.
Record RecordInDoubles(const Excel::Monster& row, const Bag& bag, const std::array<double, 3>& growth) {
  auto grown = [&](double value, double by, STATS percent, STATS flat) {
    double now = value * by;
    // Percent and flat bonuses both refer to the grown value, so they add up: now * (1 + percent +
    // flat + ADDBONUS_ADH).
    return now + now * bag[std::size_t(percent)] +
           now * (bag[std::size_t(flat)] + bag[std::size_t(STATS::ADDBONUS_ADH)]);
  };
  // Most rates add the bonus to the row's value. The two speeds pass 1 instead and multiply, so a
  // bonus of 0.5 on a speed of 2 gives 3.
  auto with = [&](double value, STATS stat) { return value + bag[std::size_t(stat)]; };
  return {grown(row.HP, growth[0], STATS::HP, STATS::ADDBONUS_HP),
          grown(row.ATK, growth[1], STATS::ATK, STATS::ADDBONUS_ADK),
          grown(row.DEF, growth[2], STATS::DEF, STATS::ADDBONUS_DEF),
          {with(row.CRIT, STATS::CRIT), with(0, STATS::EVD_CRIT), with(row.CPOW, STATS::CPOW), with(0, STATS::CPOW_DEF),
           with(row.HIT, STATS::HIT), with(row.DOD, STATS::DOD), row.ATTSPEED * with(1, STATS::ATTSPEED),
           row.MOVSPD * with(1, STATS::MOVSPD)}};
}

}  // namespace

int main() {
  engine::TestWorld test;
  test.world.part<Game>();
  ShippedSheets sheets;
  TestAccount account;
  // With every hero owned, each weapon's bonuses go to a bag that SumInDoubles has emptied.
  for (auto& [id, row] : *sheets.tables->dic_Character) account.Own(id);
  for (int id : sheets.tables->dic_Arms->Keys()) {
    account->weaponInven->AddWeaponInven(id, 1, false, false);
    account->weaponInven->TryGetValue(id)->Level = level;
  }

  double amounts = 0, doubles = 0;
  Status_Calculator::Bonuses sum;
  for (int i = 0; i < rounds; i++) {
    amounts += Timed([&] { sum = Status_Calculator::ClacStatus(*Account::Inst); });
    doubles += Timed([&] { SumInDoubles(*Account::Inst, *sheets.tables); });
  }
  // Compares the sums of the last round, for five stats of each hero.
  for (auto& [id, bag] : sum.characters)
    for (STATS stat : {STATS::HP, STATS::ATK, STATS::DEF, STATS::CRIT, STATS::HIT})
      Agree("bonuses", bag[stat].ToFloat(), bags[std::size_t(id)][std::size_t(stat)]);
  std::printf("%zu heroes, %zu weapons\n", account->characters->Count(), sheets.tables->dic_Arms->Count());
  Report("an account", amounts, doubles, rounds);
  // The time of the doubles is kept, so the second report sets the new amounts against the same
  // figure as the first.
  amounts = 0;
  for (int i = 0; i < rounds; i++) {
    // Levels switch between 501 and 502, so no round has the levels of the one before. The change
    // itself is not timed.
    for (auto& [id, weapon] : *account->weaponInven) weapon.Level = level + 1 + i % 2;
    amounts += Timed([&] { sum = Status_Calculator::ClacStatus(*Account::Inst); });
  }
  Report("the same after a new level of every weapon", amounts, doubles, rounds);

  amounts = doubles = 0;
  // The total over ten turns, which makes 2000 calculations in each turn for either side.
  constexpr int records = 20000;
  const Excel::Monster& row = (*sheets.tables->dic_Monster)[10101];
  AppDataNPC monster(row.ID, level);
  // Level 1 is the row's own value, so level 500 means 499 steps of growth.
  std::array<double, 3> growth = {std::pow(row.HP_inc, level - 1), std::pow(row.ATT_inc, level - 1),
                                  std::pow(row.DEF_inc, level - 1)};
  Record record{};
  // An empty bag: the record in doubles is worked out without bonuses.
  Bag none{};
  for (int turn = 0; turn < 10; turn++) {
    amounts += Timed([&] {
      for (int i = 0; i < records / 10; i++) monster.CalcFinalStatus(0, 0);
    });
    doubles += Timed([&] {
      for (int i = 0; i < records / 10; i++) {
        record = RecordInDoubles(row, none, growth);
        // The inputs are the same each time, so without this the compiler could work the record
        // out once or drop it, and the loop would measure nothing.
        Escape(&record), Escape(&none);
      }
    });
  }
  // Compares logarithms because HP grows as a power of the level. The tolerance then applies to
  // the logarithm: at 30 it allows 0.03, about 3 percent of the HP.
  Agree("HP", std::log(monster.Final_MaxHp().ToFloat()), std::log(record.hp));
  Report("a record", amounts, doubles, records);
}
