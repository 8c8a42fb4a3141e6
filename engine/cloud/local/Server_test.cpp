#include "engine/cloud/local/Server.h"

#include <gtest/gtest.h>

#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/cloud/local/Records.h"
#include "engine/device/Files.h"
#include "engine/value/Json.h"

using namespace engine;
using namespace engine::cloud;
using namespace engine::cloud::local;

namespace {

// The document's path holds branch and port, so each port counts on its own: 2 and 3 on port 1
// make 5, while 4 on port 2 stays 4.
const ServerCommand count({1, 2}, "TestCount", [](Records& records, const ServerRequest& request) {
  std::string path = fmt::format("TEST_{}/{}", request.branch(), request.port);
  records.merge(path, {{"n", increment(fromJson(request.body)["by"])}});
  return toJson(*records.get(path));
});

const ServerCommand tell({1}, "TestTell", [](Records&, const ServerRequest& request) {
  return fmt::format("{} {}", request.time, request.sheet("Arms"));
});

/// Answers how many have gone in two steps, and who is left.
const ServerCommand clearAway({1}, "TestClear", [](Records& records, const ServerRequest&) {
  // The neighbours are chosen for their order: '-' sorts just before '/' and '0' just after it, so
  // a range that is one character too wide would take OLD-NEW or OLD0 along.
  for (const char* path : {"OLD/a", "OLD/a/LOG/1", "OLD/a/LOG/2", "OLD/b", "OLD-NEW/c", "OLD0/d", "OLDER/e"})
    records.set(path, {{"n", 1}});
  // In order of path the first three are a and the two below it, so b is left for the second step,
  // which finds only one.
  int first = records.clear("OLD", 3);
  std::string left = records.find("OLD").at(0).id;
  std::string answer = fmt::format("{} {} {}", first, left, records.clear("OLD", 3));
  for (const char* other : {"OLD", "OLD-NEW", "OLD0", "OLDER"})
    answer += fmt::format(" {}", records.find(other, {.descending = true, .limit = 1}).size());
  return answer;
});

TEST(Server, ClearsAwayWhatStandsBelowAPathAndNothingElse) {
  TestWorld test;
  LocalBackend backend(test.world);
  std::string outcome;
  backend.http().post("local://ranking:1/LIVE/TestClear", "", [&](bool, std::string text) { outcome = text; });
  test.world.queue().settle();
  test.frames();
  EXPECT_EQ(outcome, "3 b 1 0 1 1 1");
}

TEST(Server, ACommandKnowsWhenItWasSentAndReadsTheSheets) {
  TestFolder folder;
  replaceFile(folder.path / "storage" / "LIVE" / "Arms", "packed");
  TestWorld test;
  test.device.data = folder.path;
  // The last 999 milliseconds are cut off, as a request's time is in whole seconds.
  test.device.clock = 1'700'000'000'999;
  LocalBackend backend(test.world);
  std::string outcome;
  backend.http().post("local://ranking:1/LIVE/TestTell", "", [&](bool, std::string text) { outcome = text; });
  // The clock moves on before the answer is fetched; the command must still see the time of
  // sending.
  test.device.clock += 5000;
  test.frames(2);
  EXPECT_EQ(outcome, "1700000000 packed");
}

TEST(Server, AnswersCommandsOffTheMainThreadInALaterFrame) {
  TestWorld test;
  LocalBackend backend(test.world);
  std::vector<std::string> outcomes;
  auto ask = [&](const char* url, std::string body) {
    backend.http().post(url, std::move(body), [&](bool success, std::string text) {
      EXPECT_FALSE(log::onMainThread());
      outcomes.push_back((success ? "" : "failed: ") + text);
    });
  };
  ask("local://ranking:1/LIVE/TestCount", R"({"by":2})");
  ask("local://ranking:1/LIVE/TestCount", R"({"by":3})");
  ask("local://ranking:2/LIVE/TestCount", R"({"by":4})");
  // The last two fail in different ways: no command listens on port 3, and the body of the other
  // cannot be parsed. Neither disturbs the order of the answers.
  ask("local://ranking:3/LIVE/TestCount", "{}");
  ask("local://ranking:1/LIVE/TestCount", "no json");
  test.world.queue().settle();
  EXPECT_TRUE(outcomes.empty());  // not before the next frame, however fast the server was
  test.frames();
  ASSERT_EQ(outcomes.size(), 5u);
  EXPECT_EQ(outcomes[0], R"({"n":2})");
  EXPECT_EQ(outcomes[1], R"({"n":5})");
  EXPECT_EQ(outcomes[2], R"({"n":4})");
  EXPECT_EQ(outcomes[3], "failed: nobody answers LIVE/TestCount on port 3");
  EXPECT_TRUE(outcomes[4].starts_with("failed: line 1")) << outcomes[4];
}

}  // namespace
