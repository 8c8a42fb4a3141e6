/*
 * Talks to the local ranking server through its commands and checks both the answers and the
 * documents it leaves in the cloud. A test joins players with PvP, reports fights with PvPLog and
 * moves the clock with pass, then compares points, places, lists and letters. A season is named by
 * a time in seconds, which goes into the requests as the day and into the document paths. The
 * fixture starts six days before that time. Some tests also write documents directly, to set up a
 * row without going through the commands.
 */
#include "game/pvp/rivals/PvpServer.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/cloud/Documents.h"
#include "engine/cloud/Http.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/device/Files.h"
#include "engine/value/Json.h"

using namespace engine;

namespace {

// Both in seconds, like the times of the fights; the device's clock counts milliseconds, hence the
// factors of 1000.
constexpr std::int64_t season = 1767538200, week = 604800;

/// The first season, on its Monday; nobody signs in, the players are only names.
struct PvpServerTest : testing::Test {
  // Declared before the backend, which is given its world: members are built in this order and
  // destroyed in reverse.
  TestWorld test;
  // The comma expression sets the folders and the clock first, so they are in place before the
  // backend's constructor runs.
  cloud::local::LocalBackend backend{(test.device.data = programFolder() / "data",
                                      test.device.content = programFolder() / "../../content",
                                      test.device.clock = (season - 6 * 86400) * 1000, test.world)};

  // The answer arrives through a callback while frames run, so this runs up to 100 of them and
  // stops at the first answer. Without one it returns "none". A failed request gives its text
  // behind "failed: ", which some tests look for.
  std::string ask(const char* command, Map body) {
    std::string answer = "none";
    backend.http().post(fmt::format("local://ranking:3000/LIVE/{}", command), toJson(body),
                        [&](bool success, std::string text) { answer = (success ? "" : "failed: ") + text; });
    for (int i = 0; i < 100 && answer == "none"; i++) test.frames();
    return answer;
  }
  void join(const char* player, const char* attack, std::int64_t day = season) {
    ask("PvP", {{"account", player}, {"nick", player}, {"TeamAttack", attack}, {"team", "[1001]"}, {"day", day}});
  }
  /// A fight against somebody 40 places ahead.
  AddBattleLogResult log(const char* player, std::int64_t at, int result, bool renew, std::int64_t day = season) {
    PvpBattleLog fight;
    fight.account = "rival-010";
    // The results used here are 1 for a win, 0 for a tie and -1 for a loss. The time also tells
    // fights apart: two logs with the same time are about the same fight.
    fight.CurrentTime = at, fight.BattleResult = result;
    fight.BattleRanking_Mine = 50, fight.BattleRanking_ThisUse = 10;
    std::string answer =
        ask("PvPLog", {{"renew", renew}, {"day", day}, {"account", player}, {"battleLog", NJson::Encode(fight)}});
    // An answer that can't be decoded becomes a default result instead of stopping the test.
    return NJson::Decode<AddBattleLogResult>(answer).value_or(AddBattleLogResult());
  }
  std::int64_t place(const char* player, std::int64_t day = season) {
    return fromJson(ask("PvPMyRkGet", {{"account", player}, {"day", day}}))["MyRk"].integer();
  }
  std::vector<cloud::Document> find(std::string collection) {
    return cloud::answer(test, backend.documents().find(std::move(collection)));
  }
  std::size_t letters(const std::string& player) { return find("LIVE_USER/" + player + "/mailBox").size(); }
  void write(std::string path, Map fields) {
    cloud::answer(test, backend.documents().merge(std::move(path), std::move(fields)));
  }
  void pass(std::int64_t seconds) { test.device.clock += seconds * 1000; }
};

TEST_F(PvpServerTest, AFightCountsAsLostUntilItsEndIsHeard) {
  join("a", "99999999999999999999");
  auto begun = log("a", season - 1000, -1, false);
  EXPECT_EQ(begun.MovePoint, -11);
  EXPECT_EQ(begun.lose, 1u);
  auto won = log("a", season - 1000, 1, true);
  EXPECT_EQ(won.MovePoint, 23);
  // The end replaces the beginning instead of adding to it: the 11 points come back and 23 are
  // won, so the total is 34 above that of the first answer.
  EXPECT_EQ(won.pvpPoint, begun.pvpPoint + 11 + 23);
  EXPECT_EQ(won.win, 1u);
  EXPECT_EQ(won.lose, 0u);
  // Whichever comes once more, or late, changes nothing.
  for (bool renew : {true, false}) {
    // First the final result once more, then the opening report as if it had been held up; both
    // carry the time of the fight that is already decided.
    auto again = log("a", season - 1000, renew ? 1 : -1, renew);
    EXPECT_EQ(again.pvpPoint, won.pvpPoint);
    EXPECT_EQ(again.win + again.lose, 1u);
  }
  auto alone = log("a", season - 900, 0, true);
  EXPECT_EQ(alone.pvpPoint, won.pvpPoint - 1) << "the first log never came";
  EXPECT_EQ(alone.tie, 1u);
  // Four reports for season - 1000 and one for season - 900 make two entries.
  EXPECT_EQ(fromJson(ask("PvPLogGet", {{"account", "a"}, {"day", season}})).list().size(), 2u);
  EXPECT_TRUE(ask("PvPLog", {{"account", "a"}, {"day", season}}).starts_with("failed"));
  EXPECT_TRUE(ask("PvPMyRkGet", {{"account", "a"}, {"day", season + 1}}).starts_with("failed"));
  EXPECT_EQ(log("a", season - 800, 1, true, season + week).win, 0u) << "a week that is still to come";
}

TEST_F(PvpServerTest, AListOfFightsEndsSomewhereAndNoFightIsLost) {
  join("a", "1");
  // These fights lie 999, 998 and 997 seconds before the season's time.
  for (int i = 1; i <= 3; i++) log("a", season - 1000 + i, -1, true);
  // Puts the losses at 10,000 without fighting them; the next loss must go on from there.
  write(fmt::format("LIVE_PVP_RECORD/{}/PLAYERS/a", season), {{"lose", 10'000}});
  EXPECT_EQ(log("a", season - 900, -1, false).lose, 10'001u);
  EXPECT_EQ(log("a", season - 900, 1, true).win, 1u);
  std::string times;
  const Value texts = fromJson(ask("PvPLogGet", {{"account", "a"}, {"day", season}}));
  for (auto& text : texts.list())
    times += fmt::format("{} ", season - NJson::Decode<PvpBattleLog>(text.text())->CurrentTime);
  // Newest first, as distances from the season's time: the fight at 900 has come in and the one at
  // 999 is gone.
  EXPECT_EQ(times, "900 997 998 ") << "the oldest gives way";

  PvpBattleLog full;
  full.CurrentTime = season - 800, full.BattleResult = 1;
  // Far more fighters than a team has. The log must be kept in under 1000 characters, and its win
  // must still count as the second one.
  full.team.assign(10'000, 1001);
  ask("PvPLog", {{"renew", true}, {"day", season}, {"account", "a"}, {"battleLog", NJson::Encode(full)}});
  auto kept = find(fmt::format("LIVE_PVP_RECORD/{}/PLAYERS/a/LOGS", season)).back();
  EXPECT_LT(toJson(kept.fields).size(), 1000u);
  EXPECT_EQ(find(fmt::format("LIVE_PVP_RECORD/{}/PLAYERS", season)).at(0).fields["win"], 2);
}

TEST_F(PvpServerTest, PlacesCountFromZeroAndBeginALittleBelowTheStrength) {
  for (std::string attack : {"1", "500", "70000", "99999999999999999999999999999999999999"}) {
    // Asked before joining, with the attack in the question: the server has to foretell the place
    // that joining then gives.
    std::int64_t told =
        fromJson(ask("PvPMyRkGet", {{"account", attack}, {"day", season}, {"TeamAttack", attack}}))["MyRk"].integer();
    join(attack.c_str(), attack.c_str());
    EXPECT_EQ(place(attack.c_str()), told) << attack;
  }
  EXPECT_EQ(place("1"), 123) << "behind the 120 rivals and three players";
  EXPECT_LE(place("99999999999999999999999999999999999999"), 13);
  pass(week);
  EXPECT_EQ(place("70000", season + week), 120) << "a new week knows nobody";
  // The 120 rivals hold places 0 to 119, so from 115 on only five rows are left although 20 are
  // asked for. The rank in a row counts from one: place 115 reads "116".
  auto rows = fromJson(ask("PvPRkRangeGet", {{"account", "1"}, {"day", season + week}, {"start", 115}, {"count", 20}}));
  ASSERT_EQ(rows.list().size(), 5u);
  EXPECT_EQ(rows[0]["rank"], "116");
  EXPECT_FALSE(rows[0]["GetAllData"].text().empty()) << "others fight against these heroes";
}

TEST_F(PvpServerTest, EverybodyFindsHisEqualsAroundHisPlace) {
  for (std::string attack : {"318", "2000", "14000", "80000000", "5500000000", "2900000000000", "180000000000000000"}) {
    Map question{{"account", attack}, {"day", season}, {"TeamAttack", attack}};
    std::int64_t place = fromJson(ask("PvPMyRkGet", question))["MyRk"].integer();
    // The window begins ten places ahead of the asker, who never joins here and is placed by the
    // attack in his question alone.
    question.set("start", place - 10), question.set("count", 20);
    // Strengths are powers of ten: a difference of 1 means ten times the attack, one of 0.5 about
    // three times. The start value 100 lies far above what these attacks reach, so the first row
    // passes the check of the order.
    double own = RivalTeams::StrengthOf(attack), weaker = 0, near = 0, before = 100;
    Value rows = fromJson(ask("PvPRkRangeGet", question));
    for (auto& row : rows.list()) {
      double his = RivalTeams::StrengthOf(row["TeamAttack"].text());
      EXPECT_LE(his, before) << attack << ": places follow the strength";
      EXPECT_LT(his, own + 1) << attack << " cannot win against " << row["nick"].text();
      before = his;
      weaker += his < own, near += std::abs(his - own) < 0.5;
    }
    EXPECT_GE(weaker, 3) << attack;
    EXPECT_GE(near, 3) << attack;
  }
}

TEST_F(PvpServerTest, ASeasonIsSettledOnceWhenTheNextBegins) {
  EXPECT_EQ(find(fmt::format("LIVE_PVP/{}/BattleResult", season - week)).size(), 100u)
      << "a newcomer finds a list, too";
  join("a", "1"), join("watcher", "1");
  // Brings the clock to exactly 100 seconds before the season's time; the next step takes it to
  // 599 seconds after.
  pass(season - 100 - test.device.clock / 1000);
  log("a", season - 100, -1, false);
  pass(700 - 1);
  log("a", season - 100, 1, true);  // he fought while it closed
  EXPECT_EQ(letters("a"), 0u);
  // Now 600 seconds have gone by and the results stand. The win reported one second earlier is
  // still in them.
  pass(1);
  auto list = find(fmt::format("LIVE_PVP/{}/BattleResult", season));
  EXPECT_GE(list.size(), 100u);
  auto mine = std::ranges::find(list, "a", &cloud::Document::id);
  ASSERT_NE(mine, list.end()) << "whoever fought finds his row, whatever his place";
  EXPECT_EQ(mine->fields["win"], 1);
  EXPECT_EQ(letters("a"), 1u);
  EXPECT_EQ(letters("watcher"), 0u) << "he has not fought";
  // What comes later moves nobody.
  auto late = log("a", season - 50, 1, true);
  // This would have been a second win; the count stays at one.
  EXPECT_EQ(late.win, 1u);
  pass(week);
  EXPECT_EQ(letters("a"), 1u);
}

TEST_F(PvpServerTest, WhoWasAwayForWeeksIsPaidForEachThatHeFought) {
  join("a", "1");
  log("a", season - 1000, -1, false);
  pass(week);
  join("a", "1", season + week);
  log("a", season + 1000, -1, false, season + week);
  pass(5 * week);
  // One letter for each of the two weeks with a fight, none for the others. He sends no command
  // after coming back; looking into the mailbox is enough.
  EXPECT_EQ(letters("a"), 2u);
  for (const char* rows : {"", "/a/LOGS"})
    EXPECT_TRUE(find(fmt::format("LIVE_PVP_RECORD/{}/PLAYERS{}", season, rows)).empty()) << "that is long over";
}

/// Older servers let a player write into his row whatever he liked.
TEST_F(PvpServerTest, WhateverARowSaysItsOwnerIsPaidAndAllOthers) {
  for (const char* player : {"a", "odd", "thief", "z"}) join(player, "1"), log(player, season - 1000, -1, false);
  // A slash separates the parts of a document path, so this value can't serve as the name of one
  // document.
  write(fmt::format("LIVE_PVP_RECORD/{}/PLAYERS/odd", season), {{"ACCOUNT", "a/b"}});
  // If payment followed this field, z would get two letters and thief none.
  write(fmt::format("LIVE_PVP_RECORD/{}/PLAYERS/thief", season), {{"ACCOUNT", "z"}});
  pass(week);
  for (const char* player : {"a", "odd", "thief", "z"}) EXPECT_EQ(letters(player), 1u) << player;
}

TEST_F(PvpServerTest, OffersOnlyTeamsThatCanFight) {
  // The team is JSON text with -1 for an empty place, and the heroes are JSON by their number.
  // What counts is who stands in the team: "good" is offered although 1002 has no level, while
  // "alone" is not, because its fighter 1002 is missing from the heroes. "packed" holds the same
  // kind of data as strings within strings.
  struct {
    const char *player, *team, *heroes;
    bool isOffered;
  } const cases[] = {{"good", "[1001,-1]", R"({"1001":{"level":"5"},"1002":{}})", true},
                     {"packed", "[1001]", R"("{\"1001\":\"{\\\"level\\\":5}\"}")", true},
                     {"below", "[1001]", R"({"1001":{"level":"-2147483648"}})", false},
                     {"above", "[1001]", R"({"1001":{"level":2147483647}})", false},
                     {"monster", "[20001]", R"({"20001":{"level":"5"}})", false},
                     {"guarded", "[1001,20001]", R"({"1001":{},"20001":{"level":"5"}})", false},
                     {"barricade", "[2000]", R"({"2000":{"level":"5"}})", false},
                     {"alone", "[1002]", R"({"1001":{"level":"5"}})", false},
                     {"nobody", "7", R"({"1001":{"level":"5"}})", false},
                     {"empty", "[1001]", "", false}};
  for (auto& one : cases)
    ask("PvP", {{"account", one.player},
                {"TeamAttack", "100"},
                {"team", one.team},
                {"day", season},
                {"GetAllData", *one.heroes ? fmt::format(R"({{"characters":{}}})", one.heroes) : ""}});
  // The window of 200 has room for the 120 rivals and the ten players of the table, so whoever is
  // missing was left out and not cut off.
  auto seen = [&](const char* by) {
    const Value rows = fromJson(ask("PvPRkRangeGet", {{"account", by}, {"day", season}, {"start", 0}, {"count", 200}}));
    std::set<std::string> all;
    for (auto& row : rows.list()) all.insert(row["account"].text());
    return all;
  };
  for (auto& one : cases) EXPECT_EQ(seen("good").contains(one.player), one.isOffered) << one.player;
  EXPECT_TRUE(seen("below").contains("below")) << "he finds his own row";
}

TEST_F(PvpServerTest, ShowsThePresentGuildOfAPlayer) {
  ask("PvP", {{"account", "a"}, {"TeamAttack", "100"}, {"team", "[1001]"}, {"day", season}, {"tribeName", "Moss"}});
  auto guild = [&] {
    const Value rows =
        fromJson(ask("PvPRkRangeGet", {{"account", "a"}, {"start", 0}, {"count", 200}, {"day", season}}));
    auto own = std::ranges::find(rows.list(), "a", [](const Value& row) { return row["account"].text(); });
    // Keeps a missing row from passing for a player without a guild.
    return own == rows.list().end() ? "no row" : (*own)["tribeName"].text();
  };
  EXPECT_EQ(guild(), "Moss");
  // The row was stored with "Moss"; the list must follow this command without another PvP.
  ask("SCR", {{"account", "a"}, {"tribeName", ""}, {"tribeFlag", 0}});
  EXPECT_EQ(guild(), "");
}

}  // namespace
