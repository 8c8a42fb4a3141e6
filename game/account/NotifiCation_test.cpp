/*
 * Checks what is planned in the local notes and which push calls are made. The fixture signs in,
 * enter loads the account, rows puts in a reminder table of the test's own, and pending gives the
 * planned reminders as hours and text. The cases are broken texts, silent nights, a device clock
 * that has leapt, and the moments at which the branch's topic is joined and left.
 */
#include "game/account/NotifiCation.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/cloud/Notes.h"
#include "engine/cloud/local/LocalNotes.h"
#include "game/account/cloud/TestCloudGame.h"
#include "game/core/time/TimeControl.h"
#include "game/services/options/GameOption.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Reminders : testing::Test, TestCloudGame {
  Reminders() { signIn(); }
  void enter() {
    wait(manager().GetUserDB());
    // Leaves time for work that the login started without waiting for it.
    frames(10);
  }
  void rows(const char* text) { sheets.tables->dic_LocalPush = Excel::TableReader::Read<Excel::LocalPushDic>(text); }
  std::vector<std::string> pending() {
    std::vector<std::string> all;
    // The due time is on the device's clock and Secs on the game's, so the hours are right only
    // while the two agree.
    for (auto& note : dynamic_cast<cloud::local::LocalNotes&>(local->notes()).state().pending)
      all.push_back(fmt::format("{} {}", (note.at - TimeControl::Secs()) / 3600, note.text));
    return all;
  }
};

TEST_F(Reminders, ABrokenTextStopsNeitherTheOthersNorTheSave) {
  // Five cells make a row: number, type, text, value, and 1 if the name goes in. Row 2 has an
  // unclosed brace and row 3 a type that is not planned, so rows 1, 4 and 5 remain.
  rows(
      "1\t1\tCome back, {0}!\t24\t1\t2\t1\tBroken {0\t30\t1\t3\t2\tOf no kind\t1\t0\t4\t3\tFull\t0\t0\t5\t1\t{0} as it "
      "stands\t48\t0");
  sheets.tables->dic_CONST->OFFLINE_REWARD_LIMIT = 28800;
  enter();
  Account::Inst->accountLV->UpdateNick("Lena");
  EXPECT_TRUE(wait(Account::Inst->UpdateDataForceAsync()));
  // The order is that of the due times, not of the rows: 28800 seconds are 8 hours and come before
  // 24. Row 5 has 0 in its last cell and keeps its braces.
  EXPECT_THAT(pending(), ElementsAre("8 Full", "24 Come back, Lena!", "48 {0} as it stands"));
  // A second save plans anew instead of adding, so there are three again and not six.
  EXPECT_TRUE(wait(Account::Inst->UpdateDataForceAsync()));
  EXPECT_EQ(pending().size(), 3u);

  GameOption::Option()._p = 0;
  // Cancels first and then returns without planning, so the three reminders of the last save must
  // be gone.
  Account::Inst->Notifi->RegisterAllNoti();
  EXPECT_THAT(pending(), IsEmpty());
}

TEST_F(Reminders, NightsAreSilent) {
  enter();
  // Whole hours from midnight on the game's calendar.
  std::int64_t midnight = 86400 - (TimeControl::UTCNOW().Seconds % 86400);
  // Both ends of the day are tried from either side; 8.99 is about 36 seconds before 9, and 23
  // itself is night already.
  std::pair<double, const char*> cases[] = {
      {8.99, "TORVALE_Night"}, {9, "TORVALE"}, {22.99, "TORVALE"}, {23, "TORVALE_Night"}};
  for (auto& [hour, channel] : cases) {
    // Leaves the reminder set next as the only one, so at(0) is sure to be it.
    Account::Inst->Notifi->CancelAllNotification();
    Account::Inst->Notifi->SetNotification("", "", midnight + std::int64_t(hour * 3600));
    EXPECT_EQ(dynamic_cast<cloud::local::LocalNotes&>(local->notes()).state().pending.at(0).channel, channel) << hour;
  }
}

TEST_F(Reminders, AClockThatHasLeaptMakesNoneDueAtOnce) {
  enter();
  // The clock counts milliseconds, so this is 15 hours. A due time reckoned by the game's clock, 8
  // hours on, would lie 7 hours in the device's past.
  device.clock += 15 * 3'600'000;
  Account::Inst->Notifi->CancelAllNotification();
  Account::Inst->Notifi->SetNotification("", "", 8 * 3600);
  std::int64_t at = dynamic_cast<cloud::local::LocalNotes&>(local->notes()).state().pending.at(0).at;
  EXPECT_EQ(at - device.clock / 1000, 8 * 3600);
}

TEST_F(Reminders, MessagesOfTheBranchBeginWithTheLiveAccount) {
  // Holds the read of the document, so that the load stands still before there is an account.
  faults->add({.call = "documents.get", .path = manager().Origin(), .fault = cloud::Fault::hold});
  auto loading = manager().GetUserDB();
  frames(20);
  // Frames pass but no account is live yet, so the push service must not have been called.
  EXPECT_EQ(faults->count("push.*"), 0);
  faults->release();
  wait(std::move(loading));
  frames(10);
  EXPECT_EQ(faults->count("push.join", "LIVE"), 1);

  GameOption::Option()._p = 0;
  Account::Inst->Notifi->NotifiCationDataSetting(false);
  // The call above does not wait for ReleaseToken, which leaves the topic only after deleting the
  // token.
  frames(10);
  EXPECT_EQ(faults->count("push.leave", "LIVE"), 1);
}

}  // namespace
