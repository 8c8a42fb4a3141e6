/*
 * Checks the calendar and the reading of web dates by tables, then drives GameManager's requests
 * for the time against a scripted cloud. TimeCloud gives out its answers in turn and keeps further
 * requests in `open`, where a test settles them by hand. The tests step frames between an answer
 * and the clock they expect, because the waiting routine takes the answer only then.
 */
#include "game/core/time/TimeControl.h"

#include <gtest/gtest.h>

#include "engine/cloud/Cloud.h"
#include "engine/cloud/ServerTime.h"
#include "game/core/GameManager.h"
#include "game/core/TestGame.h"

namespace {

using engine::Task;
using engine::TaskSource;
// What device.pass counts in, while device.clock counts milliseconds.
constexpr std::int64_t ticksInASecond = 1'000'000'000;

TEST(DateTime, KnowsTheCalendar) {
  struct Case {
    std::int64_t sinceBase;
    int year, month, day, weekday, hour;
  };
  // The day turns at 54,000 seconds, since the calendar's lead of 32,400 makes that 86,400. The
  // last two rows enclose 29 February 2024: one second before it begins, and the moment it is
  // over.
  for (auto [sinceBase, year, month, day, weekday, hour] : {
           Case{0, 1970, 1, 1, 4, 9},
           Case{53'999, 1970, 1, 1, 4, 23},
           Case{54'000, 1970, 1, 2, 5, 0},  // 15:00 UTC
           Case{1'709'132'399, 2024, 2, 28, 3, 23},
           Case{1'709'132'400 + 86'400, 2024, 3, 1, 5, 0},
       }) {
    DateTime at = TimeControl::BaseTime.AddSeconds(sinceBase);
    EXPECT_EQ(std::tuple(at.Year(), at.Month(), at.Day(), at.DayOfWeek(), at.Hour()),
              std::tuple(year, month, day, weekday, hour))
        << sinceBase;
    EXPECT_EQ(DateTime::Of(year, month, day), at.Date());
  }
}

TEST(DateTime, ReadsTheDateOfAWebAnswer) {
  EXPECT_EQ(DateTime::FromHttp("Sun, 06 Nov 1994 08:49:37 GMT"), DateTime::Of(1994, 11, 6, 8, 49, 37));
  // "anF" lies across the border of Jan and Feb, so a bare search in a row of month names would
  // accept it.
  for (const char* text :
       {"", "now", "Sun, 06 Nov 1994 08:49:37", "Sun, 31 Feb 1994 08:49:37 GMT", "Sun, 06 anF 1994 08:49:37 GMT",
        "Sun, 06 Nov 1994 28:49:37 GMT", "Sun, 06 Nov 1994 08:49:37 GMT!"})
    EXPECT_FALSE(DateTime::FromHttp(text)) << text;
}

/// Answers the requests for the time with what the test says, in turn.
struct TimeCloud : engine::cloud::Backend, engine::cloud::ServerTime {
  engine::MainQueue queue;
  std::vector<std::string> answers;  // empty: refuses; when none is left it never answers
  std::vector<TaskSource<std::string>> open;
  size_t asked = 0;

  explicit TimeCloud(engine::World& world) : queue(world.queue()) {}
  Task<std::string> date() override {
    TaskSource<std::string> source(queue);
    // Counted before the lookup, so asked - 1 is the index of this request. While `answers` is
    // empty, each request lands in `open` in the order of asking.
    if (asked++ >= answers.size())
      open.push_back(source);
    else if (auto& answer = answers[asked - 1]; answer.empty())
      source.fail(std::runtime_error("no way"));
    else
      source.finish(answer);
    return source.task();
  }
  ServerTime& serverTime() override { return *this; }

  [[noreturn]] static void none() { throw std::logic_error("only the time is served here"); }
  engine::cloud::Auth& auth() override { none(); }
  engine::cloud::Documents& documents() override { none(); }
  engine::cloud::Live& live() override { none(); }
  engine::cloud::Files& files() override { none(); }
  engine::cloud::Push& push() override { none(); }
  engine::cloud::Stats& stats() override { none(); }
  engine::cloud::Notes& notes() override { none(); }
  engine::cloud::Http& http() override { none(); }
  engine::cloud::Chat& chat() override { none(); }
  engine::cloud::Ads& ads() override { none(); }
  bool reachable() const override { return true; }
};

struct ServerClock : testing::Test, TestGame {
  std::shared_ptr<TimeCloud> cloud = std::make_shared<TimeCloud>(world);
  GameManager* app = nullptr;
  ServerClock() {
    device.clock = 1'767'279'600'000 - 3'600'000;  // an hour behind 2026-01-01 15:00 UTC
    world.part<engine::cloud::Cloud>().use(cloud);
    app = &node().add<GameManager>();
    frames();
  }
};

TEST_F(ServerClock, RunsOnTheServersTimeOnceItIsKnown) {
  EXPECT_EQ(TimeControl::Secs(), 1'767'276'000);
  cloud->answers = {"", "", "sometime", "Thu, 01 Jan 2026 14:59:58 GMT"};
  app->EndConnectUrl(true);
  frames(5 * 60);
  EXPECT_EQ(cloud->asked, 4u);
  // The fourth answer came after three pauses of a second, so some two seconds ago.
  EXPECT_NEAR(TimeControl::toSecs(), 1'767'279'598 + 1.9, 0.1);
  // It is 14:59:59 UTC, or 23:59:59 on the game's calendar. One second later the date turns to the
  // 2nd, and not to the 3rd, although the device's clock has jumped a day ahead.
  EXPECT_EQ(TimeControl::UTCNOW().Day(), 1);

  device.clock += 86'400'000;
  frames(60);
  EXPECT_NEAR(TimeControl::toSecs(), 1'767'279'598 + 2.9, 0.1);
  EXPECT_EQ(TimeControl::UTCNOW().Date(), DateTime::Of(2026, 1, 2));
}

TEST_F(ServerClock, ARequestThatIsNeverAnsweredBlocksNoLaterOne) {
  app->EndConnectUrl(false);
  app->EndConnectUrl(false);
  // A request may take ten seconds, so after nine the first is still awaited. It is given up at
  // ten, and the second follows after a pause of one second, at about eleven.
  frames(9 * 60);
  EXPECT_EQ(cloud->asked, 1u);
  frames(3 * 60);
  EXPECT_EQ(cloud->asked, 2u);
  // This request and the second one fail when nobody waits for them any more. Neither may log an
  // error or keep the third from setting the clock.
  cloud->open[0].fail(std::runtime_error("too late"));
  app->EndConnectUrl(true);
  EXPECT_EQ(cloud->asked, 3u);
  cloud->open[1].fail(std::runtime_error("replaced"));
  cloud->open[2].finish("Thu, 01 Jan 2026 15:00:00 GMT");
  frames(2);
  EXPECT_EQ(TimeControl::Secs(), 1'767'279'600);
  for (auto& entry : logged) EXPECT_NE(entry.level, engine::log::Level::error) << entry.message;
}

TEST_F(ServerClock, EveryRegainedFocusAsksForTheTime) {
  for (size_t i = 1; i <= 3; i++) {
    cloud->answers.resize(i, "Thu, 01 Jan 2026 15:00:00 GMT");
    world.setFocus(false);
    device.pass(3600 * ticksInASecond);
    world.setFocus(true);
    EXPECT_EQ(cloud->asked, i);
    // Gives the routine time to take the answer and end, as EndConnectUrl without force does
    // nothing while one is running.
    frames(3);
  }
}

}  // namespace
