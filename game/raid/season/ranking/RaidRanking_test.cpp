/*
 * Plays the raid's ranking tabs through the whole game, with a scripted player and a cloud whose
 * calls can be counted, failed or delayed. The fixture brings him to the raid's panel after one
 * fight; each test then changes tabs and looks at the rows shown, the calls made and the panels
 * open. The call counts tell a list that was kept from one that was loaded again. A last test,
 * without the fixture, covers how a record reads its numbers.
 */
#include "game/raid/season/ranking/RaidRanking.h"

#include <gmock/gmock.h>

#include "engine/widgets/pointer/Inspect.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/stage/battle/TestRoad.h"
#include "game/ui/UICtrl.h"

using testing::HasSubstr;

namespace {

/// The raid's screen of a player who has fought once, in the third season.
struct RaidRankings : testing::Test {
  TestRoad road;
  RaidRankings() {
    road.run("skip-tutorial");
    road.StandAt(130);
    road.run("raid-season");
    road.run("raid-hit 0.2");
    road.run("close QX_RaidResultPanel");
    road.Pass(3);
    road.run("open QX_RaidInfoPanel");
    road.Pass(0.5);
    // This panel may or may not have opened by itself, and both cases must lead to the same start.
    if (isOpen(UI_PANEL::QX_Cartoon)) road.run("close QX_Cartoon");
    road.Pass(0.5);
  }
  bool isOpen(UI_PANEL panel) { return UICtrl::Inst->IsActivePanel(panel); }
  bool isWaiting() { return isOpen(UI_PANEL::SmallConnectPanel); }
  void choose(TabItemList tab) {
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(tab));
    road.Pass(1);
  }
  int loads(const char* call, const char* path) {
    // The cast is to a reference, so a cloud that cannot count ends the test with an exception
    // instead of a wrong number.
    return dynamic_cast<cloud::Faults&>(road.world.part<cloud::Cloud>().chosen()).count(call, path);
  }
  int lists() { return loads("http.post", "*RaidGetRanking"); }
  std::string textOf(const std::string& name) {
    auto found = findShown(road.world, name);
    // Blank also when no such widget is shown, so this alone does not tell a hidden label from an
    // empty one.
    return found.empty() ? "" : found[0].text;
  }
  int rows() { return int(findShown(road.world, "RankingLabel").size()) - 1; }  // without the player's own below
};

TEST_F(RaidRankings, AListLastsAMinuteAndAShorterOneLeavesNoRowsBehind) {
  choose(TabItemList::Raid_Ranking);
  EXPECT_GT(rows(), 4);
  choose(TabItemList::Raid_Battle);
  choose(TabItemList::Raid_Ranking);
  // Still one call after coming back, because only seconds have passed since the list came.
  EXPECT_EQ(lists(), 1);
  EXPECT_GT(rows(), 4);
  road.run(R"(live RANKING_RIVALS [{"account":"a","nick":"Ann","NowMax":2000}])");
  // One second more than a list lasts. The shorter list that follows must also hide the rows it no
  // longer needs.
  road.Pass(61);
  choose(TabItemList::Raid_Battle), choose(TabItemList::Raid_Ranking);
  EXPECT_EQ(lists(), 2);
  EXPECT_EQ(rows(), 2) << "Ann and the player";
  EXPECT_THAT(textOf("aboveLabel"), HasSubstr("Ann"));
}

TEST_F(RaidRankings, AListEndsWithTheNextFight) {
  choose(TabItemList::Raid_Ranking);
  road.run("raid-hit 0.5");
  road.run("close QX_RaidResultPanel");
  road.Pass(3);
  // The panel may have come back after the fight or not; the tabs are changed from an open one
  // either way.
  if (!isOpen(UI_PANEL::QX_RaidInfoPanel)) road.run("open QX_RaidInfoPanel");
  choose(TabItemList::Raid_Battle), choose(TabItemList::Raid_Ranking);
  EXPECT_EQ(lists(), 2);
}

TEST_F(RaidRankings, EveryWayOutClosesTheSpinner) {
  road.run("fault http.post fail");
  choose(TabItemList::Raid_Ranking);
  EXPECT_FALSE(isWaiting());
  EXPECT_TRUE(isOpen(UI_PANEL::QX_POPUP_PANEL)) << "he is told";
  road.run("close QX_POPUP_PANEL");
  road.run("cloud on");
  choose(TabItemList::Raid_Battle);
  // Much longer than the second that choose() lets pass, so the request is still under way when
  // the season ends.
  road.run("fault http.post delay 30");
  choose(TabItemList::Raid_Ranking);
  EXPECT_TRUE(isWaiting());
  auto& season = *Account::Inst->Raid->CurrentSheet;
  // The device's clock is in milliseconds and CloseDay in seconds. At 400000000 ms and a CloseDay
  // of 1000000, the clock goes forward by 600002, to two seconds after the close.
  road.run(fmt::format("clock +{}", season.CloseDay + 2 - road.device.clock / 1000));
  road.run("focus off"), road.run("focus on");
  road.Pass(2);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_RaidInfoPanel));
  EXPECT_FALSE(isWaiting());
}

TEST_F(RaidRankings, TheLastSeasonIsAskedForUntilItIsThereAndThenNoMore) {
  road.run("fault documents.find fail");
  choose(TabItemList::Raid_Ranking_Last);
  EXPECT_FALSE(isWaiting());
  EXPECT_TRUE(isOpen(UI_PANEL::QX_POPUP_PANEL)) << "he is told";
  road.run("close QX_POPUP_PANEL");
  road.run("cloud on");
  choose(TabItemList::Raid_Battle), choose(TabItemList::Raid_Ranking_Last);
  EXPECT_GT(rows(), 4);
  EXPECT_EQ(textOf("BossNameLabel"), "The Moonless Bell") << "a boss of that season's chain";
  // Taken after the list has arrived, so the failed attempt and the one that succeeded are both in
  // it and a further call would show.
  int before = loads("documents.find", "*BattleResult");
  choose(TabItemList::Raid_Battle), choose(TabItemList::Raid_Ranking_Last);
  EXPECT_EQ(loads("documents.find", "*BattleResult"), before);
  EXPECT_GT(rows(), 4);
}

TEST(RaidRecord, ANumberThatIsNoneCountsAsNothing) {
  // Text that is a number only in part counts as nothing as well: "12." must give 0, not 12.
  for (const char* wrong : {"12.", "", "x", "1e5", "--3"}) {
    CurrentUserRaidData record;
    record.TotalDamage = record.TeamAttak = wrong;
    EXPECT_EQ(record.nbTotalDamage(), 0) << wrong;
    EXPECT_EQ(record.nbTeamAttak(), 0) << wrong;
  }
}

}  // namespace
