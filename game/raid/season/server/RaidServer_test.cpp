#include "game/raid/season/server/RaidServer.h"

#include <gtest/gtest.h>

#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/device/Files.h"
#include "engine/value/Json.h"
#include "game/raid/season/RaidProgress.h"

using namespace engine;

namespace {

/// The third season; nobody signs in, the players are only names.
struct RaidPlaces : testing::Test {
  TestWorld test;
  cloud::local::LocalBackend backend{(test.device.data = programFolder() / "data", test.world)};

  std::string ask(const char* command, Map body) {
    std::string answer = "none";
    backend.http().post(fmt::format("local://ranking:3003/LIVE/{}", command), toJson(body),
                        [&](bool success, std::string text) { answer = (success ? "" : "failed: ") + text; });
    test.world.queue().settle();
    test.frames();
    return answer;
  }
  Map battle(const char* player, int killed, float rest, std::int64_t at, int season = 3) {
    CurrentUserRaidData record;
    record.account = player;
    for (int i = 1; i <= killed; i++) record.ClearList()[300 + i] = at;
    record.ClearListData = NJson::Encode(record.ClearList());
    record.TotalRemainData = RaidProgress::Key(std::size_t(killed), rest, at);
    RaidBattleLog log;
    log.LastCallMainRaid = season, log.LastCallBossGroup = 301 + killed, log.BattleTime = at;
    return {{"account", player}, {"battleLog", NJson::Encode(log)}, {"BattlePartyListData", NJson::Encode(record)}};
  }
  std::int64_t place(const char* player) {
    return fromJson(ask("RaidGetMyRanking", {{"account", player}, {"MainRaid", 3}, {"bossid", 301}}))["MyRk"].integer();
  }
};

constexpr std::int64_t seasonStart = 1766934000, nextStart = seasonStart + 14 * 86400;

TEST_F(RaidPlaces, GoToTheDeeperWoundAndAmongEqualsToTheEarlierOne) {
  ask("RaidSetMyLog", battle("late", 1, 0.5f, seasonStart + 200));
  ask("RaidSetMyLog", battle("early", 1, 0.5f, seasonStart + 100));
  ask("RaidSetMyLog", battle("weak", 1, 0.7f, seasonStart + 50));
  ask("RaidSetMyLog", battle("ninth", 9, 1, seasonStart + 300));
  ask("RaidSetMyLog", battle("tenth", 10, 1, seasonStart + 400));
  EXPECT_LT(place("tenth"), place("ninth"));
  EXPECT_LT(place("ninth"), place("early"));
  EXPECT_EQ(place("early") + 1, place("late"));
  EXPECT_LT(place("late"), place("weak"));
  Map nobody = fromJson(ask("RaidGetMyRanking", {{"account", "new"}, {"MainRaid", 3}, {"bossid", 301}})).map();
  EXPECT_EQ(nobody["MyRk"], nobody["Total"]);
}

TEST_F(RaidPlaces, ALogThatComesLateChangesNothing) {
  ask("RaidSetMyLog", battle("a", 2, 1, seasonStart + 200));
  ask("RaidSetMyLog", battle("a", 0, 0.9f, seasonStart + 100));
  EXPECT_NE(ask("RaidGetMy", {{"account", "a"}, {"nick", "Ann"}}).find(R"("nick":"Ann")"), std::string::npos);
  auto record = NJson::Decode<CurrentUserRaidData>(ask("RaidGetMy", {{"account", "a"}})).value();
  EXPECT_EQ(record.ClearList().size(), 2u);
  EXPECT_TRUE(ask("RaidSetMyLog", {{"account", "a"}}).starts_with("failed"));
}

/// Whose clock is a little ahead reports until he is heard.
TEST_F(RaidPlaces, ASeasonThatHasNotOpenedTakesNoReport) {
  test.device.clock = (nextStart - 1) * 1000;
  EXPECT_TRUE(ask("RaidSetMyLog", battle("a", 0, 0.9f, nextStart, 4)).starts_with("failed"));
  EXPECT_TRUE(ask("RaidSetMyLog", battle("a", 0, 0.9f, nextStart, 29)).starts_with("failed"));
  test.device.clock += 1000;
  EXPECT_FALSE(ask("RaidSetMyLog", battle("a", 0, 0.9f, nextStart, 4)).starts_with("failed"));
  EXPECT_FALSE(ask("RaidSetMyLog", battle("a", 0, 0.9f, seasonStart + 100)).starts_with("failed"))
      << "he fought until the end of the last one";
}

TEST_F(RaidPlaces, AClockThatRanAheadDoesNotHideTheBattlesAfterIt) {
  std::int64_t now = test.device.clock / 1000;
  ask("RaidSetMyLog", battle("a", 0, 0.9f, now + 86400));
  ask("RaidSetMyLog", battle("a", 1, 0.5f, now));
  auto record = NJson::Decode<CurrentUserRaidData>(ask("RaidGetMy", {{"account", "a"}})).value();
  EXPECT_EQ(record.ClearList().size(), 1u);
}

}  // namespace
