/*
 * Counts the seconds played today and turns them into steps that can be taken in order, then one
 * more reward for an ad. Time played and time already paid for are kept apart, and their
 * difference is what counts towards the present step. The day is checked in isResetCheck(), which
 * isNextRewardOn() and so setNextReward() call first; the const queries do not check it. The
 * clocks of the gathering gold and the gem mine are stored along with this.
 */
#include "game/services/playtime/AdvertAttendent.h"

#include <cmath>

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/services/playtime/ConnectedEvent.h"
#include "game/stage/TurboMode.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

TABLE(ConnectedEvent)
REGISTER_PART(AdvertAttendent);

namespace {

// No tables, no sheet or a number out of range all give nullptr, which callers read as "no such
// step".
const Excel::ConnectedEvent* StepOf(int number) {
  auto tables = Excel::SheetList::Inst;
  return tables && tables->dic_ConnectedEvent ? tables->dic_ConnectedEvent->Step(number) : nullptr;
}
Deadline MineIsFull() { return Deadline::In(std::llrint(Excel::SheetList::Inst->dic_CONST->GemMineMaxTime)); }

}  // namespace

/// An account from before the mine was built has to wait for its first gems.
AdvertAttendent::AdvertAttendent(std::string key, const engine::Map& userData) : AdvertAttendent(std::move(key)) {
  // Set before Load(), so that it stands when the data has no NDG and is replaced when it has.
  if (!userData.contains("NDG")) NextDiamondGetTime = MineIsFull();
  Load(userData);
}

void AdvertAttendent::Fields(StoredFields& stored) {
  stored("curStepLv", curStepLv);
  stored.AsText("lastRwdTime", lastRwdTime);
  stored.AsText("PassedTime", TodayPassedTime);
  stored.AsText("ReceivedTime", TodayReceivedTime);
  // The flag is stored as a word. It is written out before the call and read back after it, so the
  // same code serves loading and saving; "true" is accepted as well as "True".
  std::string isReceived = IsLastADRewardReceive ? "True" : "False";
  stored("IsLastADRewardReceived", isReceived);
  IsLastADRewardReceive = isReceived == "True" || isReceived == "true";
  stored.AsText("AutoGoldTime", AutoGoldTime);
  stored.AsText("AutoGoldCollect", AutoGoldCollect);
  NextDiamondGetTime.Fields(stored, "NDG");
}

// --- the steps -------------------------------------------------------------------------------------------------------

/// A day on which nobody has played needs no save to be forgotten.
bool AdvertAttendent::isResetCheck() {
  if (lastRwdTime.IsToday()) return false;
  if (TodayPassedTime > 0) UpdateFlagSet();
  lastRwdTime = PastMoment::Now();
  curStepLv = 0;
  TodayPassedTime = 0;
  TodayReceivedTime = 0;
  IsLastADRewardReceive = false;
  // Must follow the reset of curStepLv, so that it asks for the first row.
  isEndTodayReward = GetCurrentMaxTime();
  return true;
}

const Excel::ConnectedEvent* AdvertAttendent::GetCurrentMaxTime() const { return StepOf(curStepLv); }

double AdvertAttendent::Remain() const {
  auto* step = GetCurrentMaxTime();
  // With 400 seconds played, 300 of them used by the first step, a second step of 600 has 500
  // left.
  return step ? std::max(0., step->ConnectedTime - (TodayPassedTime - double(TodayReceivedTime))) : 0;
}

bool AdvertAttendent::isNextRewardOn() {
  isResetCheck();
  // Remain() is also 0 when no step is left, so the step itself has to be asked for first.
  return GetCurrentMaxTime() && Remain() <= 0;
}

int AdvertAttendent::GetCountCanReceive() const {
  if (IsLastADRewardReceive) return 0;
  double played = TodayPassedTime - double(TodayReceivedTime);
  int reached = curStepLv;
  // Walks on through the steps that the unused time pays for. With steps of 300 and 600 and 1000
  // seconds played, 700 and then 100 are left, and reached is 2.
  for (auto* step = StepOf(reached); step && played >= step->ConnectedTime; step = StepOf(++reached))
    played -= step->ConnectedTime;
  // Past the last row the reward for the ad is counted as well, so the example gives 3.
  if (reached > 0 && !StepOf(reached)) reached++;
  return reached - curStepLv;
}

bool AdvertAttendent::isAdRewardOn() const {
  // The last condition rules out an empty table, where there is no last reward to repeat.
  return !GetCurrentMaxTime() && !IsLastADRewardReceive && StepOf(curStepLv - 1);
}

const Excel::ConnectedEvent* AdvertAttendent::setNextReward() {
  if (!isNextRewardOn()) return nullptr;
  auto* step = GetCurrentMaxTime();
  // Adds what the step asked for, not what was played: after 500 seconds a step of 300 leaves 200
  // for the next.
  TodayReceivedTime += step->ConnectedTime;
  curStepLv++;
  UpdateFlagSet();
  return step;
}

const Excel::ConnectedEvent* AdvertAttendent::SetAdRewardReceive() {
  if (!isAdRewardOn()) return nullptr;
  IsLastADRewardReceive = true;
  UpdateFlagSet();
  return StepOf(curStepLv - 1);
}

void AdvertAttendent::UpdatePassedTime() {
  // The clock stands still once all steps are taken.
  if (!GetCurrentMaxTime()) return;
  TodayPassedTime += TimeControl::CurrentDeltaTime;
  UpdateFlagSet();
}

// --- gold by itself, the gem mine ------------------------------------------------------------------------------------

void AdvertAttendent::AddAutoGoldTime(float input) {
  if (!Account::Inst->turboMode->UnLimited || !BattleRules::Now().IsMainStage()) return;
  auto& constants = *Excel::SheetList::Inst->dic_CONST;
  // Tested before adding, so the time can pass the limit by one input at most and then stops.
  if (AutoGoldTime > 60 + constants.AutoGoldStackMaxCount * constants.AutoGoldStackBaseTime) return;
  AutoGoldTime += input;
  UpdateFlagSet();
}

void AdvertAttendent::ResetNextDiamondGetTime() {
  NextDiamondGetTime = MineIsFull();
  UpdateFlagSet();
}
