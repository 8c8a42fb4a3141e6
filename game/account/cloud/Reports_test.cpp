/*
 * Sends reports from a loaded account to the ranking server inside the process, while faults hold
 * its saves or break its posts. The command `tell` notes what the server hears, and `kind` notes
 * what comes back with the report's note. Both lists are global, so the fixture empties them
 * before each test.
 */
#include "game/account/cloud/Reports.h"

#include <gmock/gmock.h>

#include "engine/cloud/local/Server.h"
#include "game/account/Account.h"
#include "game/account/cloud/TestCloudGame.h"
#include "game/core/SaveNow.h"

namespace {

using testing::ElementsAre;

std::vector<std::string> heard;     // by the server
std::vector<std::string> answered;  // what the account was told, with the note

// Listens on 3000, where ServerConnectData sends as long as the ports are those of "LIVE".
const cloud::local::ServerCommand tell({3000}, "TestReport", [](auto&, const cloud::local::ServerRequest& request) {
  heard.push_back(fromJson(request.body)["what"].text());
  return "place of " + heard.back();
});
const Reports::Kind kind("Test", &RedisServerConnect::ServerConnectData, "TestReport",
                         [](const std::string& answer, const Map& note) {
                           answered.push_back(answer + ": " + note["prize"].text());
                         });

struct Reporting : testing::Test, TestCloudGame {
  Reporting() {
    heard.clear(), answered.clear();
    signIn();
    wait(manager().GetUserDB());
    world.during(Step::update, [] {  // in place of a battle
      if (Account::isSetInst()) Account::Inst->TimeUpdate();
    });
    frames(20);
  }
  Reports& reports() { return *Account::Inst->reports; }
  // Adds and saves without a frame between them, as the game has to, so that the save holds the
  // report.
  int report(const char* what) {
    int number = reports().Add("Test", {{"what", what}}, {{"prize", fmt::format("prize of {}", what)}});
    SaveNow();
    return number;
  }
  void pass(double seconds) { device.pass(std::int64_t(seconds * 1e9)), frames(20); }
};

TEST_F(Reporting, GoesOutOnceItIsStoredAndIsAnsweredOnce) {
  // The save neither succeeds nor fails while it is held, so AwaitStore does not mark the report
  // and no round sends it.
  faults->add({.call = "documents.transact", .fault = cloud::Fault::hold});
  int number = report("a fight");
  frames(60);
  EXPECT_THAT(heard, ElementsAre()) << "a killed game would not know of it";
  EXPECT_TRUE(reports().IsWaiting(number));
  faults->clear(), faults->release(), frames(60);
  EXPECT_THAT(heard, ElementsAre("a fight"));
  EXPECT_THAT(answered, ElementsAre("place of a fight: prize of a fight"));
  EXPECT_FALSE(reports().IsWaiting(number));
}

TEST_F(Reporting, IsSentUntilItIsAnswered) {
  faults->add({.call = "http.post", .path = "*TestReport"});
  report("a fight"), report("another");
  frames(60);
  // AreTold tries at once, pause or not, and answers false because both reports still wait.
  EXPECT_FALSE(wait(reports().AreTold("Test")));
  pass(11);
  EXPECT_THAT(answered, ElementsAre());
  faults->clear();
  // 11 seconds are more than the 10 of `pauseAfterFailure`, so the next round may begin. It sends
  // in the order in which the reports were added.
  pass(11);
  EXPECT_THAT(answered, ElementsAre("place of a fight: prize of a fight", "place of another: prize of another"));
  EXPECT_TRUE(wait(reports().AreTold("Test")));
}

TEST_F(Reporting, IsThereAfterAKillAndGoesBeforeTheNextQuestion) {
  faults->add({.call = "http.post", .path = "*TestReport"});
  report("a fight");
  frames(60);
  faults->clear();
  // Loads the account anew; kind, body and note come from the store, which is why the prize is
  // still there in the answer.
  wait(manager().GetUserDB());  // the next start, with what was stored
  EXPECT_TRUE(wait(reports().AreTold("Test")));
  EXPECT_THAT(answered, ElementsAre("place of a fight: prize of a fight"));
}

}  // namespace
