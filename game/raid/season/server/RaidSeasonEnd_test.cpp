#include <gtest/gtest.h>

#include "engine/cloud/Documents.h"
#include "engine/cloud/Http.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/device/Files.h"
#include "engine/value/Json.h"
#include "game/raid/season/RaidProgress.h"
#include "game/raid/season/RaidRecords.h"

using namespace engine;

namespace {

constexpr std::int64_t opened = 1766934000, fortnight = 1209600;  // the third season

struct RaidSeasonEnd : testing::Test {
  TestWorld test;
  cloud::local::LocalBackend backend{
      (test.device.data = programFolder() / "data", test.device.clock = (opened + 100) * 1000, test.world)};

  void pass(std::int64_t seconds) { test.device.clock += seconds * 1000; }
  void fight(std::string player, int killed, std::int64_t at) {
    CurrentUserRaidData record;
    record.account = player;
    record.TotalRemainData = RaidProgress::Key(std::size_t(killed), 0.5f, at);
    RaidBattleLog log;
    log.LastCallMainRaid = 3, log.LastCallBossGroup = 301, log.BattleTime = at;
    bool done = false;
    backend.http().post(
        "local://ranking:3003/LIVE/RaidSetMyLog",
        toJson(Map{
            {"account", player}, {"battleLog", NJson::Encode(log)}, {"BattlePartyListData", NJson::Encode(record)}}),
        [&](bool success, const std::string&) { done = success; });
    test.frames(2);
    ASSERT_TRUE(done);
  }
  std::vector<cloud::Document> find(std::string collection) {
    return cloud::answer(test, backend.documents().find(std::move(collection)));
  }
  std::vector<cloud::Document> result(std::int64_t season) {
    return find(fmt::format("LIVE_RAID/{}/BattleResult", season));
  }
  /// What the letters of a player say that he has won: the number of raid coins, each.
  std::string coins(std::string player) {
    std::string all;
    for (auto& letter : find("LIVE_USER/" + player + "/mailBox"))
      all += letter.fields["items"][0]["count"].text() + " ";
    return all;
  }
};

TEST_F(RaidSeasonEnd, LeavesAListAndPaysEveryPlaceOnce) {
  EXPECT_EQ(result(opened - fortnight).size(), 100u) << "who is new finds the list of the season before";
  fight("first", 99, opened + 200);
  fight("second", 98, opened + 200);
  fight("last", 0, opened + 300);
  pass(fortnight - 86400 + 1000);
  fight("last", 0, opened + fortnight - 86400 + 1000);  // he was still fighting when it closed
  EXPECT_EQ(result(opened).size(), 0u);
  pass(2600);
  auto list = result(opened);
  ASSERT_EQ(list.size(), 100u);
  for (auto& place : list)
    if (place.id == "second") EXPECT_EQ(place.fields["rank"], 2);
  EXPECT_EQ(coins("first"), "1000 ");
  EXPECT_EQ(coins("second"), "800 ");
  EXPECT_EQ(coins("last"), "100 ");
  fight("second", 99, opened + fortnight);
  fight("late", 99, opened + fortnight);
  pass(86400);
  EXPECT_EQ(result(opened).size(), 100u);
  EXPECT_EQ(coins("second"), "800 ");
  EXPECT_EQ(coins("late"), "");
}

TEST_F(RaidSeasonEnd, PaysWhoComesBackLongAfterIt) {
  fight("player", 99, opened + 200);
  pass(3 * fortnight);
  EXPECT_EQ(coins("player"), "1000 ");
  EXPECT_EQ(result(opened).size(), 100u);
  EXPECT_EQ(result(opened + fortnight).size(), 100u);
}

/// A device's clock may leap ahead by years.
TEST_F(RaidSeasonEnd, KeepsTheLastSeasonsOnly) {
  fight("player", 99, opened + 200);
  pass(100 * fortnight);
  EXPECT_EQ(coins("player"), "1000 ");
  EXPECT_EQ(result(opened).size(), 0u);
  std::size_t lists = 0;
  for (int season = 0; season < 100; season++) lists += !result(opened + season * fortnight).empty();
  EXPECT_EQ(lists, 3u);
  EXPECT_EQ(find("LIVE_RAID_RECORD/3/PLAYERS").size(), 0u);
}

}  // namespace
