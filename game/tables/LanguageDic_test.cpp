/*
 * Checks which text key names a stat, depending on its target and on whether a collection shows
 * it. With false as the last argument, a pair without a name gives an empty text; with true, one
 * made up of target and stat.
 */
#include "game/tables/LanguageDic.h"

#include <gtest/gtest.h>

namespace Excel {
namespace {

using App::Enum::STAT_TARGET;
using App::Enum::STATS;

TEST(LanguageDic, NamesOfStats) {
  struct {
    STAT_TARGET target;
    STATS stat;
    // In collections the key may gain a prefix, stay the same, or be missing although the stat has
    // a name elsewhere.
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
  // Here the bare numbers stand side by side without a dash: 5 and 999 give 5999.
  EXPECT_EQ(LanguageDic::GetCollectionStatsName(STAT_TARGET(5), STATS(999), true), "5999");
}

}  // namespace
}  // namespace Excel
