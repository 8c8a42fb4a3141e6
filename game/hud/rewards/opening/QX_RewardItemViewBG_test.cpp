/*
 * Fills one graded card several times in a row and checks that its background follows the reward
 * at hand. The order matters: the colour taken for gold is what the hero at the end must bring
 * back after a weapon.
 */
#include "game/hud/rewards/opening/QX_RewardItemViewBG.h"

#include <gtest/gtest.h>

#include "engine/templates/Templates.h"
#include "game/account/TestAccount.h"
#include "game/ui/TestPanels.h"

namespace {

struct GradedReward : testing::Test, TestPanels {
  GradedReward() {
    // The sheets are shared by the whole program, so the destructor takes them back after the
    // test.
    Excel::SheetList::Publish(std::make_shared<Excel::SheetList>(*ReadLocalJsonData::TotalReadJsonString));
  }
  ~GradedReward() { Excel::SheetList::Publish(nullptr); }
};

TEST_F(GradedReward, TakesTheColourOfItsWeaponAndLeavesItToTheNext) {
  Node& made = *world.part<Templates>().make("UI/UIContent/Item_Reward_Graded");
  auto& view = *made.get<QX_RewardItemViewBG>();
  Node& card = *made.children().front();
  auto color = [&] { return card.child("itemBG")->get<Widget>()->color(); };
  auto show = [&](REWARD_TYPE type, int value, const char* adder) {
    return view.SetReward(type, value, 3, false, false, false, 1, adder);
  };
  EXPECT_TRUE(show(REWARD_TYPE::GOLD, 0, "4"));
  // The count is 3 in each call, and the adder of 4 goes into it, which makes x7.
  EXPECT_EQ(card.child("CountLabel")->get<Label>()->text(), "x7");
  Color plain = color();
  EXPECT_TRUE(show(REWARD_TYPE::WEAPON, 1018, ""));
  Color legendary = color();
  EXPECT_EQ(legendary, Color::parse("#8A4A0C"));
  view.SetGrayScale(true);
  EXPECT_NE(color(), legendary);
  view.SetGrayScale(false);
  EXPECT_EQ(color(), legendary);
  // The number 1002 alone would find a weapon; the kind must keep its grade out.
  EXPECT_TRUE(show(REWARD_TYPE::CHARACTER, 1002, "")) << "who shares his number with a weapon";
  EXPECT_EQ(color(), plain);
}

}  // namespace
