// Real processes that play, save and are killed.
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/frame/TestKill.h"
#include "game/account/cloud/TestCloudGame.h"

namespace {

struct Stored : FireBaseStorageControl {
  explicit Stored(const std::string& key) : FireBaseStorageControl(key) {}
  Stored(const std::string& key, const Map& userData) : Stored(key) { Load(userData); }
  void Fields(StoredFields& stored) override { stored("exp", exp); }
  BigIntegerExtend exp;  // always what the profile has
};

struct Player : TestCloudGame {
  // Made after the game but before the constructor's body, so the class is registered when the
  // load there makes the parts.
  TestPartClass wallet{"PriceAssetList", AccountPartClass::Of<Stored>()};

  explicit Player(const std::filesystem::path& player) : TestCloudGame({}, player) {
    signIn();
    wait(manager().GetUserDB());
  }
  AccountLevel& profile() { return *Account::Inst->accountLV; }
  BigIntegerExtend& wallets() { return TestAccount::Part<Stored>("assets").exp; }
};

/// Earns, takes the next name, saves, and reports each finished save until it is killed.
[[noreturn]] void playForEver(const std::filesystem::path& player, int report) {
  Player game(player);
  // Goes on from what the last process saved, so the numbers keep rising from one kill to the
  // next.
  for (int i = game.profile().exp.ToInt() + 1;; i++) {
    // The amount is what is earned, not the new total: with 4 saved and i at 5 it is 1.
    game.profile().setPartyLv(BigIntegerExtend(i) - game.profile().exp);
    game.profile().UpdateNick(fmt::format("Lena{}", i));
    game.wallets() = i;
    // The number is reported only after its save has succeeded, so whatever the parent has read
    // must be in the document.
    if (!game.wait(Account::Inst->UpdateDataForceAsync()) || write(report, &i, sizeof i) != sizeof i) _exit(1);
  }
}

TEST(KilledGame, GoesOnWithTheSameAccountAndWholeWrites) {
  cloud::TestFolder player;
  // The fixed seed repeats the saves and delays chosen, though not the exact moment at which a
  // kill strikes.
  Random random(11);
  int kills = std::getenv("KILLS") ? std::atoi(std::getenv("KILLS")) : 10;
  // This game is a temporary, gone at the end of the line, so it no longer has the folder open
  // when the first child starts.
  std::string uid = Player(player.path).profile().UID;
  int answered = 0;
  for (int round = 0; round < kills; round++) {
    int saves = random.range(0, 3) + 1, delay = random.range(0, 2000);
    answered = killedAmid(answered, saves, delay, [&](int report) { playForEver(player.path, report); });

    Player after(player.path);
    ASSERT_TRUE(Account::isSetInst());
    ASSERT_EQ(after.profile().UID, uid);
    int profile = after.profile().exp.ToInt(), parts = after.wallets().ToInt();
    // Both numbers and the name change together before each save, so a write that was cut in half
    // would show as a difference between them.
    EXPECT_EQ(parts, profile);
    EXPECT_EQ(after.profile().Nick, fmt::format("Lena{}", profile));
    // The document may be ahead of the reports, since a kill can fall between a save and its
    // report.
    EXPECT_GE(profile, answered) << "a finished save is lost";
  }
}

}  // namespace
