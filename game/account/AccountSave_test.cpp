/*
 * Checks when the account is saved, what a save writes and what it answers, against a local cloud
 * whose calls can be counted, failed, delayed, held or dropped. The fixture signs in, calls
 * TimeUpdate in the update step as a battle would, and clears the call log, so that counts start
 * after the login. A typical test changes the account, moves the clock or sends an event, lets
 * frames pass and compares the stored documents with the number of writes. Saves run as tasks
 * across frames, so a result may be read only after waiting for the task or running enough frames.
 */
#include <gtest/gtest.h>

#include "engine/cloud/Errors.h"
#include "game/account/Account.h"
#include "game/account/cloud/TestCloudGame.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/tutorial/QX_TutorialObject.h"

namespace {

// An account part whose saved content is whatever a test puts into held, so that a whole part can
// be exchanged between two saves.
struct StoredPart : FireBaseStorageControl {
  explicit StoredPart(const std::string& key) : FireBaseStorageControl(key) {}
  Map GetAllData() override { return held; }
  Map held;
};

struct AccountSave : testing::Test, TestCloudGame {
  // As members these are set up before the constructor's body signs in, so the account of that
  // login already has the replaced parts.
  TestPartClass mileage{"MileageManager", AccountPartClass::Of<StoredPart>()},
      bought{"ShopBoxMap", AccountPartClass::Of<StoredPart>()};

  AccountSave() {
    signIn();
    wait(manager().GetUserDB());
    // In place of a battle.
    world.during(Step::update, [] {
      // Tests end sessions and release the account while this step keeps running, hence the check.
      if (Account::isSetInst()) Account::Inst->TimeUpdate();
    });
    frames(20);
    faults->calls().clear();
  }
  /// A session that does not hear of other devices by itself.
  void deafLogin() {
    // The watch is dropped only during the login. Clearing the faults afterwards lets later calls
    // through, but the session still hears nothing, so only a save's own checks can discover
    // another device.
    manager().ResetData();
    faults->add({.call = "documents.watch", .fault = cloud::Fault::drop});
    wait(manager().GetUserDB());
    frames(20);
    faults->clear();
    faults->calls().clear();
  }
  Account& account() { return *Account::Inst; }
  std::string origin() { return manager().Origin(); }
  // Calls are counted when they are made, whether or not they succeed.
  int writes() { return faults->count("documents.transact", origin()); }
  int posts() { return faults->count("http.post", "*SCR"); }
  // The clock takes whole nanoseconds and jumps in one step. The 20 frames then give a save that
  // has become due time to finish.
  void pass(double seconds) { device.pass(std::int64_t(seconds * 1e9)), frames(20); }
  void send(GameEventType kind) { GameEventSubject::SendGameEvent(kind), frames(20); }
  // Adds 1 to exp and leaves a change to be saved, so the stored exp tells which state of the
  // account was written.
  void earn() { account().accountLV->setPartyLv(1); }
  std::string storedExp() { return fromJson(stored(origin()))["accountLV"]["exp"].text(); }
  /// Another device signs in as the same player.
  void signInElsewhere() {
    // The second device has its own world and backend and shares only the store with the game.
    TestWorld other;
    cloud::local::LocalBackend second(other.world, local->store(), {.device = "second"});
    ASSERT_EQ(cloud::answer(other, second.auth().signIn({})).id, manager().UserUid());
    cloud::answer(
        other, second.documents().set(manager().LastConnectTimeDoc(),
                                      {{"LastConnectTime", TimeControl::Secs()}, {"UserLoginRandomKey", "another"}}));
  }
};

TEST_F(AccountSave, OnceAMinuteWhenAnythingHasChanged) {
  pass(61);
  EXPECT_EQ(writes(), 0);
  earn();
  pass(30);
  EXPECT_EQ(writes(), 0);
  // 30 and 31 seconds make 61, just past the interval of 60. The idle minute before has restarted
  // the interval, although it wrote nothing.
  pass(31);
  EXPECT_EQ(writes(), 1);
  EXPECT_EQ(storedExp(), "1");
  EXPECT_EQ(posts(), 1);
  pass(61);
  EXPECT_EQ(writes(), 1);
}

TEST_F(AccountSave, AClockThatGoesBackDoesNotHoldTheSaves) {
  earn();
  // The last save now lies almost an hour in the future. TimeUpdate takes the negative difference
  // as due and restarts the interval from the new clock, which is why the 30 seconds further down
  // bring no second write. Without that rule no timed save would come for about an hour.
  TimeControl::SetServerTime(TimeControl::toSecs() - 3600 - TimeControl::GapTime);
  pass(61);
  EXPECT_EQ(writes(), 1);
  earn();
  pass(30);
  EXPECT_EQ(writes(), 1);
}

TEST_F(AccountSave, AFailedWriteIsRepeatedWithoutAFurtherChange) {
  earn();
  // Only the first transaction fails. WriteChanges then sets UpdateCall again, so the next minute
  // writes the change although nothing was earned in between.
  faults->add({.call = "documents.transact", .path = origin(), .nth = 1});
  pass(61);
  EXPECT_EQ(storedExp(), "0");
  pass(61);
  EXPECT_EQ(storedExp(), "1");
  EXPECT_FALSE(account().UpdateCall);
}

TEST_F(AccountSave, ASecondDeviceEndsTheSavesAndRestarts) {
  // In the first round the session's watch can report the other device. In the second it is deaf,
  // and the guard's read at the start of the save has to find out.
  for (bool heardOfIt : {true, false}) {
    SCOPED_TRACE(heardOfIt);
    if (!heardOfIt) deafLogin();
    earn();
    signInElsewhere();
    pass(61);
    EXPECT_EQ(popup(), "FIREBASE_05");
    send(GameEventType::Firebase_Data_ForceUpdate);
    pass(61);
    EXPECT_FALSE(wait(account().UpdateDataForceAsync()));
    EXPECT_EQ(writes(), 0);
    world.loadScene("AppMain");
    frames();
    closePopup();
    frames(3);
    EXPECT_EQ(world.scene(), "Logo");
    EXPECT_FALSE(Account::Inst);
  }
}

/// The machine sleeps in the middle of a save, and the player goes on at another one.
TEST_F(AccountSave, ASaveThatArrivesLateUndoesNothing) {
  deafLogin();
  std::string letter = origin() + "/mailBox/1";
  store(letter, {{"title", "hello"}});
  earn();
  account().WithNextSave([letter](cloud::Transaction& documents) { documents.remove(letter); });
  // The guard has already read the login document when the transaction is held, and it found no
  // other device. Only the check for a successor inside the transaction can still stop this save,
  // and it must stop the removal of the letter, too.
  faults->add({.call = "documents.transact", .path = origin(), .fault = cloud::Fault::hold});
  Task<bool> save = account().UpdateDataForceAsync();
  frames(10);
  ASSERT_FALSE(save.done());
  signInElsewhere();
  std::string before = stored(origin());
  faults->release();
  EXPECT_FALSE(wait(std::move(save)));
  EXPECT_EQ(stored(origin()), before);
  EXPECT_NE(stored(letter), "absent");
  EXPECT_EQ(popup(), "FIREBASE_05");
}

TEST_F(AccountSave, NothingIsWrittenAfterAnEditOfTheOperators) {
  earn();
  // The time lies 5 seconds ahead and so is later than the login.
  store(origin() + "/ConnectTime/ChangeManageMent", {{"ChangeManageMent", TimeControl::Secs() + 5}});
  frames(20);
  EXPECT_EQ(popup(), "FIREBASE_MANAGE_001");
  pass(61);
  EXPECT_EQ(writes(), 0);
}

TEST_F(AccountSave, AnEventMaySaveWithoutTheRanking) {
  earn();
  // The event sets the flag to 1, the save turns it into 2, and 2 skips the ranking. The next save
  // turns 2 into 0 and posts again, so the exception holds for one save only.
  send(GameEventType::FirebaseData_NotRedis_ForceUpdate);
  EXPECT_EQ(writes(), 1);
  EXPECT_EQ(posts(), 0);
  earn();
  send(GameEventType::Firebase_Data_ForceUpdate);
  EXPECT_EQ(writes(), 2);
  EXPECT_EQ(posts(), 1);
  EXPECT_EQ(stored("LIVE_RANKING/" + manager().UserUid()),
            fmt::format(R"({{"account":"{}","StageTry":0,"NowMax":1,"LastTime":{},"iconNum":0,"nick":null,"level":1,)"
                        R"("tribeName":"","tribeFlag":0}})",
                        manager().UserUid(), account().loopStageNum->LastCallNetworkTime));
}

TEST_F(AccountSave, EachHourOfTheCalendarHasABackup) {
  auto setClock = [&](int day, int hour, int minute) {
    // The value passed lies 64800 seconds, or 18 hours, before the calendar time that the backup
    // shows.
    TimeControl::SetServerTime(double(DateTime::Of(2026, 1, day, hour, minute) - DateTime{2 * 32400}));
  };
  auto backup = [&](const char* day) {
    return fromJson(stored(fmt::format("LIVE_BACKUP/{}/BACKUP/{}", manager().UserUid(), day)))["TimeStamp"].text();
  };
  // 23:50 falls into the same hour as 23:30 and must not replace that backup. 0:10 comes only 40
  // minutes after 23:30 but belongs to a new hour, so it gets its own, filed under the next
  // weekday.
  for (auto [day, hour, minute] : {std::tuple(1, 23, 30), {1, 23, 50}, {2, 0, 10}}) {
    setClock(day, hour, minute);
    earn();
    send(GameEventType::Firebase_Data_ForceUpdate);
  }
  EXPECT_EQ(backup("Thursday"), "01/01/2026 23:30");
  EXPECT_EQ(backup("Friday"), "01/02/2026 0:10");
}

TEST_F(AccountSave, WhatWasPaidIsWrittenTogetherWithItsGoods) {
  auto &mine = TestAccount::Part<StoredPart>("mileage"), &yours = TestAccount::Part<StoredPart>("shopBoxMap");
  for (auto kind : {GameEventType::FirebaseData_ForceUpdate_ShowBoxOpenResult,
                    GameEventType::FirebaseData_ForceUpdate_DiceUseResult}) {
    SCOPED_TRACE(int(kind));
    // The second key is missing from the content set below. It must vanish from the document as
    // well, which shows that a part is replaced and not merged.
    mine.held = {{"v", 1}, {"paidToItsEnd", 1}};
    wait(account().UpdateDataForceAsync());
    // The full save above has posted the ranking itself, so the count is taken only now. The
    // event's save goes straight to WriteAll and must add no post.
    int before = posts();
    earn();
    mine.held = yours.held = {{"v", 2}};
    send(kind);
    Value document = fromJson(stored(origin()));
    EXPECT_EQ(toJson(document["mileage"]), R"({"v":2})");  // what is gone stays gone
    EXPECT_EQ(toJson(document["shopBoxMap"]), R"({"v":2})");
    EXPECT_EQ(storedExp(), account().accountLV->exp.ToOriginString(true));
    EXPECT_EQ(posts(), before);
  }
}

TEST_F(AccountSave, ASaveTellsWhetherItWrote) {
  EXPECT_TRUE(wait(account().UpdateDataForceAsync()));
  // WhenStored starts no save; it waits for the next one that writes. The attempts that are
  // stopped, offline or failing must leave it waiting, the last because WriteChanges puts the
  // waiting tasks back.
  Task<bool> rewardStored = account().WhenStored();
  QX_TutorialObject::isStopSaveData = true;
  EXPECT_FALSE(wait(account().UpdateDataForceAsync()));
  QX_TutorialObject::isStopSaveData = false;
  FirebaseManager::IsConnected = false;
  EXPECT_FALSE(wait(account().UpdateDataForceAsync()));
  FirebaseManager::IsConnected = true;
  faults->add({.call = "documents.transact", .path = origin(), .nth = 1});
  EXPECT_THROW(wait(account().UpdateDataForceAsync()), std::exception);
  frames(10);
  EXPECT_FALSE(rewardStored.done());
  pass(61);  // any later save will do
  EXPECT_TRUE(wait(std::move(rewardStored)));

  Task<bool> never = account().WhenStored();
  // The end of the session answers those still waiting with false, or they would hang.
  manager().ResetData();
  EXPECT_FALSE(wait(std::move(never)));
}

TEST_F(AccountSave, TheGuardAsksAgainUntilItIsAnsweredOrTheSessionEnds) {
  earn();
  auto reads = [&] { return faults->count("documents.get", manager().LastConnectTimeDoc()); };
  faults->add({.call = "documents.get"});
  pass(61);
  EXPECT_EQ(reads(), 1);
  // Each pass is longer than the guard's pause of 5 seconds and so brings one retry: 1 + 3 = 4
  // reads. The saves that fall due in these minutes share the waiting guard, and later also one
  // write.
  for (int minute = 0; minute < 3; minute++) pass(61);  // saves that begin meanwhile do not ask on their own
  EXPECT_EQ(reads(), 4);
  faults->clear();
  pass(5);
  EXPECT_EQ(writes(), 1);

  // A save that still waits when the player has logged in again must not write the old account over the new one.
  faults->add({.call = "documents.get", .path = manager().LastConnectTimeDoc()});
  earn();
  Task<bool> old = account().UpdateDataForceAsync();
  frames(10);
  faults->clear();
  manager().ResetData();
  wait(manager().GetUserDB());
  // The stored exp is 1, since the old session's second point was never written. Two more make 3,
  // whereas the old save would have put back 2.
  earn(), earn();
  EXPECT_TRUE(wait(account().UpdateDataForceAsync()));
  int before = writes();
  pass(5);
  EXPECT_FALSE(wait(std::move(old)));
  EXPECT_EQ(writes(), before);
  EXPECT_EQ(storedExp(), "3");
  EXPECT_TRUE(Account::isSetInst());
}

TEST_F(AccountSave, WhoLeavesDuringASaveLosesNothing) {
  // With each document call slowed down, the growing number of frames makes the player leave at
  // many different points of a save. The last save has to bring the stored exp up to the one in
  // memory each time.
  faults->add({.call = "documents.*", .fault = cloud::Fault::delay, .seconds = 0.1});
  for (int frame = 0; frame < 40; frame++) {
    earn();
    GameEventSubject::SendGameEvent(GameEventType::Firebase_Data_ForceUpdate);
    frames(frame);
    leaveGame([&] { frames(); });
    EXPECT_EQ(storedExp(), account().accountLV->exp.ToOriginString(true)) << "after " << frame << " frames";
  }
}

TEST_F(AccountSave, TakesOtherDocumentsAlongOrLeavesAllAsItWas) {
  earn();
  std::string letter = origin() + "/mailBox/1";
  account().WithNextSave([letter](cloud::Transaction& documents) { documents.set(letter, {{"title", "hello"}}); });
  // The failed transaction must store neither the exp nor the letter. The function stays in the
  // list, so the next save writes the letter together with both points.
  faults->add({.call = "documents.transact", .nth = 1});
  EXPECT_THROW(wait(account().UpdateDataForceAsync()), std::exception);
  EXPECT_FALSE(wait(faults->documents().get(letter)));
  earn();
  EXPECT_TRUE(wait(account().UpdateDataForceAsync()));
  EXPECT_TRUE(wait(faults->documents().get(letter)));
  EXPECT_EQ(storedExp(), "2");
}

/// What somebody else has spoilt in a guild, say, must not cost a player his evening.
TEST_F(AccountSave, IsStoredWhateverIsRefusedOfTheRest) {
  // The functions passed to together are plain pointers without captures, so their counters have
  // to be static. With lost at 1, only the first attempt loses the line.
  static std::atomic<int> tries, lost;
  tries = 0, lost = 1;
  auto letter = [&](const char* name) { return origin() + "/mailBox/" + name; };
  auto together = [&](
                      const char* name, void (*then)() = [] {}) {
    account().WithNextSave([path = letter(name), then](cloud::Transaction& documents) {
      // The merge comes before then(), so a refusal must also take back what was already asked
      // for. The increment would show a change made twice as 2.
      documents.merge(path, {{"times", cloud::increment(1)}});
      then();
    });
  };
  auto refused = [] {
    tries++;
    throw cloud::Error("nobody may write that");
  };
  auto boxes = [&] { return stored(letter("1")) + stored(letter("2")) + stored(letter("3")) + stored(letter("4")); };

  earn();
  together("1"), together("2", refused), together("3");
  together("4", [] {
    if (lost-- > 0) throw cloud::Unavailable("the line is gone");
  });
  // A refusal costs only its own change, but a lost line fails the whole save: exp stays 0 and no
  // box appears, not even those written before the fault.
  EXPECT_THROW(wait(account().UpdateDataForceAsync()), cloud::Unavailable);
  EXPECT_EQ(storedExp() + boxes(), "0absentabsentabsentabsent") << "a lost line is no refusal";

  // A second save is under way before the first one has heard of the refusal.
  faults->add({.call = "documents.transact", .path = origin(), .nth = 1, .fault = cloud::Fault::hold});
  Task<bool> slow = account().UpdateDataForceAsync();
  frames(10);
  earn();
  EXPECT_TRUE(wait(account().UpdateDataForceAsync()));
  EXPECT_EQ(storedExp(), "2");
  // The list is emptied only after a successful write, so the second save carries the same four
  // changes as the held one. The first save then arrives with a lower number and adds nothing, or
  // the increments would read 2.
  EXPECT_EQ(boxes(), R"({"times":1}absent{"times":1}{"times":1})");
  faults->release();
  EXPECT_TRUE(wait(std::move(slow)));

  int before = tries;
  earn();
  EXPECT_TRUE(wait(account().UpdateDataForceAsync()));
  EXPECT_EQ(storedExp(), "3");
  EXPECT_EQ(boxes(), R"({"times":1}absent{"times":1}{"times":1})");
  // A successful save also drops the refused change from the list, so its function is not called
  // again.
  EXPECT_EQ(tries, before) << "nobody asks for it again";
}

/// A slow save is overtaken by a second one. Whenever the game is killed, what belongs together is there or not there.
TEST_F(AccountSave, OvertakenByALaterOneLosesNothingAndUndoesNothing) {
  auto together = [&](const char* name) {
    earn();
    account().WithNextSave([path = origin() + "/mailBox/" + name](cloud::Transaction& documents) {
      documents.merge(path, {{"times", cloud::increment(1)}});
    });
    return account().UpdateDataForceAsync();
  };
  auto boxes = [&] { return stored(origin() + "/mailBox/1") + stored(origin() + "/mailBox/2"); };
  faults->add({.call = "documents.transact", .path = origin(), .nth = 1, .fault = cloud::Fault::hold});
  // The held save takes change 1 along and its follower takes 1 and 2. Once the follower is
  // stored, two changes are noted as done, so the late one, which knows of just one, removes
  // nothing from the list.
  Task<bool> slow = together("1");
  frames(10);
  EXPECT_EQ(boxes(), "absentabsent");
  EXPECT_TRUE(wait(together("2")));
  EXPECT_EQ(storedExp(), "2");
  EXPECT_EQ(boxes(), R"({"times":1}{"times":1})");
  faults->release();
  EXPECT_TRUE(wait(std::move(slow)));
  EXPECT_EQ(storedExp(), "2") << "the older content must not come back";
  EXPECT_TRUE(wait(together("3")));
  EXPECT_EQ(boxes(), R"({"times":1}{"times":1})");
}

/// What follows a write belongs to the player who was saved, and not to the one who signs in meanwhile.
TEST_F(AccountSave, AfterTheEndOfItsSessionASaveTouchesNothingMore) {
  auto hourly = [&] { return faults->count("documents.transact", "LIVE_BACKUP/*"); };
  for (int frame = 0; frame < 30; frame++) {
    SCOPED_TRACE(frame);
    TimeControl::SetServerTime(TimeControl::toSecs() + 3600 - TimeControl::GapTime);  // a backup is due
    earn();
    faults->add({.call = "documents.*", .fault = cloud::Fault::delay, .seconds = 0.05});
    Task<bool> reward = account().WhenStored();
    GameEventSubject::SendGameEvent(GameEventType::Firebase_Data_ForceUpdate);
    // Moves the end of the session through the stages of a save, from before its first frame to
    // after its last. The counts taken next must not grow, so neither a post nor a backup may
    // begin after the reset.
    frames(frame);
    int posted = posts(), backups = hourly();
    manager().ResetData();
    Account::AccountInstRelease();
    frames(30);
    EXPECT_EQ(posts(), posted);
    EXPECT_EQ(hourly(), backups);
    wait(reward);  // nobody waits for ever
    faults->clear();
    wait(manager().GetUserDB());
    frames(20);
  }
}

TEST_F(AccountSave, LeavingSavesOnceMoreButDoesNotWaitForEver) {
  auto leave = [&] { leaveGame([&] { frames(); }); };
  earn();
  leave();
  EXPECT_EQ(storedExp(), "1");
  earn();
  // The dropped transaction never answers. LastSave gives up after 3 real seconds, so leaving must
  // take less than 5.
  faults->add({.call = "documents.transact", .fault = cloud::Fault::drop});
  double before = world.time().real;
  leave();
  EXPECT_LT(world.time().real - before, 5);
  // Without an account LastSave has nothing to do and must return at once.
  Account::AccountInstRelease();
  leave();
}

/// Whoever asks is told the truth, however far another save has come.
TEST_F(AccountSave, IsAnsweredRightlyWhileAnotherOneRuns) {
  for (int ahead = 0; ahead < 12; ahead++) {
    SCOPED_TRACE(ahead);
    earn();
    GameEventSubject::SendGameEvent(GameEventType::Firebase_Data_ForceUpdate);
    frames(ahead);
    earn();
    EXPECT_TRUE(wait(account().UpdateDataForceAsync()));
    // Each round earns two points, one before and one during the running save: 2 after the first
    // round, 8 when ahead is 3. An answer taken from the earlier save would come while the second
    // point was still unsaved.
    EXPECT_EQ(storedExp(), std::to_string(2 * ahead + 2));
    frames(20);
  }
}

}  // namespace
