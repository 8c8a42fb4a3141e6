/*
 * Runs whole raid seasons on a local backend and looks at them from outside, through the ranking
 * commands and the stored documents. The clock starts one day after the battles have opened; a
 * test moves it and then asks what has happened by then. The rivals' guilds come up by themselves,
 * and annFights adds one guild with a single player where a test needs somebody who can be ranked
 * and paid.
 */
#include "game/guildraid/server/GuildRaidSeasons.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

#include "engine/cloud/Http.h"
#include "engine/cloud/Live.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/device/Files.h"
#include "engine/value/Json.h"

using namespace engine;

namespace {

constexpr std::int64_t wholeDay = 86400,
                       aMonday = 1766934000;  // a season is chosen from here, and the next on Thursday

/// With the guilds of the operators, and nobody who plays.
struct GuildRaids : testing::Test {
  TestWorld test;
  // The comma expression sets the data folder and the clock first, so that the backend finds both
  // when it is built. The clock counts milliseconds, the raids count seconds.
  cloud::local::LocalBackend backend{
      (test.device.data = programFolder() / "data", test.device.clock = (aMonday + 2 * wholeDay) * 1000, test.world)};

  void at(std::int64_t time) { test.device.clock = time * 1000; }
  std::vector<cloud::Document> find(std::string collection) {
    return cloud::answer(test, backend.documents().find(std::move(collection)));
  }
  void merge(std::string path, Map fields) {
    cloud::answer(test, backend.documents().merge(std::move(path), std::move(fields)));
  }
  // A failure, or no answer within two frames, leaves text that is not JSON, so it cannot pass for
  // a real answer.
  Value ask(const char* command, Map body) {
    std::string answer = "none";
    backend.http().post(fmt::format("local://ranking:3011/LIVE/{}", command), toJson(std::move(body)),
                        [&](bool success, std::string text) { answer = (success ? "" : "failed: ") + text; });
    test.frames(2);
    return fromJson(answer);
  }
  List ranking(std::int64_t opens, int area = -1) {
    return ask("GuildRaidGetRanking", {{"time", opens}, {"region", area}, {"endRank", -1}}).list();
  }
  /// A guild of Ann alone, who has won once at each of these times.
  void annFights(std::int64_t opens, int order, int area, std::vector<std::int64_t> times, int score) {
    merge("LIVE_GUILD/zz", {{"name", "Fern"}, {"mstuid", "ann"}, {"mstname", "Ann"}, {"memcnt", 1}, {"exp", 0}});
    merge("LIVE_GUILD/zz/MEMBER/ann", {{"uid", "ann"}, {"name", "Ann"}, {"mbship", 0}, {"clestage", 900}, {"rank", 1}});
    // The order has to be that of the season which opens at this time, or the guild gets no place
    // in it.
    merge("LIVE_GUILD_RAID/INFO/GUILD_AREA/zz",
          {{"time", opens - 10}, {"order", order}, {"area", area}, {"brunch", "LIVE"}});
    List lines;
    for (std::int64_t time : times)
      lines.push_back(Map{{"uid", "ann"}, {"na", "Ann"}, {"ic", 1}, {"sc", score}, {"st", 3}, {"ti", time}});
    merge("LIVE_GUILD_RAID/INFO/GUILD_MEMBER/zz", {{"list", lines}});
  }
};

TEST_F(GuildRaids, BeginInTheMiddleOfASeason) {
  std::map<std::int64_t, std::size_t> guilds;
  for (auto& guild : ranking(aMonday + wholeDay)) {
    guilds[guild["region"].integer()]++;
    EXPECT_GT(guild["score"].integer(), 0);
  }
  // Season 9 sends the kinds 0, 1, 2 and 3 to the areas 2, 3, 4 and 1, with 7, 4, 3 and 2 of the
  // sixteen guilds.
  EXPECT_EQ(guilds, (std::map<std::int64_t, std::size_t>{{1, 2}, {2, 7}, {3, 4}, {4, 3}}));
  // The season before opened three days before this Monday. A new store begins with it, so its
  // results must be there already.
  EXPECT_EQ(find(fmt::format("LIVE_GUILD_RAID/BattleResult/{}", aMonday - 3 * wholeDay)).size(), 16u);
  auto news = cloud::answer(test, backend.live().get("LIVEESA/NoticeGuildNews"));
  EXPECT_EQ(fromJson(news.value())["RaidOpenTime"].integer(), aMonday - 3 * wholeDay);
}

/// Whoever looks in during the first day finds something new, and colleagues who do not all come at once.
TEST_F(GuildRaids, AreFoughtByDayAndNight) {
  constexpr std::int64_t opens = aMonday + wholeDay;
  int busyHours = 0;
  std::int64_t before = 0;
  for (int hour = 1; hour <= 24; hour++) {
    at(opens + hour * 3600);
    std::int64_t points = 0;
    for (auto& guild : ranking(opens)) points += guild["score"].integer();
    // The exchange yields the sum of the hour before and keeps the new one: sums of 0, 178 and 178
    // make one busy hour.
    busyHours += points > std::exchange(before, points);
  }
  EXPECT_GE(busyHours, 20);
  for (auto& guild : find("LIVE_GUILD_RAID/INFO/GUILD_MEMBER")) {
    std::set<std::int64_t> minutes;
    // The log also holds wins whose time has not come yet, and these must lie apart as well.
    for (const Value& win : guild.fields["list"].list()) minutes.insert(win["ti"].integer() / 60);
    EXPECT_EQ(minutes.size(), guild.fields["list"].list().size()) << guild.id;
  }
}

/// Points of the first bosses beat the newest guild; all wins against the last boss do not beat the best one.
TEST_F(GuildRaids, LeaveALonePlayerAPlaceInBetween) {
  // The last second of the battles, when all their wins have come.
  at(aMonday + 3 * wholeDay - 1);
  std::map<std::int64_t, std::pair<std::int64_t, std::int64_t>> bounds;
  for (auto& guild : ranking(aMonday + wholeDay)) {
    auto& [weakest, strongest] = bounds[guild["region"].integer()];
    // Within an area the ranking goes down by score, so the last guild seen leaves its score here
    // as the weakest.
    weakest = guild["score"].integer();
    strongest = std::max(strongest, weakest);
  }
  // In numbers: the last guild of area 1 stays below 712 points, and the best of each area gets
  // more than 12648.
  EXPECT_LT(bounds[1].first, 4 * 178) << "the quiet area, and four wins against the tenth boss";
  for (auto& [area, guilds] : bounds) EXPECT_GT(guilds.second, 4 * 3162) << area;
}

TEST_F(GuildRaids, CountOnlyWhatIsWonWhileBattlesAreOpen) {
  std::int64_t opens = aMonday + wholeDay;
  annFights(opens, 9, 1, {opens - 1, opens, opens + 5, opens + 2 * wholeDay}, 1000);
  auto place = ask("GuildRaidGetMyRanking", {{"time", opens}, {"region", 1}, {"guildUid", "zz"}});
  // Two of the four wins count: the one in the opening second and the one after it. The first lies
  // before the opening, the last falls on the closing.
  EXPECT_EQ(place["Score"].integer(), 2000);
  EXPECT_EQ(place["MyRk"].integer(), 2);
  // The two guilds of rivals in area 1, and Ann's.
  EXPECT_EQ(place["Total"].integer(), 3);
  EXPECT_EQ(ask("GuildRaidGetMyRanking", {{"time", opens}, {"region", 1}, {"guildUid", "none"}})["MyRk"].integer(), 0);
}

TEST_F(GuildRaids, MarkTheAreaWithMostPoints) {
  at(aMonday + 3 * wholeDay - 5);
  List guilds = ask("GuildRaidGetRanking", {{"time", aMonday + wholeDay}}).list();
  std::map<std::int64_t, std::int64_t> points;
  for (const Value& guild : guilds) points[guild["region"].integer()] += guild["score"].integer();
  ASSERT_GT(points.size(), 1u);
  auto hottest = std::ranges::max_element(points, {}, [](auto& area) { return area.second; })->first;
  for (const Value& guild : guilds)
    EXPECT_EQ(guild["isOverHeat"].boolean(), guild["region"].integer() == hottest) << guild["guildName"].text();
}

TEST_F(GuildRaids, PayTheirFightersOnce) {
  std::int64_t opens = aMonday + wholeDay;
  annFights(opens, 9, 1, {opens + 5}, 100'000);
  // A minute after the closing, so the step that ends the season has been reached.
  at(aMonday + 3 * wholeDay + 60);
  auto letters = find("LIVE_USER/ann/mailBox");
  ASSERT_EQ(letters.size(), 1u);
  EXPECT_EQ(letters[0].fields["title"].text(), "GuildRaid_SeasonMail_Title");
  // Many seasons later. Ann's choice still bears order 9, so her guild has no place in any of them
  // and she gets no further letter.
  at(aMonday + 40 * wholeDay);
  EXPECT_EQ(find("LIVE_USER/ann/mailBox").size(), 1u);
  auto results = find(fmt::format("LIVE_GUILD_RAID/BattleResult/{}", opens));
  auto fern = std::ranges::find(results, "zz", &cloud::Document::id);
  ASSERT_NE(fern, results.end());
  EXPECT_EQ(fern->fields["rank"].integer(), 1);
}

}  // namespace
