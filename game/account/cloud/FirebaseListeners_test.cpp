/*
 * Writes JSON to the live records of a faked cloud and checks which game events come out. The
 * fixture registers a handler for each of three event types, and every handler adds one line of
 * text to `heard`. A test calls `say`, which writes a record, lets frames pass and takes what was
 * heard since. Other tests switch the server, cut the connection or announce a weapon, and then
 * look at `heard`, `IsConnected` or the calls that the fake has counted.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/cloud/TestCloudGame.h"
#include "game/core/events/GameEventSubject.h"
#include "game/guildraid/GuildBattle.h"
#include "game/tables/heroes/Weapons.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Listeners : testing::Test, TestCloudGame {
  std::vector<std::string> heard;
  void onWeapon(GameEvent& ge) {
    // Read in a statement of its own: two reads among the arguments of one call could run in
    // either order, and each read moves on through the event.
    std::string nick = ge.ReadString();
    heard.push_back(fmt::format("{} {}", nick, ge.ReadInt()));
  }
  void onGuild(GameEvent& ge) {
    int kind = ge.ReadInt();
    std::string guild = ge.ReadString();
    heard.push_back(fmt::format("{} {} {}", kind, guild, ge.ReadInt()));
  }
  void onConnected(GameEvent&) { heard.push_back("connected"); }

  Listeners() {
    signIn();
    GameEventSubject::RegisterHandler(GameEventType::ASSETPANEL_NOTIFI_ARMS, {this, &Listeners::onWeapon});
    GameEventSubject::RegisterHandler(GameEventType::ASSETPANEL_NOTIFI_GUILDNEWS, {this, &Listeners::onGuild});
    GameEventSubject::RegisterHandler(GameEventType::NETWORK_CONNECTED, {this, &Listeners::onConnected});
  }
  // The handlers hold a pointer to this fixture, while the subject is reached through static calls
  // and does not end with it.
  ~Listeners() override { GameEventSubject::Destroy(); }

  // Emptying `heard` on return lets each call see only its own events, so several calls can follow
  // one another in a test.
  std::vector<std::string> say(const std::string& path, const char* json) {
    wait(faults->live().set(path, fromJson(json)));
    frames(3);
    return std::exchange(heard, {});
  }
};

TEST_F(Listeners, OfTheWorldsFindsOnlyWholeOnesAreHeard) {
  EXPECT_THAT(say("LIVE/NoticeGetArms", R"({"nick":"Lena","arm_idx":7})"), ElementsAre("Lena 7"));
  // Types are converted both ways: the number 12 becomes the nick "12", and the text "8" the index
  // 8.
  EXPECT_THAT(say("LIVE/NoticeGetArms", R"({"nick":12,"arm_idx":"8"})"), ElementsAre("12 8"));
  for (const char* json : {R"({"arm_idx":7})", R"({"nick":"Lena"})", R"({"nick":"Lena","arm_idx":"x"})", "[]", "null"})
    EXPECT_THAT(say("LIVE/NoticeGetArms", json), IsEmpty()) << json;
}

TEST_F(Listeners, AnotherServerIsHeardInPlaceOfTheFirst) {
  wait(manager().UpdateFetchRemoteConfig(FirebaseManager::ServerNumLiveESA));
  // The second pass picks the same branch again; the single "Lena 7" below shows that listening
  // twice does not double an event.
  wait(manager().UpdateFetchRemoteConfig(FirebaseManager::ServerNumLiveESA));
  frames(3);
  heard.clear();
  EXPECT_THAT(say("LIVE/NoticeGetArms", R"({"nick":"Lena","arm_idx":7})"), IsEmpty());
  EXPECT_THAT(say("LIVEESA/NoticeGetArms", R"({"nick":"Lena","arm_idx":7})"), ElementsAre("Lena 7"));
}

TEST_F(Listeners, GuildNewsNameASeason) {
  // With the time 200 the news is heard with 4, the second value of this row; with 300 it is
  // dropped.
  sheets.tables->dic_GuildBattle =
      Excel::TableReader::Read<Excel::GuildBattleDic>("1\t4\t100\t200\t300\t[1,2]\t0\t0\t0");
  EXPECT_THAT(say("LIVE/NoticeGuildNews", R"({"NoticeType":"2","GuildName":"Owls","RaidOpenTime":200})"),
              ElementsAre("2 Owls 4"));
  EXPECT_THAT(say("LIVE/NoticeGuildNews", R"({"NoticeType":2,"GuildName":"Owls","RaidOpenTime":300})"), IsEmpty());
}

TEST_F(Listeners, TheConnectionCountsOnlyWithALiveAccount) {
  faults->setConnected(false);
  frames(3);
  // No account is live yet, so the loss does not show. After GetUserDB the same loss turns the
  // flag, silently, and only the return raises an event.
  EXPECT_TRUE(FirebaseManager::IsConnected);
  faults->setConnected(true);
  wait(manager().GetUserDB());
  frames(3);
  heard.clear();
  faults->setConnected(false);
  frames(3);
  EXPECT_FALSE(FirebaseManager::IsConnected);
  EXPECT_THAT(heard, IsEmpty());
  faults->setConnected(true);
  frames(3);
  EXPECT_TRUE(FirebaseManager::IsConnected);
  EXPECT_THAT(heard, ElementsAre("connected"));
}

TEST_F(Listeners, AWatchOfTheConnectionThatEndsIsReplaced) {
  wait(manager().GetUserDB());
  faults->add({.call = "live.watch", .path = cloud::Live::connected, .nth = 1});
  // Passing the gate again sets up the listeners anew, and the fault then ends the watch of the
  // connection.
  wait(manager().UpdateFetchRemoteConfig(FirebaseManager::ServerNumLive));
  frames(3);
  EXPECT_FALSE(FirebaseManager::IsConnected);
  frames(310);
  EXPECT_TRUE(FirebaseManager::IsConnected);
}

TEST_F(Listeners, OnlyTheHighestGradeIsToldToTheWorld) {
  wait(manager().GetUserDB());
  Account::Inst->accountLV->UpdateNick("Lena");
  Excel::Arms weapon;
  weapon.ID = 7;
  weapon.Grade = 4;
  manager().SendWeaponNoticeGetArms(weapon);
  frames(5);
  // Neither count can be negative, so a sum of zero means that both ways of telling stayed unused.
  EXPECT_EQ(faults->count("live.set", "*Arms") + faults->count("http.post", "*WeaponHave"), 0);
  weapon.Grade = 5;
  manager().SendWeaponNoticeGetArms(weapon);
  frames(5);
  EXPECT_EQ(faults->count("live.set", "LIVE/NoticeGetArms"), 1);
  EXPECT_EQ(faults->count("http.post", "*:3007/WeaponHave"), 1);
  // The player's own announcement comes back through the record this device listens to.
  EXPECT_THAT(heard, ElementsAre("Lena 7"));
}

}  // namespace
