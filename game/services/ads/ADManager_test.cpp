/*
 * Drives ad requests from asking to the answer, against a fake page that the test itself ends. The
 * fixture keeps a TaskSource for each page shown, and each callback adds a letter to `answers`, y
 * for earned and n for not, so one string proves both the results and their order. The last test
 * plays on TestRoad instead, since it needs a restart.
 */
#include "game/services/ads/ADManager.h"

#include <gtest/gtest.h>

#include "engine/cloud/Ads.h"
#include "game/account/cloud/TestCloudGame.h"
#include "game/services/ads/ADVertisingStateNode.h"
#include "game/stage/battle/TestRoad.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

constexpr auto place = Excel::ADType::SupplyBoxReward;

/// A player whose ads end as the test wants.
struct Ads : testing::Test, TestCloudGame {
  std::vector<TaskSource<bool>> pages;  // that show
  std::string answers;                  // of the requests, in their order

  Ads() {
    // In place before the account is made, since an AdState copies its row in its constructor.
    // This one allows two views a day, without a pause.
    sheets.tables->dic_AdManager = TestTable<Excel::AdManagerDic>({"ID=1 Type=4 ViewMaxCount=2 ADVideoKey_AOS=unit"});
    signIn();
    wait(manager().GetUserDB());
    ADManager::InitAdmobManager();
    world.part<cloud::AdPage>().show = [this] {
      pages.emplace_back(world.queue());
      return pages.back().task();
    };
    // Lets the unit's first ad load before a test asks for one.
    frames(10);
  }
  void ask() {
    ADManager::ShowRewardAd(place, [this](bool isEarned) { answers += isEarned ? 'y' : 'n'; }, true);
  }
  void pass(double seconds) { frames(int(seconds * 60)); }
  int views() { return Account::Inst->AdState->GetAdStateNode(place).curcnt(); }
};

TEST_F(Ads, PayWhoWatchesToTheEnd) {
  for (bool isWatched : {false, true}) {
    ask(), frames(5);
    ASSERT_EQ(pages.size(), 1u);
    EXPECT_EQ(answers, isWatched ? "n" : "");
    pages[0].finish(isWatched);
    pages.clear();
    frames(5);
  }
  EXPECT_EQ(answers, "ny");
  EXPECT_EQ(views(), 1);
}

TEST_F(Ads, PayOneOfTwoThatWereAskedForAtOnce) {
  ask(), ask();
  // The second request is refused inside its own call, so its n stands before the y of the first.
  EXPECT_EQ(answers, "n");
  frames(5);
  ASSERT_EQ(pages.size(), 1u);
  pages[0].finish(true);
  frames(5);
  EXPECT_EQ(answers, "ny");
  EXPECT_EQ(views(), 1);
}

TEST_F(Ads, AreRefusedWhenTheDayHasNoMore) {
  for (int i = 0; i < 2; i++) Account::Inst->AdState->GetAdStateNode(place).UpViewCnt();
  ask();
  EXPECT_EQ(answers, "n");
  EXPECT_EQ(popup(), LocalizationUI::GetUiText("UI_ETC_301_01"));
}

TEST_F(Ads, ThatDoNotLoadSaySo) {
  faults->add({.call = "ads.load"});  // the next one fails while this one shows
  ask(), frames(5);
  pages[0].finish(true);
  frames(5);
  EXPECT_EQ(answers, "y");
  pages.clear();
  // 660 frames, long enough for the request to give up on an ad that does not come.
  ask(), pass(11);
  EXPECT_EQ(answers, "yn");
  EXPECT_EQ(popup(), LocalizationUI::GetUiText("UI_ETC_301_04"));
  faults->clear(), closePopup();
  ask(), frames(10);
  ASSERT_EQ(pages.size(), 1u) << "a later request loads it anew";
}

/// A maintenance, or a second device, ends the game wherever it stands.
TEST(AdsAndRestarts, AnAdThatWasCutOffDoesNotBarTheNext) {
  TestRoad road;
  std::string answers;
  auto ask = [&answers] {
    ADManager::ShowRewardAd(
        Excel::ADType::AdvertiseCoinReward, [&answers](bool isEarned) { answers += isEarned ? 'y' : 'n'; }, true);
  };
  road.run("advert late");  // one that the restart does not close
  ask();
  road.Pass(1);
  ASSERT_EQ(answers, "") << "it still runs";
  road.run("restart"), road.run("enter");
  road.run("advert yes");
  // Were the cut-off request still taken for a running one, this one would be refused at once and
  // add an n.
  ask();
  road.Pass(1);
  EXPECT_EQ(answers, "y");
}

}  // namespace
