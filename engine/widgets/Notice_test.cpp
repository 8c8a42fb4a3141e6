/*
 * Checks that adding an action to a notice lets go of those whose owners are gone.
 */
#include "engine/widgets/Notice.h"

#include <gtest/gtest.h>

#include "engine/frame/TestWorld.h"

namespace engine {

TEST(NoticeTest, ActionsLeaveNothingOfOwnersThatCameAndWent) {
  TestWorld game;
  Notice<> notice;
  int runs = 0;
  Component* stays = &game.node().add<Component>();
  notice.add(stays, [&] { runs++; });
  auto before = game.world.counts().heldAfterFree;
  for (int i = 0; i < 20; i++) {
    Component* row = &game.node().add<Component>();
    // A row that still ran would add 100, so a count of 1 shows that `stays` alone answered.
    notice.add(row, [&] { runs += 100; });
    row->node().destroy();
    game.frames();
  }
  notice();
  EXPECT_EQ(runs, 1);
  EXPECT_LE(game.world.counts().heldAfterFree, before + 2) << "only the last row and its node";
}

}  // namespace engine
