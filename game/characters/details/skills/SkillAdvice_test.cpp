/*
 * Checks two hints about lessons against a test account: the advice after a defeat, which compares
 * price and karma, and the news on a hero's tab, which also asks for grade and level. Each test
 * changes one belonging at a time and asks again.
 */
#include <gtest/gtest.h>

#include "game/characters/collections/TestBelongings.h"
#include "game/characters/details/HeroNews.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/ui/lists/TabItemList.h"

namespace {

struct SkillAdvice : testing::Test, TestBelongings {
  static bool helps() {
    Excel::Tutorial step{};
    step.value = "LessonsAreCheap";
    return DefeatAdvice::Helps(step);
  }
};

/// Maris's first lesson costs 20.
TEST_F(SkillAdvice, SpeaksOfLessonsThatCostNextToNothing) {
  give(REWARD_TYPE::KARMA, 0, 1'000'000);
  EXPECT_FALSE(helps()) << "nobody fights";
  give(REWARD_TYPE::CHARACTER, 1001);
  EXPECT_TRUE(helps());
  // Leaves 10,000 karma. A lesson for 20 must fit a thousand times, which takes 20,000, so the
  // advice falls silent.
  give(REWARD_TYPE::KARMA, 0, -990'000);
  EXPECT_FALSE(helps());
}

/// Maris's first skill of this kind opens with grade 5, and costs 500.
TEST_F(SkillAdvice, ALessonWaitsUntilItIsOpenAndPaid) {
  give(REWARD_TYPE::CHARACTER, 1001);
  // One short of 500, so that after the grade is reached only the price still holds the news back.
  give(REWARD_TYPE::KARMA, 0, 499);
  EXPECT_FALSE(HasNews(hero(1001), TabItemList::Upgrade_Character));
  while (hero(1001).Grade() < 5) hero(1001).UpdateChracterGrade();
  EXPECT_FALSE(HasNews(hero(1001), TabItemList::Upgrade_Character)) << "one is missing";
  give(REWARD_TYPE::KARMA, 0, 1);
  EXPECT_TRUE(HasNews(hero(1001), TabItemList::Upgrade_Character));
  // Level 1 ends the news though grade and karma still suffice.
  hero(1001).active["103001"] = 1;
  EXPECT_FALSE(HasNews(hero(1001), TabItemList::Upgrade_Character)) << "learned";
}

}  // namespace
