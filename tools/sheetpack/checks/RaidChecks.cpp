// Raids that nobody could win, or whose boss would only stand there.
#include "game/raid/season/RaidTables.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "tools/sheetpack/Checks.h"

using Wave = Excel::BossRaid_MonsterData;

namespace {

/// What a shield takes counts as damage: who has one could be dead in the season and alive on the field.
bool HasShield(const Excel::SheetList& sheets, int skill) {
  // Follows the skill to its data groups, from each to the projectile in KeyEvent, and from there
  // to the buff in Buff_Par. A link that leads nowhere counts as no shield, and the search goes on
  // with the next group.
  constexpr int shield = 5;
  auto* action = sheets.dic_Active->TryGetValue(skill);
  if (!action) return false;
  for (int id : action->ActiveDataGroup) {
    auto* group = sheets.dic_ActiveDataGroup->TryGetValue(id);
    auto* shot = group ? sheets.dic_Projectile->TryGetValue(group->KeyEvent) : nullptr;
    auto* buff = shot ? sheets.dic_Buff->TryGetValue(std::uint64_t(shot->Buff_Par)) : nullptr;
    if (buff && buff->Type == shield) return true;
  }
  return false;
}

}  // namespace

// Takes each boss through his steps of AI first and his waves second. Problems are gathered, not
// fatal, so one run can report several for the same boss.
CHECK(raidBossesFight) {
  for (auto& [id, boss] : *sheets.dic_BossRaidGroup) {
    auto refused = [&](const char* column, std::string problem) { refuse("BossRaidGroup", id, column, problem); };
    if (!sheets.dic_Monster->ContainsKey(boss.BossIdx)) refused("BossIdx", "there is no such monster");
    int skills = 0;
    // Both lists must agree in length and order: steps with skills 5001 and 5002 need the texts
    // RaidSkill_1 and RaidSkill_2, in that order. The remainder is written without leading zeros.
    std::vector<std::string> told, used;  // the texts about a skill are called by the end of its number
    for (auto& name : boss.BossSkillName) told.push_back(name.Text);
    if (auto* steps = sheets.dic_BossRaid_AI->GetAiGroup(boss.BossRaidAIIndex))
      for (auto* step : *steps) {
        // Only steps whose skill exists are counted, but each step adds to the expected texts.
        // Without an AI group the count stays 0 and the boss is refused below.
        skills += sheets.dic_Active->ContainsKey(step->SkillIndex);
        used.push_back(fmt::format("RaidSkill_{}", step->SkillIndex % 1000));
        if (HasShield(sheets, step->SkillIndex)) refuse("BossRaid_AI", step->idx, "SkillIndex", "brings a shield");
      }
    if (skills < 2) refused("BossRaidAIIndex", "a boss with fewer than two skills uses one of them once");
    if (told != used) refused("BossSkillName", fmt::format("he has {}", fmt::join(used, ",")));
    bool comes = false;
    for (int key : boss.RespawnIndex) {
      auto* wave = sheets.dic_BossRaid_MonsterData->TryGetValue(key);
      if (!wave) {
        refused("RespawnIndex", fmt::format("there is no wave {}, and those behind it never come", key));
        continue;
      }
      // One wave of the type Boss among all of them is enough.
      comes |= wave->RegenType == Wave::Boss;
      auto* design = sheets.dic_LevelDesign->TryGetValue(wave->LevelID);
      // A wave of the boss may do without a level design, any other would be empty. Its monsters
      // are searched for shields through their own skills, while those of the boss were searched
      // through his AI.
      if (!design && wave->RegenType != Wave::Boss)
        refuse("BossRaid_MonsterData", key, "LevelID", "nobody comes in this wave");
      for (int monster : design ? design->ID : std::vector<int>())
        if (auto* row = sheets.dic_Monster->TryGetValue(monster))
          for (int skill : row->skill)
            if (HasShield(sheets, skill))
              refuse("LevelDesign", wave->LevelID, "ID",
                     fmt::format("{} has a shield, which no raid can bear", monster));
    }
    if (!comes) refused("RespawnIndex", "the boss never comes");
  }
}
