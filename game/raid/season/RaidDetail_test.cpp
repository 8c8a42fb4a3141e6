/*
 * Tests for how a raid team is put together and for what the raid's panels show. The RaidTeam
 * cases work on bare belongings: they add heroes, call RaidDetail and compare ids in order. The
 * others drive a running game through TestRoad, with text commands for taps and clock, and Pass to
 * let the game react before a label is read.
 */
#include "game/raid/season/RaidDetail.h"

#include <gmock/gmock.h>

#include "game/battle/MainBattle.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/hud/result/BattleResultPanel.h"
#include "game/stage/battle/TestRoad.h"
#include "game/ui/UICtrl.h"

using testing::UnorderedElementsAre;

namespace {

struct RaidTeam : testing::Test, TestBelongings {
  RaidTeam() { device.data = programFolder() / "data"; }
  std::vector<RaidPartyUnit> Repaired(std::vector<int> ids) {
    std::vector<RaidPartyUnit> team;
    for (int id : ids) team.emplace_back(hero(id));
    RaidDetail::Repair(team);
    return team;
  }
  static std::vector<int> Ids(const std::vector<RaidPartyUnit>& team) {
    std::vector<int> ids;
    for (auto& member : team) ids.push_back(member.CharacterIdx);
    return ids;
  }
};

TEST_F(RaidTeam, IsFullWithoutDoublesAndKnowsHowFarItsHeroesAreNow) {
  for (int id : {1001, 1002, 1003}) live().characters->AddPC(id, nullptr, false);
  // 1003 comes twice and 1001 not at all: the double goes, and 1001, the one hero left over, fills
  // the gap.
  std::vector<int> ids = Ids(Repaired({1002, 1003, 1003, 1000}));
  EXPECT_EQ(ids[0], 1000) << "the touch hero leads";
  EXPECT_THAT(ids, UnorderedElementsAre(1000, 1001, 1002, 1003));
  std::vector<RaidPartyUnit> team = Repaired({1000, 1002});
  // The team was built before this change, so only the second Repair can bring the new grade into
  // it.
  hero(1002).OriginGrade = 5;
  RaidDetail::Repair(team);
  EXPECT_EQ(team[1].CharacterGrade, 5);
}

TEST_F(RaidTeam, TakesTheStrongestOfThoseWhoWaitAtHome) {
  for (int id : {1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008, 1009, 1010, 1011, 1013})
    live().characters->AddPC(id, nullptr, false);
  live().characters->S1_SpawnPosition = {1010, 1002};
  hero(1013).Level = 50, hero(1009).Level = 40;
  std::vector<int> ids = Ids(RaidDetail::MakeTeam());
  // First the touch hero, then 1010 and 1002 in the order of S1_SpawnPosition, then levels 50 and
  // 40, then the rest by id. Ten places are full at 1006, so 1007, 1008 and 1011 stay at home.
  EXPECT_THAT(ids, testing::ElementsAre(1000, 1010, 1002, 1013, 1009, 1001, 1003, 1004, 1005, 1006));
}

TEST(RaidLobby, ShowsTheNewDaysTickets) {
  TestRoad road;
  road.run("skip-tutorial");
  road.StandAt(130);
  road.run("raid-season");
  road.run("raid-hit 0.2");
  road.run("close QX_RaidResultPanel");
  road.Pass(70);  // until the next attempt may begin
  road.run("open QX_RaidInfoPanel");
  road.Pass(0.5);
  EXPECT_EQ(road.run("text EnterRaidBtn"), "To the raid! 2/3");
  // The panel stays open while a day of 86400 seconds goes by, so it has to renew its own text.
  road.run("clock +86400"), road.run("focus off"), road.run("focus on");
  road.Pass(2);
  EXPECT_EQ(road.run("text EnterRaidBtn"), "To the raid! 3/3");
}

/// Its list leaves him out, so that the heroes' shares make a hundred.
TEST(RaidResult, NamesTheTouchHeroBesideTheList) {
  TestRoad road;
  BattleResultPanel::Damage damage{{1000, 25}, {1001, 75}};
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_RaidResultPanel, {true, damage, std::int64_t(1), std::int64_t(5), 3.f});
  road.Pass(0.5);
  // The list holds 1001 alone, 75 of 75; the touch hero's 25 is measured against the whole 100.
  EXPECT_EQ(road.run("text QX_RaidResultPanel/percentLabel"), "100.0%");
  EXPECT_THAT(road.run("text touchHeroLabel"), testing::HasSubstr("25.0%"));
}

TEST(RaidLobby, LetsTheTeamGoAlsoWhenTheStageIsJustLost) {
  TestRoad road;
  road.run("skip-tutorial all");
  road.StandAt(130);
  road.run("raid-season");
  road.run("open QX_RaidInfoPanel");
  road.Pass(0.5);
  // No time passes between the loss and the tap, so the tap meets a stage that is just ending.
  MainBattle::Inst->EndBattle(false);
  road.run("click EnterRaidBtn");
  road.Pass(20);
  EXPECT_EQ(GameManager::Mode, SceneList::Raid);
}

}  // namespace
