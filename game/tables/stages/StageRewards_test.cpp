// Tables whose rows are found in another way than by their key.
#include "game/tables/stages/StageRewards.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/core/TestGame.h"
#include "game/tables/Coupons.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/TestTable.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/RunStages.h"
#include "game/tables/stages/StageBuffs.h"

namespace Excel {
namespace {

using testing::ElementsAre;
using testing::Pointee;

TEST(RewardTrack, IsWalkedByStage) {
  // The rows are out of order on purpose, so a track left in sheet order would fail.
  auto track = TestTable<StageReward3Dic>({"ID=3 Stage=30", "ID=1 Stage=10", "ID=2 Stage=20"});
  for (int place = 0; place < 3; place++) {
    EXPECT_EQ(track->At(place).Stage, 10 * (place + 1));
    EXPECT_EQ(track->getIdFindIdIdex(place + 1), place);
  }
  EXPECT_EQ(track->getIdFindIdIdex(0), -1);
}

TEST(Backgrounds, TakeTurns) {
  // Only maps with UseStage=1 take part, in sheet order: 3, 8, 5. Map 4 is passed over, and stage
  // 4 starts again with 3.
  auto maps = TestTable<StageBGDic>({"MapID=3 UseStage=1", "MapID=4", "MapID=8 UseStage=1", "MapID=5 UseStage=1"});
  std::vector<int> shown;
  for (int stage = 1; stage <= 5; stage++) shown.push_back(maps->GetStageBGID(stage));
  EXPECT_THAT(shown, ElementsAre(3, 8, 5, 3, 8));
  // With no map to use, the answer is 0.
  EXPECT_EQ(TestTable<StageBGDic>({"MapID=4"})->GetStageBGID(1), 0);
}

TEST(RunBosses, ActInTheOrderOfTheSheet) {
  // The IDs fall from row to row, so sorting by key would put 400 before 500.
  auto steps = TestTable<S2_BossAttackAIDic>(
      {"ID=7 MonID=1 ActiveID=500", "ID=5 MonID=2 ActiveID=1", "ID=3 MonID=1 ActiveID=400"});
  EXPECT_THAT(steps->TryGetNewSeq(1), Pointee(ElementsAre(500, 400)));
  // A row with ID 3 exists, but no monster 3: the lookup goes by MonID.
  EXPECT_EQ(steps->TryGetNewSeq(3), nullptr);
}

TEST(BossBuffs, AreListedByKindOfStage) {
  // Again the larger key comes first, to tell sheet order from key order.
  auto buffs = TestTable<StageBossBuffDataDic>({"idx=9 Type=1", "idx=4 Type=2", "idx=2 Type=1"});
  using Type = StageBossBuffDataDic::StageType;
  // The lists hold pointers to rows, so a row is recognised by its idx.
  auto number = [](int id) { return Pointee(testing::Field(&StageBossBuffData::idx, id)); };
  EXPECT_THAT(buffs->TryGetTypeLists(Type::ScenarioLoop), Pointee(ElementsAre(number(9), number(2))));
  EXPECT_EQ(buffs->TryGetTypeLists(Type::ScenarioRun), nullptr);
}

TEST(Costumes, OfAGroupShareTheirBonuses) {
  // The groups are formed by Costume_ID, and rows 1 and 3 share one although another row lies
  // between them.
  auto bonuses =
      TestTable<Costume_AbilityDic>({"Index=1 Costume_ID=7", "Index=2 Costume_ID=5", "Index=3 Costume_ID=7"});
  auto number = [](int id) { return Pointee(testing::Field(&Costume_Ability::Index, id)); };
  EXPECT_THAT(bonuses->TryGetValue(7), Pointee(ElementsAre(number(1), number(3))));
  EXPECT_EQ(bonuses->TryGetValue(3), nullptr);  // a row of that number is no group
}

TEST(Accessories, AreReinforcedByTheFirstBandThatHoldsTheirLevel) {
  // The bands overlap from 3 to 5, so level 4 shows which one wins.
  auto bands = TestTable<AccessoryReinforceRatioDic>(
      {"ID=1 ReinforceRatioGroupID=1 ReinforceRatioMinusMinValue=1 ReinforceRatioMinusMaxValue=5 contains=0.5",
       "ID=2 ReinforceRatioGroupID=1 ReinforceRatioMinusMinValue=3 ReinforceRatioMinusMaxValue=10 contains=0.2"});
  std::vector<float> chances;
  for (int level : {0, 4, 5, 10}) chances.push_back(bands->GetRatio(1, level));
  // Level 4 takes the first band. Level 5 already takes the second, so a band's upper end is not
  // part of it; for the same reason 10 is in none. Outside the bands the chance is 0.05.
  EXPECT_THAT(chances, ElementsAre(0.05f, 0.5f, 0.2f, 0.05f));
}

TEST(Coupons, AreReadInAnyCase) {
  // Both codes are the same but for their case; the first row keeps the code.
  auto coupons = TestTable<CouponDic>({"idx=1 Coupon_Code=OpenSesame", "idx=2 Coupon_Code=OPENSESAME"});
  EXPECT_EQ(coupons->TryGetValue("opensesamE")->idx, 1);
  // One letter is missing: the whole code has to match, not just its beginning.
  EXPECT_EQ(coupons->TryGetValue("opensesam"), nullptr);
}

}  // namespace
}  // namespace Excel
