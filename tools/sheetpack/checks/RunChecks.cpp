// The run mode: roads that end somewhere, since who cannot be struck there stops them for good, and skills that do
// nothing.
#include "game/run/RunAreas.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/stages/OpenDays.h"
#include "game/tables/stages/RunStages.h"
#include "game/tables/stages/StageRewards.h"
#include "tools/sheetpack/Checks.h"
#include "tools/sheetpack/Rewards.h"

// Checks the tables of the run mode and hands each broken row to refuse with its sheet, id, column
// and a reason. The first check gathers the points of Spwan, then goes through the areas, working
// out from each id which level designs must exist, and ends with the rewards. The second one looks
// at the passive skills of the party by their SkillNumber and follows them to the buffs, blows,
// heroes and clips they rely on. The checks share nothing but the sheets, and a refusal does not
// end the loop, so one pass can report many problems.
CHECK(runsGoOn) {
  constexpr int partyPoints = 11, touchHeroPoints = 12, week = 7, bosses = 50;
  std::set<std::pair<int, int>> points;
  for (auto& row : sheets.dic_Spwan->Values()) points.emplace(row.Group, row.Pos);
  // Without a single area nothing below is checked, the points and StageReward_S2 included.
  if (sheets.dic_StageData_OpenDay_S2->Count() == 0) return;
  for (int seat = 1; seat <= sheets.dic_CONST->nChar_Slot_Travel_S2; seat++)
    if (!points.contains({partyPoints, seat}))
      refuse("Spwan", "", "Pos", fmt::format("hero {} of the run mode needs a point {} {}", seat, partyPoints, seat));
  if (!points.contains({touchHeroPoints, 1}))
    refuse("Spwan", "", "Pos", "the touch hero needs a point 12 1 to run from");

  for (auto& [id, row] : *sheets.dic_StageData_OpenDay_S2) {
    auto refused = [&](const char* column, std::string problem) {
      refuse("StageData_OpenDay_S2", id, column, problem);
    };
    if (row.Area != id) refused("Area", "must be the idx: some look for the one, some for the other");
    if (row.Area < 1 || row.Area > RunAreas::count) refused("Area", fmt::format("lies from 1 to {}", RunAreas::count));
    if (row.OpenDay.size() != week) refused("OpenDay", "needs a 1 or 0 for each day, from Sunday on");
    if (!sheetpack::HasPicture("Atlas/Run", fmt::format("Area_{}", id)) ||
        !sheetpack::HasPicture("Atlas/Run", fmt::format("Area_{}_Closed", id)))
      refused("Area", "tools/art/areas.py has painted no view of it");
    for (int skill : row.AreaSkillIndex)
      if (!sheets.dic_Active->ContainsKey(skill)) refused("AreaSkillIndex", fmt::format("there is no skill {}", skill));
    if (!sheets.dic_StageBG->ContainsKey(RunAreas::Landscape(id)))
      refused("Area", fmt::format("StageBG has no landscape {} for it", RunAreas::Landscape(id)));

    // Area 3 begins at 1300. Its waves are 1301 to 1309, 1311 to 1319 and 1321 to 1329, and its
    // bosses 1351 to 1357.
    int first = 1000 + 100 * id;
    // A missing design ends the test for that number only. A monster that Monster does not know is
    // passed over here, since wavesHaveMonsters refuses it.
    auto needs = [&](int design) {
      auto* wave = sheets.dic_LevelDesign->TryGetValue(design);
      if (!wave) return refused("Area", fmt::format("LevelDesign has no {}", design));
      for (int monster : wave->ID)
        if (auto* known = sheets.dic_Monster->TryGetValue(monster); known && known->IsAirGround())
          refuse("LevelDesign", design, "ID", fmt::format("{} flies: the touch hero never gets past it", monster));
    };
    for (int order = 0; order < 3; order++)
      for (int wave = 1; wave <= 9; wave++) needs(first + 10 * order + wave);
    for (int turn = 1; turn <= 7; turn++) needs(first + bosses + turn);
  }
  for (auto& [id, row] : *sheets.dic_StageReward_S2)
    for (auto& line : row.Lines())
      sheetpack::CheckReward(sheets, refuse, "StageReward_S2", id, {"StageRewardType", line.item.type},
                             {"StageRewardValue", line.item.value});
}

/// What the party does there for the touch hero. Nothing else names these buffs and blows, so a wrong one is never
/// missed.
CHECK(runPassivesWork) {
  constexpr int firstOfHelp = 1101, firstOfBlows = 1201, lastOfBlows = 1213, boostedClip = 7;
  // From the SkillNumber to the place in Value that holds the id of its buff: 1105 keeps it in
  // Value[1], the others in Value[0]. Numbers that are not listed get no buff check.
  const std::map<int, std::size_t> buffs = {{1102, 0}, {1105, 1}, {1108, 0}, {1111, 0}};
  for (auto& [id, row] : *sheets.dic_ActiveinPassive) {
    int number = row.SkillNumber;
    auto refused = [&](std::string problem) { refuse("ActiveinPassive", id, "Value", std::move(problem)); };
    if (number < firstOfHelp || number > lastOfBlows) continue;
    // Must come first, since the branches below read Value[0] to Value[2] without asking again.
    if (row.Value.size() != 3) {
      refused("needs three values");
    } else if (number < firstOfBlows) {
      if (row.Value[2] <= 0) refused("the third is the rest behind it: without one it never ends");
      auto buff = buffs.find(number);
      if (buff != buffs.end() && !sheets.dic_Buff->ContainsKey(std::uint64_t(row.Value[buff->second])))
        refused(fmt::format("there is no buff {}", row.Value[buff->second]));
    } else {
      auto* blow = sheets.dic_Active->TryGetValue(int(row.Value[0]));
      // The number of a blow is that of its hero plus 200, so 1203 belongs to hero 1003. If the
      // hero or his row in Ani is missing, the test of the clips is left out.
      auto* hero = sheets.dic_Character->TryGetValue(number - 200);
      auto* looks = hero ? sheets.dic_Ani->TryGetValue(hero->Ani) : nullptr;
      if (!blow || blow->Group().empty()) refused(fmt::format("there is no blow {}", row.Value[0]));
      if (looks && looks->Skills.size() < boostedClip)
        refuse("Ani", looks->Idx, "Skills", fmt::format("the blows of {} need a clip number {}", number, boostedClip));
    }
  }
  for (auto& [id, row] : *sheets.dic_Active)
    if (row.SkillCast_HPRate_Lv != 0)
      refuse("Active", id, "SkillCast_HPRate_Lv", "grows in whole numbers: a level would make it 100 %");
}
