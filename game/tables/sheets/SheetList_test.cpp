/*
 * Builds the registry from sheets packed in memory and checks what it answers: how it takes a
 * missing sheet, which buffs it finds for a mode and wave, and in which order it gives reward
 * tiers. Pack fills in the needed sheets that a test does not name, so each test spells out just
 * the rows it is about. The tier test needs no pack, as it hands its own small table to the
 * registry.
 */
#include "game/tables/sheets/SheetList.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/value/Value.h"
#include "game/core/SceneList.h"
#include "game/core/TestGame.h"
#include "game/core/text/Base64Zip.h"
#include "game/tables/Sounds.h"
#include "game/tables/stages/StageBuffs.h"

namespace Excel {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// A pack with every needed sheet, mostly empty.
engine::Map Pack(std::map<std::string, std::string> sheets) {
  std::string numbers, texts;
#define CONSTANT(name) numbers += #name "\t1\t";
#include "game/tables/sheets/Constants.inc"
// The list of names is included once per kind of text, so each list must undefine its macro at its
// end: a second definition with another body would not compile.
#define CONSTANT(name) texts += #name "\t1\t";
#include "game/tables/sheets/TextConstants.inc"
  // emplace leaves a sheet that the test has given untouched; these are fallbacks.
  sheets.emplace("CONST", numbers);
  sheets.emplace("CONST_STRING", texts);
// Sheets that are not needed expand to nothing and stay out of the pack, which is how Sound comes
// to be missing below.
#define SHEET(name)
#define NEEDED_SHEET(name) sheets.emplace(#name, "");
#include "game/tables/sheets/SheetNames.inc"
  engine::Map pack;
  for (auto& [name, text] : sheets) pack.set(name, Base64Zip::Zip(text));
  return pack;
}

struct Registry : testing::Test, TestGame {};

TEST_F(Registry, AMissingSheetIsAnEmptyTableOrAnErrorByName) {
  engine::Map pack = Pack({});
  SheetList sheets(pack);
  EXPECT_TRUE(sheets.dic_Sound);
  // The space after the name keeps a sheet whose name merely begins with Sound from matching.
  EXPECT_THAT(logged,
              testing::Contains(testing::Field(&engine::log::Entry::message, HasSubstr("sheet Sound "))).Times(1));

  pack.remove("Character");
  try {
    SheetList broken(pack);
    FAIL();
  } catch (const SheetError& error) {
    // No row or column in the message: the fault is the whole sheet's.
    EXPECT_STREQ(error.what(), "Character: the sheet is missing");
  }
}

TEST_F(Registry, BattlesMeetBuffsByModeAndWave) {
  SheetList sheets(Pack({{"StageBuffEncounter",
                          "1\t2\t1\t1\t10\t6000\t7\t0\t"
                          "2\t2\t1\t5\t20\t4000\t7\t0\t"
                          "3\t11\t1\t1\t9\t0\t7\t0"},
                         {"BuffEncounterGroup", "1\t7\t2\t1.5\t1\t2\t8\t2\t1.5\t1\t3\t7\t3\t2\t0"}}));
  // Wave 7 lies within both 1 to 10 and 5 to 20, so either row may come; wave 1 lies in the first
  // alone, and 21 in neither.
  std::map<int, int> met;
  for (int i = 0; i < 1000; i++) {
    if (auto* buff = sheets.TryGetBuffList(::SceneList::Scenario_Loop, 7)) met[buff->Idx]++;
    if (auto* buff = sheets.TryGetBuffList(::SceneList::Scenario_Loop, 1)) EXPECT_EQ(buff->Idx, 1);
    EXPECT_EQ(sheets.TryGetBuffList(::SceneList::Scenario_Loop, 21), nullptr);
    EXPECT_EQ(sheets.TryGetBuffList(::SceneList::PvP, 1), nullptr);
  }
  EXPECT_EQ(met[1] + met[2], 1000);  // a full ratio always meets one
  // The rows must share about evenly, though their ratios are 6000 and 4000. Even shares lie near
  // 500, far above the bound; shares by ratio would put the second near 400 and fail about every
  // other run.
  EXPECT_GT(met[1], 400);
  EXPECT_GT(met[2], 400);

  auto* group = sheets.TryGetBuffGroup(7);
  ASSERT_TRUE(group);
  EXPECT_THAT(*group,
              ElementsAre(testing::Field(&BuffEncounterGroup::Idx, 1), testing::Field(&BuffEncounterGroup::Idx, 3)));
  EXPECT_EQ(sheets.TryGetBuffGroup(9), nullptr);
}

struct TierRow {
  COLUMNS((int, Idx), (int, Area), (std::int64_t, FixedLevel), (int, RankingPercent))
};
class TierRowDic : public CustomDic<int, TierRow> {};
struct Tier {
  explicit Tier(const TierRow& row) : Idx(row.Idx), FixedLevel(row.FixedLevel), RankingPercent(row.RankingPercent) {}
  int Idx;
  std::int64_t FixedLevel;
  int RankingPercent;
};

TEST_F(Registry, RewardTiersFollowTheAreaThatIsAskedFor) {
  SheetList sheets;
  // Cells run Idx, Area, FixedLevel, RankingPercent. In area 1 the fixed levels 1, 2, 3 come first
  // (rows 2, 6, 1), then the percentages 10 and 40 (rows 4, 3).
  auto table =
      TableReader::Read<TierRowDic>("1\t1\t3\t0\t2\t1\t1\t0\t3\t1\t0\t40\t4\t1\t0\t10\t5\t2\t2\t0\t6\t1\t2\t0");
  auto ids = [&](int area) {
    std::vector<int> found;
    for (auto& tier : *sheets.RewardTiers<Tier>(*table, area, [&](auto& row) { return row.Area == area; }))
      found.push_back(tier.Idx);
    return found;
  };
  EXPECT_THAT(ids(1), ElementsAre(2, 6, 1, 4, 3));
  EXPECT_THAT(ids(2), ElementsAre(5));
  // Asked again after another area, so an answer kept from the call before would show.
  EXPECT_THAT(ids(1), ElementsAre(2, 6, 1, 4, 3));
}

}  // namespace
}  // namespace Excel
