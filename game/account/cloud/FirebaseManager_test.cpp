/*
 * Checks how the fetched version record picks the server branch, how a start copes with the store
 * it finds on disk, and where each ranking command is posted. The tests run a whole TestCloudGame
 * and read the outcome from the manager's branch, the popup text, the device flags and the list of
 * calls that faults records. A popup or a device flag outlives one round of a table, so the loops
 * clear them before the next case. DomainName is static, so the test that changes it sets it to
 * the local ranking at its end.
 */
#include "game/account/cloud/FirebaseManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "game/account/cloud/RankingPorts.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/account/cloud/TestCloudGame.h"
#include "game/tables/texts/LanguageDic.h"

namespace {

struct VersionGate : testing::Test, TestCloudGame {};

TEST_F(VersionGate, PicksTheBranchByVersionAndServer) {
  constexpr int dev = 0, live = 1, esa = 2, review = 9;
  // The review version is compared before the server number: 1.0.6 against a review of 1.0.6 gives
  // REVIEW even for server 2. Otherwise a build equal to the live version takes its branch from
  // the server: 0 is DEV, 1 LIVE, 2 LIVEESA, 9 Review, and the unknown 7 gives none. Review and
  // REVIEW differ in case and are two branches. 1.2.5 is refused against 1.10.0 because 2 is less
  // than 10, though as text it would sort after it.
  struct Case {
    const char *ours, *live, *review;
    int server;
    const char* branch;
  } cases[] = {
      {"1.0.6", "1.0.6", "1.0.7", dev, "DEV"},     {"1.0.6", "1.0.6", "1.0.7", live, "LIVE"},
      {"1.0.6", "1.0.6", "1.0.7", esa, "LIVEESA"}, {"1.0.6", "1.0.6", "1.0.7", review, "Review"},
      {"1.0.6", "1.0.6", "1.0.6", esa, "REVIEW"},  {"1.0.7", "1.0.6", "1.0.7", review, "REVIEW"},
      {"1.0.7", "1.0.6", "1.0.7", dev, "REVIEW"},  {"1.0.5", "1.0.6", "1.0.7", live, ""},
      {"1.2.5", "1.2", "99.0.0", live, "DEV"},  // two parts are too few for a release
      {"0.9.12", "1.0.0", "99.0.0", live, "DEV"},  {"1.2.5", "1.10.0", "99.0.0", live, ""},  // by number, not by letter
      {"1.10.0", "1.2.5", "1.11", live, "LIVE"},  // each record counts with its own parts
      {"1.0.x", "1.0.0", "1.0.1", live, "LIVE"},  // what is no number counts as 0
      {"1.0.0", "1.0.0", "99.0.0", 7, ""},
  };
  for (auto& one : cases) {
    SCOPED_TRACE(fmt::format("{} against {} and {}, server {}", one.ours, one.live, one.review, one.server));
    // The popup of a refused case would otherwise still be up and spoil the check of the next one.
    closePopup();
    // Doubled braces are fmt's way to write one brace; the single pairs take the two versions.
    std::string record = fmt::format(R"({{"VersionUrl":"","LIVE":"{}","REVIEW":"{}"}})", one.live, one.review);
    EXPECT_EQ(gate(record.c_str(), one.ours, one.server), one.branch);
    // Both sides are true for a chosen branch and false for a refused one, so a popup must appear
    // exactly when the branch is empty.
    EXPECT_EQ(popup().empty(), *one.branch != 0);
  }
}

TEST_F(VersionGate, ABadRecordEndsInThePopupAndTheOldBranchStays) {
  // The popup shows this text key itself, so the test looks for the key and not for a sentence.
  constexpr const char* old = "UI_ETC_096";
  struct Case {
    const char *record, *message, *opened;
  } cases[] = {
      {"null", "Unknown Connect Error", "https://store"},
      {"[1]", "no map", "https://store"},
      {R"({"VersionUrl":"","LIVE":1,"REVIEW":"2.0.0"})", "no text for LIVE", "https://store"},
      {R"({"LIVE":"1.0.0","REVIEW":"99.0.0"})", old, ""},
      {R"({"VersionUrl":"http://shop","REVIEW":"99.0.0"})", old, "http://shop"},
      {R"({"VersionUrl":"http://shop","LIVE":"1.0.1","REVIEW":"99.0.0"})", old, "http://shop"},
      {R"({"VersionUrl":"file:///bin/sh","LIVE":"1.0.1","REVIEW":"99.0.0"})", old, ""},
      {R"({"VersionUrl":"mailto:a@b.c","LIVE":"1.0.1","REVIEW":"99.0.0"})", old, ""},
  };
  for (auto& one : cases) {
    SCOPED_TRACE(one.record);
    signIn();
    // The fixture lives through the whole loop, so what an earlier case opened or asked for must
    // go first.
    device.opened.clear();
    device.quitAsked = false;
    // The server asked for is LIVEESA while the sign-in left LIVE, so a branch set in spite of the
    // bad record would show in the next check.
    EXPECT_EQ(gate(one.record, "1.0.0", FirebaseManager::ServerNumLiveESA), "");
    EXPECT_EQ(manager().BRUNCH, "LIVE");
    EXPECT_THAT(popup(), testing::HasSubstr(one.message));
    // Quitting waits until the player has closed the popup; the same flag is checked again right
    // after that.
    EXPECT_FALSE(device.quitAsked);
    closePopup();
    EXPECT_TRUE(device.quitAsked);
    // An empty entry in the table means that nothing may be opened: that covers a missing
    // VersionUrl and the file and mailto links, while the http one is handed to the device.
    EXPECT_EQ(device.opened, *one.opened ? std::vector<std::string>{one.opened} : std::vector<std::string>());
  }
}

TEST_F(VersionGate, ARecordThatCannotBeReadIsRaised) {
  faults->add({.call = "live.get"});
  // Here the read itself fails, so there is no record to judge, and the error reaches whoever
  // waits for the task instead of ending in a popup.
  EXPECT_THROW(wait(manager().UpdateFetchRemoteConfig(FirebaseManager::ServerNumLive)), std::exception);
}

TEST(CloudStart, ADamagedStoreEndsInAPopupAndStaysAsItWas) {
  cloud::TestFolder folder;
  const std::string bytes(5000, 'x');
  // The temporary stream is closed at the end of this statement, so all 5000 bytes are in the file
  // before the game opens it.
  std::ofstream(folder.path / "cloud.db") << bytes;
  {
    // The inner block destroys the game before the file is read again, so a write made while
    // closing would be noticed too.
    TestCloudGame test({}, folder.path);
    // There is no manager after this failure, which is why the test goes on with the popup and the
    // device alone.
    EXPECT_FALSE(FirebaseManager::Inst);
    EXPECT_EQ(test.popup(), "");  // until it can be read
    // The message is held back until a language table is there; an empty one is enough, and two
    // frames later the popup is up.
    Excel::SheetList::Localization = std::make_shared<Excel::LanguageDic>();
    test.frames(2);
    EXPECT_THAT(test.popup(), testing::StartsWith("FIREBASE_03: the store "));
    test.closePopup();
    EXPECT_TRUE(test.device.quitAsked);
  }
  std::ifstream file(folder.path / "cloud.db");
  EXPECT_EQ(std::string(std::istreambuf_iterator<char>(file), {}), bytes);
}

TEST(CloudStart, TheNextStartAsksForNoSignIn) {
  cloud::TestFolder folder;
  // The id is copied out because the first game is gone when the second one opens the same folder.
  std::string uid;
  {
    TestCloudGame first({}, folder.path);
    EXPECT_FALSE(first.manager().user);
    first.signIn();
    uid = first.manager().UserUid();
  }
  TestCloudGame second({}, folder.path);
  ASSERT_TRUE(second.manager().user);
  EXPECT_EQ(second.manager().UserUid(), uid);
}

TEST(RankingClient, EachCommandGoesToThePortAndPathOfItsFeature) {
  TestCloudGame test;
  // Every post is dropped, so no ranking server is needed; the test reads the recorded paths and
  // not the answers.
  test.faults->add({.call = "http.post", .fault = cloud::Fault::drop});
  RedisServerConnect& client = *GameManager::Inst->serverConnect;
  RedisServerConnect::DomainName = "https://host";
  using Send = void (RedisServerConnect::*)(std::string_view, std::string, RedisServerConnect::Completion);
  // The order here is the order of the urls in each case below, since the two lists are compared
  // place by place.
  constexpr Send sends[] = {&RedisServerConnect::ServerConnectData,
                            &RedisServerConnect::ServerRaidConnectData,
                            &RedisServerConnect::ServerGuildRaidConnectData,
                            &RedisServerConnect::ServerGuildRaidTestConnectData,
                            &RedisServerConnect::UnifyRankServerConnectData,
                            &RedisServerConnect::ServerDungeonRankingConnectData,
                            &RedisServerConnect::ServerInfinityRankingConnectData};
  // The first case has no branch and must stay first, because it relies on no gate having run yet.
  // For LIVEESA the guild raid goes to 3011/LIVE, the branch it shares with LIVE, while its stage
  // ranking has 3021/LIVEESA. The raid test uses DEV and the unified ranking UNIFY whatever the
  // branch is.
  struct Case {
    const char* branch;
    std::vector<std::string> urls;
  } cases[] = {
      {"", {"3000//K", "3003//K", "3011//K", "3011/DEV/K", "3031/UNIFY/K", "3041//K", "3051//K"}},
      {"LIVE",
       {"3000/LIVE/K", "3003/LIVE/K", "3011/LIVE/K", "3011/DEV/K", "3031/UNIFY/K", "3041/LIVE/K", "3051/LIVE/K"}},
      {"LIVEESA",
       {"3021/LIVEESA/K", "3022/LIVEESA/K", "3011/LIVE/K", "3011/DEV/K", "3031/UNIFY/K", "3024/LIVEESA/K",
        "3053/LIVEESA/K"}},
      {"REVIEW",
       {"3001/REVIEW/K", "3004/REVIEW/K", "3010/REVIEW/K", "3010/DEV/K", "3031/UNIFY/K", "3042/REVIEW/K",
        "3052/REVIEW/K"}},
      {"DEV", {"3002/DEV/K", "3005/DEV/K", "3010/DEV/K", "3010/DEV/K", "3031/UNIFY/K", "3040/DEV/K", "3050/DEV/K"}},
      {"Review",
       {"3002/Review/K", "3005/Review/K", "3010/Review/K", "3010/DEV/K", "3031/UNIFY/K", "3040/Review/K",
        "3050/Review/K"}},
  };
  for (auto& one : cases) {
    constexpr auto record = R"({"VersionUrl":"","LIVE":"1.0.0","REVIEW":"2.0.0"})";
    std::string branch = one.branch;
    if (!branch.empty())
      ASSERT_EQ(test.gate(record, branch == "REVIEW" ? "2.0.0" : "1.0.0",
                          branch == "LIVE"      ? 1
                          : branch == "LIVEESA" ? 2
                          : branch == "Review"  ? 9
                                                : 0),
                branch);
    // The gate makes calls of its own, which must not be counted among the posts.
    test.faults->calls().clear();
    for (Send send : sends) (client.*send)("K", "{}", {});
    client.RedisServerConnectData("WeaponHave", RankingPorts::weaponNotice, "{}", {});
    // This command carries no branch in its path, so the same last entry is expected in every
    // case.
    one.urls.push_back("3007/WeaponHave");
    std::vector<std::string> urls;
    for (auto& call : test.faults->calls()) urls.push_back(call.path.substr(std::string("https://host:").size()));
    EXPECT_EQ(urls, one.urls) << branch;
  }
  // The value is static and would otherwise send the commands of later tests to the made-up host.
  RedisServerConnect::DomainName = "local://ranking";
}

TEST(RankingClient, TheServerInThisProcessKeepsTheStageRanking) {
  TestCloudGame test;
  test.signIn();
  GameManager::Inst->serverConnect->ServerConnectData("SCR", R"({"account":"a","NowMax":7})", {});
  GameManager::Inst->serverConnect->ServerConnectData("SCR", R"({"account":"a","NowMax":8})", {});
  // Both posts name account a, so the second record takes the place of the first and NowMax is 8.
  EXPECT_EQ(test.stored("LIVE_RANKING/a"), R"({"account":"a","NowMax":8})");
}

}  // namespace
