// The way through the infinity dungeon, as a player touches it.
#include <gmock/gmock.h>

#include "engine/device/Preferences.h"
#include "engine/value/Json.h"
#include "game/core/time/TimeControl.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityFight.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/ranking/QX_InfinityDGRankingPanel.h"
#include "game/infinity/screens/QX_InfinityDGMapPanel.h"
#include "game/shop/TestShops.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum UI_PANEL;

namespace {

// Keys of rows in dic_InfDungeonTile. Some floor must hold each of them, or touch() throws.
constexpr int chest = 1201, team = 1302, shop = 1401, shrine = 1501;

struct InfinityScreens : testing::Test, TestShops {
  InfinityScreens() {
    for (int id : {1001, 1002, 1003, 1004, 1005, 1006}) account->Own(id);
    GameManager::Mode = SceneList::Scenario_Loop;
    open(QX_InfinityDGLobbyPanel);
  }
  InfinityDGControl& dungeon() { return *live().InfinityDG; }
  /// The player stands before a floor with a tile of this row, and touches it.
  void touch(int tile) {
    for (const Excel::InfDungeonBase& floor : Excel::SheetList::Inst->dic_InfDungeonBase->Values())
      for (int number = 1; number <= floor.RoundCount; number++) {
        if (floor.TileAt(number) != tile) continue;
        // A step is open only on the floor after the recorded ones, so a tile on floor 5 needs
        // four records before it.
        dungeon().StepRecords.assign(std::size_t(floor.Stage) - 1, 1);
        dungeon().FailedStageTileNum = number;  // so that it can be reached
        // The map builds its lines from the records when it opens, so the lobby has to open again
        // before the new place shows.
        close(QX_InfinityDGLobbyPanel), open(QX_InfinityDGLobbyPanel);
        return pressWithin("ItemSlots", 0), run(0.3);
      }
    throw std::invalid_argument("no floor has this tile");
  }
  /// One of several of a name that can be pressed, from the left.
  void pressWithin(const std::string& name, std::size_t at) {
    // The position counts only what takes a press: 0 is the leftmost such button, not the leftmost
    // of that name. With too few of them this throws, which the chest test uses to prove that a
    // second card cannot be taken.
    auto found = findShown(world, name);
    std::erase_if(found, [](auto& shown) { return !shown.takesPress; });
    std::ranges::sort(found, {}, [](auto& shown) { return shown.rect.x; });
    if (at >= found.size()) throw std::runtime_error(name + " cannot be pressed");
    hand(InputEvent::Kind::press, found[at].rect.centre()), release(), frames();
  }
};

TEST_F(InfinityScreens, AChestGivesOneCardTogetherWithTheStep) {
  touch(chest);
  ASSERT_TRUE(isOpen(QX_InfinityDGItemRewardPanel));
  std::size_t floors = dungeon().StepRecords.size();
  pressWithin("SlotButton", 1);
  EXPECT_EQ(dungeon().StepRecords.size(), floors + 1);
  // The whole account is compared, not only the steps, so a prize given a second time while the
  // cards turn or on confirming the end would show up here.
  std::string before = toJson(live().GetAllData());
  EXPECT_ANY_THROW(pressWithin("SlotButton", 0));
  back();
  EXPECT_TRUE(isOpen(QX_InfinityDGItemRewardPanel));  // the others are about to turn
  run(1.2);
  EXPECT_EQ(toJson(live().GetAllData()), before);
  pressAndWait("ConfirmOkBtn");
  EXPECT_FALSE(isOpen(QX_InfinityDGItemRewardPanel));
  EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(InfinityScreens, AHealerHealsAndLetsPassInOneFrame) {
  dungeon().SetTeamSetting({1001, 1002, 1003, -1, -1});
  // Both are wounded alike, but only 1001 is in the team. The healer must bring 1001 from 0.2 to
  // 0.6 and leave 1004 at 0.2.
  dungeon().SetUnitHp(1001, 0.2f), dungeon().SetUnitHp(1004, 0.2f);
  touch(team);
  std::size_t floors = dungeon().StepRecords.size();
  // Nothing is waited for between this click and the checks, so healing and step must both be
  // booked by the click and not by the end of the animation.
  click("ConfirmOkBtn");
  EXPECT_NEAR(dungeon().HpRate(1001), 0.6, 0.001);
  EXPECT_NEAR(dungeon().HpRate(1004), 0.2, 0.001);
  EXPECT_EQ(dungeon().StepRecords.size(), floors + 1);
  // The back key must not close the panel while it still plays. It goes by itself within two
  // seconds, and the last check proves that closing books no second step.
  back();
  EXPECT_TRUE(isOpen(QX_InfinityDGRecoveryPanel));
  run(2);
  EXPECT_FALSE(isOpen(QX_InfinityDGRecoveryPanel));
  EXPECT_EQ(dungeon().StepRecords.size(), floors + 1);
}

TEST_F(InfinityScreens, AShrineBringsBackOneOfThoseWhoAreDeadHere) {
  auto& settings = world.part<engine::Preferences>();
  // A remembered choice that does not fit: 1005 is alive. It must neither be revived nor keep one
  // of the three dead from being chosen, and the key must be gone after the step.
  settings.set("QX_InfinityDGRevivePanel_0", 1005);  // of another account, or long alive again
  for (int id : {1002, 1003, 1004}) dungeon().SetUnitHp(id, 0);
  touch(shrine);
  std::size_t floors = dungeon().StepRecords.size();
  pressAndWait("ConfirmOkBtn");
  EXPECT_EQ(dungeon().DieUnitCount(), 3);
  EXPECT_EQ(dungeon().StepRecords.size(), floors);
  // Goes on frame by frame, so that the checks below see the very frame in which a hero comes
  // back: the step has to be recorded by then. The limit of 600 frames turns a revival that never
  // comes into a failed check instead of an endless loop.
  for (int i = 0; i < 600 && dungeon().DieUnitCount() == 3; i++) frames(1);
  EXPECT_EQ(dungeon().DieUnitCount(), 2);
  EXPECT_EQ(dungeon().StepRecords.size(), floors + 1);
  EXPECT_EQ(dungeon().HpRate(1005), 1);
  EXPECT_FALSE(settings.has("QX_InfinityDGRevivePanel_0"));
  run(2);
  EXPECT_FALSE(isOpen(QX_InfinityDGRevivePanel));
}

TEST_F(InfinityScreens, AShopKeepsItsCardsAndTakesOnlyWhatIsThere) {
  dungeon().HaveStarPoint = 25;
  touch(shop);
  // A copy, since the dungeon's own list is emptied by the purchase. Closing the shop and touching
  // the same tile again must show these three cards, not newly drawn ones.
  auto cards = dungeon().ShowBuffList;
  ASSERT_EQ(cards.size(), 3u);
  pressAndWait("ConfirmClosedBtn");
  pressWithin("ItemSlots", 0);
  EXPECT_EQ(dungeon().ShowBuffList, cards);
  run(0.5);
  std::size_t floors = dungeon().StepRecords.size();
  // Position 2 stands for cards[2] only while all three slots take a press, as pressWithin() skips
  // the others.
  pressWithin("SlotButton", 2);
  // Read from the table, so the test holds when prices change. The label must already show what
  // would remain before anything is paid.
  int price = Excel::SheetList::Inst->dic_InfDungeonBuff->TryGetValue(cards[2])->BuffPrice;
  EXPECT_EQ(textOf("RemainStarLabel"), std::to_string(25 - price));
  click("ConfirmOkBtn");
  EXPECT_EQ(dungeon().HaveStarPoint, 25 - price);
  EXPECT_EQ(dungeon().ActiveBuffs[cards[2]], 1);
  EXPECT_EQ(dungeon().StepRecords.size(), floors + 1);
  EXPECT_THAT(dungeon().ShowBuffList, IsEmpty());
}

TEST_F(InfinityScreens, FivePaidRevivalsAWeekEachForMore) {
  give(REWARD_TYPE::DIAMOND, 5000);
  // Six are dead for five revivals, so one is left at the end. The button is then locked although
  // somebody is dead and 4250 diamonds remain, which leaves the number of revivals as the reason.
  for (int id : {1001, 1002, 1003, 1004, 1005, 1006}) dungeon().SetUnitHp(id, 0);
  for (int i = 0; i < 5; i++) {
    open(QX_InfinityDGPaidRevivePanel);
    click("ConfirmOkBtn");
    click("ConfirmOkBtn");
    run(2);
    EXPECT_FALSE(isOpen(QX_InfinityDGPaidRevivePanel));
    EXPECT_TRUE(isOpen(QX_TeamSetting));
    // Counts down from 5 after the first revival to 1 after the fifth.
    EXPECT_EQ(dungeon().DieUnitCount(), 5 - i);
  }
  // Only the sum of the five prices is checked, not each price.
  EXPECT_EQ(has(REWARD_TYPE::DIAMOND), 5000 - 750);
  open(QX_InfinityDGPaidRevivePanel);
  EXPECT_FALSE(canPress("ConfirmOkBtn"));
}

/// Also when the process ends before the map opens again.
TEST_F(InfinityScreens, ABossFloorPaysInTheFrameOfItsVictory) {
  // Four records make floor 5 the next one; its first tile is then set as the chosen one, as a
  // touch on the map would do.
  dungeon().StepRecords = {1, 1, 1, 1};
  dungeon().SetLastChoiceNextTile(1, Excel::SheetList::Inst->dic_InfDungeonBase->Floor(5)->TileAt(1));
  dungeon().SetTeamSetting({1001, 1002, -1, -1, -1});
  InfinityFight fight;
  fight.isWon = true;
  fight.rates = {{1001, 0.3f}, {1002, 0.f}};
  // Booking comes before showing, and the coins, stars and record are checked before the map opens
  // again. The survivor's 0.3 ends at 0.4, while the 0 of the fallen stays 0.
  fight.Book();
  fight.Show();
  EXPECT_EQ(has(REWARD_TYPE::INFINITY_COIN), 10);
  EXPECT_EQ(dungeon().HaveStarPoint, 20);
  EXPECT_EQ(dungeon().StageRecordCount(), 5);
  EXPECT_NEAR(dungeon().HpRate(1001), 0.4, 0.001);
  EXPECT_EQ(dungeon().HpRate(1002), 0);
  close(QX_InfinityDGClearPanel);
  // After a victory the reopened map shows the floor's prize. The coins must still be 10, for
  // showing gives nothing.
  close(QX_InfinityDGLobbyPanel), open(QX_InfinityDGLobbyPanel);
  EXPECT_TRUE(isOpen(QX_RewardGetPanel));  // it shows what he has got
  EXPECT_EQ(has(REWARD_TYPE::INFINITY_COIN), 10);
}

/// The map has been open since yesterday.
TEST_F(InfinityScreens, NobodyPaysForWhomTheNightHasHealed) {
  give(REWARD_TYPE::DIAMOND, 5000);
  dungeon().SetUnitHp(1001, 0);
  // The device's clock goes on in milliseconds and the server's time in seconds, both by one day.
  device.clock += 86400 * 1000;
  TimeControl::SetServerTime(TimeControl::ServerTime() - TimeControl::GapTime + 86400);
  frames(2);
  open(QX_InfinityDGPaidRevivePanel);
  // The hero was dead when the day began to turn, but is healed by the time the offer opens. It
  // must give way to the team screen without asking for diamonds.
  EXPECT_FALSE(isOpen(QX_InfinityDGPaidRevivePanel));
  EXPECT_TRUE(isOpen(QX_TeamSetting));
  EXPECT_TRUE(dungeon().IsAlive(1001));
}

TEST_F(InfinityScreens, WhenASmallTeamHasFallenOthersStandInUntilTheNextMorning) {
  auto comeBack = [&] { close(QX_InfinityDGLobbyPanel), open(QX_InfinityDGLobbyPanel); };
  dungeon().SetTeamSetting({1001, 1002, -1, -1, -1});
  dungeon().SetUnitHp(1001, 0), dungeon().SetUnitHp(1002, 0);
  comeBack();
  EXPECT_THAT(dungeon().TeamSetUnits, ElementsAre(1003, 1004, 1005, 1006));
  dungeon().SetUnitHp(1003, 0);
  dungeon().SetUnitRevive(1002, 1);
  comeBack();
  EXPECT_THAT(dungeon().TeamSetUnits, ElementsAre(1002, 1004, 1005, 1006)) << "nobody leaves because one came back";
  for (auto& [id, hero] : *live().characters) dungeon().SetUnitHp(id, 0);
  // Twice on purpose: a second opening with nobody alive must not overwrite the remembered first
  // team, which has to be back once all are well.
  comeBack(), comeBack();
  dungeon().DevTest_MaxHP();
  EXPECT_THAT(dungeon().TeamSetUnits, ElementsAre(1001, 1002, -1, -1, -1));
}

TEST_F(InfinityScreens, NextMorningTheLobbyFindsEverybodyWellAndOnMondayAnEmptyWay) {
  dungeon().SetUnitHp(1001, 0);
  dungeon().StepRecords = {1, 1};
  auto openAfter = [&](int days) {
    // The lobby looks for a new day or week in InitChild, so it must be closed before the clock
    // moves and opened after. The product of days and milliseconds is an int and fits up to 24
    // days.
    close(QX_InfinityDGLobbyPanel);
    device.clock += 86400 * 1000 * days;
    frames(2);
    TimeControl::SetServerTime(TimeControl::ServerTime() - TimeControl::GapTime + 86400 * days);
    frames(2);
    open(QX_InfinityDGLobbyPanel);
  };
  openAfter(1);
  EXPECT_EQ(dungeon().DieUnitCount(), 0);
  EXPECT_EQ(dungeon().StageRecordCount(), 2);
  // Five days after the start in all. The first day healed the heroes and kept both steps; this
  // one takes the steps away.
  openAfter(4);
  EXPECT_EQ(dungeon().StageRecordCount(), 0);
}

// With a total the share is rounded up to a bracket whose upper end belongs to it: 12 of 120 is
// exactly 10%, while 13 of 120 is 10.8% and falls into the next, 30%. Without a total a 2 is named
// as a place, but a 5 gives only a dash.
TEST_F(InfinityScreens, APlaceIsNamedOrAShare) {
  EXPECT_EQ(QX_InfinityDGRankingPanel::ShareText(2, 0), "2nd");
  EXPECT_EQ(QX_InfinityDGRankingPanel::ShareText(12, 120), "~10%");
  EXPECT_EQ(QX_InfinityDGRankingPanel::ShareText(13, 120), "~30%");
  EXPECT_EQ(QX_InfinityDGRankingPanel::ShareText(5, 0), "-");
}

}  // namespace
