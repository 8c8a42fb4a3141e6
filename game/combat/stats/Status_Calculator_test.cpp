/*
 * Checks how requests for a unit's stats are answered: one calculation for all who ask in a frame,
 * another after a change, and what becomes of requests when a record ends, the queues are cleared
 * or an answer throws. The use count of a shared pointer held by the callbacks shows whether a
 * dropped one is really destroyed.
 */
#include "game/combat/stats/Status_Calculator.h"

#include <gtest/gtest.h>

#include "game/combat/stats/TestUnit.h"

namespace {

using App::Enum::STATS;

// CalcFinalStatus calls Calc_DOD once, so times counts whole calculations, while answers counts
// callbacks.
struct Counted : TestUnit {
  mutable int times = 0;
  int answers = 0;
  float Calc_DOD() const override { return float(++times); }
  void Ask(Status_Calculator::UnitResult then = {}) {
    Status_Calculator::AddCalcStatus(*this, [this, then](Status_Unit& unit) {
      answers++;
      if (then) then(unit);
    });
  }
};

struct StatusCalculator : testing::Test {
  std::unique_ptr<Counted> unit = std::make_unique<Counted>();
  // The queues outlive a test, so what is left in them would be answered in the next one.
  ~StatusCalculator() override { Status_Calculator::ClearList(); }
};

TEST_F(StatusCalculator, WorksOutOnceForAllWhoAskInAFrame) {
  unit->Ask(), unit->Ask();
  Status_Calculator::ThreadingThread();
  EXPECT_EQ(unit->times, 1);
  EXPECT_EQ(unit->answers, 2);
  unit->Ask();
  Status_Calculator::ThreadingThread();
  EXPECT_EQ(unit->times, 2);
}

TEST_F(StatusCalculator, AChangeByAnAnswerCounts) {
  auto level = [this](Status_Unit&) { unit->SetLevel(9); };
  auto bonus = [this](Status_Unit&) { unit->SetBonus(STATS::HP, 1); };
  auto buffs = [this](Status_Unit&) { unit->Buffs.InitializeBuff(); };
  auto itself = [this](Status_Unit&) { unit->SetChanged(); };
  for (Status_Calculator::UnitResult change : {Status_Calculator::UnitResult(level), {bonus}, {buffs}, {itself}}) {
    unit->times = 0;
    // The first answer makes its change after the first calculation, so the second request no
    // longer matches the kept inputs and calculates again within the same frame.
    unit->Ask(change), unit->Ask();
    Status_Calculator::ThreadingThread();
    EXPECT_EQ(unit->times, 2);
  }
}

TEST_F(StatusCalculator, WhatIsDroppedLetsGoAtOnce) {
  auto held = std::make_shared<int>();
  Counted other;
  other.Ask([held](Status_Unit&) {});
  unit->Ask([held](Status_Unit&) {});
  unit.reset();  // the end of a record
  // Three owners before: held and the two callbacks. The ended record took its callback along.
  EXPECT_EQ(held.use_count(), 2);
  Status_Calculator::ClearList();
  EXPECT_EQ(held.use_count(), 1);

  // Also from inside an answer: who comes after it is not served.
  other.Ask([](Status_Unit&) { Status_Calculator::ClearList(); });
  other.Ask([held](Status_Unit&) { ADD_FAILURE(); });
  Status_Calculator::ThreadingThread();
  EXPECT_EQ(held.use_count(), 1);
}

TEST_F(StatusCalculator, AnAnswerMayEndItsRecordOrFail) {
  Counted other;
  unit->Ask([this](Status_Unit&) { unit.reset(); });
  unit->Ask([](Status_Unit&) { ADD_FAILURE(); });
  other.Ask([](Status_Unit&) { throw std::runtime_error("meant to fail"); });
  other.Ask();
  Status_Calculator::ThreadingThread();
  // The counter rises before the callback throws, so the failed answer counts too.
  EXPECT_EQ(other.answers, 2);
}

}  // namespace
