/*
 * Calls the log methods of the manager on a signed-in account and reads back what the local store
 * has recorded. Each event comes back as one text, its name before a blank and its parameter as
 * JSON. The first test compares whole texts, the second one only the names that a passed wave
 * adds.
 */
#include <gtest/gtest.h>

#include "engine/cloud/local/Store.h"
#include "game/account/Account.h"
#include "game/account/cloud/TestCloudGame.h"
#include "game/core/time/TimeControl.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/stages/StageData.h"

namespace {

struct Statistics : testing::Test, TestCloudGame {
  Statistics() {
    // The account has to be loaded before play time can be added to it. These 90 seconds are the
    // "play_time":90.0 of the expected events.
    signIn();
    wait(manager().GetUserDB());
    Account::Inst->loopStageNum->AddPlayTime(90);
  }
  std::vector<std::string> events() {
    return wait(local->store()->call(world.queue(), [](auto& records) { return records.events(); }));
  }
};

TEST_F(Statistics, OnlyTheFirstSteps) {
  // Both edges are tried: 1 is too few for a character event but enough for a dungeon, and 11 is
  // too many for both.
  for (int count : {1, 2, 10, 11}) {
    manager().GetCharacterLog(count);
    manager().ClearDungeonLog(count);
  }
  manager().SendStageResultLog("x");
  EXPECT_EQ(events(),
            (std::vector<std::string>{R"(Dungeon_step1 {"play_time":90.0})", R"(Character_get1 {"play_time":90.0})",
                                      R"(Dungeon_step2 {"play_time":90.0})", R"(Character_get9 {"play_time":90.0})",
                                      R"(Dungeon_step10 {"play_time":90.0})", R"(StageResult {"Data":"x"})"}));
}

TEST_F(Statistics, AStageCountsWhenItsLastWaveIsPassedAndItIsAMilestone) {
  std::string waves;
  for (int wave = 1; wave <= 371; wave++) waves += fmt::format("{}\t0\t0\t", wave);
  waves.pop_back();
  sheets.tables->dic_StageData = Excel::TableReader::Read<Excel::StageDataDic>(waves);
  auto passed = [&](int wave) {
    size_t before = events().size();
    manager().StageClearLog(wave);
    std::string names;
    auto after = events();
    // Keeps the name with the blank behind it, hence the blank at the end of the expected texts.
    // An event with no parameter has no blank and would add nothing.
    for (size_t i = before; i < after.size(); i++) names += after[i].substr(0, after[i].find(' ') + 1);
    return names;
  };
  EXPECT_EQ(passed(4), "");
  EXPECT_EQ(passed(5), "Day1_clearstage1 Stage_clear1 ");
  double created = double(Account::Inst->accountLV->GetCreateAccountTime());
  // Exactly one day after the account was made the comparison with `firstDay` fails, so
  // Day1_clearstage2 must be missing.
  TimeControl::SetServerTime(created + 86'400 - TimeControl::GapTime);
  EXPECT_EQ(passed(10), "Stage_clear2 ");
  EXPECT_EQ(passed(270), "");  // stage 35
  EXPECT_EQ(passed(370), "Stage_clear45 ");
  EXPECT_EQ(passed(371), "");  // no wave follows
  EXPECT_EQ(passed(400), "");
}

}  // namespace
