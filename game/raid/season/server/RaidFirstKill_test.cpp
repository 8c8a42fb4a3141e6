#include "game/raid/season/server/RaidFirstKill.h"

#include <gmock/gmock.h>

#include "engine/cloud/Http.h"
#include "engine/cloud/Live.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/device/Files.h"
#include "engine/value/Json.h"
#include "game/raid/season/RaidProgress.h"
#include "game/raid/season/RaidRecords.h"
#include "game/raid/season/firstkill/RaidInfoNotifi.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr std::int64_t opening = 1766934000, day = 86400;  // the third season, whose chain ends with the boss 305

struct RaidFirstKills : testing::Test {
  TestWorld test;
  cloud::local::LocalBackend backend{
      (test.device.data = programFolder() / "data", test.device.clock = (opening + 1000) * 1000, test.world)};

  std::int64_t now() { return test.device.clock / 1000; }
  void pass(std::int64_t seconds) { test.device.clock += seconds * 1000; }
  std::string ask(const char* command, const Map& body) {
    std::string answer = "none";
    backend.http().post(fmt::format("local://ranking:3003/LIVE/{}", command), toJson(body),
                        [&](bool success, std::string text) { answer = (success ? "" : "failed: ") + text; });
    test.world.queue().settle();
    test.frames();
    return answer;
  }
  void kill(const char* player, int boss, std::int64_t at) {
    CurrentUserRaidData record;
    record.account = record.nick = player;
    record.firstKillTime = 5;  // nobody believes a player
    for (int i = 301; i <= boss; i++) record.ClearList()[i] = at;
    record.ClearListData = NJson::Encode(record.ClearList());
    record.TotalRemainData = RaidProgress::Key(std::size_t(boss - 300), at);
    RaidBattleLog log;
    log.LastCallMainRaid = 3, log.LastCallBossGroup = boss, log.BattleTime = at;
    ask("RaidSetMyLog",
        {{"account", player}, {"battleLog", NJson::Encode(log)}, {"BattlePartyListData", NJson::Encode(record)}});
  }
  std::int64_t firstKillOf(const char* player) {
    return fromJson(ask("RaidGetMy", {{"account", player}}))["firstKillTime"].integer();
  }
  RaidInfoNotifi news() {
    return NJson::Decode<RaidInfoNotifi>(cloud::answer(test, backend.live().get("LIVE/RaidNotifi")).value_or("{}"))
        .value();
  }
  void spin(int prize) {
    List stops;
    for (int stop : news().UserInfo.RewardSelectList) stops.push_back(stop);
    stops.push_back(prize);
    cloud::answer(test, backend.live().merge("LIVE/RaidNotifi/UserInfo", {{"RewardSelectList", stops}}));
  }
  /// What the letters of the first kill hold: kind, thing, count.
  std::vector<std::string> prizes(const char* player) {
    std::vector<std::string> all;
    for (auto& letter : cloud::answer(test, backend.documents().find(fmt::format("LIVE_USER/{}/mailBox", player))))
      if (letter.id.starts_with("RaidFirstKill_"))
        for (const Value& item : letter.fields["items"].list()) all.push_back(toJson(item));
    return all;
  }
};

TEST_F(RaidFirstKills, OnePlayerIsTheFirst) {
  kill("early", 304, now());
  EXPECT_EQ(news().KillBossTime, 0);
  kill("winner", 305, now() - 7);
  EXPECT_EQ(news().UserInfo.UID, "winner");
  EXPECT_EQ(news().KillBossTime, now()) << "when the server heard of it";
  std::int64_t won = now();
  pass(10);
  kill("winner", 305, won - 7);  // his game has not heard the answer
  kill("second", 305, now());
  EXPECT_EQ(news().UserInfo.UID, "winner");
  EXPECT_EQ(firstKillOf("winner"), won);
  EXPECT_EQ(firstKillOf("second"), 0);
}

TEST_F(RaidFirstKills, TheLastStopOfTheWheelIsPaidOnceAndToTheKiller) {
  kill("winner", 305, now());
  spin(4), spin(2);
  ask("RaidFirstKillRewardSet", {{"account", "other"}});
  EXPECT_THAT(prizes("winner"), IsEmpty());
  ask("RaidFirstKillRewardSet", {{"account", "winner"}});
  ask("RaidFirstKillRewardSet", {{"account", "winner"}});
  pass(2 * day);
  EXPECT_THAT(prizes("winner"), ElementsAre(testing::HasSubstr("10011")));
  EXPECT_THAT(prizes("other"), IsEmpty());
}

TEST_F(RaidFirstKills, WhoNeverSaysThatHeIsContentIsPaidAfterADay) {
  kill("winner", 305, now());
  spin(4), spin(2);
  pass(day);
  EXPECT_THAT(prizes("winner"), IsEmpty()) << "his wheel may still turn";
  pass(61);
  EXPECT_THAT(prizes("winner"), ElementsAre(testing::HasSubstr("10011")));
  EXPECT_TRUE(news().UserInfo.isRewardSetComplete);
}

TEST_F(RaidFirstKills, WhoNeverSpinsGetsSomething) {
  kill("winner", 305, now());
  pass(20 * day);
  EXPECT_EQ(prizes("winner").size(), 1u);
  EXPECT_EQ(news().UserInfo.RewardSelectList.size(), 1u);
}

TEST_F(RaidFirstKills, AKillThatIsHeardOfAfterTheSeasonsEndIsNone) {
  pass(13 * day + 3600);
  kill("late", 305, opening + 1000);
  EXPECT_EQ(news().KillBossTime, 0);
}

}  // namespace
