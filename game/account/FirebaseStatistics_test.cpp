/*
 * Calls the milestone logs with several counts, then reads from the local store which events were
 * recorded, in which order and with which play time.
 */
#include <gtest/gtest.h>

#include "engine/cloud/local/Store.h"
#include "game/account/Account.h"
#include "game/account/TestCloudGame.h"
#include "game/stage/LoopStageNum.h"

namespace {

TEST(Statistics, OnlyTheFirstSteps) {
  TestCloudGame game;
  game.signIn();
  game.wait(game.manager().GetUserDB());
  Account::Inst->loopStageNum->CurrentPlayTime = 90;
  // Character events are named one below the count: 2 logs Character_get1 and 10 logs
  // Character_get9, while 1 logs nothing. Dungeon events carry the count itself, and 11 is past
  // the last step of both.
  for (int count : {1, 2, 10, 11}) {
    game.manager().GetCharacterLog(count);
    game.manager().ClearDungeonLog(count);
  }
  game.manager().SendStageResultLog("x");
  auto events =
      game.wait(game.local->store()->call(game.world.queue(), [](auto& records) { return records.events(); }));
  EXPECT_EQ(events,
            (std::vector<std::string>{R"(Dungeon_step1 {"play_time":90.0})", R"(Character_get1 {"play_time":90.0})",
                                      R"(Dungeon_step2 {"play_time":90.0})", R"(Character_get9 {"play_time":90.0})",
                                      R"(Dungeon_step10 {"play_time":90.0})", R"(StageResult {"Data":"x"})"}));
}

}  // namespace
