#include "game/dungeons/DungeonRankingControl.h"

#include <gmock/gmock.h>

#include "engine/cloud/local/Server.h"
#include "engine/value/Json.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/dungeons/stone/ranking/StoneServer.h"

namespace {

constexpr int port = 4953;  // of a server that takes every report, and whose answer to it nobody understands
std::string known = "0";
std::string Mumble(engine::cloud::local::Records&, const engine::cloud::local::ServerRequest& request) {
  if (request.command() == "RaidGetMy") return engine::toJson(engine::Map{{"TotalDamage", known}});
  known = engine::fromJson(engine::fromJson(request.body)["currentDungeonData"].text())["TotalDamage"].text();
  return "sorry";
}
const engine::cloud::local::ServerCommand commands[] = {{{port}, "RaidGetMy", Mumble}, {{port}, "SetMyLog", Mumble}};

/// The real server of the local cloud, whose answers can be lost.
struct Ranked : TestBelongings {
  using TestBelongings::TestBelongings;
  DungeonRankingControl& ranking() { return *live().dungeonRanking; }
  void fight(int damage) {
    ranking().SendRankingData(damage);
    settle();
  }
  void settle() {
    for (int i = 0; i < 40; i++) frames(1), world.queue().settle();
  }
  std::string total() {
    ranking().GetMyRankingData();
    settle();
    return ranking().myRankingData->TotalDamage;
  }
};
struct StoneRankingTest : testing::Test, Ranked {};

TEST_F(StoneRankingTest, ABattleIsAddedToTheWeek) {
  ranking().GetMyRankingData();
  settle();
  EXPECT_FALSE(ranking().IsRanked());
  fight(1000);
  fight(234);
  EXPECT_EQ(total(), "1234");
  EXPECT_TRUE(ranking().IsRanked());
  EXPECT_EQ(ranking().myRankingData->totalRankCount, 1);
}

/// One lost answer must not cost the week, and none may count a battle twice.
TEST_F(StoneRankingTest, DamageWaitsForARecordThatHasJustArrived) {
  fight(1000);
  faults->add({.call = "http.post", .path = "*RaidGetMy"});
  fight(50);
  EXPECT_EQ(ranking().Waiting(), 50);
  faults->clear();
  faults->add({.call = "http.post", .path = "*SetMyLog"});
  fight(7);
  EXPECT_EQ(ranking().Waiting(), 57);
  faults->clear();
  loadAnew();  // as after a lost connection
  EXPECT_EQ(total(), "1057");
  EXPECT_EQ(ranking().Waiting(), 0);
  EXPECT_EQ(total(), "1057");
}

TEST_F(StoneRankingTest, AReportThatArrivedWithoutAnAnswerIsNotSentAgain) {
  RedisServerConnect::DungeonPortNum = port;
  fight(1000);
  EXPECT_EQ(ranking().Waiting(), 1000);
  EXPECT_EQ(total(), "1000");
  EXPECT_EQ(ranking().Waiting(), 0);
  EXPECT_EQ(known, "1000");
  RedisServerConnect::SetPorts("LIVE");
}

TEST(StoneRankingDevice, DamageWaitsWhileTheGameIsClosed) {
  cloud::TestFolder player;
  {
    Ranked game(player.path);
    game.fight(1000);
    game.faults->add({.call = "http.post", .path = "*SetMyLog"});
    game.fight(50);
  }
  Ranked game(player.path);
  EXPECT_EQ(game.total(), "1050");
  EXPECT_EQ(game.ranking().Waiting(), 0);
}

TEST_F(StoneRankingTest, WhatDidNotArriveLastWeekCountsNoMore) {
  faults->add({.call = "http.post", .path = "*SetMyLog"});
  fight(50);
  ASSERT_EQ(ranking().Waiting(), 50);
  TimeControl::CurTime = double(StoneWeek::NextAfter(TimeControl::Secs()));
  EXPECT_EQ(ranking().Waiting(), 0);
}

TEST_F(StoneRankingTest, AWeekBeginsWithNothing) {
  fight(1000);
  EXPECT_TRUE(ranking().IsRanked());
  TimeControl::CurTime = double(StoneWeek::NextAfter(TimeControl::Secs()));
  EXPECT_FALSE(ranking().IsRanked());
}

}  // namespace
