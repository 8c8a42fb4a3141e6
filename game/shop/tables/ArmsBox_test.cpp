/*
 * Opens boxes made from short text rows and compares the goods, written as text. The fixture
 * supplies small tables and a fixed seed; a test replaces the box table through rows() and then
 * opens a box once, or ten thousand times to check its odds. Those frequency checks allow a
 * deviation of 200.
 */
#include "game/shop/tables/ArmsBox.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/shop/TestPurse.h"
#include "game/shop/monthly/MonthlyManager.h"
#include "game/shop/tables/GoldProduct.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/Display.h"

namespace Excel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct ArmsBoxes : testing::Test, TestPurse {
  ArmsBoxes() {
    tables->dic_Character = TestTable<CharacterDic>({"ID=1001 CharType=1 UnitType=1"});
    live().characters->Data[1001] = std::make_shared<::Character>(nullptr, 1001);
    tables->dic_Arms = TestTable<ArmsDic>({"ID=11 Type=1 Grade=1 RealGrade=1", "ID=12 Type=1 Grade=1 RealGrade=2"});
    tables->dic_Stone = TestTable<StoneDic>({"ID=21 Grade=1", "ID=22 Grade=2"});
    tables->dic_Active = TestTable<ActiveDic>({"ID=31 Grade=1", "ID=32 Grade=2"});
    tables->dic_GoldProduct = std::make_shared<GoldProductDic>();
    tables->dic_CONST->BlackTicket_Rate = 10;
    // A fixed seed makes the counted frequencies the same on every run.
    world.random().seed(3);
  }
  void rows(std::initializer_list<std::string_view> all) { tables->dic_ArmsBox = TestTable<ArmsBoxDic>(all); }
  /// "GOLD 5" or, with an id, "WEAPON 11 x 1".
  std::vector<std::string> open(int box = 1) {
    std::vector<std::string> texts;
    for (auto& item : tables->dic_ArmsBox->GetBoxReward(box)) {
      std::string count = item.count.ToOriginString(false);
      // An id of 0 is left out of the text, which is why gold reads "GOLD 5".
      texts.push_back(item.value ? fmt::format("{} {} x {}", NameOf(item.Type()), item.value, count)
                                 : fmt::format("{} {}", NameOf(item.Type()), count));
    }
    return texts;
  }
  std::map<std::string, int> openOften(int times) {
    std::map<std::string, int> counts;
    for (int i = 0; i < times; i++)
      for (auto& text : open()) counts[text]++;
    return counts;
  }
};

// Row 1 is sorted to the front although it is written second. The weights add up to 10, so picks
// run from 0 to 9: 0 to 5 fall to the diamonds and 6 to 9 to the gold, hence 6000 and 4000. The
// gold count of 7 is ignored, as a pick by weight gives one.
TEST_F(ArmsBoxes, ByWeightGiveOneThingAndTheBorderBelongsToTheFirst) {
  rows({"EventID=2 BoxID=1 EventType=5 Ratio=5 BoxRatioType=2 RewardCount_Min=7 RewardCount_Max=7",
        "EventID=1 BoxID=1 EventType=4 Ratio=5 BoxRatioType=2"});
  auto counts = openOften(10000);
  EXPECT_NEAR(counts["DIAMOND 1"], 6000, 200);
  EXPECT_NEAR(counts["GOLD 1"], 4000, 200);
  EXPECT_EQ(counts.size(), 2u);
}

/// Nobody opens a box and finds nothing while there is something behind the row that was drawn.
TEST_F(ArmsBoxes, ByWeightARowThatGivesNothingLeavesItsTurnToTheNext) {
  // The weights add up to 10000000, so the highest pick is 9999999 and row 1 is always drawn. It
  // adds a monthly entry but no goods, row 2 finds no weapon of rarity 9, and row 3 gives the
  // diamond despite its weight of 0. Row 4 is not reached, because something has been won by then.
  rows({"EventID=1 BoxID=1 EventType=300 Ratio=9999999 BoxRatioType=2",
        "EventID=2 BoxID=1 EventType=2 Ratio=1 Rarity=9", "EventID=3 BoxID=1 EventType=4 Ratio=0",
        "EventID=4 BoxID=1 EventType=5 Ratio=0"});
  EXPECT_THAT(open(), ElementsAre("DIAMOND 1"));
  EXPECT_EQ(live().monthly->Count(), 1);
}

// A row passes when its draw from 0 to 999999 is not above its Ratio. So 999999 always passes,
// 249999 passes for 250000 of a million draws, or 2500 of 10000 openings, and -1 never does. The
// gold count is 3 or 4, as the upper end of 5 is excluded.
TEST_F(ArmsBoxes, RowByRowEachHasItsChanceAndItsCount) {
  rows({"EventID=1 BoxID=1 EventType=5 Ratio=999999 RewardCount_Min=3 RewardCount_Max=5",
        "EventID=2 BoxID=1 EventType=4 Ratio=249999 RewardCount_Min=1 RewardCount_Max=2",
        "EventID=3 BoxID=1 EventType=30 Ratio=-1 RewardCount_Min=1 RewardCount_Max=2"});
  auto counts = openOften(10000);
  EXPECT_NEAR(counts["GOLD 3"], 5000, 200);
  EXPECT_NEAR(counts["GOLD 4"], 5000, 200);
  EXPECT_NEAR(counts["DIAMOND 1"], 2500, 200);
  EXPECT_EQ(counts.size(), 3u);

  // The three rows share one limit of 10 for gold: the first takes 7, the second is cut from 6 to
  // 3, and the third finds nothing left.
  rows({"EventID=1 BoxID=1 EventType=5 Ratio=999999 RewardCount_Min=7 RewardCount_Max=7 RewardCount_Total=10",
        "EventID=2 BoxID=1 EventType=5 Ratio=999999 RewardCount_Min=6 RewardCount_Max=6 RewardCount_Total=10",
        "EventID=3 BoxID=1 EventType=5 Ratio=999999 RewardCount_Min=1 RewardCount_Max=1 RewardCount_Total=10"});
  EXPECT_THAT(open(), ElementsAre("GOLD 7", "GOLD 3"));
}

TEST_F(ArmsBoxes, EveryKindOfGoods) {
  // A bonus of one half, which turns the 4 apples below into 6 in the row that asks for it.
  live().AccountState.Set(App::Enum::STATS::AC_FIRST_APPLE_GET_UP_WITHBOX, 0.5);
  assets(REWARD_TYPE::BLACKTICKET_GOLD_PRICE).AddCost(1234567, true);
  tables->dic_StageData = TestTable<StageDataDic>({"Stage=1", "Stage=6"});
  tables->dic_GoldProduct = TableReader::Read<GoldProductDic>("1\t100\t2\t250\t3");
  live().loopStageNum->MaxClearStage = 6;  // of the second stage
  // Each row is opened with a count of 4 unless it sets its own maximum, so the expected texts
  // also show which kinds ignore the count: the stone pack gives a single stone, and the gold of
  // type 302 comes from the stage. Empty goods mean that nothing is won.
  struct {
    const char *row, *goods;
  } cases[] = {
      {"EventType=11 Class_Type=[12,3600]", "SHOP_BUFF 12 x 3600"},
      {"EventType=11 Class_Type=[12]", ""},
      {"EventType=14 Rarity=2", "CONVER_STONE_PACK 22 x 1"},
      {"EventType=14 Rarity=3", ""},
      {"EventType=39 FirstApplePlusCheck=1", "FirstApple 6"},
      {"EventType=39", "FirstApple 4"},
      {"EventType=156 Class_Type=[2]", "S2_SKILL_CARD 32 x 1"},
      {"EventType=156 Class_Type=[3]", ""},
      {"EventType=302", "GOLD 250"},
      {"EventType=303", "KARMA 100000"},
      {"EventType=12 Class_Type=[10011]", "COSTUME 10011 x 4"},
      {"EventType=2 Rarity=2", ""},
      {"EventType=5 RewardCount_Max=3", ""},  // the most lies below the least
  };
  for (auto& [row, goods] : cases) {
    SCOPED_TRACE(row);
    std::string full =
        fmt::format("EventID=1 BoxID=1 Ratio=999999 RewardCount_Min=4 {}{}", row,
                    std::string(row).find("RewardCount_Max") != std::string::npos ? "" : " RewardCount_Max=4");
    rows({full});
    auto found = open();
    // Only the first reward is compared; the skill card row wins four entries of one card each.
    EXPECT_EQ(found.empty() ? "" : found[0], goods);
  }
}

TEST_F(ArmsBoxes, LegendsHaveOddsOfTheirOwnAndTheDrawAlwaysEnds) {
  rows({"EventID=1 BoxID=1 EventType=2 Ratio=999999 Rarity=5 RewardCount_Min=1 RewardCount_Max=1"});
  auto& odds = *tables->dic_CONST;
  // These add up to 10000, which leaves no room for a fourth step.
  odds.LegendRatio_RealGrade17 = 6000, odds.LegendRatio_RealGrade18 = 2500, odds.LegendRatio_RealGrade19 = 1500;
  tables->dic_Arms = TestTable<ArmsDic>(
      {"ID=17 Type=1 Grade=5 RealGrade=17", "ID=18 Type=1 Grade=5 RealGrade=18", "ID=20 Type=1 Grade=5 RealGrade=20"});
  // No weapon of step 19 exists, so draws above 8500 are repeated and step 17 gets 6000 of 8500,
  // about 7059 openings.
  auto counts = openOften(10000);
  EXPECT_NEAR(counts["WEAPON 17 x 1"], 10000 * 6000 / 8500, 200);
  EXPECT_EQ(counts["WEAPON 20 x 1"], 0);
  // Step 20 has no odds left and 21 lies beyond the four steps, so the opening must end with
  // nothing instead of drawing forever.
  tables->dic_Arms = TestTable<ArmsDic>({"ID=20 Type=1 Grade=5 RealGrade=20", "ID=21 Type=1 Grade=5 RealGrade=21"});
  EXPECT_THAT(open(), IsEmpty());
}

// Box 1 lists level 2 first, so getting gold proves that level 1 was matched and not merely the
// first level taken. Box 2 has no level 1 and falls back to its only level, and box 3 does not
// exist. Once the account's box level is 2, box 1 gives diamonds.
TEST_F(ArmsBoxes, FollowTheBoxLevelOfTheAccount) {
  rows({"EventID=1 BoxID=1 BoxLv=2 EventType=4 Ratio=999999 RewardCount_Min=1 RewardCount_Max=1",
        "EventID=2 BoxID=1 BoxLv=1 EventType=5 Ratio=999999 RewardCount_Min=1 RewardCount_Max=1",
        "EventID=3 BoxID=2 BoxLv=2 EventType=30 Ratio=999999 RewardCount_Min=1 RewardCount_Max=1"});
  EXPECT_THAT(open(1), ElementsAre("GOLD 1"));
  EXPECT_THAT(open(2), ElementsAre("KARMA 1"));
  EXPECT_THAT(open(3), IsEmpty());
  tables->dic_AccountLv = TestTable<AccountLvDic>({"AccountLevel=1 Use=1 Armsbox_Lv=2"});
  live().accountLV->CurrentLV = 1;
  EXPECT_THAT(open(1), ElementsAre("DIAMOND 1"));
}

// Fifty openings are recorded, then repeated from the same seed. Chances and counts vary from one
// opening to the next, so an extra or missing draw would shift the results after it.
TEST_F(ArmsBoxes, TheSameSeedGivesTheSameGoods) {
  rows({"EventID=1 BoxID=1 EventType=3 Ratio=500000 Rarity=1 RewardCount_Min=1 RewardCount_Max=9",
        "EventID=2 BoxID=1 EventType=156 Class_Type=[1] Ratio=500000 RewardCount_Min=1 RewardCount_Max=9"});
  std::vector<std::vector<std::string>> first;
  for (bool again : {false, true}) {
    world.random().seed(5);
    for (std::size_t i = 0; i < 50; i++) {
      if (!again)
        first.push_back(open());
      else
        EXPECT_EQ(open(), first[i]);
    }
  }
}

}  // namespace
}  // namespace Excel
