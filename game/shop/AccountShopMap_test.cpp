/*
 * Runs the boosts of a live account against a small table and a clock that the tests move by hand.
 * `grant` adds or extends a boost and regroups, and `factor` asks as a battle does.
 * `passWithTicks` moves the clock and then gives one tick, without which an ended boost would stay
 * in its group.
 */
#include "game/shop/AccountShopMap.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/value/Json.h"
#include "game/battle/TestBattle.h"
#include "game/core/GameManager.h"
#include "game/shop/TestPurse.h"

namespace {

struct Boosts : testing::Test, TestPurse {
  AccountShopMap* shops;

  Boosts() {
    // Three boosts share kind 1, so that the choice between them can be tested. The kinds must
    // match the numbers of ShopBuff::Status.
    tables->dic_ShopBuff =
        TestTable<Excel::ShopBuffDic>({"BuffID=10 BuffType=1 BuffParameter=1.5", "BuffID=11 BuffType=1 BuffParameter=2",
                                       "BuffID=12 BuffType=1 BuffParameter=3", "BuffID=30 BuffType=3",
                                       "BuffID=50 BuffType=5", "BuffID=60 BuffType=6 BuffParameter=2"});
    shops = live().shops.get();
  }
  /// As a reward does it.
  void grant(int boost, int seconds) {
    if (auto* owned = shops->TryGetValue(boost))
      owned->apendNewTime(seconds);
    else
      shops->Add(boost, seconds);
    shops->ResetShopBuff();
  }
  /// As a battle asks for it.
  float factor(ShopBuff::Status kind) {
    auto* row = shops->buffGroup.UpdateShopBuffControl(kind);
    return row ? row->BuffParameter : 1;
  }
  float speed() { return factor(ShopBuff::TIME_SCALE); }
  ShopList& speeds() { return shops->buffGroup.at(ShopBuff::TIME_SCALE); }
  void passWithTicks(int seconds) { pass(seconds), shops->UpdateTime(); }
};

TEST_F(Boosts, AreExtendedFromTheirEndAndEndByThemselves) {
  grant(60, hour / 2);
  // The second half hour is added to the end of the first, so the boost lasts a full hour from
  // now.
  grant(60, hour / 2);
  EXPECT_TRUE(changed());
  passWithTicks(hour - 1);
  EXPECT_EQ(factor(ShopBuff::GOLD_GET_INCREASE), 2);
  passWithTicks(1);
  EXPECT_EQ(factor(ShopBuff::GOLD_GET_INCREASE), 1);
  // The boost ended a day ago but is still owned, so the next grant extends it: its 10 seconds
  // count from now, not from the old end.
  pass(day);
  grant(60, 10);
  EXPECT_EQ(shops->TryGetValue(60)->TTL, TimeControl::Secs() + 10);
  grant(60, 0);
  passWithTicks(1000 * day);
  EXPECT_EQ(factor(ShopBuff::GOLD_GET_INCREASE), 2);
}

TEST_F(Boosts, WhenTheChosenOneEndsAnotherTakesOver) {
  grant(10, hour);
  EXPECT_EQ(speed(), 1.5f);
  grant(11, minute);  // the better one counts at once
  EXPECT_EQ(speed(), 2);
  passWithTicks(minute);
  EXPECT_EQ(speed(), 1.5f);

  grant(11, hour);
  grant(12, hour);
  // Sorted with the best first, the factors are 3, 2 and 1.5. Two steps lead from position 0 to 2,
  // which is 1.5.
  speeds().AddSetBuffType();
  speeds().AddSetBuffType();
  EXPECT_EQ(speed(), 1.5f);
  // Boost 10 had already used a minute, so it ends now, while 11 and 12 have a minute left.
  // Position 2 no longer exists and becomes 1, the factor 2.
  passWithTicks(hour - minute);  // the chosen one stood last: its place is gone
  EXPECT_EQ(speed(), 2);
  EXPECT_EQ(shops->GetBuffOnOff(ShopBuff::TIME_SCALE), 1);
  passWithTicks(minute);
  EXPECT_EQ(speed(), 1);
}

TEST_F(Boosts, StayOffWhenThePlayerSwitchedThemOff) {
  grant(11, hour);
  speeds().OffSetBuffType();
  EXPECT_TRUE(changed());
  // A further boost regroups the kind but leaves its position at -1, and the loaded copy gets the
  // -1 from the stored data.
  grant(10, hour);
  EXPECT_EQ(speed(), 1);
  AccountShopMap loaded("shops", shops->GetAllData());
  EXPECT_EQ(loaded.buffGroup.UpdateShopBuffControl(ShopBuff::TIME_SCALE), nullptr);
  speeds().reSetBuffType();
  EXPECT_EQ(speed(), 2);
  speeds().AddSetBuffType(), speeds().AddSetBuffType();  // behind the last one nothing is chosen
  EXPECT_EQ(speed(), 1);
  // Two boosts fill positions 0 and 1, so sorting brings position 2 back to 1.
  speeds().SortList();
  EXPECT_EQ(speed(), 1.5f);
}

TEST_F(Boosts, OnlySpeedCountsInTheArena) {
  grant(11, hour);
  grant(60, hour);
  GameManager::Mode = SceneList::PvP;
  EXPECT_EQ(speed(), 2);
  EXPECT_EQ(factor(ShopBuff::GOLD_GET_INCREASE), 1);
  // The mode is looked at with each question: the gold boost counts again without a regrouping.
  GameManager::Mode = SceneList::Scenario_Loop;
  EXPECT_EQ(factor(ShopBuff::GOLD_GET_INCREASE), 2);
}

TEST_F(Boosts, ABattleFollowsInTheSameSecond) {
  TestBattle& battle = TestBattle::Begin(world);
  grant(10, hour);
  EXPECT_EQ(battle.TimeScale(), 1.5f);
  grant(11, minute);
  EXPECT_EQ(battle.TimeScale(), 2);
  passWithTicks(minute - 1);
  EXPECT_EQ(battle.TimeScale(), 2);
  passWithTicks(1);
  EXPECT_EQ(battle.TimeScale(), 1.5f);
  passWithTicks(hour - minute);
  EXPECT_EQ(battle.TimeScale(), 1);
}

TEST_F(Boosts, EveryStoredFormLoads) {
  // The % stands for the current second, which a boost gets as its TTL when loading makes it
  // unlimited.
  struct {
    const char *name, *stored, *loaded;
  } cases[] = {
      {"a new player", "{}", R"({"OnOff":{"AUTO_TOUCH":0},"buffList":{"50":{"TTL":%,"UnLimited":true}}})"},
      {"numbers and texts exchanged, and a switch that nobody knows",
       R"({"OnOff":{"AUTO_TOUCH":"-1","Moon":1},"buffList":{"50":{"TTL":"5","UnLimited":"True"},"99":{}}})",
       R"({"OnOff":{"AUTO_TOUCH":-1},"buffList":{"50":{"TTL":5,"UnLimited":true},"99":{"TTL":0,"UnLimited":false}}})"},
      {"levels that rose by themselves",
       R"({"OnOff":{"AUTO_LEVEL_UP":1},"buffList":{"40":{"TTL":5},"50":{"TTL":5,"UnLimited":false}}})",
       R"({"OnOff":{"AUTO_SKILL":1,"AUTO_TOUCH":0},)"
       R"("buffList":{"30":{"TTL":5,"UnLimited":false},"50":{"TTL":%,"UnLimited":true}}})"},
  };
  for (auto& [name, stored, expected] : cases) {
    SCOPED_TRACE(name);
    std::string json = expected;
    if (auto place = json.find('%'); place != json.npos) json.replace(place, 1, std::to_string(TimeControl::Secs()));
    // Asking also clears the flag, so the next question is about the loading alone.
    changed();
    AccountShopMap loaded("shops", fromJson(stored).map());
    EXPECT_FALSE(changed());  // another account is live meanwhile
    EXPECT_EQ(toJson(loaded.GetAllData()), json);
  }
}

}  // namespace
