#include "game/shop/monthly/MonthlyManager.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/frame/TestKill.h"
#include "game/characters/collections/TestBelongings.h"

namespace {

constexpr int diamonds = 201, unknown = 999, day = 86400;
constexpr std::int64_t fifth = 1767624600;  // 2026-01-05 23:50 on the game's calendar

/// With the product of thirty days that the shop sells.
struct Monthly : testing::Test, TestBelongings {
  Monthly() { now(fifth); }
  explicit Monthly(const std::filesystem::path& player) : TestBelongings(player) {}
  void TestBody() override {}
  void now(std::int64_t seconds) { TimeControl::SetServerTime(double(seconds) - TimeControl::GapTime), frames(); }
  MonthlyManager& monthly() { return *live().monthly; }
  std::vector<std::string> days() {  // of the letters, as dates
    std::vector<std::string> all;
    for (auto& letter : letters()) {
      DateTime date = TimeControl::BaseTime.AddSeconds(letter.fields["date"].integer());
      all.push_back(fmt::format("{}.{}.", date.Day(), date.Month()));
    }
    std::ranges::sort(all);
    return all;
  }
};

TEST_F(Monthly, PaysEachDayAlsoToWhoStayedAway) {
  monthly().AddToFirebase(diamonds);
  EXPECT_THAT(days(), testing::ElementsAre("5.1.")) << "the first day at once";
  now(fifth + 4 * day);
  EXPECT_THAT(days(), testing::ElementsAre("5.1.", "6.1.", "7.1.", "8.1.", "9.1."));
  for (int after : {5, 20, 29, 30, 35, 36}) {
    now(fifth + after * day);
    save();
  }
  EXPECT_EQ(letters().size(), 30u);
  loadAnew();
  EXPECT_EQ(monthly().Count(), 0);
  now(fifth + 40 * day);
  EXPECT_EQ(letters().size(), 30u);
}

TEST_F(Monthly, TwoInOneSecondAreTwo) {
  monthly().AddToFirebase(diamonds);
  monthly().AddToFirebase(diamonds);
  EXPECT_EQ(monthly().Count(), 2);
  EXPECT_EQ(letters().size(), 2u);
}

TEST_F(Monthly, ACloudThatFailsNowAndThenCostsNoDay) {
  monthly().AddToFirebase(diamonds);
  for (int after = 0; after < 36; after++) {
    now(fifth + after * day);
    if (after % 3 == 0) faults->add({.call = "documents.transact"});
    try {
      wait(live().UpdateDataForceAsync());
    } catch (const std::exception&) {  // the next save takes it along
    }
    faults->clear();
  }
  EXPECT_EQ(letters().size(), 30u);
}

TEST_F(Monthly, WhatNoTableKnowsStopsNothing) {
  monthly().AddToFirebase(unknown);
  logged.clear();
  loadAnew();
  save();
  EXPECT_EQ(monthly().Count(), 1);
  EXPECT_EQ(std::ranges::count_if(logged, [](auto& entry) { return entry.message.find("999") != std::string::npos; }),
            1);
  EXPECT_EQ(letters().size(), 0u);
}

TEST_F(Monthly, AnyPassThatRunsSkipsAds) {
  EXPECT_FALSE(monthly().CanSkipAd());
  monthly().AddToFirebase(MonthlyManager::adSkip);
  EXPECT_TRUE(monthly().CanSkipAd());
  now(fifth + 30 * day), save();
  EXPECT_TRUE(monthly().CanSkipAd());
  monthly().AddToFirebase(MonthlyManager::adSkip);
  now(fifth + 31 * day), save();
  EXPECT_EQ(monthly().Count(), 1);
  EXPECT_TRUE(monthly().CanSkipAd());
  loadAnew();
  EXPECT_TRUE(monthly().CanSkipAd());
  now(fifth + 61 * day), save();
  EXPECT_FALSE(monthly().CanSkipAd());
  EXPECT_EQ(letters().size(), 0u);
}

TEST_F(Monthly, AnEventInvitesOnce) {
  auto events = [&](std::string_view row) { shipped.tables->dic_EventMail = TestTable<Excel::EventMailDic>({row}); };
  std::string window = fmt::format("Start_date={} End_date={} ", fifth, fifth + day);
  events("idx=7 MailTitle=Hello " + window + "RewardType=[4,5,1] RewardValue=[0,0] RewardCount=[10,0,3]");
  now(fifth - 60);
  EXPECT_EQ(letters().size(), 0u);
  now(fifth + 60);
  EXPECT_EQ(letters().size(), 1u);
  loadAnew();
  auto all = letters();
  ASSERT_EQ(all.size(), 1u);
  EXPECT_EQ(all[0].id, fmt::format("{}_EventMail_7", fifth));
  EXPECT_EQ(all[0].fields["items"].list().size(), 1u) << "nothing of a count of 0, nothing without a value";
  events("idx=8 " + window);
  now(fifth + 2 * day);
  EXPECT_EQ(letters().size(), 1u);
}

TEST(MonthlyStored, NeedsAllOfAProduct) {
  EXPECT_THROW(MonthlyManager("monthly", engine::fromJson(R"({"1_201":{"abi":201,"sds":1,"rc":0}})").map()),
               StoredFields::Error);
  EXPECT_THROW(MonthlyManager("monthly", engine::fromJson(R"({"EventProductMail":5})").map()), StoredFields::Error);
}

/// Lives through one day after the other, and reports every frame.
[[noreturn]] void liveUntilKilled(const std::filesystem::path& player, int today, int report) {
  Monthly game(player);
  game.now(fifth + today * day);
  game.live().UpdateDataForceAsync().forget();
  for (int frame = 0;; frame++) {
    if (write(report, &frame, sizeof frame) != sizeof frame) _exit(1);
    game.frames();
  }
}

TEST(KilledMonthly, PaysThirtyDays) {
  cloud::TestFolder player;
  Random random(7);
  {
    Monthly buyer(player.path);
    buyer.now(fifth);
    buyer.monthly().AddToFirebase(diamonds);
    buyer.save();
  }
  int kills = std::getenv("KILLS") ? std::atoi(std::getenv("KILLS")) : 6;
  for (int round = 0; round < kills; round++)
    killedAmid(0, random.range(1, 8), random.range(0, 1000),
               [&](int report) { liveUntilKilled(player.path, 36 * round / kills, report); });
  Monthly after(player.path);
  after.now(fifth + 36 * day);
  EXPECT_EQ(after.letters().size(), 30u);
}

}  // namespace
