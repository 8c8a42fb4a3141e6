/*
 * Keeps the live buffs of one unit and turns them into flags, sums and factors. An application
 * first tries to renew the live entry of the same row; only a new row gets an entry, the switches
 * of its kind and, for shields and life steals, a strength. The frame step counts the entries
 * down, handles those that live on and those that end, and reports what differs from the look of
 * the frame before. Stats and blows are worked out from the list when asked, with two values
 * cached.
 */
#include "game/combat/stats/Status_Buff.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "game/battle/units/GameUnit.h"
#include "game/combat/shots/Projectile.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/sheets/SheetList.h"

namespace {

using enum Excel::Buff::Kind;

constexpr std::uint64_t alwaysRedrawn = 304201;  // its icon counts

// The level counts in full here, while LevelTerm starts at the second level: 10 seconds and 1 for
// each level make 13 at level 3, and 11 at level 1.
float FullTime(const Excel::Buff& buff, int level) { return buff.Apply_Time + buff.Apply_Level_Time * float(level); }

float LevelTerm(const Status_Buff::Status& buff) { return buff.Buff->Apply_Level * float(buff.BuffLevel - 1); }

/// What a buff is worth where it changes no stat. Without a value for levels it counts plainly, also when stacked.
float ValueOf(const Status_Buff::Status& buff) {
  const Excel::Buff& row = *buff.Buff;
  return row.Apply_Level == 0 ? row.Apply_Value : row.GetOverlapValue(buff.additionalValue) + LevelTerm(buff);
}

/// From 0 to 1 on its way to its end.
float Progress(const Status_Buff::Status& buff) {
  // Time added by a renewal can exceed the full time, hence the clamp: 22 seconds left of 11 would
  // give -1 and count as 0. A row without time counts as finished, which also avoids a division by
  // zero.
  float time = FullTime(*buff.Buff, buff.BuffLevel);
  return time > 0 ? std::clamp(1 - buff.Remain / time, 0.f, 1.f) : 1;
}

// The view only refers to the list, so the list must outlive it and must not grow or shrink while
// it is walked.
auto Of(const std::vector<Status_Buff::Status>& list, int kind) {  // the last one first
  return list | std::views::reverse | std::views::filter([kind](auto& buff) { return buff.Buff->Type == kind; });
}

void TellSilence() { GameEventSubject::SendGameEvent(GameEventType::UNIT_STAT_SILENCE); }

}  // namespace

// --- adding ----------------------------------------------------------------------------------------------------------

void Status_Buff::AddBuf(const Excel::Buff& buff, int buffLevel, GameUnit* sender, const Excel::Active* nowSkill) {
  // A renewal leaves here, so a live shield is not filled up again and a life steal keeps its
  // share. The time comes from the level of this call, even though the entry keeps its first
  // level.
  if (Renew(buff, FullTime(buff, buffLevel))) return;
  Begin(buff, buffLevel);
  // Begin sends an event only for a silence, so for these two kinds the new entry is still the
  // last of the list, where GiveStrength looks for it.
  if ((buff.Type == shield || buff.Type == lifeSteal) && sender && nowSkill)
    GiveStrength(sender->MaxHP(), Projectile::GetAtkRate(*sender, *nowSkill, buffLevel, nullptr));
  if (buff.Type == projectileChange) {
    changeProjectileSkill = nowSkill;
    changedProjectile = int(buff.Apply_Value);
  }
}

const Excel::Buff* Status_Buff::AddBuf(const Excel::Projectile& desc, int skillLevel, GameUnit* sender,
                                       const Excel::Active* nowSkill) {
  // When the row is not live, the other overload tries Renew once more in vain and then begins the
  // buff, so a first application by a shot does get the time for levels.
  const Excel::Buff* buff = Excel::SheetList::Inst->dic_Buff->TryGetValue(desc.Buff_Par);
  // Shots renew a buff without the time that levels add.
  if (buff && !Renew(*buff, buff->Apply_Time)) AddBuf(*buff, skillLevel, sender, nowSkill);
  return buff;
}

void Status_Buff::AddShield(const Excel::Buff& buff, int buffLevel, const BigIntegerExtend& senderMaxHP,
                            float hpPercentValue) {
  if (Renew(buff, FullTime(buff, buffLevel))) return;
  Begin(buff, buffLevel);
  if (buff.Type == shield || buff.Type == lifeSteal) GiveStrength(senderMaxHP, hpPercentValue);
}

// With 9 seconds left and a new time of 13, Overlap 1 leaves 22, while 0, 2 and 3 leave 13. A
// replaced time may also be shorter than what was left. Any other Overlap changes neither time nor
// value, yet the answer is still true, which keeps the row from entering the list twice.
bool Status_Buff::Renew(const Excel::Buff& buff, float time) {
  auto live = std::ranges::find(buffList, buff.Index, [](auto& one) { return one.Buff->Index; });
  if (live == buffList.end()) return false;
  if (buff.Overlap == 1) live->Remain += time;
  if (buff.Overlap == 0 || buff.Overlap == 2 || buff.Overlap == 3) live->Remain = time;
  if (buff.Overlap == 2) live->additionalValue += buff.Apply_Value;
  if (buff.Overlap == 3) live->additionalValue += buff.Overlap_Value;
  changes++;
  return true;
}

// Only for a row that Renew did not find. The entry keeps a pointer to the row, which must
// therefore outlive the buff.
void Status_Buff::Begin(const Excel::Buff& buff, int buffLevel) {
  changes++;
  buffList.push_back({&buff, buffLevel, FullTime(buff, buffLevel)});
  if (!buff.DiedEffect.empty()) deadEffect.emplace(buff.Index, buff.DiedEffect);
  switch (buff.Type) {
    case decrease:
      cachedFixedDecrease = 0, isFixedDecreaseDamageOn = true;
      break;
    case fadingDecrease:
      isTimedDecreaseDamageOn = true;
      break;
    case maxDamage:
      cachedFixed = 0, isFixedMaxDamageOn = true;
      break;
    case fadingMaxDamage:
      isTimedMaxDamageOn = true;
      break;
    case dropGold:
      // The entry is already in the list, so the new sum includes it.
      dropGoldInc = Sum(dropGold);
      break;
    case dropKarma:
      dropKarmaInc = Sum(dropKarma);
      break;
    case clearAll:
      // Nothing ends yet: the next frame step reads the flag and ends the whole list, this row
      // included.
      isRemoveBuff = true;
      break;
    case silence:
      // The count changes before the event goes out, so a listener that asks IsSilence gets the
      // new answer.
      silenceStack++, TellSilence();
      break;
    case countBarrier:
      // A new barrier sets the count and does not add to what is left of an older one.
      CountBarrier = int(std::lrint(buff.Apply_Value));
      break;  // a half becomes the even neighbour
    case skillDamage:
      skillDmgIncs++;
      break;
    default:
      break;
  }
}

// The rate means two things: the share of a life steal, or the part of the sender's highest HP
// that a shield holds.
void Status_Buff::GiveStrength(const BigIntegerExtend& senderMaxHP, float rate) {
  Status& buff = buffList.back();
  if (buff.Buff->Type == lifeSteal) buff.share = rate;
  if (buff.Buff->Type != shield) return;
  buff.maxValue = buff.nowValue = senderMaxHP * rate;
  CalculateShield();
}

// --- time ------------------------------------------------------------------------------------------------------------

/// Most units have no buff most of the time, and nothing of one is left to be told or shown.
bool Status_Buff::IsBare() const {
  static constexpr Look nothing;  // not on the stack, where reading them at once would wait for the writing
  static constexpr Changed unchanged;
  // An empty list is not enough. After a reset or a broken shield `shown` still holds the old
  // look, and leaving early would keep the unit from hearing of the end. Both structs consist of
  // bools alone, so comparing their bytes equals comparing their members.
  return buffList.empty() && !isRemoveBuff && CountBarrier <= 0 && !IsCountBarrierOn && !isDecreaseDamageOn() &&
         !isInvincible && !MaxShield.isSigned() && std::memcmp(&shown, &nothing, sizeof shown) == 0 &&
         std::memcmp(&untold, &unchanged, sizeof untold) == 0;
}

Status_Buff::Changed Status_Buff::RemoveBuffRemainTime(float Time) {
  // Live raises these again for the buffs that last. IsDeadManFury is not among them, because Live
  // needs its old value to notice a start.
  isStun = isTaunt = isLifeSteal = isChangeProjectile = false;
  if (IsBare()) [[likely]]
    return {};
  Changed changed = std::exchange(untold, {});
  // A copy, because the end of a clearAll row lowers isRemoveBuff in the middle of the loop, while
  // the rows behind it must still end.
  bool endAll = isRemoveBuff, ended = false;
  // Who hears of an end may add buffs, which have their first frame after this one, or end them all.
  for (std::size_t i = 0, count = buffList.size(); i < std::min(count, buffList.size());) {
    Status& buff = buffList[i];
    // Refers to the sheet and not to the list, so it stays valid after the erase below, unlike
    // `buff`.
    const Excel::Buff& row = *buff.Buff;
    buff.Remain -= Time;
    if (row.Index == alwaysRedrawn) changed.icons = true;
    if (buff.Remain > 0 && !endAll) {
      Live(row, changed);
      i++;
      continue;
    }
    // Erased before Expire sends its event, so listeners find the list without it. The next entry
    // moves to position i, which therefore stays; the order that ApplyBuff depends on is kept.
    buffList.erase(buffList.begin() + std::ptrdiff_t(i));
    if (!row.DiedEffect.empty()) deadEffect.erase(row.Index);
    // With three entries, one end and one buff added by a listener, the size is 3 again but count
    // is 2, so the newcomer at position 2 is left for the next frame.
    count--, changes++, ended = true;
    Expire(row, changed);
  }
  if (ended) {
    CalculateShield();
    dropGoldInc = Sum(dropGold), dropKarmaInc = Sum(dropKarma);
  }
  IsCountBarrierOn = CountBarrier > 0;
  // A fading decrease can help to reach 1 but never does it alone: at least the fixed kind must be
  // switched on.
  isInvincible = isFixedDecreaseDamageOn && GetDecreaseDamage() >= 1;

  // Filled by position, so the order must match the members of Look. What came and went between
  // two frames leaves no difference here.
  Look now{isStun, isTaunt, isLifeSteal, isChangeProjectile, IsCountBarrierOn, isInvincible, MaxShield != 0};
  changed.icons |= now.stun != shown.stun || now.taunt != shown.taunt || now.lifeSteal != shown.lifeSteal ||
                   now.projectile != shown.projectile || now.barrier != shown.barrier;
  changed.shield |= now.invincible != shown.invincible || now.shield != shown.shield;
  shown = now;
  return changed;
}

void Status_Buff::Live(const Excel::Buff& buff, Changed& changed) {
  switch (buff.Type) {
    case stun:
      isStun = true;
      break;
    case taunt:
      isTaunt = true;
      break;
    case lifeSteal:
      isLifeSteal = true;
      break;
    case projectileChange:
      isChangeProjectile = true;
      break;
    case skillDamage:
      changed.stats |= skillDmgIncCount != skillDmgIncs;
      skillDmgIncCount = skillDmgIncs;
      break;
    case deadManFury:
      changed.icons |= !IsDeadManFury;
      IsDeadManFury = true;
      break;
    default:
      break;
  }
}

void Status_Buff::Expire(const Excel::Buff& buff, Changed& changed) {
  switch (buff.Type) {
    // These ends need no new stats: the flags were lowered at the start of the frame, the sums are
    // worked out after the loop, and a barrier's count outlives its buff.
    case stun:
    case taunt:
    case lifeSteal:
    case shield:
    case dropGold:
    case dropKarma:
    case countBarrier:
      return;
    case clearAll:
      isRemoveBuff = false;
      return;
    case deadManFury:
      IsDeadManFury = false;
      changed.icons = true;
      return;
    // One end switches off the others of its kind, until a new one comes.
    case decrease:
      cachedFixedDecrease = 0, isFixedDecreaseDamageOn = false;
      break;
    case fadingDecrease:
      isTimedDecreaseDamageOn = false;
      break;
    case maxDamage:
      cachedFixed = 0, isFixedMaxDamageOn = false;
      break;
    case fadingMaxDamage:
      isTimedMaxDamageOn = false;
      break;
    case projectileChange:
      isChangeProjectile = false;
      break;
    case silence:
      silenceStack--, TellSilence();
      break;
    case skillDamage:
      skillDmgIncs--;
      break;
    default:
      break;
  }
  // Reached by the default case too, so the end of a stat change makes the unit work out its stats
  // again.
  changed.stats = true;
}

void Status_Buff::InitializeBuff() {
  bool wasSilent = IsSilence();
  Status_Buff fresh;
  // The counter goes on instead of starting at 0, where it could meet a value that a caller has
  // seen before.
  fresh.changes = changes + 1;
  fresh.shown = shown;
  // After two resets in a row the second finds an empty list, so what the first left untold is
  // carried over.
  fresh.untold = {.stats = untold.stats || !buffList.empty(), .icons = untold.icons || !buffList.empty()};
  *this = std::move(fresh);
  if (wasSilent) TellSilence();
}

// --- what they do ----------------------------------------------------------------------------------------------------

BigIntegerExtend Status_Buff::ApplyBuff(const BigIntegerExtend& value, STATS stats) const {
  BigIntegerExtend result = value;
  for (const Status& buff : buffList) {
    const Excel::Buff& row = *buff.Buff;
    if (row.Type != statChange || row.Stat_Type != int(stats)) continue;
    float by = row.GetOverlapValue(buff.additionalValue) + LevelTerm(buff);
    // A negative value is a loss, a positive one the factor itself: -0.25 turns 100 into 75, -1.5
    // stops at 0, and 2 doubles.
    if (row.Apply_Calc == 1 || row.Apply_Calc == 3) result *= by < 0 ? std::max(1 + by, 0.f) : by;
    if (row.Apply_Calc == 2 || row.Apply_Calc == 4) result += by;
  }
  return result;
}

void Status_Buff::CalculateShield() {
  MaxShield = NowShield = {};
  for (const Status& buff : Of(buffList, shield)) {
    MaxShield += buff.maxValue;
    NowShield += buff.nowValue;
  }
}

bool Status_Buff::DamageToShieldAndIsBreak(BigIntegerExtend& damaged) {
  auto longer = [](const Status& a, const Status& b) { return a.Remain > b.Remain; };
  if (!std::ranges::is_sorted(buffList, longer)) {
    // Stable, so buffs with equal time left keep their order and the stats do not shift without
    // need.
    std::ranges::stable_sort(buffList, longer);
    changes++;  // stats count in the order of the list
  }
  for (Status& buff : buffList) {
    if (buff.Buff->Type != shield) continue;
    if (buff.nowValue > damaged) {  // the sums stay as they were until no shield holds
      buff.nowValue -= damaged;
      damaged = {};
      return false;
    }
    // A shield exactly as large as the blow breaks as well. It stays in the list with nothing left
    // until its time is up or the last shield breaks.
    damaged -= buff.nowValue;
    buff.nowValue = {};
  }
  std::erase_if(buffList, [](const Status& buff) { return buff.Buff->Type == shield; });
  CalculateShield();
  return true;
}

float Status_Buff::Sum(int type) const {
  float sum = 0;
  for (const Status& buff : Of(buffList, type)) sum += ValueOf(buff);
  return sum;
}

float Status_Buff::GetDecreaseDamage() const {
  float part = 0;
  if (isFixedDecreaseDamageOn) {
    // Only the fixed part is cached, since the fading part differs with the time left.
    if (cachedFixedDecrease == 0) cachedFixedDecrease = GetFixedDecreaseDamage();
    part = cachedFixedDecrease;
  }
  return isTimedDecreaseDamageOn ? part + GetTimedDecreaseDamage() : part;
}

float Status_Buff::GetFixedDecreaseDamage() const { return Sum(decrease); }

float Status_Buff::GetTimedDecreaseDamage() const {
  float sum = 0;
  for (const Status& buff : Of(buffList, fadingDecrease)) sum += ValueOf(buff) * (1 - Progress(buff));
  return sum;
}

float Status_Buff::GetMaxDamage() const {
  float part = 1;
  if (isFixedMaxDamageOn) {
    if (cachedFixed == 0) cachedFixed = GetFixedMaxDamage();
    part = std::min(part, cachedFixed);
  }
  return isTimedMaxDamageOn ? std::min(part, GetTimedMaxDamage()) : part;
}

float Status_Buff::GetFixedMaxDamage() const {
  float least = 1;
  for (const Status& buff : Of(buffList, maxDamage)) least = std::min(least, ValueOf(buff));
  return least;
}

float Status_Buff::GetTimedMaxDamage() const {
  float least = 1;
  for (const Status& buff : Of(buffList, fadingMaxDamage)) {
    float value = ValueOf(buff), progress = Progress(buff);
    // The cap rises slowly at first and reaches 1 at the end: 0.1 is 0.1 + 0.9 * 0.125 = 0.2125 at
    // half-time.
    least = std::min(least, value + (1 - value) * progress * progress * progress);
  }
  return least;
}

float Status_Buff::GetLifeStealValue() const {
  float sum = 0;
  for (const Status& buff : Of(buffList, lifeSteal)) sum += buff.share;
  return sum;
}

float Status_Buff::GetSkillDmgInc() const {
  float factor = 1;
  // Neither levels nor stacked values count here; a single value of 2 makes the factor 3.
  for (const Status& buff : Of(buffList, skillDamage)) factor += buff.Buff->Apply_Value;
  return factor;
}

float Status_Buff::DeadManFuryRecoverValue() const { return Sum(deadManFury); }

void Status_Buff::DecreaseCountBarrier() {
  if (CountBarrier < 1) return;
  CountBarrier--;
  // Listeners get the count that is left, while IsCountBarrierOn follows only with the next frame
  // step.
  GameEventSubject::SendGameEvent(GameEventType::UNIT_UPDATE_COUNT_BARRIER, CountBarrier);
}

float Status_Buff::additionalValue(std::uint64_t Index) const {
  auto live = std::ranges::find(buffList, Index, [](auto& one) { return one.Buff->Index; });
  return live == buffList.end() ? 0 : live->additionalValue;
}
