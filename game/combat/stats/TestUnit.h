/*
 * Answers the pure virtual row methods of Status_Unit from plain fields, so that the real formulas
 * run on known numbers. Bonuses go into the record's own bag, and Now calculates at once, without
 * the queue or the check of CalcOnce. That check sees a new grade but no other change of the row,
 * which needs SetChanged before the next request.
 */
#pragma once
// For tests: a record without tables, whose row is what the test says.
//
//   TestUnit unit({.HP = 100, .HP_inc = 1.1f}, {{STATS::ADDBONUS_HP, 0.2}});
//   unit.Now(10);                       // final stats at level 10
#include <initializer_list>
#include <utility>

#include "game/combat/stats/Status_Unit.h"

struct TestUnit : Status_Unit {
  // Has no constructor, so a test can name just the fields it needs. The defaults are neutral:
  // with growth factors of 1 and grade 0, HP, attack and defence stay the same at any level, and
  // GetGradeParam returns 1 without reading the tables.
  struct Row {
    BigIntegerExtend HP = 1, ATK = 1, DEF = 1;
    float CRIT = 0, CPOW = 0, HIT = 0, DOD = 0, ATTSPEED = 1, MOVSPD = 1;
    float HP_inc = 1, ATT_inc = 1, DEF_inc = 1;
    float Height = 1, Width = 1;
    int grade = 0;
  };
  Row row;

  TestUnit() = default;
  TestUnit(int idx, bool isMonster) : Status_Unit(idx, isMonster) {}  ///< with the tables' row, but these values
  explicit TestUnit(Row its, std::initializer_list<std::pair<STATS, double>> bonuses = {}) : row(std::move(its)) {
    for (auto& [stat, value] : bonuses) gameStats.Set(stat, value);
  }
  void SetBonus(STATS stat, const BigIntegerExtend& value) { gameStats.Set(stat, value); }
  // The 0 stands for the record's own grade, which is row.grade. A level below 1 likewise means
  // the one given to SetLevel.
  void Now(int level = 1) { CalcFinalStatus(level, 0); }

  int Grade() const override { return row.grade; }
  float Height() const override { return row.Height; }
  float Width() const override { return row.Width; }
  int TargetType() const override { return 0; }
  int Type1() const override { return 0; }
  int Type2() const override { return 0; }
  BigIntegerExtend HP() const override { return row.HP; }
  BigIntegerExtend ATK() const override { return row.ATK; }
  BigIntegerExtend DEF() const override { return row.DEF; }
  float CRIT() const override { return row.CRIT; }
  float CPOW() const override { return row.CPOW; }
  float HIT() const override { return row.HIT; }
  float DOD() const override { return row.DOD; }
  float ATTSPEED() const override { return row.ATTSPEED; }
  float MOVSPD() const override { return row.MOVSPD; }
  float HP_inc() const override { return row.HP_inc; }
  float ATT_inc() const override { return row.ATT_inc; }
  float DEF_inc() const override { return row.DEF_inc; }
  float Breakrate() const override { return 0; }
  float Breakrateinc() const override { return 0; }
  float Breaktime() const override { return 0; }
  float Breaktimeinc() const override { return 0; }
};
