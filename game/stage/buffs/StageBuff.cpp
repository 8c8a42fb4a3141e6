/*
 * Keeps two rows of the buff sheet by index, the one that runs and the one on offer, with the
 * moments when the first ends and the second may be taken. SetNextNewBuff draws an offer,
 * RerollNewBuff exchanges it, SetNewBuff makes it the running buff, and EndWhenOver clears that
 * away to make room for the next. A drawn or exchanged offer is saved at once, while the other
 * changes are only flagged. The battle hears of a buff only on the road.
 */
#include "game/stage/buffs/StageBuff.h"

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/battle/MainBattle.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/SaveNow.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageBuffs.h"

REGISTER_PART(StageBuff);

using Excel::SheetList;
using Excel::StageTimerBuff;

static constexpr int allWeights = 10000;

void StageBuff::Fields(StoredFields& stored) {
  stored("curBuff", curBuff);
  stored("nextBuff", nextBuff);
  remainTime.Fields(stored, "remainTime");
  coolTime.Fields(stored, "coolTime");
  // A broken count of rerolls is not worth an account that does not load.
  engine::Value last = lastRefreshTime.Secs(), count = refreshCount;
  // Loose values: a text that is no number ends as a count of 0 here, while in nextBuff it throws.
  stored("_lrt", last);
  stored("_rc", count);
  if (!stored.IsReading()) return;
  lastRefreshTime = GameManager::GetParse_Long(last);
  refreshCount = GameManager::GetParse_Int(count);
}

const StageTimerBuff* StageBuff::Running() const { return SheetList::Inst->dic_StageTimerBuff->TryGetValue(curBuff); }
const StageTimerBuff* StageBuff::Offered() const { return SheetList::Inst->dic_StageTimerBuff->TryGetValue(nextBuff); }
std::int64_t StageBuff::RemainTime() const { return remainTime.Left(); }
std::int64_t StageBuff::CoolTime() const { return coolTime.Left(); }

std::int64_t StageBuff::SecondsToNext() const {
  // With 300 seconds left and a cool time of 600 the answer is 900.
  const StageTimerBuff* row = Running();
  // The next one is drawn when this one is over, and ripens from then on.
  if (row && RemainTime() > 0) return RemainTime() + row->BuffEncounterCoolTime;
  return std::max<std::int64_t>(CoolTime(), 0);
}

// --- the offer -------------------------------------------------------------------------------------------------------

const StageTimerBuff* StageBuff::Draw() {
  int drawn = Game::World().random().battle.range(0, allWeights), sum = 0;
  // Ratios are summed in sheet order until they reach the number drawn: of two rows with 5000
  // each, 5000 still gives the first and 5001 the second. If the whole sum stays below it, there
  // is no offer.
  for (auto& row : SheetList::Inst->dic_StageTimerBuff->Values())
    if ((sum += row.BuffEncounterRatio) >= drawn) return &row;
  return nullptr;
}

bool StageBuff::SetNextNewBuff(const StageTimerBuff*& row) {
  row = Offered();
  if (row) return true;
  row = Draw();
  if (!row) return false;
  // A draw also ends what runs, without telling the battle, so EndWhenOver has to come before it.
  remainTime = 0, curBuff = -1;
  coolTime = Deadline::In(row->BuffEncounterCoolTime);
  nextBuff = row->Idx;
  UpdateFlagSet();
  SaveNowAndRank();
  return true;
}

bool StageBuff::HasAnotherBuff() const {
  int sum = 0;
  for (auto& row : SheetList::Inst->dic_StageTimerBuff->Values()) {
    // A row comes only for numbers above the sum before it. Behind a first row of 10000 none are
    // left, whatever the ratio of the second.
    bool comes = row.BuffEncounterRatio > 0 && sum < allWeights - 1;
    if (comes && row.Idx != nextBuff) return true;
    sum += row.BuffEncounterRatio;
  }
  return false;
}

// HasAnotherBuff keeps the loop from turning forever. The cool time stays as it was. The day's
// limit is not looked at here: CanRerollBuff comes first, as it also clears an earlier day's count
// before the new moment hides its age.
void StageBuff::RerollNewBuff() {
  if (!HasAnotherBuff()) return;
  const StageTimerBuff* row = Draw();
  while (row && row->Idx == nextBuff) row = Draw();
  if (row) nextBuff = row->Idx;
  refreshCount++;
  lastRefreshTime = PastMoment::Now();
  UpdateFlagSet();
  SaveNowAndRank();
}

bool StageBuff::CanRerollBuff() {
  if (refreshCount > 0 && !lastRefreshTime.IsToday()) {
    refreshCount = 0;
    UpdateFlagSet();
  }
  return SheetList::Inst->dic_CONST->BuffRefreshCount > float(refreshCount);
}

void StageBuff::RemoveCoolTime() {
  coolTime = 0;
  UpdateFlagSet();
}

// --- the buff --------------------------------------------------------------------------------------------------------

void StageBuff::SetNewBuff(int offered, bool viewAd) {
  const StageTimerBuff* row = SheetList::Inst->dic_StageTimerBuff->TryGetValue(offered);
  if (!row) return;
  // The bonus is cut to a whole number: 2.9 makes 600 of 300 seconds. Taking a buff again starts
  // its time anew and adds nothing to what was left.
  std::int64_t times = viewAd ? std::int64_t(SheetList::Inst->dic_CONST->RandomBuffEncounterTimeBonus) : 1;
  remainTime = Deadline::In(row->BuffEncounterTime * times);
  coolTime = remainTime + (viewAd ? row->BuffEncounterCoolTime_Ad : row->BuffEncounterCoolTime);
  curBuff = row->Idx;
  nextBuff = -1;
  Apply(*row);
  UpdateFlagSet();
}

/// Other modes have buffs of their own. There this one waits, and its time goes on.
static bool IsOnRoad() { return BattleRules::Now().road && MainBattle::isOnInst(); }

void StageBuff::Apply(const StageTimerBuff& row) const {
  if (IsOnRoad()) MainBattle::Inst->SetForceGameBuff(row.BuffEncounterGroup);
}

void StageBuff::Resume() {
  if (const StageTimerBuff* row = Running(); row && RemainTime() > 0) Apply(*row);
}

void StageBuff::RemoveCurBuff() {
  remainTime = 0, curBuff = -1;
  UpdateFlagSet();
}

bool StageBuff::EndWhenOver() {
  if (!HasRun() || RemainTime() > 0) return false;
  // In another mode the list holds that mode's own buffs, so it is left alone there.
  if (IsOnRoad()) MainBattle::Inst->BuffGroupList = nullptr;
  RemoveCurBuff();
  Account::Inst->ModifyStats();
  return true;
}

StageBuff& MyStageBuff() { return *Account::Inst->stage_buff; }
