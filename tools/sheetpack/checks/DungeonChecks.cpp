// The roulette dungeon: levels that nobody could win, and windows that would show nothing.
#include <numeric>

#include "engine/device/DrivenDevice.h"
#include "engine/frame/World.h"
#include "engine/motion/DataFiles.h"
#include "engine/puppets/PuppetData.h"
#include "game/core/GameManager.h"
#include "game/dungeons/RouletteTables.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "tools/sheetpack/Rewards.h"

using engine::PuppetData;
using Excel::SheetList;
using sheetpack::Refuse;

namespace {

// Applies the same rules to the rows of both roulette sheets; the member sheet only says which one
// a refusal names. It first tests the lists of a row against each other, then follows
// DungeonLevelSetID to the level, its waves, their groups and the monsters in them to count the
// gates. It holds references, so it must not outlive the check that creates it for a single call.
struct LevelCheck {
  const SheetList& sheets;
  const Refuse& refuse;
  const char* sheet;

  void operator()(const Excel::RouletteDungeonData& row) const {
    auto no = [&](const char* column, std::string problem) { refuse(sheet, row.Idx, column, problem); };
    constexpr int leastWeights = 9999, mostGrades = 9;
    // The weights are added as whole numbers: 5000, 3000 and 1999 make 9999 and pass, 5000, 3000
    // and 1998 are refused. More than 9999 passes too.
    if (std::accumulate(row.RewardRatio.begin(), row.RewardRatio.end(), 0) < leastWeights)
      no("RewardRatio", "below 9999 in all a window sometimes shows nothing");
    if (row.RewardRatio.size() > mostGrades) no("RewardRatio", "a window's grade has one digit");
    // Only the lengths are compared: entry i of one list belongs to entry i of the other.
    if (row.RegenMonsterLevelID.size() != row.RegenMonsterLevelIDTime.size())
      no("RegenMonsterLevelIDTime", "each group needs one");
    if (row.PositionSpawnLevelID.size() != row.PositionSpawnXPos.size())
      no("PositionSpawnXPos", "each group needs one");
    // Two heroes with two counts break only this rule. Three heroes with two counts break only the
    // next one.
    if (row.RewardCharIndex.size() != 3) no("RewardCharIndex", "there are three windows");
    if (row.RewardCharIndex.size() != row.RewardCount.size()) no("RewardCount", "each window needs one");
    for (int hero : row.RewardCharIndex)
      if (!sheets.dic_Character->ContainsKey(hero)) no("RewardCharIndex", fmt::format("there is no hero {}", hero));
    // BuffID is looked up only where BuffMonID is not 0, so it may hold anything in other rows.
    if (row.BuffMonID && !sheets.dic_Buff->ContainsKey(std::uint64_t(row.BuffID)))
      no("BuffID", "there is no such buff");
    // These groups come on top of the waves. The waves must already bring the one gate, so a
    // single boss in here is one too many. The call of Bosses also refuses ids of groups that do
    // not exist.
    for (auto& [column, designs] : {std::pair{"RegenMonsterLevelID", &row.RegenMonsterLevelID},
                                    std::pair{"RegenLevelSetID", &row.RegenLevelSetID},
                                    std::pair{"PositionSpawnLevelID", &row.PositionSpawnLevelID}})
      for (int id : *designs)
        if (Bosses(column, row.Idx, id)) no(column, fmt::format("{} brings a second gate", id));
    if (row.RegenLevelSetIDTimer <= 0) no("RegenLevelSetIDTimer", "somebody would come in each frame");
    sheetpack::CheckReward(sheets, refuse, sheet, row.Idx, {"FirstClearRewardType", row.FirstClearRewardType},
                           {"FirstClearValue", row.FirstClearValue});

    // Without the level there are no waves to count, so the check of this row ends here instead of
    // also complaining about 0 gates.
    auto* level = sheets.dic_DungeonLevelData->TryGetValue(row.DungeonLevelSetID);
    if (!level) return no("DungeonLevelSetID", "there is no such level");
    int bosses = 0;
    // A missing wave is refused under DungeonLevelData, where its id is written, and adds no boss.
    // If the gate stood in that wave, the row is refused a second time below for having none.
    for (int id : level->LevelData) {
      auto* wave = sheets.dic_DungeonStageData->TryGetValue(id);
      if (!wave)
        refuse("DungeonLevelData", level->ID, "LevelData", fmt::format("there is no wave {}", id));
      else
        for (int design : wave->LevelID) bosses += Bosses("LevelID", id, design);
    }
    // The sum runs over all waves of the level: two waves with one boss each give 2 and are
    // refused, just like a level without a boss.
    if (bosses != 1) no("DungeonLevelSetID", fmt::format("a level has one gate, not {}", bosses));
  }

  /// How many a group has.
  int Bosses(const char* column, int key, int design) const {
    // An unknown group is refused here and counts as 0, so callers can use the result without a
    // test of their own.
    auto* group = sheets.dic_LevelDesign->TryGetValue(design);
    if (!group) refuse(sheet, key, column, fmt::format("there is no group {}", design));
    return group ? int(std::ranges::count_if(group->ID,
                                             [&](int id) {
                                               // An id without a row in Monster counts as no boss
                                               // and is not reported here. An id that stands twice
                                               // in the group counts twice.
                                               auto* monster = sheets.dic_Monster->TryGetValue(id);
                                               return monster && monster->IsBoss();
                                             }))
                 : 0;
  }
};

}  // namespace

CHECK(dungeonsCanBeWon) {
  for (auto& row : sheets.dic_RouletteDungeonData->Values()) LevelCheck{sheets, refuse, "RouletteDungeonData"}(row);
  for (auto& row : sheets.dic_EventRouletteDungeonData->Values())
    LevelCheck{sheets, refuse, "EventRouletteDungeonData"}(row);
  for (auto& row : sheets.dic_DungeonLevelData->Values())
    if (!sheets.dic_StageBG->ContainsKey(row.MapID))
      refuse("DungeonLevelData", row.ID, "MapID", "there is no such land");
  // Year, month and day form one number, so a plain comparison does: 20351001 lies within, while a
  // short year as in 351001 falls below 20000101.
  if (int day = GameManager::GetParse_Int(sheets.dic_CONST_STRING->EventDungeonEnd); day < 20000101 || day > 99991231)
    refuse("CONST_STRING", "EventDungeonEnd", "value", "must be a day: 20351001");
}

/// The keys of its fall end the level. Either clip may play, and without one of them half of all victories never come.
CHECK(gatesBurst) {
  // This world runs no game. It is there to load puppets through its DataFiles part, and it stands
  // outside the loop so that all monsters share it.
  engine::DrivenDevice device;
  device.content = sheetpack::content;
  engine::World world(device);
  for (auto& monster : sheets.dic_Monster->Values()) {
    auto* looks = sheets.dic_Ani->TryGetValue(monster.Ani);
    // Only bosses whose skill list is exactly one 0 are tested. A monster without a row in Ani has
    // no clips to look up and is passed over.
    if (!monster.IsBoss() || monster.skill != std::vector{0} || !looks) continue;
    // Passes over looks without a puppet file, so that get below is asked only for files that
    // exist.
    if (!sheetpack::HasFile(looks->Prefab + ".puppet.xml")) continue;
    auto puppet = world.part<engine::DataFiles<PuppetData>>().get(looks->Prefab);
    for (auto& name : {looks->Die, looks->Die2}) {
      auto* clip = puppet->clip(name);
      // Each of the two clips needs both keys. The test for a missing clip comes first, as its
      // keys could not be read; such a clip is refused twice, once for each key.
      for (const char* key : {"slow_start", "slow_end"})
        if (!clip || std::ranges::find(clip->keys, key, &PuppetData::Key::name) == clip->keys.end())
          refuse("Ani", looks->Idx, "Die", fmt::format("the clip {} of a gate needs the key {}", name, key));
    }
    // This name is fixed, unlike those of the falls, which come from the columns Die and Die2.
    if (!puppet->clip("die_idle")) refuse("Ani", looks->Idx, "Prefab", "a gate needs a clip die_idle");
  }
}
