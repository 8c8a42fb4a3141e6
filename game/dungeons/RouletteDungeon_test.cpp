/*
 * Checks the roulette dungeon's state on small ladders made up for the purpose: 25 levels for the
 * dungeon and 3 for the event. Stored accounts are written as maps or JSON and read through the
 * loading constructor, so its repairs run as they would for a player. Other tests work on the live
 * account's dungeon, drawing windows and guests and climbing levels. Where a draw is random, the
 * weights or the number of tries make the outcome all but certain.
 */
#include "game/dungeons/RouletteDungeon.h"

#include <gmock/gmock.h>

#include "engine/value/Json.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/core/UnitID.h"
#include "game/dungeons/RouletteTables.h"
#include "game/tables/sheets/TestTable.h"

using testing::Contains;
using testing::Each;
using testing::SizeIs;

namespace {

/// A ladder whose windows show a 2, 9,999 times of 10,000. From the ninth level on they show nothing.
template <class Table>
std::shared_ptr<Table> Ladder(int levels) {
  std::string rows;
  // The last column holds the weights. With [0,10000], a draw of 0 gives grade 1 and the others
  // grade 2; with [0,-1] the sums are 0 and -1, which no draw from 1 on can stop at.
  for (int i = 1; i <= levels; i++)
    rows += fmt::format("{}\t1\t1\t1\t1\t0\t0\t[0]\t[0]\t[0]\t8\t[0]\t[0]\t1\t0\t1\t1\t[1001]\t[1]\t[0,{}]\t", i,
                        i < 9 ? 10000 : -1);
  // Rows are joined by the same tab as cells, so the one after the last cell is taken off. There
  // must be at least one level, as an empty string has nothing to take.
  rows.pop_back();
  return Excel::TableReader::Read<Table>(rows);
}

struct DungeonState : testing::Test, TestBelongings {
  DungeonState() {
    shipped.tables->dic_RouletteDungeonData = Ladder<Excel::RouletteDungeonDataDic>(25);
    shipped.tables->dic_EventRouletteDungeonData = Ladder<Excel::EventRouletteDungeonDataDic>(3);
    // Made after the tables are in place, because its constructor sizes the lists by their row
    // counts.
    live().rouletteDungeon = std::make_unique<RouletteDungeon>("rouletteDungeon");
  }
  RouletteDungeon& dungeon() { return *live().rouletteDungeon; }
  static std::unique_ptr<RouletteDungeon> read(const Map& stored) {
    return std::make_unique<RouletteDungeon>("rouletteDungeon", stored);
  }
  static std::unique_ptr<RouletteDungeon> read(const char* stored) { return read(fromJson(stored).map()); }
};

TEST(RouletteDungeonData, DrawsGradesByTheirWeights) {
  struct {
    std::vector<int> weights;
    int drawn, grade;
  } cases[] = {
      {{5000, 3000, 1500, 500}, 0, 1},
      {{5000, 3000, 1500, 500}, 5000, 1},
      {{5000, 3000, 1500, 500}, 5001, 2},
      {{5000, 3000, 1500, 500}, 9500, 3},
      {{5000, 3000, 1500, 500}, 9999, 4},
      {{0, 10000}, 0, 1},
      {{0, 10000}, 1, 2},
      {{3000, 3000}, 6000, 2},
      {{3000, 3000}, 6001, 0},
  };
  // A sum that equals the draw still counts: 5000 stays in grade 1, while 5001 passes on to 8000
  // and grade 2. Weights of 3000 and 3000 end at 6000, so 6001 finds no grade.
  for (auto& [weights, drawn, grade] : cases) {
    Excel::RouletteDungeonData row;
    row.RewardRatio = weights;
    EXPECT_EQ(row.GradeOf(drawn), grade) << drawn << " of " << testing::PrintToString(weights);
  }
}

TEST_F(DungeonState, IsReadAsItWasStored) {
  Map fresh = dungeon().GetAllData();
  // Three zeros, one for each row of the event's sheet.
  EXPECT_EQ(toJson(fresh["_er"]), "[0,0,0]");
  EXPECT_THAT(fresh["_f"].list(), SizeIs(25));
  EXPECT_EQ(read(fresh)->GetAllData(), fresh);

  // The stone dungeon's day is stored in the same map, so its keys have to survive the trip
  // through this class too.
  const engine::Value stone = fromJson(
      R"({"_dr":152,"_db":[1001,1002],"_dt":1767249020,"_dc":10,"_dp":2,"_da":{"Saturday":3,"Sunday":5},"_ds":[1003,0]})");
  Map stored = read(stone.map())->GetAllData();
  for (auto& [key, value] : stone.map()) EXPECT_EQ(stored[key], value) << key;
}

TEST_F(DungeonState, OnlyTheWayItselfMustBeReadable) {
  // Text that is no number becomes 0, but "3" and "True" are still understood.
  auto damaged = read(R"({"_dt":"abc","_dc":"x","_ds":[1001,"?"],"_et":1011,"_em":"3","_ef":["True",false]})");
  EXPECT_EQ(damaged->lastUpdateTime, 0);
  EXPECT_EQ(damaged->spawnList, (std::vector{1001, 0}));
  EXPECT_EQ(damaged->Event.MaxLevel, 3);
  EXPECT_TRUE(damaged->Event.IsFirstRewardAcquired(1));
  EXPECT_EQ(read(R"({"_c":7})")->MaxLevel, 7);
  // The first two damage the ladder's own numbers, which are read strictly. The others have a
  // number where a list belongs and a list where a map belongs.
  for (const char* stored : {R"({"_c":"abc"})", R"({"_r":[1,"x"]})", R"({"_db":7})", R"({"_da":[1]})"})
    EXPECT_THROW(read(stored), StoredFields::Error) << stored;
}

TEST_F(DungeonState, TheEventBeginsAnewWithAnotherGuest) {
  auto state = read(R"({"_et":1005,"_em":3,"_ec":2,"_er":[111,222,333],"_ef":[true,true,false],"_m":4,"_c":2})");
  EXPECT_EQ(state->Event.MaxLevel, 1);
  EXPECT_EQ(state->Event.NowLevel, 1);
  EXPECT_THAT(state->Event.RouletteResultList, testing::ElementsAre(0, 0, 0));
  EXPECT_FALSE(state->Event.IsFirstRewardAcquired(1));
  EXPECT_EQ(state->MaxLevel, 4);
  EXPECT_EQ(state->GetAllData()["_et"], int(App::Enum::UnitID::HukJo));
}

TEST_F(DungeonState, WhoHadWonTheLastLevelGoesOnWhenTheLadderGrows) {
  Map stored = dungeon().GetAllData();
  engine::List results(20, 0), won(20, false);
  stored.set("_m", 20), stored.set("_c", 20), stored.set("_r", results), stored.set("_f", won);
  // Level 20 is open but not won, so the five further levels stay closed.
  EXPECT_EQ(read(stored)->MaxLevel, 20);
  won.back() = true;
  stored.set("_f", won);
  auto grown = read(stored);
  EXPECT_EQ(grown->MaxLevel, 21);
  EXPECT_EQ(grown->NowLevel, 21);
  EXPECT_THAT(grown->RouletteResultList, SizeIs(25));
  // The state saved after growing has 25 results, as many as the sheet has rows, so
  // OpenGrownLadder finds nothing new.
  EXPECT_EQ(read(grown->GetAllData())->MaxLevel, 21) << "each load opens no further one";
}

TEST_F(DungeonState, WindowsKeepWhatTheyShow) {
  int result = 0;
  changed();
  ASSERT_TRUE(dungeon().SetRouletteReward(2, result));
  EXPECT_EQ(dungeon().TryGetRewardResult(2), result);
  // Each window shows at least grade 1, which makes 111 the smallest full result.
  EXPECT_GE(result, 111);
  loadAnew();
  EXPECT_EQ(dungeon().TryGetRewardResult(2), result);

  dungeon().RouletteResultList[1] = 312;
  // The first window is the last digit: 312 % 10 is 2, 312 % 100 / 10 is 1, and 312 % 1000 / 100
  // is 3.
  for (int slot = 0; slot < 3; slot++) EXPECT_EQ(dungeon().GetRewardType(slot, 2), (std::array{2, 1, 3}[slot]));
  EXPECT_FALSE(dungeon().IsJackpot(2));
  dungeon().RouletteResultList[1] = 333;
  EXPECT_TRUE(dungeon().IsJackpot(2));

  // The old result is planted to show that a failed draw wipes it as well.
  dungeon().RouletteResultList[8] = 222;
  EXPECT_FALSE(dungeon().SetRouletteReward(9, result)) << "its weights end before any draw";
  EXPECT_EQ(dungeon().TryGetRewardResult(9), 0);
  EXPECT_FALSE(dungeon().SetRouletteReward(26, result));
  EXPECT_TRUE(dungeon().Event.SetRouletteReward(3, result));
}

TEST_F(DungeonState, GuestsAreTheirOwnUntilLevelTwenty) {
  give(REWARD_TYPE::CHARACTER, 1001);
  std::set<int> low, high;
  // Level 19 is the last that draws from the player's own heroes, level 20 the first that draws
  // from all.
  for (int i = 0; i < 300; i++) low.insert(dungeon().SetHelper(19)), high.insert(dungeon().SetHelper(20));
  auto isOwned = [&](int id) { return live().characters->ContainsKey(id); };
  EXPECT_THAT(low, Each(testing::Truly(isOwned)));
  EXPECT_THAT(high, Contains(testing::Not(testing::Truly(isOwned))));
  for (auto& drawn : {low, high}) {
    EXPECT_FALSE(drawn.contains(Excel::CharacterDic::TouchAttackIdx));
    EXPECT_FALSE(drawn.contains(Excel::CharacterDic::BarricadeIndex));
  }
  // Asking does not lengthen the list; it ends at 20, the highest level drawn for.
  EXPECT_EQ(dungeon().TryGetHelper(24), 0);
  EXPECT_THAT(dungeon().RouletteHelperList, SizeIs(20));
  EXPECT_EQ(dungeon().Event.SetHelper(1), App::Enum::UnitID::HukJo);
}

TEST_F(DungeonState, OnlyTheHighestLevelOpensTheNext) {
  dungeon().LevelUp();
  EXPECT_EQ(dungeon().MaxLevel, 2);
  EXPECT_EQ(dungeon().NowLevel, 2);
  dungeon().NowLevel = 1;
  dungeon().LevelUp();
  EXPECT_EQ(dungeon().MaxLevel, 2);
  // On the last level there is nothing above to open, so LevelUp leaves everything as it is.
  dungeon().MaxLevel = dungeon().NowLevel = 25;
  dungeon().LevelUp();
  EXPECT_EQ(dungeon().MaxLevel, 25);
}

}  // namespace
