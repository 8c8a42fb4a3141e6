/*
 * Tests the road's progress on a small sheet: the stored form, victory and defeat, the end of the
 * road, rewards, play time and absence. Several tests send the object through its own saved text
 * and load it again, so they also show that the state survives a restart.
 */
#include "game/stage/LoopStageNum.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/cloud/TestCloudGame.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/stages/StageRewards.h"

namespace {

using testing::ElementsAre;

/// A road of six stages with five waves each.
struct RoadProgress : testing::Test, TestCloudGame {
  RoadProgress() {
    signIn();
    wait(manager().GetUserDB());
    std::string waves = "1\t0\t0";
    // Each wave takes three cells, joined by tabs; the first row is written above because no tab
    // may precede it.
    for (int wave = 2; wave <= 30; wave++) waves += fmt::format("\t{}\t0\t0", wave);
    sheets.tables->dic_StageData = Excel::TableReader::Read<Excel::StageDataDic>(waves);
    // Has to match the last wave of the sheet, since Won compares with it to find the end of the
    // road.
    sheets.tables->dic_CONST->Stage_Max = 30;
  }
  static LoopStageNum Loaded(std::string_view json) { return {"loopStageNum", fromJson(json).map()}; }
  // Passes through the text of a save, so fields that are not stored are lost or worked out anew.
  static LoopStageNum Reloaded(LoopStageNum& way) { return Loaded(toJson(way.GetAllData())); }
};

TEST_F(RoadProgress, IsStoredInOneFormAndReadInAll) {
  struct {
    const char *stored, *written;
    int rollBack;
  } cases[] = {
      // Who has no time yet has not been away: it counts from now on.
      {"{}", R"({"_C":"1","_L":1767225600,"_T":0,"StageReward":[],"NowMax":1,"StageTry":0,"PlayTime":0})", 1},
      {R"({"_C":8,"_L":"1767236400","_T":"2","StageReward":["3",4],"NowMax":"12","StageTry":"5","PlayTime":"5000000000"})",
       R"({"_C":"8","_L":1767236400,"_T":2,"StageReward":[3,4],"NowMax":12,"StageTry":5,"PlayTime":5000000000})", 6},
      // The sheet has lost the wave. What was won before stays won.
      {R"({"_C":"31","NowMax":31,"StageTry":2})",
       R"({"_C":"1","_L":1767225600,"_T":0,"StageReward":[],"NowMax":31,"StageTry":2,"PlayTime":0})", 1},
  };
  for (auto& [stored, written, rollBack] : cases) {
    SCOPED_TRACE(stored);
    LoopStageNum way = Loaded(stored);
    EXPECT_EQ(toJson(way.GetAllData()), written);
    // Wave 8 lies in the stage of waves 6 to 10, so a defeat leads to 6; the missing wave 31 falls
    // back to 1.
    EXPECT_EQ(way.ifDieRollBackStageId, rollBack);
  }
  // Going on from a part of it would overwrite the rest.
  for (const char* broken : {R"({"NowMax":"far"})", R"({"_C":"3000000000"})", R"({"StageReward":[1,"x"]})"})
    EXPECT_THROW(Loaded(broken), StoredFields::Error) << broken;
}

TEST_F(RoadProgress, AVictoryLeadsOnAndADefeatToTheStagesFirstWave) {
  struct {
    const char* name;
    int wave, highest, defeats;
    bool won;
    std::vector<int> after;  // wave, highest, defeats, where a defeat leads to
  } cases[] = {
      {"the first victory", 1, 1, 0, true, {2, 2, 0, 1}},
      {"a defeat", 8, 8, 0, false, {6, 8, 1, 6}},
      {"within the stage defeats are remembered", 6, 8, 1, true, {7, 8, 1, 6}},
      {"the next stage", 10, 10, 3, true, {11, 11, 0, 11}},
      {"the end of the road", 30, 30, 2, true, {26, 30, 2, 26}},
  };
  for (auto& one : cases) {
    SCOPED_TRACE(one.name);
    LoopStageNum way("loopStageNum");
    way.ChangeStage(one.wave);
    way.MaxClearStage = one.highest;
    way.StageTry = one.defeats;
    // Has to follow ChangeStage. Otherwise the first wave would still be 1, and the victory on
    // wave 6 would look like a new stage and clear the defeats.
    way.SetDieRollBackStageId();
    // Cleared first, so that the check below shows that UpdateMaxStage itself raised it.
    Account::Inst->UpdateCall = false;
    way.UpdateMaxStage(one.won);
    EXPECT_THAT(one.after, ElementsAre(way.CurrentStage, way.MaxClearStage, way.StageTry, way.ifDieRollBackStageId));
    EXPECT_TRUE(Account::Inst->UpdateCall);
  }
}

TEST_F(RoadProgress, TheLastWaveIsWonOnceAndForGood) {
  LoopStageNum way("loopStageNum");
  way.ChangeStage(30);
  way.MaxClearStage = 30;
  way.SetDieRollBackStageId();
  way.UpdateMaxStage(false);
  EXPECT_FALSE(way.HasWon(30));
  // The defeat led back to 26, so the last wave has to be chosen again.
  way.ChangeStage(30);
  way.UpdateMaxStage(true);
  // This victory is on wave 26 and leads to 27. The highest wave stays 30, so isRoadWon is not
  // cleared.
  way.UpdateMaxStage(true);  // its stage begins again
  EXPECT_TRUE(Reloaded(way).HasWon(30));
}

TEST_F(RoadProgress, PaysItsRewardsOnceAndInTheirOrder) {
  sheets.tables->dic_StageReward =
      TestTable<Excel::StageRewardDic>({"ID=7 Stage=10 BoxID=1", "ID=3 Stage=5 BoxID=2", "ID=5 Stage=12 BoxID=1"});
  sheets.tables->dic_ArmsBox =
      TestTable<Excel::ArmsBoxDic>({"EventID=1 BoxID=1 EventType=4 Ratio=999999 RewardCount_Min=10 RewardCount_Max=10",
                                    "EventID=2 BoxID=2 EventType=4 Ratio=999999 RewardCount_Min=1 RewardCount_Max=1"});
  auto diamonds = [] { return Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND).Value().ToInt(); };
  // Row 7 needs more than wave 10 and stops the search, although row 3 at stage 5 would be due.
  LoopStageNum way = Loaded(R"({"NowMax":10})");
  way.AddNewStageReward();
  EXPECT_EQ(diamonds(), 0);  // the second one waits for the first

  way.MaxClearStage = 12;
  std::vector<int> purse;
  // With 12 reached, the first round pays row 7 with 10 diamonds and the second row 3 with 1. Row
  // 5 at stage 12 is not due, so the third pays nothing. The reload in between shows that paid
  // rows are remembered by the save.
  for (int load = 0; load < 3; load++) {
    way.AddNewStageReward();
    purse.push_back(diamonds());
    way = Reloaded(way);
  }
  EXPECT_THAT(purse, ElementsAre(10, 11, 11));
  EXPECT_THAT(way.StageReward, ElementsAre(7, 3));
}

TEST_F(RoadProgress, CountsWholeSecondsOfPlay) {
  LoopStageNum way = Loaded(R"({"PlayTime":1000})");
  way.AddPlayTime(100.9);
  way.GetAllData();  // a save counts nothing twice
  LoopStageNum next = Reloaded(way);
  EXPECT_EQ(next.CurrentPlayTime(), 1100u);
  // The 0.9 seconds of the first run were dropped by its save; otherwise this half second would
  // make 1101.
  next.AddPlayTime(0.5);
  EXPECT_EQ(next.GetAllData()["PlayTime"].integer(), 1100);
}

TEST_F(RoadProgress, AnAbsenceGrowsUntilItsRewardIsTaken) {
  // Sets the clock before measuring, and returns the length of the absence.
  auto at = [](LoopStageNum& way, double seconds) {
    TimeControl::CurTime = seconds;
    way.UpdateLastCallNetworkTime();
    return way.LastGapWorkTime;
  };
  TimeControl::CurTime = 5000;
  LoopStageNum way = Loaded(R"({"_L":1000})");
  // The constructor has already measured: 5000 - 1000.
  EXPECT_EQ(way.LastGapWorkTime, 4000);
  EXPECT_EQ(at(way, 6000), 5000);
  EXPECT_EQ(at(way, 900), 5000);  // the clock was put back
  // Killed before the reward was taken, he is still away since then.
  EXPECT_EQ(Reloaded(way).LastCallNetworkTime, 1000);

  TimeControl::CurTime = 7000;
  // Taking the reward ends the absence, so from here each update moves the time along.
  way.SetReward(true);
  EXPECT_EQ(way.LastGapWorkTime, 0);
  at(way, 7060);
  EXPECT_EQ(way.LastCallNetworkTime, 7060);  // each save while he plays
  // A reward is pending again, which holds the start at 7060 although the clock goes on to 7100.
  way.SetReward(false);
  at(way, 7100);
  EXPECT_EQ(way.LastCallNetworkTime, 7060);
}

}  // namespace
