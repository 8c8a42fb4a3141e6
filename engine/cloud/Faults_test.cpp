/*
 * Drives a Faults over a LocalBackend and checks what each kind of rule does to the calls that
 * match it. The tests start calls, then run frames by hand, since answers come and delays pass
 * only as frames run. Reading a value back through the same Faults shows whether a call reached
 * the back end. One test goes through Cloud instead, to see a lost call given up.
 */
#include "engine/cloud/Faults.h"

#include <gtest/gtest.h>

#include "engine/cloud/Auth.h"
#include "engine/cloud/Documents.h"
#include "engine/cloud/Errors.h"
#include "engine/cloud/Live.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"

using namespace engine;
using namespace engine::cloud;

namespace {

struct FaultsTest : testing::Test {
  TestWorld test;
  Faults faults{test.world, std::make_shared<local::LocalBackend>(test.world)};
  Documents& documents = faults.documents();
  // Gives -1 for a document that does not exist. The read is itself a call through faults, so a
  // rule for every call would strike it too.
  std::int64_t n(std::string path) {
    auto found = answer(test, documents.get(std::move(path)));
    return found ? (*found)["n"].integer() : -1;
  }
};

TEST_F(FaultsTest, TheNamedCallFailsAndNoOther) {
  // The set of LOG/a does not match the path and is not counted, so the second match is the write
  // of 2. The count at the end is 3, as the failed call is in it.
  faults.add({.call = "documents.set", .path = "USER/*", .nth = 2});
  answer(test, documents.set("LOG/a", {{"n", 1}}));
  answer(test, documents.set("USER/a", {{"n", 1}}));
  EXPECT_THROW(answer(test, documents.set("USER/a", {{"n", 2}})), Unavailable);
  EXPECT_EQ(n("USER/a"), 1);
  answer(test, documents.set("USER/a", {{"n", 3}}));
  EXPECT_EQ(n("USER/a"), 3);
  EXPECT_EQ(faults.count("documents.set", "USER/*"), 3);
}

TEST_F(FaultsTest, CallsWaitOrAreLost) {
  faults.add({.call = "*.set", .path = "held/*", .fault = Fault::hold});
  faults.add({.call = "*.set", .path = "late/*", .fault = Fault::delay, .seconds = 1});
  faults.add({.call = "*.set", .path = "lost/*", .fault = Fault::drop});
  Task<> held = documents.set("held/a", {{"n", 1}}), late = documents.set("late/a", {{"n", 1}}),
         lost = documents.set("lost/a", {{"n", 1}});
  // At 60 frames a second, 50 frames are about 0.83 s and 65 about 1.08 s, on either side of the
  // delay of one second.
  test.frames(50);
  EXPECT_EQ(n("late/a"), -1);
  test.frames(15);
  EXPECT_TRUE(late.done());
  EXPECT_EQ(n("late/a"), 1);
  EXPECT_FALSE(held.done());
  EXPECT_EQ(n("held/a"), -1);
  faults.release();
  test.frames(3);
  EXPECT_TRUE(held.done());
  EXPECT_EQ(n("held/a"), 1);
  EXPECT_FALSE(lost.done());
  EXPECT_EQ(n("lost/a"), -1);
}

TEST(CloudTest, ACallWithoutAnAnswerFailsAfterTwentySecondsOfFrames) {
  TestWorld test;
  auto faults = std::make_shared<Faults>(test.world, std::make_shared<local::LocalBackend>(test.world));
  test.world.part<Cloud>().use(faults);
  faults->add({.call = "*", .fault = Fault::drop});
  Task<std::optional<Map>> read = test.world.part<Cloud>().backend().documents().get("USER/a");
  Task<Credential> person = test.world.part<Cloud>().backend().auth().login("social");
  // An hour without frames uses up none of the twenty seconds: 19 seconds of frames still wait, 21
  // do not.
  test.device.pass(3600'000'000'000);  // the phone slept
  test.frames(19 * 60);
  EXPECT_FALSE(read.done());
  test.frames(2 * 60);
  ASSERT_TRUE(read.done());
  EXPECT_THROW(read.take(), Unavailable);
  EXPECT_FALSE(person.done());  // may take its time
}

TEST_F(FaultsTest, TheConnectionIsToldInBothPlaces) {
  std::string seen;
  Subscription watch = faults.live().watch(Live::connected, [&](LiveChange change) { seen += change.json + " "; });
  test.frames();
  faults.setConnected(false);
  EXPECT_FALSE(faults.reachable());
  test.frames();
  EXPECT_EQ(answer(test, faults.live().get(Live::connected)), "false");
  faults.setConnected(true);
  EXPECT_TRUE(faults.reachable());
  test.frames();
  EXPECT_EQ(seen, "true false true ");
}

}  // namespace
