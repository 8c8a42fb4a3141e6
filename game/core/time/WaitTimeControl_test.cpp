/*
 * Runs two timers under one key, adding the second after the first has made one step, and writes
 * down each step and end as a character. The text that results shows which timer ran, for how
 * long, and whether it finished or just went.
 */
#include "game/core/time/WaitTimeControl.h"

#include <gtest/gtest.h>

#include "game/core/TestGame.h"

namespace {

TEST(WaitTimeControl, WhatRunsDecidesWhenAnotherTimerComes) {
  using Type = WaitTimeControl::TimeAddType;
  struct Case {
    const char* what;
    Type first, second;
    std::string heard;  // over six frames: "1" and "2" are steps of the timers, "a" and "b" their ends
  };
  for (auto& [what, first, second, heard] : {
           Case{"removed", Type::AddNew_OldRemove, Type::AddNew_OldAfter, "1222b"},
           Case{"finished at once", Type::AddNew_OldCall, Type::AddNew_OldAfter, "1a222b"},
           Case{"waited for", Type::AddNew_OldAfter, Type::AddNew_OldAfter, "111a222b"},
           Case{"the new one is dropped", Type::AddNew_OldAfter, Type::StopNew, "111a"},
       }) {
    TestGame game;
    auto& timers = game.node().add<WaitTimeControl>();
    std::string told;
    auto add = [&](Type type, char step, char end) {
      // Shared, so that the test of the end sees what the steps count down. The test is asked
      // before a step, so a timer steps in three frames and ends in the fourth.
      auto left = std::make_shared<int>(3);
      timers.AddNewTime(
          type, "key", [left](double) { return *left == 0; }, [&told, left, step](double) { told += step, --*left; },
          [&told, end] { told += end; });
    };
    add(first, '1', 'a');
    game.frames();
    add(second, '2', 'b');
    game.frames(10);
    EXPECT_EQ(told, heard) << what;
  }
}

}  // namespace
