/*
 * Checks the name keys of stats and the writing of their values. The names come from static
 * functions and need no table; the values are read against a tiny language that has just two
 * units.
 */
#include "game/tables/texts/LanguageDic.h"

#include <gtest/gtest.h>

#include "game/core/numbers/BigIntegerExtend.h"

namespace Excel {
namespace {

using App::Enum::STAT_TARGET;
using App::Enum::STATS;

TEST(LanguageDic, NamesOfStats) {
  // The cases cover a separate name in collections, one name for both, a collection name used in
  // both places, no name in collections, a key taken as it is, and a target without names.
  struct {
    STAT_TARGET target;
    STATS stat;
    const char *name, *inCollections;
  } cases[] = {
      {STAT_TARGET::UNIT, STATS::HP, "UI_StatName_001", "COLLECTION_UI_StatName_001"},
      {STAT_TARGET::UNIT, STATS::GUILD_RAID_DEF, "UI_StatName_303", "UI_StatName_303"},
      {STAT_TARGET::GROUP, STATS::GUILD_RAID_ATTSPEED, "UI_StatName_308", "UI_StatName_308"},
      {STAT_TARGET::GROUP, STATS::AC_SECOND_SKILLCOLLTIME_DECREASE, "COLLECTION_UI_StatName_028",
       "COLLECTION_UI_StatName_028"},
      {STAT_TARGET::Account, STATS::AtkTypeBonus, "UI_StatName_137", ""},
      {STAT_TARGET::TOUCHATTACK, STATS::AC_TOUCHATTACK_MOVSPEED_UP, "UI_StatName_950", ""},
      {STAT_TARGET::UNIT, STATS::BasedGoldPumpByCharacterCount, "CostumeGoldPumpText", "CostumeGoldPumpText"},
      {STAT_TARGET::ENEMY_UNIT, STATS::HP, "", ""},
  };
  for (auto& c : cases) {
    EXPECT_EQ(LanguageDic::GetStatsName(c.target, c.stat, false), c.name);
    EXPECT_EQ(LanguageDic::GetCollectionStatsName(c.target, c.stat, false), c.inCollections);
  }
  EXPECT_EQ(LanguageDic::GetStatsName(STAT_TARGET::ENEMY_UNIT, STATS::HP, true), "ENEMY_UNIT-HP");
  // Target and stat without names of their own appear as their numbers, 5 and 999, run together.
  EXPECT_EQ(LanguageDic::GetCollectionStatsName(STAT_TARGET(5), STATS(999), true), "5999");
}

TEST(LanguageDic, ValuesOfStats) {
  // Keys and texts alternate between tabs. The space before Lv. belongs to the unit, which is
  // added without one.
  auto texts = TableReader::Read<LanguageDic>("UI_Character_024\ts\tUI_StatName_063\t Lv.");
  // From 1000 on, a value is shortened with a letter before its unit is added, so 1500 seconds are
  // 1.5as.
  struct {
    STATS stat;
    BigIntegerExtend value;
    const char* text;
  } cases[] = {
      {STATS::CRIT, 0.125f, "12.5%"},
      {STATS::HP, 0.5f, "50%"},
      {STATS::AC_STAGE_GOLD_GET_UP, 12, "1.2a%"},
      {STATS::LEVEL_UP, 3, "3"},
      {STATS::LEVEL_DOWN, 2, "2"},
      {STATS::GUILD_RAID_LV_DOWN, 2, "2 Lv."},
      {STATS::Breaktime, 1.5f, "1.5s"},
      {STATS::BUSTER_SEC, 1500, "1.5as"},
      {STATS::BASE_HP, 1500, "1.5a"},
      {STATS::AC_BOSS_BOX_DROP_MAXIMUM_INCREASE, 5, "5"},  // no text for boxes
  };
  for (auto& c : cases) EXPECT_EQ(texts->GetStatsString(c.stat, c.value), c.text) << int(c.stat);
}

}  // namespace
}  // namespace Excel
