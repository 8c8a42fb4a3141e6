/*
 * Loads a player's account through GetUserDB and compares which parts were made, what the live
 * account holds and what the stored document says. Part classes are registered under the names the
 * account looks up, and the fixture signs in before a test's body runs. The cases go from a new
 * account to a partly stored and a damaged document, numbers that are none, a session reset during
 * the load, and a second login while the old account is still held. The last test works without
 * the fixture and builds the game twice on one folder.
 */
#include "game/account/Account.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>

#include "game/account/cloud/TestCloudGame.h"
#include "game/core/start/AppMainTitle.h"

namespace {

// Keys of the parts made new, in the order of their making. The loading constructor adds nothing,
// so a part read from the document leaves no trace here.
std::vector<std::string> made;

struct Part : FireBaseStorageControl {
  explicit Part(const std::string& key) : FireBaseStorageControl(key) { made.push_back(key); }
  Part(const std::string& key, const Map& userData) : FireBaseStorageControl(key) { Load(userData); }
  void Fields(StoredFields& stored) override { stored("v", value); }
  // A new part has 1, so any other number must have come from the document.
  int value = 1;
};

/// Parts that the account itself asks nothing of.
struct Parts {
  // The names are those of classes, not the keys in the document: PriceAssetList makes the part
  // "assets", and Season2SkillCard the part "skillCard".
  TestPartClass stones{"StoneInven", AccountPartClass::Of<Part>()},
      wallet{"PriceAssetList", AccountPartClass::Of<Part>()}, boxes{"BoxInvenList", AccountPartClass::Of<Part>()},
      cards{"Season2SkillCard", AccountPartClass::Of<Part>()};
  // The list belongs to the whole process, so without this a test would still see the keys of the
  // one before.
  Parts() { made.clear(); }
};

// Bases are built in the order written and destroyed in reverse, so the classes are registered
// before the game exists and outlast it.
struct AccountLoad : testing::Test, Parts, TestCloudGame {
  AccountLoad() { signIn(); }
  // Dereferences Account::Inst once the load is done, so it is for loads that must succeed. Tests
  // of failing loads wait for GetUserDB themselves.
  Account& login() {
    wait(manager().GetUserDB());
    return *Account::Inst;
  }
  std::string document() { return stored(manager().Origin()); }
};

TEST_F(AccountLoad, ANewAccountIsMadeAndWrittenPartByPart) {
  Account& account = login();
  ASSERT_TRUE(Account::isSetInst());
  // The classes were registered as stones, wallet, boxes and cards, so this order is the account's
  // own and not that of registration.
  EXPECT_THAT(made, testing::ElementsAre("assets", "boxInven", "stoneInven", "skillCard"));
  std::vector<std::string> order;
  Map parts = account.GetAllData();
  // Picks out the test's own parts, since a new Part writes 1 under "v"; the account's other parts
  // drop out here.
  for (auto& [key, part] : parts)
    if (part["v"] == 1) order.push_back(key);
  EXPECT_THAT(order, testing::ElementsAre("assets", "boxInven", "stoneInven", "skillCard"));
  auto written = fromJson(document());
  EXPECT_EQ(written.map().size(), parts.size() + 1);  // and the profile, but nothing of the parts that nobody has built
  EXPECT_EQ(written["accountLV"]["uid"], account.UID());
  EXPECT_EQ(account.UID().size(), 30u);
  // The load has already written the new parts, so it must not leave a save pending.
  EXPECT_FALSE(account.UpdateCall);
}

/// As the ranking server's copies of some parts are read, which hold JSON texts.
struct PackedPart : FireBaseStorageControl {
  // The sole constructor, so Of passes over its first three choices, (key, account), (key) and
  // (key, map), and makes a new part from an empty map and false.
  PackedPart(const std::string& key, const Map&, bool isConverteJson)
      : FireBaseStorageControl(key), packed(isConverteJson) {}
  bool packed;
};

TEST_F(AccountLoad, APartMayBeMadeNewFromAnEmptyMap) {
  TestPartClass accessories{"AccessoryControl", AccountPartClass::Of<PackedPart>()};
  login();
  EXPECT_EQ(TestAccount::Part<PackedPart>("Accessory").BaseKey, "Accessory");
  EXPECT_FALSE(TestAccount::Part<PackedPart>("Accessory").packed);
}

TEST_F(AccountLoad, WhatIsStoredIsKeptAndOnlyWhatIsMissingIsMade) {
  // Each entry stands for one rule: a stored part is loaded, a key the account does not know
  // survives the write, and a number kept as text, "3", is read as 3.
  store(manager().Origin(), {{"stoneInven", Map{{"v", 7}}},
                             {"ofAnotherVersion", Map{{"v", 1}}},
                             {"accountLV", Map{{"uid", "me"}, {"runArea", "3"}}}});
  Account& account = login();
  // stoneInven is not among them, because it went through the loading constructor.
  EXPECT_THAT(made, testing::ElementsAre("assets", "boxInven", "skillCard"));
  EXPECT_EQ(account.UID(), "me");
  EXPECT_EQ(account.accountLV->runAreaStageType, 3);
  auto written = fromJson(document());
  EXPECT_EQ(written["stoneInven"]["v"], 7);
  EXPECT_EQ(written["ofAnotherVersion"]["v"], 1);
}

TEST_F(AccountLoad, ADamagedPartStopsTheLoadAndStaysAsItWas) {
  // The first is a map whose field is no number; the other four are no maps at all. A null under
  // the key counts as damage too, not as a missing part.
  for (auto& damaged : {Value(Map{{"v", "many"}}), Value(0), Value("a text"), Value(List{1}), Value()}) {
    SCOPED_TRACE(toJson(damaged));
    store(manager().Origin(), {{"accountLV", Map{{"uid", "me"}}}, {"stoneInven", damaged}});
    std::string before = document();
    EXPECT_THROW(wait(manager().GetUserDB()), StoredFields::Error);
    EXPECT_FALSE(Account::Inst);
    EXPECT_THAT(AppMainTitle::ErrorMsg, testing::HasSubstr("stoneInven"));
    // Gives a write that was started by mistake the time to reach the store before the texts are
    // compared.
    frames(10);
    EXPECT_EQ(document(), before);
    manager().ResetData();
  }
}

// Holds numbers in three forms: plain, as text, and inside a list.
struct Measured : FireBaseStorageControl {
  explicit Measured(const std::string& key) : FireBaseStorageControl(key) {}
  Measured(const std::string& key, const Map& userData) : FireBaseStorageControl(key) { Load(userData); }
  void Fields(StoredFields& stored) override {
    stored("share", share), stored.AsText("seconds", seconds), stored("steps", steps);
  }
  double share = 0.5, seconds = 60;
  std::vector<double> steps{1, 2};
};

TEST_F(AccountLoad, WhatIsNoNumberIsNeitherWrittenNorRead) {
  // Takes the place of the fixture's class of the same name. It must be registered before login,
  // which makes the parts.
  TestPartClass wallet{"PriceAssetList", AccountPartClass::Of<Measured>()};
  const double none = std::nan("");
  login();
  auto& part = TestAccount::Part<Measured>("assets");
  part.share = none, part.seconds = none, part.steps = {3, none};
  wait(Account::Inst->UpdateDataForceAsync());
  // share and seconds go back to the 0.5 and 60 that the login wrote. List entries are judged one
  // by one, so 3 is saved and only the second falls back, to 2.
  EXPECT_EQ(toJson(fromJson(document())["assets"]), R"({"share":0.5,"seconds":"60.0","steps":[3.0,2.0]})");

  manager().ResetData();
  // The comma makes the login run first, so the part belongs to the account just read from the
  // document.
  EXPECT_EQ((login(), TestAccount::Part<Measured>("assets").seconds), 60);
  manager().ResetData();
  // The C library's strtod takes these texts for numbers, but a stored part must refuse them.
  for (const char* damaged : {"NaN", "inf", "-Infinity"}) {
    store(manager().Origin(), {{"assets", Map{{"share", damaged}}}});
    EXPECT_THROW(wait(manager().GetUserDB()), StoredFields::Error) << damaged;
    manager().ResetData();
  }
}

/// Whatever the making of the account waits for, a reset in the meantime ends it quietly and leaves nothing alive.
TEST_F(AccountLoad, ASessionThatEndsWhileTheAccountIsMadeEndsTheLoad) {
  // The load is held at its read, then at its first and at its second transaction.
  for (auto [call, nth] : {std::pair("documents.get", 1), {"documents.transact", 1}, {"documents.transact", 2}}) {
    SCOPED_TRACE(fmt::format("{} {}", call, nth));
    faults->clear();
    faults->add({.call = call, .path = manager().Origin() + "*", .nth = nth, .fault = cloud::Fault::hold});
    Task<> load = manager().GetUserDB();
    frames(10);
    ASSERT_FALSE(load.done());
    // The order is the point: the session ends while the call is held, and the answer comes
    // afterwards, when it must neither throw nor bring an account to life.
    manager().ResetData();
    faults->release();
    frames(10);
    ASSERT_TRUE(load.done());
    EXPECT_NO_THROW(load.take());
    EXPECT_FALSE(Account::Inst);
    // A released transaction may have written the document. The next round needs a player without
    // one, or there would be nothing to make and no transaction to hold.
    wait(faults->documents().remove(manager().Origin()));
  }
}

TEST_F(AccountLoad, WhileTheGameLoadsAnewTheBattleKeepsTheOldAccount) {
  login();
  // A weak pointer only watches; a shared one would itself keep the old account alive.
  std::weak_ptr<Account> old = Account::Inst;
  manager().ResetData();
  Account& next = login();
  EXPECT_NE(old.lock().get(), &next);
  frames(10);
  EXPECT_FALSE(old.expired());
  // Neither the reset nor the new login lets go of the old account; the change of scene does,
  // within two frames.
  world.loadScene("AppMain");
  frames(2);
  EXPECT_TRUE(old.expired());
  EXPECT_TRUE(Account::isSetInst());
}

TEST(AccountOnDisk, TheSameGuestGetsTheSameAccountWithoutANetwork) {
  cloud::TestFolder player;
  std::string uid;
  for (bool first : {true, false}) {
    // The game is built and destroyed in each round, so the folder is what carries the uid from
    // the first to the second.
    TestCloudGame game({}, player.path);
    game.device.hasInternet = false;
    game.signIn();
    game.wait(game.manager().GetUserDB());
    ASSERT_TRUE(Account::isSetInst());
    if (first) uid = Account::Inst->UID();
    EXPECT_EQ(Account::Inst->UID(), uid);
    // The second time there is nothing to make, so nothing is written either.
    EXPECT_EQ(game.faults->count("documents.transact", game.manager().Origin()), first ? 1 : 0);
    EXPECT_EQ(game.popup(), "");
  }
}

}  // namespace
