/*
 * Checks the view counts against a clock that the test moves, starting at noon. Each row of the
 * table brings out one rule: a daily limit, views that come back, a pause between views, or no
 * limit at all. The last test sends the state through its stored form and back.
 */
#include "game/services/ads/ADVertisingStateNode.h"

#include <gtest/gtest.h>

#include "engine/value/Json.h"
#include "game/shop/TestPurse.h"

namespace {

using Excel::ADType;

struct AdViews : testing::Test, TestPurse {
  AdViews() {
    // The row of type 99 gives no ViewMaxCount, which leaves Max below 1 and so no limit.
    tables->dic_AdManager = TestTable<Excel::AdManagerDic>(
        {"ID=1 Type=0 ViewMaxCount=3 ADVideoKey_AOS=a", "ID=2 Type=3 ViewMaxCount=3 ChargeTime=3600 ADVideoKey_AOS=a",
         "ID=3 Type=4 ViewMaxCount=5 ViewInterval=300 ADVideoKey_AOS=b", "ID=4 Type=99 typeID=7 ADVideoKey_AOS=b"});
  }
  ADVertisingStateNode& views() { return *live().AdState; }
  bool can(ADType type, int index = 0) { return views().isViewAdState(type, index); }
  void watch(ADType type, int index = 0) { views().GetAdStateNode(type, index).UpViewCnt(); }
  int seen(ADType type) { return views().GetAdStateNode(type).curcnt(); }
};

TEST_F(AdViews, AreCountedByTheDay) {
  for (int i = 0; i < 3; i++) {
    EXPECT_TRUE(can(ADType::DungeonRevive));
    watch(ADType::DungeonRevive);
  }
  EXPECT_FALSE(can(ADType::DungeonRevive));
  pass(12 * hour - 1);  // from noon to the last second of the day
  EXPECT_FALSE(can(ADType::DungeonRevive));
  pass(1);
  EXPECT_TRUE(can(ADType::DungeonRevive));

  for (int i = 0; i < 30; i++) watch(ADType::ShopBuyItem, 7);
  EXPECT_TRUE(can(ADType::ShopBuyItem, 7)) << "as often as one likes";
  EXPECT_FALSE(can(ADType::ShopBuyItem, 8)) << "there is no such place";
}

TEST_F(AdViews, ComeBackOneByOne) {
  auto type = ADType::OFFLineReward;
  for (int i = 0; i < 3; i++) {
    watch(type);
    pass(10 * minute);
  }
  pass(30 * minute);  // an hour after the first one
  EXPECT_EQ(seen(type), 2);
  // Minute 110. The next charge began at minute 60, when the first view came back, so only 50 of
  // its 60 minutes are over; the ten that follow complete it.
  pass(50 * minute);
  EXPECT_EQ(seen(type), 2);
  pass(10 * minute);
  EXPECT_EQ(seen(type), 1);
}

TEST_F(AdViews, KeepTheirPause) {
  auto type = ADType::SupplyBoxReward;
  // A new AdState sets recent_dt to now, so the 300 seconds run from the moment it is made.
  EXPECT_FALSE(can(type)) << "it begins with a pause, too";
  pass(300);
  EXPECT_TRUE(can(type));
  watch(type);
  pass(299);
  EXPECT_FALSE(can(type));
  pass(1);
  EXPECT_TRUE(can(type));
}

TEST_F(AdViews, AreStoredByTheNameOfTheirPlace) {
  // DungeonRoulette has no row here: its view is counted, but Max stays -1 and GetAllData leaves
  // the place out.
  watch(ADType::DungeonRevive), watch(ADType::DungeonRevive), watch(ADType::DungeonRoulette);
  Map stored = views().GetAllData();
  EXPECT_EQ(toJson(stored["DungeonRevive"]),
            fmt::format(R"({{"0":{{"curcnt":2,"recent_dt":{0},"TotalViewCount":2,"LastChargeTime":{0}}}}})", noon));
  EXPECT_EQ(toJson(stored["DungeonRoulette"]), "{}") << "a place without a row";
  stored.set("SomethingNew", Map{{"0", Map{}}});
  // The unknown name is dropped on reading, so the next save does not carry it on.
  ADVertisingStateNode again("AdState", stored);
  EXPECT_EQ(again.GetAdStateNode(ADType::DungeonRevive).curcnt(), 2);
  EXPECT_FALSE(again.GetAllData().contains("SomethingNew"));
}

}  // namespace
