/*
 * Puts the ranking commands to a local backend whose clock is moved by hand. The week, the rivals'
 * damage and the letters all depend on that clock, so a test sets it before it asks. Stored rows
 * and mailboxes are also read directly where the answers do not show them.
 */
#include "game/dungeons/stone/ranking/StoneServer.h"

#include <gmock/gmock.h>

#include "engine/cloud/Documents.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/device/Files.h"
#include "engine/value/Json.h"

using namespace engine;

namespace {

// In UTC this is 15:00 on 4 January: the game's day begins nine hours earlier than the UTC day.
constexpr std::int64_t firstMonday = 1767538800;  // 5 January 2026 on the game's calendar

/// The ranking of a cloud with the shipped sheets. Nobody signs in, the players are only names.
struct StonePlaces : testing::Test {
  TestWorld test;
  // The comma expression sets the sheets' folder and the clock before the backend is built on that
  // world. `test` must stay declared above it. The tests start three days into the week.
  cloud::local::LocalBackend backend{
      (test.device.data = programFolder() / "data", test.device.clock = (firstMonday + 3 * 86400) * 1000, test.world)};

  void at(std::int64_t moment) { test.device.clock = moment * 1000; }
  Value ask(const char* command, const Map& body = {}) {
    std::string answer = "none";
    // The callback writes to a local variable, so the queue and the frames below must run before
    // this function returns. A failed post becomes the text "failed".
    backend.http().post(fmt::format("local://ranking:3041/LIVE/{}", command), toJson(body),
                        [&](bool success, std::string text) { answer = success ? text : "\"failed\""; });
    test.world.queue().settle();
    test.frames();
    return fromJson(answer);
  }
  // `damage` is that of this battle and `total` is what the game believes. With `ended` left at 0,
  // two reports count as two battles.
  Value fight(const char* player, const char* damage, const char* total, std::int64_t ended = 0) {
    DaesoongsoongDungeonData record;
    record.account = player, record.TotalDamage = total;
    DaesoongsoongDungeonBattleLogData log;
    log.CurrentDamage = damage, log.BattleTime = ended;
    return ask("SetMyLog",
               {{"account", player}, {"battleLog", NJson::Encode(log)}, {"currentDungeonData", NJson::Encode(record)}});
  }
  std::vector<cloud::Document> letters(const char* player) {
    return cloud::answer(test, backend.documents().find(fmt::format("LIVE_USER/{}/mailBox", player)));
  }
};

TEST_F(StonePlaces, RivalsWhoCanGetInAreThere) {
  List best = ask("RaidGetRanking").list();
  EXPECT_EQ(best.size(), 31u);
  // Two days earlier than the start of the test, so the leader must have dealt less by then.
  at(firstMonday + 86400);
  List earlier = ask("RaidGetRanking").list();
  auto damage = [](const Value& row) { return NJson::Decode<DaesoongsoongDungeonData>(toJson(row))->nbTotalDamage(); };
  EXPECT_GT(damage(best[0]), damage(earlier[0]));
  for (std::size_t i = 1; i < best.size(); i++) EXPECT_GE(damage(best[i - 1]), damage(best[i]));
}

TEST_F(StonePlaces, EachBattleIsAddedOnceToItsWeek) {
  auto total = [&] { return ask("RaidGetMy", {{"account", "a"}})["TotalDamage"].text(); };
  // The 31 rivals and the player himself.
  EXPECT_EQ(fight("a", "100", "100")["Total"], 32);
  EXPECT_EQ(fight("a", "50", "50")["MyRk"], 31) << "the game has not heard of the first";
  EXPECT_EQ(total(), "150");
  // The same end time three times is one battle: 150 + 7 = 157.
  for (int i = 0; i < 3; i++) fight("a", "7", "157", firstMonday + 86400);
  EXPECT_EQ(total(), "157");
  at(firstMonday + 7 * 86400 + 10);
  fight("a", "9", "166", firstMonday + 7 * 86400 - 10);  // it was on its way when the week ended
  // The late 9 went to the week before, so the new one is still empty.
  EXPECT_EQ(total(), "0");
}

TEST_F(StonePlaces, WhateverTimesAreReportedTheyFillFewRows) {
  const std::int64_t now = firstMonday + 3 * 86400;
  for (int weeks = 50; weeks > 0; weeks--) fight("a", "1", "1", now - weeks * 7 * 86400LL);
  // All of these fall within twenty minutes of one week and share its row.
  for (int i = 0; i < 1100; i++) fight("a", "1", "1", now - i);
  std::size_t rows = 0, counted = 0;
  for (std::int64_t week = firstMonday - 60 * 7 * 86400LL; week <= firstMonday; week += 7 * 86400)
    for (auto& row : cloud::answer(test, backend.documents().find(fmt::format("LIVE_STONE/{}/PLAYERS", week)))) {
      rows++;
      counted += row.fields["Counted"].list().size();
    }
  EXPECT_GE(rows, 4u) << "a late report still counts for its week";
  EXPECT_LE(rows, 6u);
  // Fewer than the 1100 battles just sent, so the list of counted ones has to be bounded.
  EXPECT_LE(counted, 1050u);
}

TEST_F(StonePlaces, WhoHasNotFoughtHasNoPlace) {
  Value place = ask("RaidGetMyRanking", {{"account", "new"}});
  EXPECT_TRUE(place["MyRk"].isNull());
  EXPECT_EQ(place["Total"], 31);
}

TEST_F(StonePlaces, OneLetterForAWeekOfFighting) {
  fight("a", "100", "100");
  // Five seconds before the week ends nothing may be paid yet.
  at(firstMonday + 7 * 86400 - 5);
  ask("RaidGetRanking");
  EXPECT_TRUE(letters("a").empty());
  at(firstMonday + 7 * 86400 + 1800);
  ask("RaidGetRanking");
  ASSERT_EQ(letters("a").size(), 1u);
  EXPECT_TRUE(letters("idle").empty());
  // Two more weeks have ended without a battle, and they bring no second letter.
  at(firstMonday + 22 * 86400);
  ask("RaidGetRanking");
  EXPECT_EQ(letters("a").size(), 1u);
}

TEST_F(StonePlaces, AClockThatComesBackFromFarAheadFindsTheWeekAsItWas) {
  fight("a", "100", "100");
  // More than a year ahead, and the row of the first week must survive it.
  at(firstMonday + 400 * 86400);
  ask("RaidGetRanking");
  at(firstMonday + 4 * 86400);
  EXPECT_EQ(ask("RaidGetMy", {{"account", "a"}})["TotalDamage"].text(), "100");
}

}  // namespace
