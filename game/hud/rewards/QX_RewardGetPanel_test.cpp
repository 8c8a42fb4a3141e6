/*
 * Runs the popup with the game's sheets and a test account, and reads the counts from the labels
 * that are shown. It covers the adding up, the credit to the account, one popup taking the place
 * of another, and the width of names when views are used again.
 */
#include "game/hud/rewards/QX_RewardGetPanel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/shop/PriceAssetList.h"
#include "game/ui/TestPanels.h"

namespace {

using testing::ElementsAre;
using enum REWARD_TYPE;

/// With the game's own sheets and templates.
struct RewardPopup : testing::Test, TestPanels {
  RewardPopup() {
    Excel::SheetList::Publish(std::make_shared<Excel::SheetList>(*ReadLocalJsonData::TotalReadJsonString));
    account.emplace();
  }
  ~RewardPopup() { Excel::SheetList::Publish(nullptr); }
  std::vector<std::string> counts() {
    std::vector<std::string> texts;
    for (auto& one : allShown(world))
      if (std::ranges::find(one.ids, "CountLabel") != one.ids.end()) texts.push_back(one.text);
    return texts;
  }
  // Optional, so that the constructor can publish the sheets before it makes the account; a plain
  // member would be built first.
  std::optional<TestAccount> account;
};

TEST_F(RewardPopup, GivesAndShowsWhatWasAddedUp) {
  QX_RewardGetPanel::RewardKeyList list;
  auto add = [&](REWARD_TYPE type, int value, int count) {
    QX_RewardGetPanel::AppendRewardList(list, RewardItem(int(type), value, count));
  };
  // A count of 0 is not taken into the list, so there is nothing to pay out and the answer is
  // false.
  add(WEAPON, 1005, 0);
  EXPECT_FALSE(QX_RewardGetPanel::RewardGetComplete(list, "", false)) << "nothing at all";
  // Diamonds come to 1,234,567 and gold to 150. Diamonds are shown first because they were added
  // first.
  add(DIAMOND, 0, 1'000'000), add(GOLD, 0, 100), add(DIAMOND, 0, 234'567), add(GOLD, 0, 50);
  add(SHOP_BUFF, 11, 0), add(SHOP_BUFF, 11, 3600);  // for ever, and an hour
  EXPECT_TRUE(QX_RewardGetPanel::RewardGetComplete(list, "", false));
  frames(30);
  auto shown = counts();
  ASSERT_EQ(shown.size(), 3u) << "a boost for ever counts as one";
  EXPECT_EQ(shown[0], "x1234567");
  EXPECT_EQ(shown[1], "x150");
  EXPECT_EQ(shown[2], "Unlimited");
  // The rewards are credited once, with the sum.
  EXPECT_EQ(Account::Inst->assets->Assets(GOLD).Value(), 150);
  EXPECT_TRUE(list.empty());

  // Another one takes its place.
  QX_RewardGetPanel::ViewRewardPopup({RewardItem(int(GOLD), 0, 7)}, "", "");
  frames(30);
  EXPECT_THAT(counts(), ElementsAre("x7"));

  // Its name had the whole line; those of the next ones share it.
  QX_RewardGetPanel::ViewRewardPopup({RewardItem(int(GOLD), 0, 7), RewardItem(int(DIAMOND), 0, 7)}, "", "");
  frames(30);
  float apart = 0;
  // The loop ends with the distance between the two centres: for 100 and 260 it holds 100 after
  // the first and 160 after the second. A label wider than that would run into its neighbour.
  for (auto& one : findShown(world, "ItemNameLabel")) apart = std::abs(one.rect.centre().x - apart);
  for (auto& one : findShown(world, "ItemNameLabel")) EXPECT_LE(one.rect.w, apart) << one.text;
}

}  // namespace
