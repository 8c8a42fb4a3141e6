// Floors on which nobody waits, that pay something else than they show, or that nobody may enter.
#include <algorithm>
#include <fstream>
#include <iterator>

#include "game/kingdom/KingdomTables.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/stages/StageBuffs.h"
#include "tools/sheetpack/Rewards.h"

using Excel::KingdomReward;
using Excel::KingdomStage;

namespace {

void CheckFloor(const Excel::SheetList& sheets, const sheetpack::Refuse& refuse, const char* sheet,
                const KingdomStage& floor) {
  auto refused = [&](const char* column, std::string problem) { refuse(sheet, floor.Stage, column, problem); };
  if (!sheets.dic_Monster->ContainsKey(floor.Boss_ID)) refused("Boss_ID", "there is no such monster");
  constexpr int monsters = 4;
  auto points = sheets.dic_Spwan->Values();
  // Points are numbered within their group, so both the group and the number must fit. The same
  // Pos in another group does not help.
  if (std::ranges::none_of(points, [&](const Excel::Spwan& point) {
        return point.Group == monsters && point.Pos == floor.BossSpawnPos;
      }))
    refused("BossSpawnPos", "monsters have no such point");
  if (!sheets.dic_BuildingStageData->ContainsKey(floor.LevelDesign))
    refused("LevelDesign", "there is no such plan in BuildingStageData");
  if (!sheetpack::HasPicture(floor.MonsterImageAtlas, floor.MonsterImageName))
    refused("MonsterImageName", "there is no such picture");
  // The rewards are looked up by the number of a floor, so the two numbers must be the same.
  if (floor.Reward != floor.Stage) refused("Reward", "the floor would show what another one pays");
  if (floor.BossActiveIndex && !sheets.dic_Active->ContainsKey(floor.BossActiveIndex))
    refused("BossActiveIndex", "there is no such skill");
  constexpr int ordinary = 1, least = 3;
  auto heroes = sheets.dic_Character->Values();
  // Counts the heroes that remain and not the entries of the ban, so an ID listed twice or one
  // that is no ordinary hero changes nothing. Of ten ordinary heroes seven may be banned; an
  // eighth leaves two and is refused.
  auto left = std::ranges::count_if(heroes, [&](const Excel::Character& hero) {
    return hero.CharType == ordinary && std::ranges::count(floor.BanChar, hero.ID) == 0;
  });
  if (left < least) refused("BanChar", "leaves fewer than three heroes");
}

// One routine for all ladders, as their tables differ in type but their rows are KingdomStage and
// KingdomReward alike. Floors come first, then the rewards with their order, then the prizes, for
// which order does not matter.
template <class Floors, class Rewards, class Prizes>
void CheckLadder(const Excel::SheetList& sheets, const sheetpack::Refuse& refuse, const char* floorSheet,
                 const Floors& floors, const char* rewardSheet, const Rewards& rewards, const char* prizeSheet,
                 const Prizes& prizes) {
  int number = 0, before = 0;
  for (const KingdomStage& floor : floors.Values()) {
    // The counter goes on by itself after a gap: with 1, 2, 4 and 5, both 4 and 5 are refused, as
    // 3 and 4 were due.
    if (floor.Stage != ++number) refuse(floorSheet, floor.Stage, "Stage", "floors are numbered from 1, without a gap");
    CheckFloor(sheets, refuse, floorSheet, floor);
  }
  // Shared by both reward sheets, so the caller says which one to blame.
  auto check = [&](const char* sheet, const KingdomReward& row) {
    sheetpack::CheckReward(sheets, refuse, sheet, row.Index, {"EventType", row.EventType},
                           {"Class_Type", row.Class_Type});
    if (!floors.ContainsKey(row.RewardID)) refuse(sheet, row.Index, "RewardID", "there is no such floor");
  };
  for (const KingdomReward& row : rewards.Values()) {
    check(rewardSheet, row);
    if (row.RewardID < before)
      refuse(rewardSheet, row.Index, "RewardID", "stands behind a higher floor: nobody gets it");
    // Keeps the highest floor so far and not just the last one. After 1, 1, 4 and 2, a 3 is
    // refused as well as the 2, while several rows for the same floor may follow each other.
    before = std::max(before, row.RewardID);
  }
  for (const KingdomReward& row : prizes.Values()) check(prizeSheet, row);
}

}  // namespace

CHECK(kingdomFloorsCanBeWon) {
// Builds the names of the tables and of the sheets in the messages from the same words, so they
// cannot drift apart. The floors are a word of their own because two ladders have an underscore
// before "Reward" that their floor sheet lacks: NineSnake_Now_ gives NineSnake_Now_Reward.
#define LADDER(name, floors)                                                                             \
  CheckLadder(sheets, refuse, #floors, *sheets.dic_##floors, #name "Reward", *sheets.dic_##name##Reward, \
              #name "FirstReward", *sheets.dic_##name##FirstReward);
  LADDER(NineSnake_Now_, NineSnake_Now)
  LADDER(NineSnake_Other_, NineSnake_Other)
  LADDER(CapsuleKingdom, CapsuleKingdom)
#undef LADDER
  for (auto& [key, plan] : *sheets.dic_BuildingStageData) {
    if (plan.LevelID.size() != plan.LevelSpawnTime.size())
      refuse("BuildingStageData", key, "LevelSpawnTime", "each wave needs its time");
    // A 0 is an empty slot among the waves, yet it counts for the length above and needs its time
    // like the others.
    for (int design : plan.LevelID)
      if (design != 0 && !sheets.dic_LevelDesign->ContainsKey(design))
        refuse("BuildingStageData", key, "LevelID", fmt::format("there is no wave {}", design));
  }
}

/// The battle goes on when the ride reaches them.
CHECK(theLiftArrives) {
  (void)sheets;
  // A file that cannot be opened reads as empty text, so both marks are then refused.
  std::ifstream file(sheetpack::content / "Background/LiftDoor.animator.xml");
  std::string clips{std::istreambuf_iterator<char>(file), {}};
  // The quotes belong to what is searched for, so "Ev_door_idle" does not pass for "idle".
  for (const char* mark : {"Ev_door_idle", "idle"})
    if (clips.find(fmt::format("mark=\"{}\"", mark)) == clips.npos)
      refuse("NineSnake_Now", "", "Stage", fmt::format("no clip of Background/LiftDoor has the mark \"{}\"", mark));
}
