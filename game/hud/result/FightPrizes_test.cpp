/*
 * Checks that prizes are in the purse as soon as they are given, and that the list of unseen ones
 * outlives a reload until Seen follows Show.
 */
#include "game/hud/result/FightPrizes.h"

#include <gtest/gtest.h>

#include "game/characters/collections/TestBelongings.h"

namespace {

struct Prizes : testing::Test, TestBelongings {
  FightPrizes& prizes() { return *live().prizes; }
  int diamonds() { return purse(REWARD_TYPE::DIAMOND).Value().ToInt(); }
};

TEST_F(Prizes, AreOwnedAtOnceAndWaitUntilTheyWereSeen) {
  int before = diamonds();
  prizes().Give({{int(REWARD_TYPE::DIAMOND), 0, 7}});
  EXPECT_EQ(diamonds(), before + 7);
  loadAnew();
  EXPECT_EQ(diamonds(), before + 7);
  ASSERT_EQ(prizes().Show().size(), 1u);
  EXPECT_EQ(prizes().Show()[0].count, 7);
  // Given after the last Show, so the Seen below drops the 7 and keeps this 1.
  prizes().Give({{int(REWARD_TYPE::DIAMOND), 0, 1}});  // while the result is open
  prizes().Seen();
  loadAnew();
  EXPECT_EQ(diamonds(), before + 8);
  ASSERT_EQ(prizes().Show().size(), 1u) << "what came late";
  prizes().Seen();
  loadAnew();
  EXPECT_TRUE(prizes().Show().empty());
}

}  // namespace
