/*
 * Keeps the daily counts of the three kinds of boxes and the record of the one on the field. No
 * timer runs at midnight: a count is set back when it is next asked for, raised or stored, by
 * comparing the day of its last change with today. Changes ask for a save through UpdateFlagSet().
 */
#include "game/stage/supplies/SupplyBoxData.h"

#include "game/account/Account.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(SupplyBoxData);

using STATS = App::Enum::STATS;

// A negative bonus counts as 0, so it cannot push a limit below its base value.
static float BoxBonus(STATS stat) {
  return Account::Inst ? std::max(0.f, Account::Inst->AccountState[stat].ToFloat()) : 0;
}

void SupplyBoxData::Fields(StoredFields& stored) {
  stored("SendLastTime", SendLastTime);
  stored("SendLastIndex", SendLastIndex);
  stored("RemainTime", RemainTime);
  stored.AsText("MaxTodayGetCount", field.count);
  stored("LastGetCount", field.last);
  stored.AsText("TodayBossGetCount", boss.count);
  stored("LastBossGetCount", boss.last);
  stored("monsterKillCount", monsterKillCount);
  stored.AsText("todayGotchaGetCount", gotcha.count);
  stored("LastGotchaGetCount", gotcha.last);
}

engine::Map SupplyBoxData::GetAllData() {
  // Without this, counts of an earlier day could be stored as they stand.
  TurnDays();
  return FireBaseStorageControl::GetAllData();
}

// --- days ------------------------------------------------------------------------------------------------------------

bool SupplyBoxData::Daily::Turn() {
  if (last.IsToday()) return false;
  last = PastMoment::Now(), count = 0;
  return true;
}

int SupplyBoxData::Daily::Today() {
  if (Turn()) UpdateFlagSet();
  return count;
}

void SupplyBoxData::Daily::Add() {
  // First the day, then the count: after 3 boxes yesterday the first of today gives 1, not 4.
  Turn();
  last = PastMoment::Now();
  count++;
  UpdateFlagSet();
}

void SupplyBoxData::TurnDays() {
  field.Turn();
  boss.Turn();
  // The kills belong to the day of the third kind and are cleared with it.
  if (gotcha.Turn()) monsterKillCount = 0;
}

// --- limits ----------------------------------------------------------------------------------------------------------

float SupplyBoxData::SupplyBoxCountLimit() const {
  return Constants().SUPPLYBOX_LIMITCOUNT + BoxBonus(STATS::AC_SUPLY_BOX_DROP_MAXIMUM_INCREASE);
}

float SupplyBoxData::BossBoxCountLimit() const {
  constexpr STATS more = STATS::AC_BOSS_BOX_DROP_MAXIMUM_INCREASE;
  float guild = Account::Inst ? Account::Inst->Guild->PassiveSkillValue(int(more)) : 0;
  return Constants().BossBoxCountLimit + BoxBonus(more) + guild;
}

int SupplyBoxData::maxTodayGotchaCount() {
  // Uses Turn() and not Today(), which would swallow the news of a new day and leave yesterday's
  // kills standing.
  if (gotcha.Turn()) ResetKillCount();
  return gotcha.count;
}

float SupplyBoxData::gotchaTicketCountLimit() const { return Constants().MonsterKillmarkRewardMaxCount; }

void SupplyBoxData::AddGotchaTicketSupplyBox() {
  gotcha.Add();
  ResetKillCount();
}

bool SupplyBoxData::isGotchaEnableGetBox() const {
  return float(monsterKillCount) >= Constants().MonsterKillmarkRewardBase;
}

// --- the box on the field --------------------------------------------------------------------------------------------

bool SupplyBoxData::UpdateRemainTime() const { return RemainTime <= TimeControl::CurTime; }

void SupplyBoxData::Spend() {
  RemainTime = 0, SendLastIndex = -1;
  // The chance of the next box depends on the time since this moment.
  SendLastTime = PastMoment::Now();
  UpdateFlagSet();
}

void SupplyBoxData::SendSupplyBoxData() {
  // For an opened box this is the second call, so the wait for the next one runs from when it has
  // gone.
  Spend();
  IsRemain = false;
}
