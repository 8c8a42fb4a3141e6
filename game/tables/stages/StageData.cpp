/*
 * Works out which level designs come in a wave and which stat bonus holds there. On the main road
 * a sheet row goes before the pattern; the run mode uses the pattern alone. Bonus texts become
 * numbers on parsing.
 */
#include "game/tables/stages/StageData.h"

#include <array>

#include "game/account/Account.h"
#include "game/account/AccountLevel.h"
#include "game/tables/sheets/SheetList.h"

TABLE(StageData)
TABLE(StageData_Level)
TABLE(StageData_Level_S2)
TABLE(StageData_LevelID)
TABLE(StageData_StatBonus)

namespace Excel {
namespace {

constexpr int Boss = 100000;  // stands for the level design of the stage's boss

// By the wave's place in its stage.
const std::array<std::vector<int>, 11> lvId = {{
    {},
    {1, 2},
    {2, 3},
    {3, 4, 5},
    {4, 3, 4, 3},
    {5, 3, 4, 3},
    {6, 5, 4, 3},
    {Boss},
    {8, 7, 6, 5, 4},
    {9, 8, 7, 6, 5},
    {10, 7, 4, 3, Boss},
}};

}  // namespace

std::vector<int> StageData_LevelIDDic::GetLevelIdLists(int Stage) const {
  if (const StageData_LevelID* row = TryGetValue(Stage)) return row->LevelID;
  const StageData* wave = SheetList::Inst->dic_StageData->TryGetValue(Stage);
  if (!wave) return {};
  // Ordinary designs shift by 10 after three stages and start over after nine; boss numbers repeat
  // after 100 stages. Stage 102 has the shift 20 and the boss 100002, so its tenth wave is 30, 27,
  // 24, 23, 100002.
  int stage = wave->STAGE_ID(), landscape = 10 * ((stage - 95) / 3 % 3), boss = Boss + 1 + (stage - 101) % 100;
  std::vector<int> designs = lvId[std::size_t(wave->WAVE_ID())];
  for (int& design : designs) design = design == Boss ? boss : design + landscape;
  return designs;
}

std::vector<int> StageData_LevelIDDic::GetLevelIdListsRun(int Stage) const {
  // The row only proves that the wave exists; stage and place come from the run road.
  const StageData* wave = SheetList::Inst->dic_StageData->TryGetValue(Stage);
  if (!wave) return {};
  int area = Account::Inst->accountLV->runAreaStageType;
  int base = area >= 2 && area <= 5 ? 1000 + 100 * area : 1100;
  int stage = Road::run.StageOf(Stage), place = Road::run.PlaceOf(Stage), design = base + 10 * (stage / 3 % 3) + place;
  // Tens are tested first, being multiples of 5 too. Stage 3 of area 3 has boss 1353, stage 5 has
  // 1356, stage 10 has 1357.
  int boss = base + (stage % 10 == 0 ? 57 : stage % 5 == 0 ? 56 : 51 + (stage - 1) % 5);
  if (place == 10) return {boss};
  if (place == 7) return {design, boss};
  return {design};
}

void StageData_StatBonusDic::GenerateTableParse() {
  auto factor = [](const std::string& multi, const std::string& div) {
    BigIntegerExtend by = multi, through = div;
    // A divisor of 0 becomes 1 as well, so dividing by it stays defined.
    return StageData_StatBonus::Factor{by == 0 ? 1 : by, through == 0 ? 1 : through};
  };
  for (StageData_StatBonus& row : Rows()) {
    row.HP = factor(row.HP_Multi, row.HP_Div);
    row.ATK = factor(row.ATK_Multi, row.ATK_Div);
    row.DEF = factor(row.DEF_Multi, row.DEF_Div);
  }
}

const StageData_StatBonus* StageData_StatBonusDic::GetStatBonus(int stageIdx) const {
  const StageData_StatBonus* last = nullptr;
  // The rows need no order, since the nearest one at or before the wave is searched for.
  for (auto& row : Values())
    if (row.Stage >= 0 && row.Stage <= stageIdx && (!last || row.Stage > last->Stage)) last = &row;
  return last;
}

}  // namespace Excel
