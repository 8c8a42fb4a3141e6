/*
 * Runs the login session against a local store: the paths, the guard documents that end a session,
 * logins interrupted halfway, the backup and the nickname search. The fixture signs in first, and
 * a test that needs a session then calls login, which runs GetUserDB to its end. Changes to the
 * guard are stored from outside and reach the manager through its watch, so frames must pass
 * before their effect is checked. Injected faults make a cloud call fail or hold it back.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "game/account/Account.h"
#include "game/account/cloud/TestCloudGame.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/texts/LanguageDic.h"

namespace {

struct Session : testing::Test, TestCloudGame {
  // Signing in settles the player and the branch LIVE, but starts no session: User is still empty
  // until login has run.
  Session() { signIn(); }
  std::string guard(const char* document) { return fmt::format("{}/ConnectTime/{}", manager().Origin(), document); }
  bool login() {
    wait(manager().GetUserDB());
    // A login that was ended halfway raises nothing, so its failure shows as a missing account.
    return Account::isSetInst();
  }
};

TEST_F(Session, ThePathsOfTheBranch) {
  std::string uid = manager().UserUid();
  EXPECT_EQ(manager().Origin(), "LIVE_USER/" + uid);
  EXPECT_FALSE(manager().User());
  EXPECT_EQ(manager().LastConnectTimeDoc(), "LIVE_USER/" + uid + "/ConnectTime/LastConnectTime");

  // Both live servers keep their own players and guilds, and share the guild raid.
  manager().BRUNCH = "LIVEESA";
  // Only BRUNCH was changed, which shows that the paths are put together anew at each call.
  EXPECT_EQ(manager().LogData(), "LIVEESA_BATTLE_PAUSE_LOG");
  EXPECT_EQ(FirebaseManager::GetDocument_User("u"), "LIVEESA_USER/u");
  EXPECT_EQ(FirebaseManager::GetDocument_Guild("g"), "LIVEESA_GUILD/g");
  EXPECT_EQ(FirebaseManager::GetDocument_GuildRank("g"), "LIVE_GUILD_RANK/g");
  EXPECT_EQ(FirebaseManager::GetDocument_GuildRaidAreaAll(), "LIVE_GUILD_RAID/INFO/GUILD_AREA");
  EXPECT_EQ(FirebaseManager::GetDocument_GuildRaidArea("g"), "LIVE_GUILD_RAID/INFO/GUILD_AREA/g");
  EXPECT_EQ(FirebaseManager::GetDocument_GuildRaidMember("g"), "LIVE_GUILD_RAID/INFO/GUILD_MEMBER/g");
}

TEST_F(Session, ALoginNamesThisDeviceInTheGuard) {
  ASSERT_TRUE(login());
  EXPECT_EQ(manager().User(), manager().Origin());
  EXPECT_EQ(manager().UserLoginRandomKey.size(), 60u);
  // The whole document is compared, so any further field in the guard would fail the test.
  EXPECT_EQ(stored(manager().LastConnectTimeDoc()),
            fmt::format(R"({{"LastConnectTime":{},"UserLoginRandomKey":"{}"}})", *manager().LastConnectTime,
                        manager().UserLoginRandomKey));
  EXPECT_EQ(popup(), "");
  // The key is what tells this device from another one, so it must not appear in any log message.
  for (auto& entry : logged) EXPECT_THAT(entry.message, testing::Not(testing::HasSubstr(manager().UserLoginRandomKey)));
}

TEST_F(Session, ABanEndsTheLoginBeforeTheAccountIsLive) {
  std::int64_t now = TimeControl::Secs();
  // The login happens at this second or later, and a ban that ends no later than the login does
  // not hold.
  store(guard("UserVan"), {{"UserVan", now}});  // over since the login
  ASSERT_TRUE(login());
  // The account of the first login has to go, or the second one would seem to succeed because of
  // it.
  Account::AccountInstRelease();
  Excel::SheetList::Localization =
      Excel::TableReader::Read<Excel::LanguageDic>("FIREBASE_MANAGE_002\tLocked until {0}-{1:D2}-{2:D2}.");
  // This time the number is stored as text, which is read all the same; 4102444800 seconds is the
  // start of 2100.
  store(guard("UserVan"), {{"UserVan", "4102444800"}});
  EXPECT_FALSE(login());
  EXPECT_EQ(popup(), "Locked until 2100-01-01.");
  Excel::SheetList::Localization = nullptr;
  EXPECT_FALSE(manager().User());

  std::string scene = world.scene();
  // The game is put into another scene first, so that arriving in Logo can be traced to closing
  // the restart popup.
  world.loadScene("AppMain");
  frames();
  closePopup();
  frames(2);
  EXPECT_EQ(world.scene(), "Logo");
}

TEST_F(Session, AnEditOfTheOperatorsSavesOnceMoreAndEndsTheSession) {
  ASSERT_TRUE(login());
  // The handler is a plain function pointer and can capture nothing, so it reports through
  // statics. They outlive a run of the test, hence the reset of the counter.
  static bool inSession;
  static int saves;
  saves = 0;
  GameEventSubject::RegisterHandler(
      GameEventType::Firebase_Data_ForceUpdate, +[](GameEvent&) {
        inSession = FirebaseManager::Inst->User().has_value();
        saves++;
      });
  // Second 5 lies long before the login, so this edit is ignored and nothing is saved.
  store(guard("ChangeManageMent"), {{"ChangeManageMent", 5}});
  frames(2);
  EXPECT_EQ(saves, 0);
  // Five seconds ahead makes the edit surely later than the login, even when both happen within
  // one second.
  store(guard("ChangeManageMent"), {{"ChangeManageMent", TimeControl::Secs() + 5}});
  frames(2);
  EXPECT_EQ(saves, 1);
  // The session was still open when the save event came, so the save is started before the session
  // is ended; the other order would leave the save without a user path.
  EXPECT_TRUE(inSession);
  EXPECT_EQ(popup(), "FIREBASE_MANAGE_001");
  EXPECT_FALSE(manager().User());
  EXPECT_FALSE(Account::isSetInst());
}

/// Whoever runs it has put yesterday's folder in its place.
TEST_F(Session, AGroupsCloudThatWasPutBackIsNoSecondDevice) {
  ASSERT_TRUE(login());
  cloud::TestFolder group;
  device.player = group.path;
  // This file in the player's folder marks the cloud as a group's. The stream closes with the
  // statement, so the content is there for the check below.
  std::ofstream(group.path / "cloud-invitation") << "torvale:";
  // The key is a foreign one and the time is 86400 seconds, one day, before this login. The
  // session ends here too, but with the message for a cloud that was set back and not the one for
  // a second device.
  manager().isMultiConnectDataChack(
      {{"UserLoginRandomKey", "yesterdays"}, {"LastConnectTime", *manager().LastConnectTime - 86400}});
  EXPECT_EQ(popup(), "GROUP_SET_BACK");
}

TEST_F(Session, ASecondDeviceEndsTheFirstOne) {
  ASSERT_TRUE(login());
  std::string key = manager().UserLoginRandomKey;
  std::int64_t time = *manager().LastConnectTime;
  auto goesOn = [&](const Map& found) { return manager().isMultiConnectDataChack(found); };
  // With the right key, a missing or unreadable time is accepted, and so is a time equal to that
  // of the login.
  EXPECT_TRUE(goesOn({{"UserLoginRandomKey", key}}));
  EXPECT_TRUE(goesOn({{"UserLoginRandomKey", key}, {"LastConnectTime", "soon"}}));
  EXPECT_TRUE(goesOn({{"UserLoginRandomKey", key}, {"LastConnectTime", time}}));
  EXPECT_EQ(popup(), "");

  // The other device signs in as the same player, and its login names it in the guard.
  TestWorld other;
  // The second backend has its own world and device but works on the same store, so its write
  // reaches the first game through the watch.
  cloud::local::LocalBackend second(other.world, local->store(), {.device = "second"});
  ASSERT_EQ(cloud::answer(other, second.auth().signIn({})).id, manager().UserUid());
  // The time equals that of the first login, so it is the different key alone that ends the
  // session.
  cloud::answer(other, second.documents().set(manager().LastConnectTimeDoc(),
                                              {{"LastConnectTime", time}, {"UserLoginRandomKey", "another"}}));
  frames();
  EXPECT_EQ(popup(), "FIREBASE_05");
  EXPECT_FALSE(manager().User());
  EXPECT_FALSE(manager().IsSession(key));
  closePopup();
  // The session is over, so even its own key is refused, and no second popup comes up.
  EXPECT_FALSE(goesOn({{"UserLoginRandomKey", key}}));
  EXPECT_EQ(popup(), "");

  // The same key with a later time, or no key at all, is another device too.
  for (Map guardDocument : {Map{{"UserLoginRandomKey", key}, {"LastConnectTime", std::to_string(time + 1)}}, Map()}) {
    // Every refusal clears the time. Without setting it again the next round would return at the
    // first check and never compare the document.
    manager().LastConnectTime = time;
    EXPECT_FALSE(goesOn(guardDocument));
  }
}

/// Whatever the login waits for, a reset in the meantime ends it without an account, a second login or an error.
TEST_F(Session, ALoginWhoseSessionWasResetEndsQuietly) {
  struct Case {
    const char* call;
    bool again;  ///< a new login has begun by then
  } cases[] = {{"documents.transact", false}, {"documents.get", false}, {"documents.get", true}};
  for (auto [call, again] : cases) {
    SCOPED_TRACE(fmt::format("{} {}", call, again));
    faults->clear();
    // Holds back just the first matching call, so a login begun later gets through while the first
    // one is still waiting.
    faults->add({.call = call, .path = "LIVE_USER/*", .nth = 1, .fault = cloud::Fault::hold});
    Task<> first = manager().GetUserDB();
    // Enough frames for the login to reach the held call; the next line makes sure that it stands
    // there.
    frames(10);
    ASSERT_FALSE(first.done());
    manager().ResetData();
    if (again) ASSERT_TRUE(login());
    // Kept to show that the first login, once released, neither makes an account nor replaces that
    // of the second.
    auto account = Account::Inst;
    faults->release();
    frames(10);
    ASSERT_TRUE(first.done());
    // Taking the result would bring out an error kept in the task.
    EXPECT_NO_THROW(first.take());
    EXPECT_EQ(Account::Inst, account);
    EXPECT_EQ(Account::isSetInst(), again);
    // Each case must begin without a session and without an account, as the loop shares one
    // fixture.
    manager().ResetData();
    Account::AccountInstRelease();
  }
}

TEST_F(Session, AFailedReadEndsTheLoginWithItsError) {
  faults->add({.call = "documents.get", .path = manager().Origin()});
  EXPECT_THROW(wait(manager().GetUserDB()), std::exception);
  EXPECT_FALSE(Account::Inst);
}

TEST_F(Session, OneBackupForEachHourAndWeekday) {
  // Thursday the first, 23:30 on the game's calendar, is 14:30 UTC.
  auto setClock = [&](int day, int hour, int minute) {
    // 32400 seconds are nine hours, taken off twice here: 23:30 goes in as 5:30 of the same day.
    // The check after the first call proves that the game's clock then reads 23:30.
    TimeControl::SetServerTime(double(DateTime::Of(2026, 1, day, hour, minute) - DateTime{2 * 32400}));
  };
  auto backup = [&](const char* day) {
    return stored(fmt::format("LIVE_BACKUP/{}/BACKUP/{}", manager().UserUid(), day));
  };
  setClock(1, 23, 30);
  ASSERT_EQ(TimeControl::UTCNOW(), DateTime::Of(2026, 1, 1, 23, 30));
  ASSERT_TRUE(login());
  // The login does not wait for its backup, so some frames are needed before it can be read.
  frames(2);
  EXPECT_THAT(backup("Thursday"), testing::HasSubstr(R"("TimeStamp":"01/01/2026 23:30")"));
  setClock(1, 23, 50);
  wait(manager().TryBackup(Account::Inst));
  // The call at 23:50 falls into the hour already backed up, so the copy from 23:30 stays.
  EXPECT_THAT(backup("Thursday"), testing::HasSubstr("23:30"));
  setClock(2, 0, 10);
  wait(manager().TryBackup(Account::Inst));
  EXPECT_THAT(backup("Friday"), testing::HasSubstr(R"("TimeStamp":"01/02/2026 0:10")"));

  // A failed one waits for the next hour.
  setClock(2, 1, 0);
  // The fault hits one write. The second call would succeed, but hour 1 is already noted, so it
  // returns without writing and Friday keeps its copy from 0:10.
  faults->add({.call = "documents.transact", .path = "LIVE_BACKUP/*", .nth = 1});
  EXPECT_THROW(wait(manager().TryBackup(Account::Inst)), std::exception);
  wait(manager().TryBackup(Account::Inst));
  EXPECT_THAT(backup("Friday"), testing::HasSubstr("0:10"));
}

TEST_F(Session, ANicknameIsTakenOnBothLiveServers) {
  auto taken = [&](const char* branch, std::string name) {
    manager().BRUNCH = branch;
    return wait(manager().IsDuplicateNickName(std::move(name)));
  };
  store("LIVEESA_USER/a", {{"accountLV", Map{{"nick", "Lena"}}}});
  store("DEV_USER/a", {{"accountLV", Map{{"nick", "Mia"}}}});
  EXPECT_TRUE(taken("LIVE", "Lena"));
  EXPECT_TRUE(taken("LIVEESA", "Lena"));
  // DEV shares its names with neither live server, so Lena is free there and Mia is free on LIVE.
  EXPECT_FALSE(taken("DEV", "Lena"));
  EXPECT_FALSE(taken("LIVE", "Mia"));
  EXPECT_FALSE(taken("LIVE", "lena"));
  wait(faults->live().set("RANKING_RIVALS", fromJson(R"([{"account":"1","nick":"Ada"}])")));
  EXPECT_TRUE(taken("LIVE", "Ada")) << "as a rival whom nobody plays";
  faults->add({.call = "documents.find"});
  // A failed search must raise; answering false would hand out a name that may be taken.
  EXPECT_THROW(taken("LIVE", "Zoe"), std::exception);
}

}  // namespace
