/*
 * Plays whole days of the rivals' guilds against a local backend and reads the outcome from its
 * documents. The fixture sets the two live lists before the first request, so the guild Moss is
 * founded when a test first looks. Tests then merge documents as players would leave them, move
 * the clock with aDayLater and compare members, missions or ranking. Nearly all of it goes through
 * the backend's requests; only ranked calls RivalGuilds itself.
 */
#include "game/guild/records/RivalGuilds.h"

#include <gtest/gtest.h>

#include "engine/cloud/Live.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/cloud/local/Store.h"
#include "engine/device/Files.h"
#include "engine/value/Json.h"
#include "game/guild/GuildControl.h"

using namespace engine;

namespace {

/// Two rivals with a guild, and some without.
struct GuildsOfRivals : testing::Test {
  // Must stand before the backend, whose initializer already uses it.
  TestWorld test;
  // The comma expression sets the device's content and data folder before the world is handed
  // over, so the backend finds them when it is built.
  cloud::local::LocalBackend backend{
      (test.device.content = "none", test.device.data = programFolder() / "data", test.world)};

  GuildsOfRivals() {
    live("RANKING_RIVALS", R"([
      {"account": "1", "nick": "Ada", "iconNum": 3, "NowMax": 2000, "tribeName": "Moss", "tribeFlag": 10203},
      {"account": "2", "nick": "Ben", "iconNum": 1, "NowMax": 1800, "tribeName": "Moss", "tribeFlag": 10203},
      {"account": "3", "nick": "Cid", "iconNum": 1, "NowMax": 1500, "tribeName": "", "tribeFlag": 0},
      {"account": "4", "nick": "Dot", "iconNum": 1, "NowMax": 1000, "tribeName": "", "tribeFlag": 0},
      {"account": "5", "nick": "Eli", "iconNum": 1, "NowMax": 10, "tribeName": "", "tribeFlag": 0}])");
    live("RIVAL_GUILDS", R"([{"name": "Moss", "notice": "Hi", "exp": 350, "joinStage": 1, "joinType": 1}])");
  }
  void live(const char* path, const char* json) { cloud::answer(test, backend.live().set(path, fromJson(json))); }
  void aDayLater() {
    // The clock counts milliseconds, so this is 24 hours. The request after it reaches the store
    // at the new time, which matters when several days follow each other.
    test.device.clock += 86'400'000;
    find("LIVE_GUILD");
  }
  std::vector<cloud::Document> find(std::string collection) {
    return cloud::answer(test, backend.documents().find(std::move(collection)));
  }
  void merge(std::string path, Map fields) {
    cloud::answer(test, backend.documents().merge(std::move(path), std::move(fields)));
  }
  /// "~3 0, ann 1": who, and whether he waits.
  std::string membersOf(const std::string& guild) {
    std::string all;
    for (auto& [id, fields] : find("LIVE_GUILD/" + guild + "/MEMBER"))
      all += fmt::format("{}{} {}", all.empty() ? "" : ", ", id, fields["mbship"].integer());
    return all;
  }
  // The id starts with the branch, so "LIVEMoss..." sorts before a guild called "z", and the first
  // document is Moss also when both exist.
  std::string moss() { return find("LIVE_GUILD").at(0).id; }
  // The master's id has no "~", so the rivals treat this guild as led by a player. Its wave of 900
  // decides who is nearest: Dot is 100 away, Cid 600, Eli 890.
  void playersGuild(int joinType, int stage) {
    merge("LIVE_GUILD/z",
          {{"name", "Fern"}, {"mstuid", "ann"}, {"exp", 0}, {"memcnt", 1}, {"jistage", stage}, {"jitype", joinType}});
    merge("LIVE_GUILD/z/MEMBER/ann", {{"uid", "ann"}, {"name", "Ann"}, {"mbship", 0}, {"clestage", 900}, {"rank", 1}});
  }
  /// "Ada Moss 10203" for each.
  std::string ranked() {
    std::string all;
    // Rows needs the records themselves, so it runs as a call on the store.
    List rows = cloud::answer(test, backend.store()->call(test.world.queue(), [](cloud::local::Records& records) {
      return RivalGuilds::Rows(records, {"LIVE"});
    }));
    for (auto& row : rows)
      all += fmt::format("{} {} {}; ", row["nick"].text(), row["tribeName"].text(), row["tribeFlag"].integer());
    return all;
  }
};

TEST_F(GuildsOfRivals, StandInBothBranchesOnce) {
  auto guilds = find("LIVE_GUILD");
  ASSERT_EQ(guilds.size(), 1u);
  EXPECT_EQ(guilds[0].id.size(), 30u);
  EXPECT_EQ(guilds[0].fields["mstname"].text(), "Ada");
  // Six points, for the first level and for passing it, are spent from the cheapest step on.
  EXPECT_EQ(guilds[0].fields["skpt"].integer(), 0);
  // Each of the six steps cost one point: six passives stand at level 1, and none has a second
  // level.
  EXPECT_EQ(toJson(find(fmt::format("LIVE_GUILD/{}/PASSIVE", guilds[0].id)).at(0).fields),
            R"({"1":1,"2":1,"3":1,"4":1,"5":1,"11":1})");
  auto ranking = find("LIVE_GUILD_RANK");
  ASSERT_EQ(ranking.size(), 1u);  // though both servers have this guild
  // The sum of both members' waves, 2000 + 1800.
  EXPECT_EQ(ranking[0].fields["tp"].integer(), 3800);
  EXPECT_EQ(membersOf(guilds[0].id), "~1 0, ~2 0");
  EXPECT_EQ(find("LIVEESA_GUILD").size(), 1u);
  // Ben has left since: another start of the game does not bring him back.
  cloud::answer(test, backend.documents().remove(fmt::format("LIVE_GUILD/{}/MEMBER/~2", guilds[0].id)));
  aDayLater();
  EXPECT_EQ(membersOf(guilds[0].id), "~1 0");
  EXPECT_EQ(ranked(), "Ada Moss 10203; Ben  0; Cid  0; Dot  0; Eli  0; ");
}

TEST_F(GuildsOfRivals, LetPlayersIn) {
  // Membership 1 is waiting. As Ada, a rival, leads Moss, the next day must turn it into 0.
  merge("LIVE_GUILD/" + moss() + "/MEMBER/ann", {{"uid", "ann"}, {"name", "Ann"}, {"mbship", 1}});
  aDayLater();
  EXPECT_EQ(membersOf(moss()), "ann 0, ~1 0, ~2 0");
  EXPECT_EQ(find("LIVE_GUILD")[0].fields["memcnt"].integer(), 3);
  // The last entry is Ben's. His visit lies at most 19 hours back, so it must fall within the last
  // day.
  auto visit = find("LIVE_GUILD/" + moss() + "/MEMBER").back().fields["time"].integer();
  EXPECT_GT(visit, test.device.clock / 1000 - 86400);
}

TEST_F(GuildsOfRivals, OneADayJoinsAPlayersGuild) {
  // Cid and Dot are both far enough, and whichever of them the first day picks, the second day
  // takes the other. The third finds no candidate left.
  playersGuild(0, 100);
  aDayLater();
  aDayLater();
  aDayLater();
  EXPECT_EQ(membersOf("z"), "ann 0, ~3 0, ~4 0");  // Eli has not come far enough
  EXPECT_EQ(find("LIVE_GUILD").back().fields["memcnt"].integer(), 3);
  EXPECT_NE(ranked().find("Cid Fern"), std::string::npos);
}

TEST_F(GuildsOfRivals, TakePartInWhatAPlayersGuildDoes) {
  playersGuild(0, 100);
  merge("LIVE_GUILD/z", {{"msinitt", 1}});
  merge("LIVE_GUILD/z/SupplyBox/BOX", {{"idx", "1"}, {"supportPoint", 3}});
  for (int day = 0; day < 3; day++) aDayLater();  // the second helps one of them, the third two
  auto missions = find("LIVE_GUILD/z/MISSION");
  auto monsters = std::ranges::find(missions, "2", &cloud::Document::id);
  ASSERT_NE(monsters, missions.end());
  // Only the share of the two who helped on the third day is left, 64; with the second day's help
  // it would be more.
  EXPECT_EQ(monsters->fields["mspar"].integer(), 800 * 2 / 25) << "the day before is over";
  // The box keeps its points over the days: 3 at first, 1 from the second day and 2 from the
  // third.
  EXPECT_EQ(find("LIVE_GUILD/z/SupplyBox").at(0).fields["supportPoint"].integer(), 6);
}

TEST_F(GuildsOfRivals, AskWhereAMasterDecidesAndNeverAgainWhereTheyWereRemoved) {
  // Cid is barred by his KICK entry and Dot by the stage of 140, so the first day brings nobody.
  // Once the stage is 100, Dot asks and waits with membership 1, while Cid stays away.
  playersGuild(1, 140);
  merge("LIVE_GUILD/z/KICK/~3", {{"t", 1}});
  aDayLater();
  EXPECT_EQ(membersOf("z"), "ann 0");
  merge("LIVE_GUILD/z", {{"jistage", 100}});
  aDayLater();
  EXPECT_EQ(membersOf("z"), "ann 0, ~4 1");
  aDayLater();  // nobody else asks while one waits
  EXPECT_EQ(membersOf("z"), "ann 0, ~4 1");
}

}  // namespace
