/*
 * Tells which area is chosen, which ones are open on the present weekday and for how long, and
 * what a wave brings in. The questions about days find the area's row in the sheet and hold it
 * against the game's calendar, so an area without a row counts as closed.
 */
#include "game/run/RunAreas.h"

#include "game/account/Account.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/OpenDays.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageIncome.h"

using Excel::SheetList;

static constexpr std::int64_t day = 86400;

int RunAreas::Present() {
  if (!Account::Inst) return 1;
  int area = Account::Inst->accountLV->runAreaStageType;
  // A stored number outside 1 to 5 counts as the first area.
  return area >= 1 && area <= count ? area : 1;
}

const Excel::StageData_OpenDay_S2* RunAreas::Row(int area) {
  if (!SheetList::Inst) return nullptr;
  for (auto& row : SheetList::Inst->dic_StageData_OpenDay_S2->Values())
    if (row.Area == area) return &row;
  return nullptr;
}

bool RunAreas::IsOpen(int area) {
  auto* row = Row(area);
  return row && row->IsOpen(TimeControl::UTCNOW().DayOfWeek());
}

int RunAreas::FirstOpen() {
  if (!SheetList::Inst) return 0;
  for (auto& row : SheetList::Inst->dic_StageData_OpenDay_S2->Values())
    if (IsOpen(row.Area)) return row.Area;
  return 0;
}

std::int64_t RunAreas::SecondsLeft(int area) {
  auto* row = Row(area);
  auto now = TimeControl::UTCNOW();
  // Counts the open days in a row from today, at most seven, and takes off what has passed of
  // today. On a Sunday at 22:00, open until Monday: 2 * 86400 - 79200 = 93600 seconds, or 26
  // hours.
  int days = 0;
  while (row && days < 7 && row->IsOpen((now.DayOfWeek() + days) % 7)) days++;
  return days ? days * day - now.Seconds % day : 0;
}

void RunAreas::LeaveClosed() {
  Account& account = *Account::Inst;
  if (account.sandClock->isBossTryActive) account.assets->Assets(REWARD_TYPE::S2_BOSS_COIN).AddCost(1, true);
  GameManager::SetIsRun(false);
}

int RunAreas::Landscape(int area) {
  // Place 0 serves numbers that are no area.
  constexpr int maps[] = {601, 601, 603, 604, 605, 602};
  return maps[area >= 1 && area <= count ? area : 0];
}

RunAreas::Income RunAreas::IncomeOf(int wave) {
  constexpr int times = 10;
  SheetList& sheets = *SheetList::Inst;
  // The gold is that of the whole wave, so it is divided by the number of lists: with five of
  // them, ten times one list is twice the wave's gold. Without a list there is nothing to divide
  // by, and the income stays empty.
  std::size_t lists = sheets.dic_StageData_LevelID->GetLevelIdListsRun(wave).size();
  if (!lists) return {};
  BigIntegerExtend gold =
      sheets.dic_StageData_Gold->GetDropGoldRun(wave) * BigIntegerExtend(1.f / float(lists)) * times;
  return {gold.ToDisplay(), (gold * BigIntegerExtend(sheets.dic_StageData_Soul->GetRatioRun(wave))).ToDisplay()};
}
