// The stone dungeon: days on which nobody could get in, places without a point, and a giant who would stand still.
#include <numeric>

#include "game/dungeons/stone/StoneDay.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/dungeons/stone/battle/DaeSoongSoongNpcBossUnit.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "tools/sheetpack/Rewards.h"

using Giant = DaeSoongSoongNpcBossUnit;

namespace {

constexpr int ring = 9, monsters = 4, fixedPoint = 3;  // groups and a kind of Spwan
constexpr int wave = 32099;                            // of LevelDesign: who comes

}  // namespace

// Refusing does not leave the check, so a row can gather several complaints in one run. Weekday
// rows are held against the lands, then each land is looked at by itself, even one that no day
// names.
CHECK(stoneDays) {
  const auto& days = *sheets.dic_StoneDungeonData;
  const auto& lands = *sheets.dic_StoneDungeonListData;
  // Days run from 0 to 6, and both ends are the weekend below. Each number is asked for
  // separately, so a table with six good rows still shows which day it lacks.
  for (int day = 0; day <= 6; day++)
    if (!days.OfDay(day)) refuse("StoneDungeonData", "", "Day", fmt::format("the day {} is missing", day));
  for (auto& row : days.Values()) {
    auto no = [&](const char* column, const char* problem) { refuse("StoneDungeonData", row.idx, column, problem); };
    constexpr std::size_t mostCounts = 5;  // so many have a colour
    // An empty list sums to 0 and is refused too. By the number in the message, 500000 and 499999
    // just pass, while 500000 and 499998 do not. A larger sum is let through.
    if (std::accumulate(row.RewardRatio.begin(), row.RewardRatio.end(), 0) < Excel::StoneDungeonData::Whole - 1)
      no("RewardRatio", "below 999999 in all a draw sometimes fails");
    if (row.RewardRatio.size() > mostCounts) no("RewardRatio", "a slot pays up to 5");
    bool isWeekend = row.Day == 0 || row.Day == 6;
    // The two sides must agree, so this catches both errors: day 6 with area 2, and day 2 with
    // area -1.
    if (isWeekend != (row.Area == -1)) no("Area", "only the weekend has no land of its own (-1)");
    // A weekend row has no land to look up, so its RewardStoneIdx is not compared with anything.
    if (isWeekend) continue;
    // A wrong area does not end the row: day 3 with area 4 is refused here, and its stones are
    // then compared with those of land 4.
    if (row.Area != row.Day) no("Area", "must be the day: the weekend borrows it by that number");
    auto* land = lands.OfArea(row.Area);
    if (!land)
      no("Area", "there is no such land");
    else if (land->StoneImage != row.RewardStoneIdx)
      no("RewardStoneIdx", "the slots must promise what the land pays");
  }
  for (auto& land : lands.Values()) {
    auto no = [&](const char* column, std::string problem) {
      refuse("StoneDungeonListData", land.idx, column, problem);
    };
    if (land.StoneImage.size() != StoneDay::Slots) no("StoneImage", "there are three slots");
    for (int stone : land.StoneImage)
      if (!sheets.dic_Stone->ContainsKey(stone)) no("StoneImage", fmt::format("there is no stone {}", stone));
    for (int hero : land.CharID)
      if (!sheets.dic_Character->ContainsKey(hero)) no("CharID", fmt::format("there is no hero {}", hero));
    if (!sheetpack::HasPicture(land.CharAreaImgAtlas, land.CharAreaImg)) no("CharAreaImg", "there is no such picture");
  }
  sheetpack::CheckTiers(sheets, refuse, "StoneDungeonRankingReward", *sheets.dic_StoneDungeonRankingReward);
}

// Collects the points of the ring first, then looks up the places by number from 1. A Pos that
// occurs twice counts as one point, and with no row in the group every place that exists is
// refused.
CHECK(stonePlaces) {
  std::set<int> points;
  for (auto& row : sheets.dic_Spwan->Values())
    if (row.Group == ring) points.insert(row.Pos);
  for (int place = 1; place <= StoneDay::Places; place++) {
    auto* row = sheets.dic_StoneDungeonCharData->TryGetValue(place);
    if (!row)
      refuse("StoneDungeonCharData", "", "idx", fmt::format("place {} is missing", place));
    else if (!points.contains(row->SpawnPos))
      refuse("StoneDungeonCharData", place, "SpawnPos", "Spwan has no such point in the group 9");
  }
}

/// His clips tell when a sweep and a rage are over. Under other names he waits for them for ever.
CHECK(stoneGiant) {
  if (!sheets.dic_StoneDungeonBossStat->TryGetValueWithGrade(1))
    refuse("StoneDungeonBossStat", "", "BattleGrade", "grade 1 is missing");
  // The loop below passes over an empty table without a word, so emptiness needs its own test.
  if (sheets.dic_StoneDungeonBattleData->Count() == 0)
    refuse("StoneDungeonBattleData", "", "idx", "without a row he does nothing");
  for (auto& row : sheets.dic_StoneDungeonBattleData->Values())
    if (!sheets.dic_Active->ContainsKey(row.UseSkill))
      refuse("StoneDungeonBattleData", row.idx, "UseSkill", "there is no such skill");
  for (auto& row : sheets.dic_StoneDungeonBossInfo->Values())
    if (!sheetpack::HasPicture(row.BossSkillIconAtlas, row.BossSkillIconName))
      refuse("StoneDungeonBossInfo", row.idx, "BossSkillIconName", "there is no such picture");
  auto* who = sheets.dic_LevelDesign->TryGetValue(wave);
  // Leaves at once, because the steps below read the first entry of both lists. Later entries are
  // not looked at.
  if (!who || who->ID.empty() || who->POS.empty()) return refuse("LevelDesign", wave, "ID", "nobody comes");
  auto* point = sheets.dic_Spwan->TryGetValue(who->POS[0]);
  // A bad point does not end the check, so the monster and its clips are still examined. The null
  // test has to come first, since the rest reads through the pointer.
  if (!point || point->Group != monsters || point->PosType != fixedPoint || point->Pos != point->Idx)
    refuse("Spwan", who->POS[0], "PosType",
           "the giant's point is a fixed one (3) of the monsters, with one number for Idx and Pos");
  auto* monster = sheets.dic_Monster->TryGetValue(who->ID[0]);
  // A missing monster and a missing look both end as null here, which is why one message covers
  // the two.
  auto* looks = monster ? sheets.dic_Ani->TryGetValue(monster->Ani) : nullptr;
  if (!looks) return refuse("LevelDesign", wave, "ID", "there is no such monster, or nobody looks like it");
  constexpr std::size_t sweep = 3, rage = 6;
  // The places count from 1, so the third clip is at index 2 and the sixth at index 5. The size is
  // tested first to keep both reads inside the list: five clips are refused even when the third is
  // right.
  if (looks->Skills.size() < rage || looks->Skills[sweep - 1] != Giant::windsUp ||
      looks->Skills[rage - 1] != Giant::rages)
    refuse("Ani", looks->Idx, "Skills",
           fmt::format("the third must be {}, the sixth {}", Giant::windsUp, Giant::rages));
}
