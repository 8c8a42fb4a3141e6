#include <gtest/gtest.h>

#include "game/characters/collections/TestBelongings.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/stage/tutorial/Tutorial.h"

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
  give(REWARD_TYPE::KARMA, 0, -990'000);
  EXPECT_FALSE(helps());
}

}  // namespace
