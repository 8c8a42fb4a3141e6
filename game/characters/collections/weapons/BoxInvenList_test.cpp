/*
 * Checks that closed boxes become weapons exactly once: in a running game, after a load, and when
 * the process is killed in between. The stock counts weapons, closed boxes and opened boxes, and
 * since a box of the shipped sheets gives one weapon, the three sums can be held against each
 * other. The last test lets a child process open boxes over and over, kills it, and loads what it
 * left in the player's folder.
 */
#include "game/characters/collections/weapons/BoxInvenList.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/frame/TestKill.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/core/events/GameEventSubject.h"

namespace {

constexpr TabItemList tab = TabItemList::Reward_Inventory;

struct Stock : TestBelongings {
  /// Boxes give weapons of owned heroes only.
  explicit Stock(const std::filesystem::path& player = {}) : TestBelongings(player) {
    // A folder from an earlier round may hold him already; a second gift would count as a repeated
    // one.
    if (!live().characters->ContainsKey(1001)) give(REWARD_TYPE::CHARACTER, 1001);
  }
  BoxInvenList& boxes() { return *live().boxInven; }
  /// Each box of the shipped sheets holds one weapon.
  int weapons() {
    int sum = 0;
    for (auto& [id, weapon] : *live().weaponInven) sum += weapon.Count;
    return sum;
  }
  int closed() {
    int sum = 0;
    for (auto& [id, box] : boxes()) sum += box.nowValue;
    return sum;
  }
  int opened() {
    int sum = 0;
    for (auto& [id, box] : boxes()) sum += box.usedValue.ToInt();
    return sum;
  }
};

struct WeaponBoxes : testing::Test, Stock {};

// Writes down three kinds of events in the order in which they are sent. It registers handlers
// that point to itself, so the destructor has to take them back before the object is gone.
struct Heard {
  std::vector<std::string> events;
  void Tab(GameEvent& ge) { events.push_back(fmt::format("tab {}", ge.ReadInt())); }
  void Inventory(GameEvent&) { events.push_back("inventory"); }
  void Save(GameEvent&) { events.push_back("save"); }
  Heard() { Listen(&GameEventSubject::RegisterHandler); }
  ~Heard() {
    GameEventSubject::UnregisterHandler(GameEventType::GAMEINFO_TAP, {this, &Heard::Tab});
    GameEventSubject::UnregisterHandler(GameEventType::ASSETPANEL_INVENTORY, {this, &Heard::Inventory});
    GameEventSubject::UnregisterHandler(GameEventType::FirebaseData_NotRedis_ForceUpdate, {this, &Heard::Save});
  }
  void Listen(void (*listen)(GameEventType, GameEventSubject::EventCaller)) {
    listen(GameEventType::GAMEINFO_TAP, {this, &Heard::Tab});
    listen(GameEventType::ASSETPANEL_INVENTORY, {this, &Heard::Inventory});
    listen(GameEventType::FirebaseData_NotRedis_ForceUpdate, {this, &Heard::Save});
  }
};

TEST_F(WeaponBoxes, AreOpenedOneKindAtATimeOrAllAtOnceAndEachOnce) {
  int before = weapons();
  // 10 + 3 + 7 = 20 boxes; opening kind 2 alone leaves 17.
  for (auto [id, count] : {std::pair(1, 10), {2, 3}, {5, 7}}) boxes().AddBoxInven(id, count);
  boxes().GetAchiReward(2, tab);
  EXPECT_EQ(closed(), 17);
  EXPECT_EQ(weapons() - before, 3);

  Heard heard;
  boxes().GetAchiReward(tab);
  EXPECT_EQ(closed(), 0);
  EXPECT_EQ(weapons() - before, 20);
  // The save comes last, once the goods are given and the screens have been told.
  EXPECT_EQ(heard.events.back(), "save");
  EXPECT_EQ(std::ranges::count(heard.events, "save"), 1);
  EXPECT_EQ(std::ranges::count(heard.events, "tab 12"), 1);

  heard.events.clear();
  boxes().GetAchiReward(tab);
  boxes().GetAchiReward(77, tab);
  EXPECT_EQ(weapons() - before, 20);
  // Nothing was closed and 77 is unknown: each call still reports the inventory and saves, but
  // chooses no tab.
  EXPECT_THAT(heard.events, testing::ElementsAre("inventory", "save", "inventory", "save"));
  loadAnew();
  EXPECT_EQ(opened(), 20);
  EXPECT_EQ(weapons() - before, 20);
}

TEST_F(WeaponBoxes, ThatTheSheetsNoLongerKnowStayClosed) {
  // Plain numbers are the older form, in which only the closed boxes were stored.
  BoxInvenList old("boxInven", fromJson(R"({"77":5,"1":2})").map());
  int before = weapons();
  old.GetAchiReward(tab);
  old.GetAchiReward(77, tab);
  // Neither call touched the five unknown boxes, while both of the others moved from N to U.
  EXPECT_EQ(toJson(old.GetAllData()), R"({"77":{"T":"5","N":"5","U":"0"},"1":{"T":"2","N":"0","U":"2"}})");
  EXPECT_EQ(weapons() - before, 2);
}

// Uses the bare belongings, because Stock would give a hero who takes weapons at once.
TEST(WeaponBoxesOfANewPlayer, WaitForTheFirstHeroWhoTakesAWeapon) {
  TestBelongings game;
  BoxInvenList& boxes = *game.live().boxInven;
  boxes.AddBoxInven(1, 3);
  boxes.GetAchiReward(tab);
  EXPECT_EQ(boxes.begin()->second.nowValue, 3);
  game.give(REWARD_TYPE::CHARACTER, 1001);
  boxes.GetAchiReward(tab);
  EXPECT_EQ(boxes.begin()->second.nowValue, 0);
}

/// Fills the stock with 30 boxes and opens them, again and again, and reports each time.
[[noreturn]] void openUntilKilled(const std::filesystem::path& player, int report) {
  Stock game(player);
  for (;;) {
    // After a kill the stock may still be full, and then it is opened as it is. Refilling only an
    // empty one keeps the closed count at 0 or 30.
    if (!game.closed()) {
      for (int id : {1, 2, 5}) game.boxes().AddBoxInven(id, 10);
      game.save();
    }
    game.boxes().GetAchiReward(tab);
    char opened = 1;
    // One byte for each opening tells the parent how far the child has come; without a parent to
    // read it the child ends.
    if (write(report, &opened, 1) != 1) _exit(1);
    game.frames(3);
  }
}

TEST(KilledOpening, LeavesTheBoxesOrTheirGoods) {
  cloud::TestFolder player;
  // A fixed seed repeats the same openings and delays in every run.
  Random random(29);
  // The environment variable KILLS sets the number of rounds; otherwise there are 10.
  int kills = std::getenv("KILLS") ? std::atoi(std::getenv("KILLS")) : 10, before = 0, kept = 0, lost = 0;
  int own = 0;
  {
    // Lives in a block of its own, so that this game is gone before a child opens the same folder.
    Stock start(player.path);
    start.save();
    own = start.weapons();
  }
  for (int round = 0; round < kills; round++) {
    int openings = random.range(1, 4), delay = random.range(0, 3000);
    killedAmid('\0', openings, delay, [&](int report) { openUntilKilled(player.path, report); });

    Stock after(player.path);
    ASSERT_TRUE(Account::isSetInst());
    // Every box that is marked as opened has given its weapon, and no weapon came from a box that
    // is still closed.
    EXPECT_EQ(after.weapons() - own, after.opened());
    // The 30 boxes are opened in one call, so any remainder would mean that a save caught them
    // halfway.
    EXPECT_EQ(after.opened() % 30, 0);
    EXPECT_THAT(after.closed(), testing::AnyOf(0, 30));
    // What an earlier round found saved may not be lost by a later kill.
    EXPECT_GE(after.opened(), before);
    (after.closed() ? lost : kept)++;
    before = after.opened();
  }
  RecordProperty("closed", lost);
  RecordProperty("opened", kept);
  EXPECT_GT(before, 0) << "no save was ever quick enough: nothing was tested";
}

}  // namespace
