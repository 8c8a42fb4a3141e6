/*
 * Runs the purchase records inside a live test account: a test writes rows of the product sheet
 * with sell, fills the purse, buys or lets the clock pass, and then looks at refusals, prices,
 * assets and records. Each sell replaces the whole sheet, so only the rows of the last call are on
 * sale, and product may be asked only for an id among them. The expected times count on a clock
 * that starts at noon. Storage is tested by feeding GetAllData, or JSON of the same layout, to a
 * new object.
 */
#include "game/shop/purchases/ShopBoxMap.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/value/Json.h"
#include "game/shop/TestPurse.h"
#include "game/shop/mileage/MileageManager.h"
#include "game/shop/monthly/MonthlyManager.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/Mileage.h"
#include "game/shop/tables/ShopInfo.h"

namespace {

using Excel::ShopInfo;
using Excel::ShopType;
using testing::ElementsAre;

/// A shop whose products a test writes down. Box 1 holds 5 weapon stones, box 2 nothing that anybody could get, box 3
/// begins a monthly product.
struct Purchases : testing::Test, TestPurse {
  Purchases() {
    live().ReleaseAccountEvent();  // there is no cloud to save in
    tables->dic_ArmsBox = TestTable<Excel::ArmsBoxDic>(
        {"EventID=101 BoxID=1 BoxLv=1 BoxRatioType=1 EventType=1 Ratio=1000000 RewardCount_Min=5 RewardCount_Max=5",
         "EventID=201 BoxID=2 BoxLv=1 BoxRatioType=1 EventType=1 Ratio=-1 RewardCount_Min=5 RewardCount_Max=5",
         "EventID=301 BoxID=3 BoxLv=1 BoxRatioType=1 EventType=300 Ratio=1000000 RewardCount_Min=1 RewardCount_Max=1"});
  }
  void sell(std::initializer_list<std::string_view> rows) {
    tables->dic_ShopProduct = TestTable<Excel::ShopProductDic>(rows);
    // The index is built from the tables as a whole, so the new sheet has to be in them before.
    tables->dic_ShopProduct->ShopInfo = std::make_shared<Excel::ShopInfoList>(*tables);
  }
  ShopBoxMap& records() { return *live().shopBoxMap; }
  const ShopInfo& product(int id) { return *tables->dic_ShopProduct->ShopInfo->TryGetValue(ShopType::normalShop, id); }
  /// The refusal; empty when it was bought.
  std::string buy(int id) { return records().BuyItemRewardGet(ShopType::normalShop, id).refusal; }
  BigIntegerExtend has(REWARD_TYPE type) { return assets(type).Value(); }
};

TEST_F(Purchases, PricesRiseThroughTheDayAndFallBackAtMidnight) {
  sell(
      {"ProductID=1 Product_Price2_Type=4 Product_Price2_Value=20 ArmsBoxID=[1] ArmsBoxCount=[1] ConditionCount=1 "
       "Sale_Type=2 Price_Inc=10 Price_Delay=1 Max_Price=100"});
  assets(REWARD_TYPE::DIAMOND).AddCost(10000, true);
  std::vector<int> paid;
  // A purchase is charged at the count before it. The third is made at count 2 and costs 20 + (2 -
  // 1) * 10 = 30, the tenth at count 9 costs 100, and the eleventh would cost 110 but for
  // Max_Price. All of them come to 660, well within the purse.
  for (int i = 0; i < 11; i++) paid.push_back(records().BuyItemRewardGet(ShopType::normalShop, 1).price.ToInt());
  EXPECT_THAT(paid, ElementsAre(20, 20, 30, 40, 50, 60, 70, 80, 90, 100, 100));
  // One second before midnight the risen price still stands; the next second brings the day of the
  // reset.
  pass(12 * hour - 1);
  EXPECT_EQ(records().GetBuyPrice(product(1)), 100);
  pass(1);
  EXPECT_EQ(records().GetBuyPrice(product(1)), 20);
  // The reset clears only the count towards the limit, so the total still knows all eleven.
  EXPECT_EQ(records().TryGetValue(1)->TotalBuyCount, 11u);
}

TEST_F(Purchases, LimitsReturnOnTheirSchedule) {
  struct Case {
    std::string_view row;
    DateTime bought;
    std::optional<DateTime> returns;
  };
  // The last minute of a Saturday that also ends its month: day and month both return on the 1st,
  // a Sunday, while the week waits for Monday.
  DateTime saturday = DateTime::Of(2026, 1, 31, 23, 59), monday = DateTime::Of(2026, 2, 2);
  // The two rows with a start of 1000 and a day's period stand on a boundary and one second past
  // it: the first returns at once, the second a whole period later. A period of 0 and the sale
  // types 0, 1 and 4 have no return at all.
  for (auto& [row, bought, returns] : {
           Case{"ProductID=1 Sale_Type=2", saturday, DateTime::Of(2026, 2, 1)},
           Case{"ProductID=1 Sale_Type=3", saturday, DateTime::Of(2026, 2, 1)},
           Case{"ProductID=1 Sale_Type=3", DateTime::Of(2026, 12, 5), DateTime::Of(2027, 1, 1)},
           Case{"ProductID=1 Sale_Type=6", saturday, monday},
           Case{"ProductID=1 Sale_Type=6", monday.AddDays(-1), monday},
           Case{"ProductID=1 Sale_Type=6", monday, monday.AddDays(7)},
           Case{"ProductID=1 Sale_Type=7", saturday, DateTime::Of(2026, 3, 1)},
           Case{"ProductID=1 Sale_Type=8 Sale_Start=1000 Reset_CoolTime=86400", TimeControl::BaseTime.AddSeconds(1000),
                TimeControl::BaseTime.AddSeconds(1000)},
           Case{"ProductID=1 Sale_Type=8 Sale_Start=1000 Reset_CoolTime=86400", TimeControl::BaseTime.AddSeconds(1001),
                TimeControl::BaseTime.AddSeconds(87400)},
           Case{"ProductID=1 Sale_Type=8 Sale_Start=1000 Reset_CoolTime=0", saturday, {}},
           Case{"ProductID=1 Sale_Type=0", saturday, {}},
           Case{"ProductID=1 Sale_Type=1", saturday, {}},
           Case{"ProductID=1 Sale_Type=4", saturday, {}},
       }) {
    // All cases use product 1, which works because each call puts a new sheet in place of the
    // last.
    sell({row});
    EXPECT_EQ(ShopBoxMap::NextDay(product(1), bought), returns) << row;
  }
}

TEST_F(Purchases, OffersTakeTurnsByTheDayWhoeverLooksWhenever) {
  constexpr std::string_view offers[] = {"ProductID=1 SeriesID=7 Series_Sequence=1",
                                         "ProductID=2 SeriesID=7 Series_Sequence=2",
                                         "ProductID=3 SeriesID=7 Series_Sequence=3"};
  sell({offers[0], offers[1], offers[2]});
  tables->dic_CONST->box_rotation_time = day;
  auto onTurn = [&] {
    // Has to come first, because IsOnTurn does not move a series on that it already knows.
    records().CheckSeriesRefresh();
    for (int id = 1; id <= 3; id++)
      if (records().IsOnTurn(product(id))) return id;
    return 0;
  };
  int first = onTurn();
  // Though first seen at noon, the turn is dated to midnight: turns are counted from a fixed
  // midnight, and the 12 hours left over are taken off again.
  EXPECT_EQ(records().GetLastSeriesRefreshTime(7), noon - 12 * hour);
  std::vector<int> days;
  for (int i = 0; i < 3; i++) {
    pass(day);
    days.push_back(onTurn());
  }
  // Three offers come round in three days: if the first is 1, the days show 2, 3 and 1.
  EXPECT_THAT(days, ElementsAre(first % 3 + 1, (first + 1) % 3 + 1, first));
  pass(40 * day);
  int afterAll = onTurn();
  // The last of the three days was back at the first offer, and 40 % 3 = 1 moves it one further.
  EXPECT_EQ(afterAll, first % 3 + 1);
  live().shopBoxMap = std::make_unique<ShopBoxMap>("shopBoxMap", records().GetAllData());
  EXPECT_EQ(onTurn(), afterAll);

  // Less than a second counts as no period, so RotationTime gives 0.
  tables->dic_CONST->box_rotation_time = 0.5;
  pass(day);
  EXPECT_EQ(onTurn(), afterAll) << "without a period nothing changes";
}

TEST_F(Purchases, RecordsAreStoredByProduct) {
  // The count stored as text is read and comes back as a number, while the key x, being no number,
  // is dropped. No promotion date is stored, so none is written either.
  auto stored = fromJson(
      R"({"seriesSequenceData":{"1":{"id":1,"sequence":2,"sec":5}},"12":{"count":"3","date":9,"TotalBuyCount":4},"x":1})");
  ShopBoxMap read("shopBoxMap", stored.map());
  // Count tells the products only; the series is not among them.
  EXPECT_EQ(read.Count(), 1);
  EXPECT_EQ(
      toJson(read.GetAllData()),
      R"({"seriesSequenceData":{"1":{"id":1,"sequence":2,"sec":5}},"12":{"count":3,"date":9,"TotalBuyCount":4}})");
  // TotalBuyCount is missing here, which makes the record unreadable instead of new.
  EXPECT_THROW(ShopBoxMap("shopBoxMap", fromJson(R"({"12":{"count":3,"date":9}})").map()), StoredFields::Error);
}

TEST_F(Purchases, WhatIsNotCoveredSoldOutOrEmptyChangesNothing) {
  sell(
      {"ProductID=1 Product_Price2_Type=4 Product_Price2_Value=20 ArmsBoxID=[1] ArmsBoxCount=[2] ConditionCount=1 "
       "ConditionLimit=1 Sale_Type=1",
       "ProductID=2 Product_Price2_Type=4 Product_Price2_Value=20 ArmsBoxID=[2] ArmsBoxCount=[1] ConditionCount=1",
       "ProductID=3 Product_Price2_Type=150 Product_Price2_Value=1 ArmsBoxID=[1] ArmsBoxCount=[1] ConditionCount=1"});
  assets(REWARD_TYPE::DIAMOND).AddCost(19, true);
  assets(REWARD_TYPE::GOLD).AddCost(99, true);
  // Product 1 costs 20 of the 19 diamonds, 2 is short as well and empty besides, 3 costs at least
  // 100 gold against 99, and 4 is in no row.
  for (int id : {1, 2, 3, 4}) EXPECT_NE(buy(id), "") << id;
  EXPECT_EQ(has(REWARD_TYPE::DIAMOND), 19);
  EXPECT_EQ(records().Count(), 0);

  assets(REWARD_TYPE::DIAMOND).AddCost(81, true);
  assets(REWARD_TYPE::GOLD).AddCost(1, true);
  // Now 100 diamonds would cover it, so only the empty box can be the reason.
  EXPECT_NE(buy(2), "") << "nothing is in it";
  // The limit of 1 lets only the first press through, which leaves 100 - 20 = 80 diamonds.
  for (int press = 0; press < 10; press++) buy(1);
  EXPECT_EQ(buy(3), "");
  EXPECT_EQ(has(REWARD_TYPE::DIAMOND), 80);
  EXPECT_EQ(has(REWARD_TYPE::GOLD), 0);
  // Two boxes from product 1 and one from product 3, with 5 stones in each.
  EXPECT_EQ(has(REWARD_TYPE::STONE), 15);
}

TEST_F(Purchases, AWatchedAdIsAlwaysHonoured) {
  sell(
      {"ProductID=1 Product_Price2_Type=37 ArmsBoxID=[1] ArmsBoxCount=[1] ConditionCount=1 ConditionLimit=1 "
       "Sale_Type=2"});
  EXPECT_EQ(buy(1), "");
  // This one goes past the limit of 1 and is still given and counted.
  EXPECT_EQ(buy(1), "");
  EXPECT_EQ(has(REWARD_TYPE::STONE), 10);
  EXPECT_EQ(records().TryGetValue(1)->count, 2);
}

TEST_F(Purchases, AProductThatOnlyBeginsAMonthlyOneCounts) {
  sell(
      {"ProductID=1 Product_Price2_Type=4 Product_Price2_Value=5 ArmsBoxID=[3] ArmsBoxCount=[1] ConditionCount=1 "
       "ConditionLimit=1 Sale_Type=7"});
  assets(REWARD_TYPE::DIAMOND).AddCost(10, true);
  EXPECT_EQ(buy(1), "");
  // The 5 diamonds left would pay for it, so the refusal comes from the limit, which shows that
  // the first purchase was counted.
  EXPECT_NE(buy(1), "");
  EXPECT_EQ(has(REWARD_TYPE::DIAMOND), 5);
}

TEST_F(Purchases, FillTheirTracks) {
  tables->dic_Mileage = TestTable<Excel::MileageDic>(
      {"ID=101 Ach_Level=[5]", "ID=103 Ach_Level=[5]", "ID=200 Ach_Level=[100,200]", "ID=201 Ach_Level=[7]"});
  sell(
      {"ProductID=1 Product_Price2_Type=999 ArmsBoxID=[1] ArmsBoxCount=[1] ConditionCount=1 "
       "Milige_count=[10,250,0,9,0,7]",
       "ProductID=2 Product_Price2_Type=999 ArmsBoxID=[1] ArmsBoxCount=[1] ConditionCount=1 Milige_count=[0,60]"});
  MileageManager& tracks = *live().mileage;
  buy(1);
  EXPECT_EQ(tracks.GetMileage(101).GetDisLevelPoint(), 10);
  EXPECT_EQ(tracks.GetMileage(101).level, 0) << "the player takes its reward himself";
  EXPECT_EQ(tracks.GetMileage(103).earnedPoint, 0);
  EXPECT_EQ(tracks.ShownLevel(MileageManager::SkillBoxLevel), 2);
  EXPECT_EQ(tracks.ShownLevel(MileageManager::BoxLevel), 2) << "one level at most for one purchase";
  buy(2);
  EXPECT_EQ(tracks.ShownLevel(MileageManager::BoxLevel), 3);
  // Of 250 + 60 points the two levels took 100 and 200, which leaves 10.
  EXPECT_EQ(tracks.GetMileage(200).GetDisLevelPoint(), 10);
  EXPECT_FALSE(tracks.TryLevelUp(200));

  MileageManager again("mileage", tracks.GetAllData());
  EXPECT_EQ(toJson(again.GetAllData()), toJson(tracks.GetAllData()));
}

TEST_F(Purchases, TheIndexKeepsTheOrderOfTheSheet) {
  // The ids are out of order on purpose, so that sorting by id would show. A tab may be written by
  // name or by number.
  sell({"ProductID=5 Tab=Shop_Gem Category=4 Product_Price2_Type=150",
        "ProductID=3 Tab=14 Category=2 Product_Price2_Type=5",
        "ProductID=4 Tab=Shop_Gem Category=4 Product_Price2_Type=4",
        "ProductID=6 Tab=nowhere Category=4 Product_Price2_Type=999"});
  auto& index = *tables->dic_ShopProduct->ShopInfo;
  EXPECT_THAT(index.ProductList(), ElementsAre(TabItemList::Shop_Gem));
  EXPECT_THAT(index.GetLeftTapList(TabItemList::Shop_Gem), ElementsAre(ShopLeftTap::Upgrade, ShopLeftTap::Gem));
  // Product 5 stands before 4 in the sheet, and product 6 is left out because its tab is unknown.
  EXPECT_THAT(index.GetProductList(TabItemList::Shop_Gem, ShopLeftTap::Upgrade), ElementsAre(5, 4));
  EXPECT_THAT(index.GetProductList(TabItemList::Shop_Pvp, ShopLeftTap::Upgrade), ElementsAre());
  EXPECT_THAT(index.assetList, ElementsAre(REWARD_TYPE::GOLD, REWARD_TYPE::DIAMOND));
  // A row without a known tab is on no shelf but can still be found by its id, though only in its
  // own shop.
  EXPECT_TRUE(index.TryGetValue(ShopType::normalShop, 6));
  EXPECT_FALSE(index.TryGetValue(ShopType::BuffShop, 6));
}

}  // namespace
