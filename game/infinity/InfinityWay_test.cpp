/*
 * Checks the paths between floors in two ways. The first test builds small tables through `ahead`
 * and compares the states of the next floor with fixed expectations. The second walks the shipped
 * sheets with Leads alone and looks for dead ends and tiles that cannot be reached.
 */
#include "game/infinity/InfinityWay.h"

#include <gmock/gmock.h>

#include <set>

#include "game/account/TestAccount.h"
#include "game/core/TestGame.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/tables/sheets/ShippedSheets.h"
#include "game/tables/sheets/TestTable.h"

using enum TileState;
using testing::ElementsAre;

namespace {

/// The states of the floor ahead, for whoever has taken tile `from` of a floor with `before` tiles.
std::vector<TileState> ahead(int before, int from, int next, int lost = 0) {
  TestGame game;
  TestAccount account;
  auto floors = TestTable<Excel::InfDungeonBaseDic>({"idx=0 RoundCount=1 RoundIndex=[1000]",
                                                     fmt::format("idx=1 Stage=1 RoundCount={}", before),
                                                     fmt::format("idx=2 Stage=2 RoundCount={}", next)});
  auto& dungeon = *account->InfinityDG;
  // One recorded step puts the player on floor 1, which makes floor 2 the next one. A `lost` of 0
  // means that no fight was lost there.
  dungeon.StepRecords = {from}, dungeon.FailedStageTileNum = lost;
  std::vector<TileState> states;
  for (int tile = 1; tile <= next; tile++)
    states.push_back(InfinityWay(*floors, dungeon).StateOf(*floors->Floor(2), tile));
  return states;
}

TEST(InfinityWay, TheLastTileDecidesWhatComesWithinReach) {
  EXPECT_THAT(ahead(1, 1, 3), ElementsAre(Next, Next, Wait));
  EXPECT_THAT(ahead(2, 1, 3), ElementsAre(Next, Next, Wait));
  EXPECT_THAT(ahead(2, 2, 3), ElementsAre(Wait, Next, Next));
  EXPECT_THAT(ahead(2, 2, 2), ElementsAre(Wait, Next));
  // From the first of three tiles only tile 1 is open, although the next floor has two.
  EXPECT_THAT(ahead(3, 1, 2), ElementsAre(Next, Wait));
  EXPECT_THAT(ahead(3, 2, 2), ElementsAre(Next, Next));
  EXPECT_THAT(ahead(3, 3, 3), ElementsAre(Wait, Next, Wait));
  EXPECT_THAT(ahead(3, 3, 1), ElementsAre(Next));  // or the week would end here
  // A defeat on tile 2 turns the others to Disable, where tile 1 would otherwise be Next and tile
  // 3 Wait.
  EXPECT_THAT(ahead(1, 1, 3, 2), ElementsAre(Disable, Next, Disable));
}

/// Every tile of the shipped map can be reached, and from each of them the end.
TEST(InfinityWay, NobodyIsEverCutOff) {
  TestGame game;
  ShippedSheets shipped;
  const auto& floors = *shipped.tables->dic_InfDungeonBase;
  const Excel::InfDungeonBase* before = floors.Floor(0);
  ASSERT_TRUE(before);
  // Compares each floor with the one before it and stops at the first number without a row, so
  // `before` ends up as the last floor in an unbroken line.
  for (int stage = 1; const auto* floor = floors.Floor(stage); stage++) {
    // Gathered over every starting tile, since a tile need only be reachable from one of them.
    std::set<int> reached;
    for (int from = 1; from <= before->RoundCount; from++) {
      // Each starting tile needs a way on of its own. Together with the count below, this holds
      // from floor to floor and so for the whole map.
      bool goesOn = false;
      for (int to = 1; to <= floor->RoundCount; to++)
        if (InfinityWay::Leads(before->RoundCount, from, floor->RoundCount, to)) goesOn = true, reached.insert(to);
      EXPECT_TRUE(goesOn) << "from floor " << stage - 1 << ", tile " << from;
    }
    EXPECT_EQ(int(reached.size()), floor->RoundCount) << "floor " << stage;
    before = floor;
  }
  // A gap in the floor numbers would end the loop early, and these two checks would then fail.
  EXPECT_EQ(before->TileAt(1), InfinityDGControl::EndTileIndex);
  EXPECT_EQ(before->Stage, 31);
}

}  // namespace
