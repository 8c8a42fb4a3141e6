#pragma once
// What a fighting unit is worth: its record of stats, from its row, level, grade, bonuses and buffs.
//
// Every mode replaces some of these operations: always ask them, never a row or a bag beside them. A hero's record
// derives from AppDataPc, a monster's from Status_Monster; a mode's own says only what differs.
#include <cstdint>
#include <map>

#include "game/account/StatusDetail.h"
#include "game/battle/SeqList.h"
#include "game/battle/units/UnitKinds.h"
#include "game/combat/stats/Status_Buff.h"

namespace Excel {
struct Ani;
struct Character;
struct Monster;
}  // namespace Excel

class Status_Unit {
 public:
  using STATS = App::Enum::STATS;

  /// Throws std::runtime_error when the tables have no such character or monster, or not its animations.
  Status_Unit(int idx, bool isMonster);
  virtual ~Status_Unit();
  Status_Unit(const Status_Unit&) = delete;

  const std::uint64_t UUID;  ///< differs between all records of a process
  UNIT_TYPE charType = UNIT_TYPE::Normal;
  SeqList SkillSeq;
  bool isBoss = false;
  int AtkType = 0;    ///< attack type; 0 for monsters
  int DefType = 0;    ///< defence type
  int AreaType = -1;  ///< faction from 1 to 6; below 1: none
  const Excel::Ani* Ani = nullptr;
  const Excel::Character* PlayerSheet = nullptr;  ///< none for a monster
  const Excel::Monster* EnemySheet = nullptr;     ///< none for a character
  Status_Buff Buffs;

  // --- who it is ---
  virtual int Idx() const { return idx; }  ///< the id of the character or monster
  virtual int Level() const { return level; }
  virtual int Grade() const { return 0; }
  virtual int ActiveSkillIdx() const { return 0; }  ///< the skill that the player fires; -1 when none is chosen
  virtual int GetSkillLevel(int) const { return 1; }
  virtual float addDistance() const { return reach; }  ///< how much further than its skills say it reaches
  virtual bool canAtkAirground() const { return hitsAir; }
  virtual bool IsAirGround() const { return false; }  ///< it flies
  virtual bool isMelee() const { return false; }
  void SetLevel(int value) { level = value; }
  void SetAddDistance(float value) { reach = value; }

  /// The bonuses. What it does not hold reads as 0. Ask anew each time: they are replaced as a whole.
  virtual const StatusDetail& GetStats() const { return gameStats; }
  const StatusDetail& GameStats() const { return GetStats(); }

  // --- what its row says ---
  virtual float Height() const = 0;
  virtual float Width() const = 0;
  virtual int TargetType() const = 0;
  virtual int Type1() const = 0;
  virtual int Type2() const = 0;
  virtual BigIntegerExtend HP() const = 0;
  virtual BigIntegerExtend ATK() const = 0;
  virtual BigIntegerExtend DEF() const = 0;
  virtual float CRIT() const = 0;
  virtual float CPOW() const = 0;
  virtual float HIT() const = 0;
  virtual float DOD() const = 0;
  virtual float ATTSPEED() const = 0;
  virtual float MOVSPD() const = 0;
  virtual float HP_inc() const = 0;
  virtual float ATT_inc() const = 0;
  virtual float DEF_inc() const = 0;
  virtual float Breakrate() const = 0;
  virtual float Breakrateinc() const = 0;
  virtual float Breaktime() const = 0;
  virtual float Breaktimeinc() const = 0;

  // --- what the battle reads --- from the last calculation; 0 before the first
  virtual BigIntegerExtend Final_MaxHp() const { return maxHp; }
  virtual BigIntegerExtend Final_ATK() const { return atk; }
  virtual BigIntegerExtend Final_Def() const { return def; }
  virtual float Final_Crit() const { return crit; }
  virtual float Final_EVDCRIT() const { return evdCrit; }
  virtual float Final_CPOW() const { return cpow; }
  virtual float Final_CPOWDEF() const { return cpowDef; }
  virtual float Final_HIT() const { return hit; }
  virtual float Final_DOD() const { return dod; }
  virtual float Final_ATTSPEED() const { return attSpeed; }
  virtual float Final_MOVSPD() const { return movSpd; }

  /// Works all of them out now; a level or grade below 1 means the record's own. Status_Calculator::AddCalcStatus does
  /// it at the end of the frame, once for all who ask.
  void CalcFinalStatus(int level, int grade);
  /// For a record that has changed in a way that neither bag, level, grade nor buffs show: who asks next gets new
  /// values, also within one frame.
  void SetChanged() { calculated = {}; }
  int GetLevel(int level) const;  ///< with the levels that bonuses add

  // --- one value each --- not kept. The level is that of GetLevel. `ignoreAddStatus` leaves out the bonuses in
  // percent.
  virtual BigIntegerExtend Calc_MaxHp(int level, int grade, bool ignoreAddStatus) const;
  virtual BigIntegerExtend Calc_ATK(int level, int grade, bool ignoreAddStatus) const;
  virtual BigIntegerExtend Calc_DEF(int level, int grade, bool ignoreAddStatus) const;
  // By row, level and grade alone.
  virtual BigIntegerExtend Calc_LvGradeMaxHp(int level, int grade) const;
  virtual BigIntegerExtend Calc_LvGradeAtk(int level, int grade) const;
  virtual BigIntegerExtend Calc_LvGradeDef(int level, int grade) const;
  virtual float Calc_CRIT() const;
  virtual float Calc_EVDCRIT() const;
  virtual float Calc_CPOW() const;
  virtual float Calc_CPOWDEF() const;
  virtual float Calc_HIT() const;
  virtual float Calc_DOD() const;
  virtual float Calc_ATTSPEED() const;
  virtual float Calc_MOVSPD() const;

  // --- growth ---
  static BigIntegerExtend GetGradeParam(int grade);  ///< what a grade multiplies HP, attack and defence with
  static void ClearGradePow();                       ///< when the tables are new
  /// A value that has grown `step` times by the factor `val`.
  static BigIntegerExtend calculateByLevel(const BigIntegerExtend& std, float val, int step);
  /// By the growth of the unit's HP, ATK or DEF; 0 for any other stat.
  static BigIntegerExtend calculateByLevel(const BigIntegerExtend& std, int step, const Status_Unit& unit, STATS type);
  /// `val` to the power of `step`. Every result is kept, so the next level costs one multiplication.
  static BigIntegerExtend GetPow(float val, int step);
  static void ClearPow();

 protected:
  Status_Unit();  ///< without a row

  /// Adds a skill to those of a record, by its sequence number, unless it is unknown or another one has that number.
  static void CreateCActiveList(int skillIdx, std::map<int, const Excel::Active*>& Active);
  /// A further part of what level and grade make of HP, ATK or DEF, for those that only one mode knows.
  virtual BigIntegerExtend ModeBonus(STATS) const { return {}; }
  virtual void SetFinal_ATK(BigIntegerExtend value) { atk = std::move(value); }
  void SetFinal_MOVSPD(float value) { movSpd = value; }
  float Bonus(STATS stat) const;  ///< from the bag

  StatusDetail gameStats;  ///< the record's own bonuses

 private:
  friend class Status_Calculator;
  struct Main;  // one of HP, attack and defence
  struct Inputs {
    unsigned frame = 0, bags = 0, buffs = 0;
    int level = 0, grade = 0;
    bool operator==(const Inputs&) const = default;
  };
  void CalcOnce(unsigned frame);  // unless it is done already in this frame
  BigIntegerExtend Grown(const Main& main, int atLevel, int atGrade) const;
  BigIntegerExtend WithBonuses(const Main& main, int atLevel, int atGrade, bool ignoreAddStatus) const;
  float Buffed(float value, STATS stat) const;

  int idx = 0, level = 0;
  float reach = 0;
  bool hitsAir = true;
  BigIntegerExtend maxHp, atk, def;
  float crit = 0, evdCrit = 0, cpow = 0, cpowDef = 0, hit = 0, dod = 0, attSpeed = 0, movSpd = 0;
  Inputs calculated;  // what the values above were worked out from
};
