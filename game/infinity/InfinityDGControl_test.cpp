/*
 * Checks the dungeon's state against a clock that the tests set themselves. Each test starts with
 * an empty dungeon on a fixed Thursday, moves the time or changes the state, and looks at what the
 * checks, a reload or the team rules make of it. Covered are the two deadlines, the closed hour on
 * Monday, storing and damaged data, healing and reviving, and the wounds of an unfinished fight.
 */
#include "game/infinity/InfinityDGControl.h"

#include <gmock/gmock.h>

#include "engine/value/Json.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/core/time/TimeControl.h"

using testing::ElementsAre;

namespace {

constexpr std::int64_t thursday = 1767249020;  // 1 January 2026, 15:30:20 on the game's calendar
// Midnight is 30580 s after the Thursday moment and Monday 289780 s, the same spans that stand in
// the stored text further down.
constexpr std::int64_t midnight = 1767279600, monday = 1767538800;

/// A new player's dungeon at a moment of the test.
struct InfinityState : testing::Test, TestBelongings {
  // The clock has to be set first, because the constructor reckons both deadlines from it.
  InfinityState() { at(thursday), live().InfinityDG = read({}); }
  void at(std::int64_t moment) { TimeControl::CurTime = double(moment); }
  static std::unique_ptr<InfinityDGControl> read(const Map& stored) {
    return std::make_unique<InfinityDGControl>("InfinityDG", stored);
  }
  InfinityDGControl& dungeon() { return *live().InfinityDG; }
};

TEST_F(InfinityState, EndsItsWeekOnMondayAndHealsAtMidnight) {
  Map stored = dungeon().GetAllData();
  EXPECT_EQ(stored["_i"], monday);
  EXPECT_EQ(stored["_iu"], midnight);
  dungeon().StepRecords = {1, 2}, dungeon().ActiveBuffs[7] = 1, dungeon().HaveStarPoint = 9;
  dungeon().SetTeamSetting({1001, -1});
  dungeon().SetUnitHp(1001, 0);

  // At the deadline itself nothing happens yet; one second later it does.
  at(midnight);
  EXPECT_FALSE(dungeon().CheckNextUnitRecoveTime());
  at(midnight + 1);
  EXPECT_TRUE(dungeon().CheckNextUnitRecoveTime());
  EXPECT_EQ(dungeon().HpRate(1001), 1);
  // The first call has set the next midnight, so a second one finds nothing to do.
  EXPECT_FALSE(dungeon().CheckNextUnitRecoveTime());

  at(monday);
  EXPECT_FALSE(dungeon().CheckNextInitializeTime());
  EXPECT_EQ(dungeon().StageRecordCount(), 2);
  at(monday + 1);
  EXPECT_TRUE(dungeon().CheckNextInitializeTime());
  EXPECT_EQ(dungeon().StageRecordCount(), 0);
  EXPECT_TRUE(dungeon().ActiveBuffs.empty());
  EXPECT_EQ(dungeon().HaveStarPoint, 0);
  // The team outlasts the week, unlike the floors, blessings and stars.
  EXPECT_THAT(dungeon().TeamSetUnits, ElementsAre(1001, -1));
  // One second of the new week is gone: 604800 - 1.
  EXPECT_EQ(dungeon().GetInitializeTimeSpan(), 604799);
}

TEST_F(InfinityState, NobodyEntersInTheFirstHourOfMonday) {
  struct {
    std::int64_t moment;
    int left;
  } cases[] = {{monday - 1, 0}, {monday, 3600}, {monday + 1800, 1800}, {monday + 3599, 1}, {monday + 3600, 0}};
  // The wait runs from 3600 at Monday's first second down to 1 and is 0 outside that hour; a
  // failure prints the offset from Monday.
  for (auto& [moment, left] : cases) {
    at(moment);
    EXPECT_EQ(dungeon().GetSeasonCalculateRemainSec(), left) << moment - monday;
  }
}

/// Or nobody could ever go on, once the clock is right again.
TEST_F(InfinityState, AClockThatRanAheadLocksNoWeek) {
  // Stores a deadline about forty weeks too late, then sets the clock back. Eight days on, more
  // than any week lasts, the week must be over all the same.
  at(monday + 40 * 604800);
  Map stored = read({})->GetAllData();
  at(thursday);
  live().InfinityDG = read(stored);
  dungeon().StepRecords = {1};
  at(thursday + 8 * 86400);
  EXPECT_TRUE(dungeon().CheckNextInitializeTime());
}

TEST_F(InfinityState, IsReadAsItWasStoredAndAroundWhatIsDamaged) {
  const char* whole =
      R"({"_s":12,"_f":2,"_p":1,"_i":1767538800,"_i_span":289780,"_iu":1767279600,"_iu_span":30580,"_r":[1,2],)"
      R"("_t":[1001,-1],"_sb":[3],"_h":{"1001":"0.50000"},"_b":{"3":2},"cct":{"1001":"4.5"},)"
      R"("_info":{"curIdx":2,"npcNow":{"1":"120"},"barrier":4,"tile":1}})";
  // Holds only at the fixture's Thursday, as the stored spans are counted from that moment. There
  // is no "_tc", because the chosen team and the present one are equal.
  EXPECT_EQ(read(fromJson(whole).map())->GetAllData(), fromJson(whole).map());

  auto damaged = read(fromJson(R"({"_s":"x","_r":["1","?"],"_h":{"1001":"abc","1002":"-0.3"},"_b":7,)"
                               R"("cct":{"x":"1"},"_info":{"npcNow":{"2":"50"}}})")
                          .map());
  EXPECT_EQ(damaged->HaveStarPoint, 0);
  // The unreadable step stays as 0, so the number of cleared floors is still 2.
  EXPECT_THAT(damaged->StepRecords, ElementsAre(1, 0));
  // Neither "abc" nor "-0.3" is a usable rate, and both heroes count as dead.
  EXPECT_THAT(damaged->DeadUnits(), ElementsAre(1001, 1002));
  EXPECT_TRUE(damaged->characterCooltimeForSave.empty());
  EXPECT_EQ(damaged->battleInfo.npcNowHp[2], 50);
  EXPECT_EQ(damaged->battleInfo.remainBarrier, -1);
}

TEST_F(InfinityState, OnlyTheDeadAreRevivedAndOnlyTheWoundedHealed) {
  give(REWARD_TYPE::CHARACTER, 1002);
  dungeon().HealUnit(1002, 0.5f);
  // Healing the unhurt must not create an entry.
  EXPECT_FALSE(dungeon().CharacterHpRate.contains(1002));
  dungeon().SetUnitHp(1002, 0.95f);
  dungeon().SetUnitRevive(1002, 0.3f);
  EXPECT_FLOAT_EQ(dungeon().HpRate(1002), 0.95f);
  dungeon().HealUnit(1002, 0.1f);
  EXPECT_EQ(dungeon().HpRate(1002), 1);
  dungeon().SetUnitHp(1002, 0);
  dungeon().SetUnitRevive(1002, 0.3f);
  EXPECT_FLOAT_EQ(dungeon().HpRate(1002), 0.3f);
  dungeon().SetUnitHp(1002, 0);
  dungeon().SetUnitRevive(1002, 1);
  // A full revival leaves no entry behind, whereas healing up to 1 keeps it.
  EXPECT_FALSE(dungeon().CharacterHpRate.contains(1002));
  frames(5);  // until his stats are there
  EXPECT_GT(dungeon().GetUnitHP(1002), 0);
  EXPECT_EQ(dungeon().GetUnitHP(1003), 0);  // he is not the player's

  dungeon().SetTeamSetting({1000, 1003, 1002, -1});
  dungeon().SetUnitHp(1003, 0);
  EXPECT_TRUE(dungeon().RemoveTeamSetDeadUnit());
  // 1003 is dead, and 1000 is taken out though nothing has hurt him; the others close up, and the
  // empty place stays.
  EXPECT_THAT(dungeon().TeamSetUnits, ElementsAre(1002, -1));
  dungeon().SetUnitHp(1003, 0.5f);
  // False although the team changes: nobody in the present team, 1002 alone, is dead.
  EXPECT_FALSE(dungeon().RemoveTeamSetDeadUnit());
  EXPECT_THAT(dungeon().TeamSetUnits, ElementsAre(1003, 1002, -1)) << "his place was kept for him";
}

/// The monsters of one tile must not have the wounds of another's.
TEST_F(InfinityState, AFightGoesOnOnItsOwnTileOnly) {
  auto& fight = dungeon().battleInfo;
  fight.Enter(3, 1);
  fight.npcNowHp[1] = 100, fight.SetRemainBarrier(2);
  fight.Enter(3, 1);
  EXPECT_EQ(fight.npcNowHp[1], 100);
  EXPECT_EQ(fight.remainBarrier, 2);
  // Same floor, other tile: the wounds must go. The next case keeps the tile and changes the
  // floor.
  fight.Enter(3, 2);
  EXPECT_TRUE(fight.npcNowHp.empty());
  fight.npcNowHp[1] = 100;
  fight.Enter(4, 2);
  EXPECT_TRUE(fight.npcNowHp.empty());

  // Tile 0 fits any tile, but only on the same floor, so the wounds survive entering tile 1.
  fight.npcNowHp[1] = 100, fight.tileNum = 0;  // as older games stored it
  fight.Enter(4, 1);
  EXPECT_EQ(fight.npcNowHp[1], 100);
}

}  // namespace
