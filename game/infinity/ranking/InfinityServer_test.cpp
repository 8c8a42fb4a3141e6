/*
 * Runs the ranking's commands against a whole local cloud, with a clock that the tests set by
 * hand. ask() sends one request and drives the queue and the frames until the answer is there;
 * fight() wraps it for a report. Each test gets a fresh fixture, so its scores begin at nothing,
 * while the rivals stand there from the sheets and the time.
 */
#include "game/infinity/ranking/InfinityServer.h"
#include "game/core/time/GameWeek.h"

#include <gmock/gmock.h>

#include "engine/cloud/Documents.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/device/Files.h"
#include "engine/value/Json.h"

using namespace engine;

namespace {

constexpr std::int64_t firstMonday = 1767538800;  // 5 January 2026 on the game's calendar

/// The ranking of a cloud with the shipped sheets. Nobody signs in, the players are only names.
struct InfinityPlaces : testing::Test {
  TestWorld test;
  // The comma expressions set the data folder and the clock before the backend is built from the
  // world. The device counts in milliseconds; 7200 seconds put the start two hours into the week.
  cloud::local::LocalBackend backend{
      (test.device.data = programFolder() / "data", test.device.clock = (firstMonday + 7200) * 1000, test.world)};

  void at(std::int64_t moment) { test.device.clock = moment * 1000; }
  // A refused request comes back as the text "failed", so a test can compare it like any other
  // answer. The lambda writes to a local, which is why the request is driven to its end before
  // returning.
  Value ask(const char* command, const Map& body) {
    std::string answer = "none";
    backend.http().post(fmt::format("local://ranking:3051/LIVE/{}", command), toJson(body),
                        [&](bool success, std::string text) { answer = success ? text : "\"failed\""; });
    test.world.queue().settle();
    test.frames();
    return fromJson(answer);
  }
  /// What the server answers to a fight that brought so much; `claimed` is the total that the game believes in.
  Value fight(const char* player, float points, float claimed = 0, std::int64_t ended = 0) {
    InfinityRanking::CurrentInfinityData record;
    record.account = player;
    InfinityRanking::InfinityBattleLog log;
    log.CurrentPoint = points, log.CurrentTime = ended;
    // `claimed` travels as earnScore, which the server does not read.
    return ask("SetMyLog", {{"account", player},
                            {"earnScore", claimed},
                            {"battleLog", NJson::Encode(log)},
                            {"currentDungeonData", NJson::Encode(record)}});
  }
  std::vector<cloud::Document> letters(const char* player) {
    return cloud::answer(test, backend.documents().find(fmt::format("LIVE_USER/{}/mailBox", player)));
  }
};

// 57.9 loses its fraction before the next fight: 57 - 4 = 53, whatever total is claimed. Then 53 +
// 12.5 = 65.5. A loss on an empty score stays at 0, and 0 gives no place.
TEST_F(InfinityPlaces, TheServerKeepsTheScoreByWholePoints) {
  EXPECT_FLOAT_EQ(float(fight("a", 57.9f)["Score"].number()), 57.9f);
  EXPECT_EQ(fight("a", -4, 900)["Score"], 53);
  at(firstMonday + 3 * 86400 + 43200);  // Thursday at noon
  EXPECT_FLOAT_EQ(float(fight("a", 12.5f)["Score"].number()), 65.5f);
  EXPECT_EQ(fight("new", -4)["Score"], 0);
  EXPECT_EQ(ask("InfinityGetMy", {{"account", "new"}})["rank"], 0);
  EXPECT_EQ(ask("SetMyLog", {{"account", "a"}}), "failed");
}

// The moment at which a fight ended tells a repeat from a new one: three equal reports leave 7,
// one second later makes 14. The fight from before Monday starts its own week at 7 and leaves the
// present 14 alone.
TEST_F(InfinityPlaces, AFightCountsOnceAndForItsOwnWeek) {
  for (int i = 0; i < 3; i++) EXPECT_EQ(fight("a", 7, 0, firstMonday + 7100)["Score"], 7);
  EXPECT_EQ(fight("a", 7, 0, firstMonday + 7101)["Score"], 14);
  EXPECT_EQ(fight("a", 7, 0, firstMonday - 100)["Score"], 7) << "of last week";
  EXPECT_EQ(ask("InfinityGetMy", {{"account", "a"}})["TotalScore"], 14);
}

// 100000 points put the player above the rivals, so the loop starts at 1 and expects place i + 1.
// Four days in, they are deep enough for some of their heroes to be dead.
TEST_F(InfinityPlaces, TheListHoldsTheBestTwentyWithTheirHeroes) {
  at(firstMonday + 4 * 86400);
  EXPECT_EQ(fight("a", 100000)["MyRk"], 1);
  List best = ask("InfinityGetRanking", {}).list();
  ASSERT_EQ(best.size(), 20u);
  EXPECT_EQ(best[0]["account"], "a");
  double before = 1e9;
  int dead = 0;
  for (std::size_t i = 1; i < best.size(); i++) {
    auto player = NJson::Decode<InfinityRanking::CurrentInfinityData>(toJson(best[i])).value();
    EXPECT_EQ(player.rank, int(i) + 1);
    EXPECT_LE(best[i]["TotalScore"].number(), before);
    before = best[i]["TotalScore"].number();
    auto heroes = player.Characters();
    EXPECT_GE(heroes.size(), 5u);
    dead += int(std::ranges::count(heroes, false, &InfinityRanking::CharacterInfo::isAlive));
  }
  EXPECT_GT(dead, 0);
}

// The player never fights here, so the 40 are all rivals.
TEST_F(InfinityPlaces, RivalsGetAheadThroughTheWeek) {
  auto best = [&] { return ask("InfinityGetRanking", {})[0]["TotalScore"].number(); };
  at(firstMonday + 86400);
  double first = best();
  at(firstMonday + 5 * 86400);
  EXPECT_GT(best(), first * 1.2);
  EXPECT_EQ(ask("InfinityGetMy", {{"account", "a"}})["totalRankCount"], 40);
}

// A total of 0 is not paid, so "idle" gets nothing. Nothing is sent in the week's last second
// either. The other player scores in two weeks and then stays away: after five weeks he finds two
// letters, none for the empty weeks.
TEST_F(InfinityPlaces, EachWeekIsPaidByOneLetterHoweverLongHeStaysAway) {
  fight("a", 30);
  fight("idle", -3);
  at(firstMonday + GameWeek::Length - 1);
  EXPECT_TRUE(letters("a").empty());
  at(firstMonday + GameWeek::Length + 60);
  EXPECT_EQ(ask("InfinityGetMy", {{"account", "a"}})["TotalScore"], 0);
  fight("a", 20);

  at(firstMonday + 5 * GameWeek::Length);
  auto sent = letters("a");
  ASSERT_EQ(sent.size(), 2u);
  EXPECT_EQ(sent[0].fields["title"], "InfRewardMailTitle001");
  EXPECT_EQ(sent[0].fields["items"][0]["type"], "53");
  EXPECT_TRUE(letters("idle").empty());
}

}  // namespace
