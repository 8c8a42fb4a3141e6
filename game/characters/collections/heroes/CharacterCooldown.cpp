// How long a hero's skill and his revival still take.
//
// What is left of a cooldown at the end of a battle is kept for the next one of the same mode: of the main stage with
// the hero, through a restart; of the infinity dungeon in its own part of the account, as a text; of all others it ends
// with the battle. Boosts shorten the length of a cooldown, stats its end, as they are when it begins.
#include <charconv>

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

namespace {

// Seven digits are what a float holds, so 0.1f becomes "0.1"; with the fifteen of the double below
// its rounding error would show.
std::string TextOf(float seconds) { return fmt::format("{:.7g}", seconds); }
std::string TextOf(double seconds) { return fmt::format("{:.15g}", seconds); }

/// None when it is no number.
std::optional<double> SecondsOf(std::string_view text) {
  double seconds = 0;
  auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), seconds);
  // The whole text must be a number: "12.5" passes, "12s" does not. from_chars also accepts "inf"
  // and "nan", which the last test turns away.
  if (fault != std::errc() || end != text.data() + text.size() || !std::isfinite(seconds)) return std::nullopt;
  return seconds;
}

/// The boost that shortens cooldowns; none when none is in force.
const Excel::ShopBuff* CooltimeBoost(const Account* account) {
  return account && account->shops ? account->shops->buffGroup.UpdateShopBuffControl(ShopBuff::SKILL_COOLTIME)
                                   : nullptr;
}

}  // namespace

// --- where the rest stands -------------------------------------------------------------------------------------------

std::optional<double> Character::CoolTimeRest(SceneList curScene) const {
  switch (BattleRules::Of(curScene).cooldowns) {
    case CooldownKept::withHero:
      return loopRest;
    case CooldownKept::inDungeon: {
      auto* rest = Dungeon() ? Dungeon()->tempCharacterCooltime.TryGetValue(ID) : nullptr;
      return rest ? SecondsOf(*rest) : std::nullopt;
    }
    default:
      return otherRest;
  }
}

void Character::KeepCoolTime(SceneList curScene, std::optional<double> rest) {
  // Whatever is kept from now on is an ordinary rest, which stats may cut when it is taken up.
  isUncut = false;
  CooldownKept kept = BattleRules::Of(curScene).cooldowns;
  if (kept == CooldownKept::withHero)
    loopRest = rest;
  else if (kept == CooldownKept::inBattle)
    otherRest = rest;
  else if (Dungeon())
    Dungeon()->tempCharacterCooltime[ID] = rest ? TextOf(*rest) : "";
}

InfinityDGControl* Character::Dungeon() const { return Owner() ? Owner()->InfinityDG.get() : nullptr; }

// --- the cooldown ----------------------------------------------------------------------------------------------------

/// A share of the cooldown or, from 1 on, so many seconds.
float Character::BoostCut() const {
  const Excel::ShopBuff* boost =
      BattleRules::Of(GameManager::Mode).accountCutsCooldowns ? CooltimeBoost(Owner()) : nullptr;
  auto* skill = boost ? SheetList::Inst->dic_Active->TryGetValue(activeSkillID) : nullptr;
  if (!skill) return 0;
  float whole = float(skill->Cooltime), cut = boost->BuffParameter;
  // With a cooldown of 20 in the sheet, 0.25 takes off 5 seconds, 3 takes off 3, and 30 is held to
  // 20.
  return cut < 1 ? cut * whole : std::min(cut, whole);
}

/// What the stats of the account and his own take off, and in the infinity dungeon its cards and tiles.
float Character::CoolTimeCut() const {
  auto* skill = SheetList::Inst->dic_Active->TryGetValue(activeSkillID);
  if (!skill || skill->IsSkill != 1) return 0;
  const BattleRules& rules = BattleRules::Of(GameManager::Mode);
  float cut = 0;
  // Skills 1 and 2 have a stat each. Other numbers can still be cut by the dungeon below.
  if (skill->SkillNumber == 1 || skill->SkillNumber == 2) {
    STATS stat = skill->SkillNumber == 1 ? STATS::AC_SKILLCOOLTIME_DECREASE : STATS::AC_SECOND_SKILLCOLLTIME_DECREASE;
    // An account value below 0 counts as 0, while the hero's own is added as it is.
    if (Owner() && rules.accountCutsCooldowns) cut = std::max(Owner()->AccountState[stat].ToFloat(), 0.f);
    if (Tag) cut += Tag->GameStats()[stat].ToFloat();
  }
  if (rules.cooldowns == CooldownKept::inDungeon && Dungeon())
    cut += Dungeon()->SkillCooltimeCut(skill->SkillNumber, GetTribe());
  return cut;
}

void Character::BeginCoolTime(double seconds) {
  coolsIn = GameManager::Mode;
  // The cut is remembered so that UpdateChracterTime can add it back. The exchange uses up
  // isUncut, so it spares a single cooldown.
  cutByStats = std::exchange(isUncut, false) ? 0 : CoolTimeCut();
  cooldown.Begin(std::max(seconds, 0.) - cutByStats, TimeControl::CurTime);
}

void Character::UpdateSkillCoolTime(SceneList curScene, float Cooltime) {
  // Ended first, because UpdateSkillCoolTIme keeps a known length while a cooldown is on.
  cooldown.End();
  UpdateSkillCoolTIme(Cooltime);
  // What is kept is the length before the stats' cut, as it is cut when taken up. This call also
  // clears isUncut, so it has to come before BeginCoolTime.
  KeepCoolTime(curScene, SkillUseCoolTime);
  BeginCoolTime(SkillUseCoolTime);
  GameEventSubject::SendGameEvent(GameEventType::UNIT_STAT_COOLTIME_CHECK, ID);
}

void Character::UpdateSkillCoolTIme(float Cooltime) {
  // The boost comes off here, once for the whole length: 20 seconds with a boost of 5 are shown
  // and kept as 15.
  if (!cooldown.IsOn() || SkillUseCoolTime == 0) SkillUseCoolTime = std::abs(Cooltime) - BoostCut();
}

double Character::CoolTimeLeft() const {
  if (cooldown.IsOn() && coolsIn == GameManager::Mode) return cooldown.Left(TimeControl::CurTime);
  // No cooldown runs in this mode yet, as before the first frame of a battle. The kept rest
  // answers, with the stats not yet taken off.
  return std::max(CoolTimeRest(GameManager::Mode).value_or(0), 0.);
}

void Character::RunCoolTime() {
  // A cooldown begun in another mode must not go on here; the rest of this mode takes its place
  // below.
  if (coolsIn != GameManager::Mode) cooldown.End();
  if (!cooldown.IsOn()) {
    if (auto rest = CoolTimeRest(GameManager::Mode)) BeginCoolTime(*rest);
  } else if (cooldown.Left(TimeControl::CurTime) == 0) {
    // Drops the kept rest along with the cooldown. Otherwise the next frame would find it and
    // begin the cooldown again.
    ResetSkillDate(GameManager::Mode);
  }
}

void Character::ResetSkillDate(SceneList curScene) {
  cooldown.End();
  KeepCoolTime(curScene, {});
}

bool Character::DecreaseSkillCooltime(float percent) {
  if (!cooldown.IsOn() || coolsIn != GameManager::Mode) return false;
  // Measured before Shorten changes what is left. With 8 seconds left and 0.25 the cut is 2, and a
  // kept rest of 10 falls to 8 with it.
  double cut = CoolTimeLeft() * percent;
  cooldown.Shorten(percent, TimeControl::CurTime);
  if (auto rest = CoolTimeRest(coolsIn)) KeepCoolTime(coolsIn, *rest - cut);
  return true;
}

void Character::AddCollTimeApplicationPause(double applicationPauseDeltaTime) {
  cooldown.Pause(applicationPauseDeltaTime);
}

/// In the infinity dungeon only his team keeps anything, and cards may have come for the next battle.
void Character::UpdateChracterTime() {
  SceneList mode = GameManager::Mode;
  bool isDungeon = BattleRules::Of(mode).cooldowns == CooldownKept::inDungeon;
  double left = cooldown.IsOn() ? cooldown.Left(TimeControl::CurTime) : 0;
  // A hero outside the team keeps the rest that he had.
  bool isAway = isDungeon && Dungeon() && !std::ranges::count(Dungeon()->TeamSetUnits, ID);
  // The stats' cut goes back on, or it would be taken off again in the next battle. A rest of 10
  // cut by 2 begins at 8; with 5 left, 7 is kept. A cooldown that has run out keeps 0 without it.
  if (coolsIn == mode && !isAway) KeepCoolTime(mode, left > 0 ? left + cutByStats : 0);
  // Ended so that RunCoolTime takes the rest up anew, with the cut that holds by then.
  if (isDungeon) cooldown.End();
  Changed();
}

void Character::ResetDumyCoolTime(SceneList currentScene, float addCoolTime) {
  CurrentDieDataValue.clear();
  cooldown.End();
  otherRest = addCoolTime > 0 ? std::optional<double>(addCoolTime) : std::nullopt;
  // Lets BeginCoolTime run the given seconds in full: 5 stay 5 whatever the stats say.
  // KeepCoolTime would clear this, so nothing may be kept in between.
  isUncut = addCoolTime > 0;
  ResetDieDate(currentScene);
}

// --- the revival -----------------------------------------------------------------------------------------------------

std::string& Character::DieData(SceneList curScene) {
  // The text holds a length in seconds and no date. The main stage has its own, so a death there
  // and one in another mode do not overwrite each other.
  return BattleRules::Of(curScene).cooldowns == CooldownKept::withHero ? DieDate : CurrentDieDataValue;
}

void Character::UpdateDieDate(SceneList curScene) {
  // Clears the old text and the remembered length first, so the time below is worked out with his
  // present level.
  ResetDieDate(curScene);
  DieData(curScene) = TextOf(ReviveCoolTime());
  dieCoolTimeSpan = ReviveCoolTime();
  GameEventSubject::SendGameEvent(GameEventType::UNIT_STAT_COOLTIME_CHECK, ID);
}

float Character::ReviveCoolTime() {
  if (reviveCoolTime >= 0) return reviveCoolTime;
  auto& constants = *SheetList::Inst->dic_CONST;
  const Excel::Character* row = PlayerSheet();
  // Ratio 2, base 10 and 0.1 a level make 2 * (10 + 0.1*50) = 30 seconds at level 50. The result
  // may not be negative, since a value below 0 means not worked out yet, hence std::abs. Without a
  // row the ratio is 1.
  reviveCoolTime =
      std::abs((row ? row->RevivalTimeRatio : 1) *
               (constants.Character_RevivalTime_Base + constants.Character_RevivalTime_LevelRatio * float(Level)));
  return reviveCoolTime;
}

void Character::ResetDieDate(SceneList curScene) {
  DieCoolTimeFlag.reset();
  dieCoolTimeSpan = 0;
  reviveCoolTime = -1;
  DieData(curScene).clear();
}

bool Character::isALiveUnit(SceneList curScene) {
  const std::string& rest = DieData(curScene);
  if (rest.empty()) return true;
  // Looks at the stored length and starts no countdown, so a hero with seconds to wait stays out
  // however late it is asked.
  if (SecondsOf(rest).value_or(0) > 0) return false;
  ResetDieDate(GameManager::Mode);
  return true;
}

bool Character::isALiveUnit(SceneList curScene, double Secs) {
  const std::string& rest = DieData(curScene);
  if (rest.empty()) return true;
  if (!DieCoolTimeFlag) {
    std::optional<double> length = SecondsOf(rest);
    if (!length) return false;
    if (*length <= 0) {
      ResetDieDate(GameManager::Mode);
      return true;
    }
    // The countdown starts with the first question and not with the death. A length of 30 first
    // asked about at 100 ends at 130; at 110 the span is 20.
    DieCoolTimeFlag = Secs + *length;
  }
  double left = *DieCoolTimeFlag - Secs;
  if (left > 0) {
    dieCoolTimeSpan = left;
    return false;
  }
  ResetDieDate(GameManager::Mode);
  // Sent when a countdown has run out here; the other ways to answer true send nothing.
  GameEventSubject::SendGameEvent(GameEventType::UNIT_STAT_REVIVE, ID);
  return true;
}

// --- the run mode ----------------------------------------------------------------------------------------------------

void Character::SetS2Cooldown(float cooldownTime) {
  const Excel::ShopBuff* boost = CooltimeBoost(Owner());
  // The boost is a share: 10 seconds with 0.2 become 8. They are added to what is still left, not
  // put in its place.
  if (boost && boost->BuffParameter > 0) cooldownTime *= 1 - boost->BuffParameter;
  _S2CoolTime += cooldownTime;
  S2CoolTime = TextOf(_S2CoolTime);
}

void Character::TickS2Cooldown(float tick) {
  // At 0 it returns early, so an idle hero does not mark the account at each tick.
  if (_S2CoolTime <= 0) return;
  _S2CoolTime = std::max(_S2CoolTime - tick, 0.f);
  S2CoolTime = TextOf(_S2CoolTime);
  Changed();
}

void Character::HitSomebody(int count) { S2HitValue += count, Changed(); }
void Character::ResetHitCount() { S2HitValue = 0, Changed(); }
void Character::BeHitTouchAtk(int count) {
  // The count may be negative, but the sum stops at 0: 3 and -5 give 0.
  S2BeHitValue = std::max(S2BeHitValue + count, 0);
  Changed();
}
void Character::ResetBeHitCount() { S2BeHitValue = 0, Changed(); }
