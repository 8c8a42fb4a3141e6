// Roads of the run mode that end somewhere: who cannot be struck there stops them for good.
#include "game/run/RunAreas.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/stages/OpenDays.h"
#include "game/tables/stages/RunStages.h"
#include "game/tables/stages/StageRewards.h"
#include "tools/sheetpack/Checks.h"
#include "tools/sheetpack/Rewards.h"

CHECK(runsGoOn) {
  constexpr int partyPoints = 11, touchHeroPoints = 12, week = 7, bosses = 50;
  // Each point is a pair of group and position, so {11, 2} is the place of the second hero.
  std::set<std::pair<int, int>> points;
  for (auto& row : sheets.dic_Spwan->Values()) points.emplace(row.Group, row.Pos);
  // Without a single area the run mode is not in use, and the rest is skipped, the rewards at the
  // end too.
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
    // Each area needs two pictures, one for open days and one for closed ones.
    if (!sheetpack::HasPicture("Atlas/Run", fmt::format("Area_{}", id)) ||
        !sheetpack::HasPicture("Atlas/Run", fmt::format("Area_{}_Closed", id)))
      refused("Area", "tools/art/areas.py has painted no view of it");
    for (int skill : row.AreaSkillIndex)
      if (!sheets.dic_Active->ContainsKey(skill)) refused("AreaSkillIndex", fmt::format("there is no skill {}", skill));
    if (!sheets.dic_StageBG->ContainsKey(RunAreas::Landscape(id)))
      refused("Area", fmt::format("StageBG has no landscape {} for it", RunAreas::Landscape(id)));

    // The waves of an area are found by number alone. Area 3 starts at 1300: its three orders have
    // the waves 1301 to 1309, 1311 to 1319 and 1321 to 1329, and its bosses are 1351 to 1357.
    int first = 1000 + 100 * id;
    auto needs = [&](int design) {
      // A missing wave is told once and its monsters are skipped. A monster that the Monster table
      // does not know is passed over here; only known ones that fly are refused.
      auto* wave = sheets.dic_LevelDesign->TryGetValue(design);
      if (!wave) return refused("Area", fmt::format("LevelDesign has no {}", design));
      for (int monster : wave->ID)
        if (auto* known = sheets.dic_Monster->TryGetValue(monster); known && known->IsAirGround())
          refuse("LevelDesign", design, "ID", fmt::format("{} flies: the touch hero never gets past it", monster));
    };
    // All 27 waves must exist, since each order is checked with all nine.
    for (int order = 0; order < 3; order++)
      for (int wave = 1; wave <= 9; wave++) needs(first + 10 * order + wave);
    // One boss wave for each of seven turns, from first + 51 to first + 57.
    for (int turn = 1; turn <= 7; turn++) needs(first + bosses + turn);
  }
  // A row can hold several rewards; each is checked by its kind and value under the id of the row.
  for (auto& [id, row] : *sheets.dic_StageReward_S2)
    for (auto& line : row.Lines())
      sheetpack::CheckReward(sheets, refuse, "StageReward_S2", id, {"StageRewardType", line.item.type},
                             {"StageRewardValue", line.item.value});
}
