/*
 * Checks that work falling due at set moments is made up for by a game that uses the store. Two
 * works take part just by being constructed at namespace scope, and each leaves its trace in a
 * document that the tests read back. The clock moves only by hand, and asking the store for
 * something is what lets due work run, so the tests pass some time and then read. Players made on
 * one folder share one store and stand for a game that was started twice.
 */
#include "engine/cloud/local/ServerWork.h"

#include <gmock/gmock.h>

#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/cloud/local/Records.h"
#include "engine/value/Json.h"

using namespace engine;
using namespace engine::cloud;
using namespace engine::cloud::local;

namespace {

constexpr std::int64_t day = 86400;

/// Notes which days it was called for. It breaks while a document says so.
const ServerWork daily(
    "TestDaily",
    [](Records&, const ServerMoment&, std::int64_t before) { return std::optional((before / day + 1) * day); },
    [](Records& records, const ServerWork::Turn& turn) {
      // The count would show a second run for the same days, which a union of equal entries could
      // hide.
      records.merge("TEST_WORK/days", {{"all", arrayUnion({fmt::format("{}-{}", turn.since / day, turn.moment / day)})},
                                       {"count", increment(1)}});
      // Thrown after the merge, so that there is something to undo.
      if (records.get("TEST_WORK/broken")) throw std::runtime_error("broken");
    });

/// Its moment stands in a document, which others move. It counts how often it is asked.
std::atomic<int> asked = 0;
// A moment that is not later than the last one is no answer. Once 1000 * day + 20 is done, the
// same document yields nothing until its moment is moved on.
const ServerWork written(
    "TestWritten",
    [](Records& records, const ServerMoment&, std::int64_t before) -> std::optional<std::int64_t> {
      asked++;
      std::int64_t at = records.get("TEST_WORK/written").value_or(Map())["at"].integer();
      return at > before ? std::optional(at) : std::nullopt;
    },
    [](Records& records, const ServerWork::Turn&) { records.merge("TEST_WORK/done", {{"count", increment(1)}}); });

struct ServerWorkTest : testing::Test {
  TestFolder folder;
  struct Player {
    // The backend is built on this world, so it is declared after it and destroyed before it.
    TestWorld test;
    std::unique_ptr<LocalBackend> backend;
    Player(const TestFolder& folder, std::int64_t time) {
      test.device.player = folder.path / "player";
      test.device.data = folder.path;
      test.device.clock = time * 1000;
      backend = std::make_unique<LocalBackend>(test.world);
    }
    std::string days() {
      auto found = answer(test, backend->documents().get("TEST_WORK/days"));
      return found ? toJson(*found) : "none";
    }
    void pass(std::int64_t seconds) { test.device.clock += seconds * 1000; }
  };
};

TEST_F(ServerWorkTest, RunsOnceForTheLastMomentThatHasPassed) {
  {
    Player player(folder, 1000 * day + 5);
    EXPECT_EQ(player.days(), R"({"all":["999-1000"],"count":1})") << "a new store begins with the last one behind it";
    // This is one second short of day 1001; the next second makes the work due.
    player.pass(day - 6);
    EXPECT_EQ(player.days(), R"({"all":["999-1000"],"count":1})");
    player.pass(1);
    EXPECT_EQ(player.days(), R"({"all":["999-1000","1000-1001"],"count":2})");
    // Back to day 998 and forth again to 1001: a moment that is done stays done.
    player.pass(-3 * day);
    player.days();
    player.pass(3 * day);
    EXPECT_EQ(player.days(), R"({"all":["999-1000","1000-1001"],"count":2})") << "a clock that was put back";
  }
  Player first(folder, 1031 * day), second(folder, 1031 * day);
  // Both requests are made before either answer is awaited. Thirty moments have passed since day
  // 1001, yet a single turn covers them all.
  auto a = first.backend->documents().get("TEST_WORK/days"), b = second.backend->documents().get("TEST_WORK/days");
  answer(first.test, std::move(a)), answer(second.test, std::move(b));
  EXPECT_EQ(second.days(), R"({"all":["999-1000","1000-1001","1001-1031"],"count":3})") << "of two games one does it";
}

TEST_F(ServerWorkTest, AnErrorUndoesItAndIsNobodyElsesBusiness) {
  Player player(folder, 1000 * day);
  player.days();
  answer(player.test, player.backend->documents().set("TEST_WORK/broken", {}));
  player.pass(day);
  EXPECT_EQ(player.days(), R"({"all":["999-1000"],"count":1})");
  ASSERT_EQ(player.test.logged.size(), 1u);
  EXPECT_THAT(player.test.logged[0].message, testing::HasSubstr("TestDaily: broken"));
  answer(player.test, player.backend->documents().remove("TEST_WORK/broken"));
  // The moment is long due, but work that failed rests for 60 seconds: 59 are too few, one more is
  // enough. The turn still begins at day 1000, so nothing is skipped.
  player.pass(59);
  EXPECT_EQ(player.days(), R"({"all":["999-1000"],"count":1})");
  player.pass(1);
  EXPECT_EQ(player.days(), R"({"all":["999-1000","1000-1001"],"count":2})");
}

TEST_F(ServerWorkTest, IsAskedAgainOnlyWhenItsAnswerMayHaveChanged) {
  Player first(folder, 1000 * day), second(folder, 1000 * day);
  auto done = [](Player& player) {
    auto found = answer(player.test, player.backend->documents().get("TEST_WORK/done"));
    return found ? (*found)["count"].integer() : 0;
  };
  auto write = [](Player& player, const char* path, std::int64_t at) {
    answer(player.test, player.backend->documents().set(path, {{"at", at}}));
  };
  done(second);  // which writes when it begins
  done(first);
  asked = 0;
  for (int i = 0; i < 10; i++) write(first, "TEST_WORK/other", i), first.pass(1);
  EXPECT_EQ(asked, 0) << "nothing that concerns it was written";
  // The loop has brought the first clock to + 10, so this moment still lies ahead.
  write(first, "TEST_WORK/written", 1000 * day + 20);
  EXPECT_EQ(done(first), 0);
  first.pass(10);
  EXPECT_EQ(done(first), 1) << "this game moved it";
  // The second clock still stands at 1000 * day, so the work is not due there. The first game, at
  // + 20, has to notice the foreign write to run it at + 30.
  write(second, "TEST_WORK/written", 1000 * day + 30);
  first.pass(10);
  EXPECT_EQ(done(first), 2) << "another one did";
}

}  // namespace
