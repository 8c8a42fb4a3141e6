/*
 * Works out the final stats of a unit. CalcFinalStatus asks the virtual Calc_ methods one by one
 * and stores what they return; CalcOnce does so only if the inputs differ from those of the last
 * time. HP, attack and defence share one path, Grown and then WithBonuses, and a Main says which
 * row value and bonuses to take. Rates add or multiply their bonus and pass through Buffed. Growth
 * rests on powers that are kept between calls, by factor and step, and by grade.
 */
#include "game/combat/stats/Status_Unit.h"

#include <charconv>
#include <cmath>
#include <stdexcept>
#include <unordered_map>

#include <fmt/format.h>

#include "game/combat/stats/Status_Calculator.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"

using Excel::SheetList;

namespace {

std::uint64_t nextUUID = 0;

constexpr int Block = 20000;  // one kept power serves all that is further away

// The key is the grade alone although the factor comes from the tables, so new tables need
// ClearGradePow.
std::unordered_map<int, BigIntegerExtend> GradePow;
// The sheets are loaded on a thread of their own, which works out what raid bosses have.
thread_local std::map<float, std::unordered_map<int, BigIntegerExtend>> preCalculate;
FORGET([] { Status_Unit::ClearPow(), Status_Unit::ClearGradePow(); });

/// A double is exact enough but ends at some 300 digits. Beyond, its parts are multiplied as big numbers.
BigIntegerExtend Power(double base, int step) {
  double power = std::pow(base, step);
  // Below 2 there is nothing left to halve: a step of 1 would call itself forever.
  if (std::isfinite(power) || step < 2) return power;
  // An odd step leaves the larger half to the second factor, 5 being 2 and 3. 1.1 to the power of
  // 20000 has 828 digits and its half of 10000 steps still 414, so it ends as four powers of 5000
  // steps with 207 digits each.
  return Power(base, step / 2) * Power(base, step - step / 2);
}

/// The number that was written in the sheet: as a double, the float 1.05 is a little less and would be cut to 1.0499.
double Written(float value) {
  char text[32];
  double written = value;
  // std::to_chars writes the shortest text that reads back as the same float, so 1.05f becomes
  // "1.05" and is then read as the double nearest to 1.05.
  std::from_chars(text, std::to_chars(text, std::end(text), value).ptr, written);
  return written;
}

/// The minimum comes first: in a row whose bounds are crossed it counts.
float Clamped(float value, float minimum, float maximum) {
  return value < minimum ? minimum : value > maximum ? maximum : value;
}

}  // namespace

// --- the record ------------------------------------------------------------------------------------------------------

Status_Unit::Status_Unit() : UUID(nextUUID++) {}

Status_Unit::Status_Unit(int idx_, bool isMonster) : UUID(nextUUID++), idx(idx_) {
  int animations;
  if (isMonster) {
    EnemySheet = SheetList::Inst->dic_Monster->TryGetValue(idx);
    if (!EnemySheet) throw std::runtime_error(fmt::format("idx:{}. 존재하지 않는 몬스터 인덱스 입니다", idx));
    // An Area of 0 leaves the default of -1, which also means none.
    if (EnemySheet->Area != 0) AreaType = EnemySheet->Area;
    animations = EnemySheet->Ani;
  } else {
    PlayerSheet = SheetList::Inst->dic_Character->TryGetValue(idx);
    if (!PlayerSheet) throw std::runtime_error(fmt::format("idx:{}. 존재하지 않는 케릭터 인덱스 입니다", idx));
    animations = PlayerSheet->Ani;
  }
  Ani = SheetList::Inst->dic_Ani->TryGetValue(animations);
  if (!Ani) throw std::runtime_error(fmt::format("idx:{}. 애니메이션 인덱스를 찾을 수 없습니다", animations));
}

Status_Unit::~Status_Unit() { Status_Calculator::Forget(*this); }

void Status_Unit::CreateCActiveList(int skillIdx, std::map<int, const Excel::Active*>& Active) {
  if (auto* skill = SheetList::Inst->dic_Active->TryGetValue(skillIdx)) Active.emplace(skill->GetSeqNo(), skill);
}

// A level of 2 with a bonus of 1 in both stats gives 4. The Calc_ methods expect this sum and do
// not add the bonuses themselves.
int Status_Unit::GetLevel(int from) const {
  const StatusDetail& bag = GetStats();
  return from + bag[STATS::LEVEL_UP].ToInt() + bag[STATS::TRANSCENDENCE_LV_UP].ToInt();
}

void Status_Unit::CalcFinalStatus(int atLevel, int atGrade) {
  // The values may now be for another level or grade than the record's own, or be half done if a
  // step throws. Empty inputs have frame 0, while ThreadingThread counts from 1, so the next
  // CalcOnce works everything out again.
  calculated = {};
  if (atLevel < 1) atLevel = Level();
  if (atGrade < 1) atGrade = Grade();
  int full = GetLevel(atLevel);
  maxHp = Calc_MaxHp(full, atGrade, false);
  // The setter is virtual, so a derived record can change what is stored as attack.
  SetFinal_ATK(Calc_ATK(full, atGrade, false));
  def = Calc_DEF(full, atGrade, false);
  crit = Calc_CRIT();
  evdCrit = Calc_EVDCRIT();
  cpow = Calc_CPOW();
  cpowDef = Calc_CPOWDEF();
  hit = Calc_HIT();
  dod = Calc_DOD();
  movSpd = Calc_MOVSPD();
  attSpeed = Calc_ATTSPEED();
  // Without a character row there are no bounds, and the speeds stay as calculated.
  if (!PlayerSheet) return;
  movSpd = Clamped(movSpd, PlayerSheet->Min_MOVSPD, PlayerSheet->Max_MOVSPD);
  attSpeed = Clamped(attSpeed, PlayerSheet->Min_ATTSPEED,
                     GameManager::IsRun() ? PlayerSheet->Max_ATTSPEED_S2 : PlayerSheet->Max_ATTSPEED);
}

void Status_Unit::CalcOnce(unsigned frame) {
  // StatusDetail::Changes is asked of the class and not of this record's bag, so a change in
  // another bag may also lead to a new calculation.
  auto inputs = [&] { return Inputs{frame, StatusDetail::Changes(), Buffs.Changes(), Level(), Grade()}; };
  if (calculated == inputs()) return;
  CalcFinalStatus(0, 0);
  // Has to follow CalcFinalStatus, which empties the kept inputs. As they are read afresh here, a
  // counter that the calculation itself moved does not cause another one.
  calculated = inputs();
}

// --- HP, attack and defence ------------------------------------------------------------------------------------------

struct Status_Unit::Main {
  // A call through this pointer is still virtual and reaches the override of the derived record.
  BigIntegerExtend (Status_Unit::*row)() const;
  STATS stat, base, percent, flat;  ///< of the growth and the buffs; of the bonuses

  static const Main HP, ATK, DEF;
};
const Status_Unit::Main Status_Unit::Main::HP{&Status_Unit::HP, STATS::HP, STATS::BASE_HP, STATS::HP,
                                              STATS::ADDBONUS_HP};
const Status_Unit::Main Status_Unit::Main::ATK{&Status_Unit::ATK, STATS::ATK, STATS::BASE_ATK, STATS::ATK,
                                               STATS::ADDBONUS_ADK};
const Status_Unit::Main Status_Unit::Main::DEF{&Status_Unit::DEF, STATS::DEF, STATS::BASE_DEF, STATS::DEF,
                                               STATS::ADDBONUS_DEF};

// Level 1 is the value without growth, hence one step less than the level. A row of 200 without a
// base bonus, with a grade factor of 1.1 and a growth of 1.5, gives 200 * 1.1 * 2.25 = 495 at
// level 3.
BigIntegerExtend Status_Unit::Grown(const Main& main, int atLevel, int atGrade) const {
  return calculateByLevel(((this->*main.row)() + GetStats()[main.base]) * GetGradeParam(atGrade), atLevel - 1, *this,
                          main.stat);
}

// Every bonus is a share of the grown value, also the one called flat, so they add up and do not
// compound: 1000 with 0.5 in percent and 0.15 in flat gives 1650, not 1725. Buffs come last and
// work on the total.
BigIntegerExtend Status_Unit::WithBonuses(const Main& main, int atLevel, int atGrade, bool ignoreAddStatus) const {
  const StatusDetail& bag = GetStats();
  BigIntegerExtend grown = Grown(main, atLevel, atGrade);
  BigIntegerExtend total = grown;
  if (!ignoreAddStatus) total += grown * bag[main.percent];
  // ADDBONUS_ADH counts for HP, attack and defence alike, and ignoreAddStatus does not leave it
  // out.
  total += grown * (bag[main.flat] + bag[STATS::ADDBONUS_ADH] + ModeBonus(main.stat));
  return Buffs.ApplyBuff(total, main.stat);
}

BigIntegerExtend Status_Unit::Calc_MaxHp(int atLevel, int atGrade, bool ignoreAddStatus) const {
  return WithBonuses(Main::HP, atLevel, atGrade, ignoreAddStatus);
}
BigIntegerExtend Status_Unit::Calc_ATK(int atLevel, int atGrade, bool ignoreAddStatus) const {
  return WithBonuses(Main::ATK, atLevel, atGrade, ignoreAddStatus);
}
BigIntegerExtend Status_Unit::Calc_DEF(int atLevel, int atGrade, bool ignoreAddStatus) const {
  return WithBonuses(Main::DEF, atLevel, atGrade, ignoreAddStatus);
}
BigIntegerExtend Status_Unit::Calc_LvGradeMaxHp(int atLevel, int atGrade) const {
  return Grown(Main::HP, atLevel, atGrade);
}
BigIntegerExtend Status_Unit::Calc_LvGradeAtk(int atLevel, int atGrade) const {
  return Grown(Main::ATK, atLevel, atGrade);
}
BigIntegerExtend Status_Unit::Calc_LvGradeDef(int atLevel, int atGrade) const {
  return Grown(Main::DEF, atLevel, atGrade);
}

// --- rates -----------------------------------------------------------------------------------------------------------

/// Through an amount and back, also without buffs: so every final rate has four fraction digits at most.
float Status_Unit::Buffed(float value, STATS stat) const { return Buffs.ApplyBuff(value, stat).ToFloat(); }
float Status_Unit::Bonus(STATS stat) const { return GetStats()[stat].ToFloat(); }

float Status_Unit::Calc_CRIT() const {
  return Buffed(std::max(CRIT() + Bonus(STATS::CRIT), CRIT()), STATS::CRIT);  // a malus never lowers the row's value
}
float Status_Unit::Calc_EVDCRIT() const { return Buffed(Bonus(STATS::EVD_CRIT), STATS::EVD_CRIT); }
// Here the floor stands behind the buffs, so that they cannot take the final value below 0 either.
float Status_Unit::Calc_CPOW() const { return std::max(Buffed(CPOW() + Bonus(STATS::CPOW), STATS::CPOW), 0.f); }
float Status_Unit::Calc_CPOWDEF() const { return Buffed(Bonus(STATS::CPOW_DEF), STATS::CPOW_DEF); }
float Status_Unit::Calc_HIT() const {
  return Buffed(std::max(HIT() + Bonus(STATS::HIT), 0.f), STATS::HIT);  // buffs may still take it below 0
}
float Status_Unit::Calc_DOD() const { return Buffed(DOD() + Bonus(STATS::DOD), STATS::DOD); }
float Status_Unit::Calc_ATTSPEED() const {
  // The bonus is a share of the row's value and not added to it: 2 with a bonus of 0.5 gives 3,
  // not 2.5.
  return Buffed(ATTSPEED() * (1 + GetStats()[STATS::ATTSPEED]).ToFloat(), STATS::ATTSPEED);
}
float Status_Unit::Calc_MOVSPD() const {
  return Buffed(MOVSPD() * (1 + GetStats()[STATS::MOVSPD]).ToFloat(), STATS::MOVSPD);
}

// --- growth ----------------------------------------------------------------------------------------------------------

BigIntegerExtend Status_Unit::GetGradeParam(int grade) {
  // Grade 1 already counts as one step: with a factor of 1.1 it gives 1.1, and grade 2 gives 1.21.
  // Below 1 the result is neutral, and the tables are not read.
  if (grade < 1) return 1;
  if (auto found = GradePow.find(grade); found != GradePow.end()) return found->second;
  return GradePow[grade] = calculateByLevel(1, SheetList::Inst->dic_CONST->CHAR_GRADEUP_INC_PAR1, grade);
}

void Status_Unit::ClearGradePow() { GradePow.clear(); }

BigIntegerExtend Status_Unit::calculateByLevel(const BigIntegerExtend& std, int step, const Status_Unit& unit,
                                               STATS type) {
  switch (type) {
    case STATS::HP:
      return calculateByLevel(std, unit.HP_inc(), step);
    case STATS::ATK:
      return calculateByLevel(std, unit.ATT_inc(), step);
    case STATS::DEF:
      return calculateByLevel(std, unit.DEF_inc(), step);
    default:
      return {};
  }
}

// Splits a far step so that no power above Block is asked for: 50000 steps take the power of 20000
// twice and that of 10000 once.
BigIntegerExtend Status_Unit::calculateByLevel(const BigIntegerExtend& std, float val, int step) {
  if (step < Block) return std * GetPow(val, step);
  BigIntegerExtend result = std;
  for (int i = 0; i < step / Block; i++) result *= GetPow(val, Block);
  return result * GetPow(val, step % Block);
}

BigIntegerExtend Status_Unit::GetPow(float val, int step) {
  auto& powers = preCalculate[val];
  if (auto found = powers.find(step); found != powers.end()) return found->second;
  auto before = powers.find(step - 1);
  // The right side is evaluated before powers[step] inserts its entry. That order matters, because
  // an insertion may rehash the map and make the iterator before invalid.
  return powers[step] = before == powers.end() ? Power(Written(val), step) : before->second * val;
}

// The map is thread_local, so this empties the powers of the calling thread only.
void Status_Unit::ClearPow() { preCalculate.clear(); }
