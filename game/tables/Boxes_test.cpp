/*
 * Checks both draws of boss boxes on small tables written out in the tests. One test draws many
 * times and looks at which boxes came up at all; the other foretells each single draw from its
 * seed.
 */
#include "game/tables/Boxes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/core/TestGame.h"
#include "game/tables/sheets/TestTable.h"

namespace Excel {
namespace {

struct Boxes : testing::Test, TestGame {
  engine::Random& random = world.random().battle;
};

TEST_F(Boxes, ABossDropsOneOfThoseOfItsModeAndStage) {
  // The ranges of the first two rows share 10, so that both ends prove to be included.
  auto boxes =
      TestTable<BossRandomBoxDic>({"Idx=1 Type=1 CountMin=1 CountMax=10", "Idx=2 Type=1 CountMin=10 CountMax=20",
                                   "Idx=3 Type=2 CountMin=1 CountMax=99"});
  auto met = [&](::SceneList mode, int stage) {
    std::set<int> ids;
    // A hundred draws make it all but certain that each of two possible boxes turns up.
    for (int i = 0; i < 100; i++)
      if (auto* box = boxes->TryGetValue(mode, stage)) ids.insert(box->Idx);
    return ids;
  };
  using testing::ElementsAre;
  EXPECT_THAT(met(::SceneList::Scenario_Loop, 1), ElementsAre(1));
  EXPECT_THAT(met(::SceneList::Scenario_Loop, 10), ElementsAre(1, 2));
  EXPECT_THAT(met(::SceneList::Scenario_Loop, 20), ElementsAre(2));
  EXPECT_THAT(met(::SceneList::Scenario_Loop, 21), ElementsAre());
  EXPECT_THAT(met(::SceneList::Dungeon, 1), ElementsAre(3));
  EXPECT_THAT(met(::SceneList::PvP, 1), ElementsAre());
}

TEST_F(Boxes, TheLastOfAGroupTakesWhatTheWeightsLeave) {
  auto groups = TestTable<BossRandomBoxGroupDic>(
      {"Idx=1 GroupID=7 Ratio=3000", "Idx=2 GroupID=7 Ratio=3000", "Idx=9 GroupID=8", "Idx=3 GroupID=7 Ratio=3000"});
  for (std::uint64_t seed = 1; seed < 200; seed++) {
    // A second generator with the same seed yields the number that FindTryGetBox() is about to
    // draw.
    int drawn = engine::Random(seed).range(0, 10000);
    random.seed(seed);
    // Box 3 is expected from 6001 on, for its own weight up to 9000 and for the rest above. The
    // row of group 8 in between must not count.
    EXPECT_EQ(groups->FindTryGetBox(7)->Idx, drawn <= 3000 ? 1 : drawn <= 6000 ? 2 : 3) << drawn;
  }
  EXPECT_EQ(groups->FindTryGetBox(9), nullptr);
}

}  // namespace
}  // namespace Excel
