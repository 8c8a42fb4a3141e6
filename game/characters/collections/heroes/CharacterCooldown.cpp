// How long a hero's skill and his revival still take. Both begin as a text with their seconds. The first who asks fixes
// their end on the game clock, and from then on neither boosts nor stats move it.
//
// Where the rest of a cooldown stands depends on the mode: the main stage keeps it with the hero, through a restart;
// the infinity dungeon keeps it in its own part of the account; in all others it ends with the battle. It is read where
// the mode of the moment says, and written where the caller's scene says.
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

std::string TextOf(float seconds) { return fmt::format("{:.7g}", seconds); }
std::string TextOf(double seconds) { return fmt::format("{:.15g}", seconds); }

/// None when it is no number.
std::optional<double> SecondsOf(std::string_view text) {
  double seconds = 0;
  auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), seconds);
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

std::string Character::CoolTimeRest() const {
  switch (BattleRules::Of(GameManager::Mode).cooldowns) {
    case CooldownKept::withHero:
      return CoolTimeDate.value_or("");
    case CooldownKept::inDungeon: {
      auto* rest = Dungeon() ? Dungeon()->tempCharacterCooltime.TryGetValue(ID) : nullptr;
      return rest ? *rest : "";
    }
    default:
      return CurrentCoolTimeDataValue;
  }
}

void Character::SetCoolTimeRest(SceneList curScene, std::optional<std::string> input) {
  AddCoolTime = 0;
  CooldownKept kept = BattleRules::Of(curScene).cooldowns;
  if (kept == CooldownKept::withHero)
    CoolTimeDate = std::move(input);
  else if (kept == CooldownKept::inBattle)
    CurrentCoolTimeDataValue = input.value_or("");
  else if (Dungeon())
    Dungeon()->tempCharacterCooltime[ID] = input.value_or("");
}

InfinityDGControl* Character::Dungeon() const { return Owner() ? Owner()->InfinityDG.get() : nullptr; }

// --- the cooldown ----------------------------------------------------------------------------------------------------

void Character::HandleGameEvent(GameEvent& ge) {
  if (ge.Type() == GameEventType::ASSETPANEL_SET_SHOPBUFF) {
    int kind = ge.ReadInt();
    if (kind != ShopBuff::REVIVE_COOLTIME && kind != ShopBuff::SKILL_COOLTIME) return;
  }
  SetSkillMunusCooltime();
}

/// The boost cuts a share of the cooldown or, from 1 on, so many seconds. It counts from the next cooldown on.
void Character::SetSkillMunusCooltime() {
  MinusCoolTime_Skill = 0;
  const Excel::ShopBuff* boost = CooltimeBoost(Owner());
  auto* skill = boost ? SheetList::Inst->dic_Active->TryGetValue(activeSkillID) : nullptr;
  if (!skill) return;
  float whole = float(skill->Cooltime), cut = boost->BuffParameter;
  MinusCoolTime_Skill = cut < 1 ? cut * whole : std::min(cut, whole);
}

void Character::UpdateSkillCoolTime(SceneList curScene, float Cooltime) {
  ResetSkillDate(curScene);
  UpdateSkillCoolTIme(Cooltime);
  SetCoolTimeRest(curScene, TextOf(SkillUseCoolTime));
  skillCoolTimeSpan = SkillUseCoolTime;
  GameEventSubject::SendGameEvent(GameEventType::UNIT_STAT_COOLTIME_CHECK, ID);
}

void Character::UpdateSkillCoolTIme(float Cooltime) {
  if (std::exchange(UpdateSkillCoolTImeFlag, true)) return;
  SetSkillMunusCooltime();
  SkillUseCoolTime =
      std::abs(Cooltime) - (BattleRules::Of(GameManager::Mode).accountCutsCooldowns ? MinusCoolTime_Skill : 0);
}

/// What the stats of the account and his own take off, and in the infinity dungeon its cards and tiles.
float Character::CoolTimeCut() const {
  auto* skill = SheetList::Inst->dic_Active->TryGetValue(activeSkillID);
  if (!skill || skill->IsSkill != 1) return 0;
  const BattleRules& rules = BattleRules::Of(GameManager::Mode);
  float cut = 0;
  if (skill->SkillNumber == 1 || skill->SkillNumber == 2) {
    STATS stat = skill->SkillNumber == 1 ? STATS::AC_SKILLCOOLTIME_DECREASE : STATS::AC_SECOND_SKILLCOLLTIME_DECREASE;
    if (Owner() && rules.accountCutsCooldowns) cut = std::max(Owner()->AccountState[stat].ToFloat(), 0.f);
    if (Tag) cut += Tag->GameStats()[stat].ToFloat();
  }
  if (rules.cooldowns == CooldownKept::inDungeon && Dungeon())
    cut += Dungeon()->SkillCooltimeCut(skill->SkillNumber, GetTribe());
  return cut;
}

bool Character::isSkillCoolTime() {
  std::string rest = CoolTimeRest();
  if (rest.empty()) return false;
  double now = TimeControl::CurTime;
  if (!SkillCoolTimeFlag) {
    if (AddCoolTime > 0) {
      CalcMinusMaxCoolTime = 0;
      SkillCoolTimeFlag = now + std::exchange(AddCoolTime, 0.f);
    } else {
      std::optional<double> length = SecondsOf(rest);
      if (!length) return false;
      CalcMinusMaxCoolTime = CoolTimeCut();
      SkillCoolTimeFlag = now + std::max(*length, 0.) - CalcMinusMaxCoolTime;
    }
  }
  if (double left = *SkillCoolTimeFlag - now; left > 0) {
    skillCoolTimeSpan = left;
    return true;
  }
  ResetSkillDate(GameManager::Mode);
  return false;
}

void Character::ResetSkillDate(SceneList curScene) {
  skillCoolTimeSpan = 0;
  UpdateSkillCoolTImeFlag = false;
  SkillCoolTimeFlag.reset();
  SetCoolTimeRest(curScene, {});
}

bool Character::DecreaseSkillCooltime(float percent) {
  if (!SkillCoolTimeFlag || *SkillCoolTimeFlag == 0) return false;
  std::optional<double> rest = SecondsOf(CoolTimeRest());
  if (!rest) return false;
  double cut = skillCoolTimeSpan * percent;
  SkillCoolTimeFlag = TimeControl::CurTime + skillCoolTimeSpan - cut;
  SetCoolTimeRest(GameManager::Mode, TextOf(*rest - cut));
  return true;
}

void Character::AddCollTimeApplicationPause(double applicationPauseDeltaTime) {
  if (SkillCoolTimeFlag) *SkillCoolTimeFlag += applicationPauseDeltaTime;
}

/// What the stats have cut is added back: whoever reads the rest cuts it again.
void Character::UpdateChracterTime() {
  double left = SkillCoolTimeFlag ? *SkillCoolTimeFlag - double(TimeControl::Secs()) : 0;
  std::string rest = left > 0 ? TextOf(left + CalcMinusMaxCoolTime) : "0";
  if (BattleRules::Of(GameManager::Mode).cooldowns == CooldownKept::inDungeon) {
    if (Dungeon() && std::ranges::find(Dungeon()->TeamSetUnits, ID) != Dungeon()->TeamSetUnits.end())
      Dungeon()->tempCharacterCooltime[ID] = rest;
    skillCoolTimeSpan = 0;
    UpdateSkillCoolTImeFlag = false;
    SkillCoolTimeFlag.reset();
  } else {
    CoolTimeDate = SecondsOf(CoolTimeDate.value_or("")) ? rest : "0";
  }
  Changed();
}

void Character::ResetDumyCoolTime(SceneList currentScene, float addCoolTime) {
  CurrentDieDataValue.clear();
  CurrentCoolTimeDataValue = addCoolTime > 0 ? TextOf(addCoolTime) : "";
  AddCoolTime = addCoolTime;
  SkillCoolTimeFlag.reset();
  ResetDieDate(currentScene);
}

// --- the revival -----------------------------------------------------------------------------------------------------

std::string& Character::DieData(SceneList curScene) {
  return BattleRules::Of(curScene).cooldowns == CooldownKept::withHero ? DieDate : CurrentDieDataValue;
}

void Character::UpdateDieDate(SceneList curScene) {
  ResetDieDate(curScene);
  DieData(curScene) = TextOf(ReviveCoolTime());
  dieCoolTimeSpan = ReviveCoolTime();
  GameEventSubject::SendGameEvent(GameEventType::UNIT_STAT_COOLTIME_CHECK, ID);
}

float Character::ReviveCoolTime() {
  if (reviveCoolTime >= 0) return reviveCoolTime;
  auto& constants = *SheetList::Inst->dic_CONST;
  const Excel::Character* row = PlayerSheet();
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
    DieCoolTimeFlag = Secs + *length;
  }
  double left = *DieCoolTimeFlag - Secs;
  if (left > 0) {
    dieCoolTimeSpan = left;
    return false;
  }
  ResetDieDate(GameManager::Mode);
  GameEventSubject::SendGameEvent(GameEventType::UNIT_STAT_REVIVE, ID);
  return true;
}

// --- the run mode ----------------------------------------------------------------------------------------------------

void Character::SetS2Cooldown(float cooldownTime) {
  const Excel::ShopBuff* boost = CooltimeBoost(Owner());
  if (boost && boost->BuffParameter > 0) cooldownTime *= 1 - boost->BuffParameter;
  _S2CoolTime += cooldownTime;
  S2CoolTime = TextOf(_S2CoolTime);
}

void Character::TickS2Cooldown(float tick) {
  if (_S2CoolTime <= 0) return;
  _S2CoolTime = std::max(_S2CoolTime - tick, 0.f);
  S2CoolTime = TextOf(_S2CoolTime);
  Changed();
}

void Character::HitSomebody(int count) { S2HitValue += count, Changed(); }
void Character::ResetHitCount() { S2HitValue = 0, Changed(); }
void Character::BeHitTouchAtk(int count) {
  S2BeHitValue = std::max(S2BeHitValue + count, 0);
  Changed();
}
void Character::ResetBeHitCount() { S2BeHitValue = 0, Changed(); }
