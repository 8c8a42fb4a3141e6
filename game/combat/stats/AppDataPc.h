#pragma once
// The records of heroes. Every roster's hero has one (Character::Tag), and battles make further ones. A record does not
// keep its character alive: whoever fights with it holds the character, too.
#include <optional>
#include <string>

#include "game/combat/stats/Status_Unit.h"

class Character;

/// A hero of the account, with the bonuses that the account gives him. Modes derive theirs from it.
class AppDataPc : public Status_Unit {
 public:
  explicit AppDataPc(Character& unit);

  Character& GetCharacter() const { return *character; }
  int Weapon() const;  ///< the id of the one that he holds
  std::string CharDeadTalk() const;
  std::string CharReviveTalk() const;
  float WeaponScale() const;
  float HPrecover() const;
  virtual float Max_MOVSPD() const;
  float Max_ATTSPEED() const;
  float Max_ATTSPEED_S2() const;

  void ChangeSkillSeq();                    ///< to the skills that he has from close by
  void ReplaceDef(BigIntegerExtend value);  ///< from now on his final defence, whatever is worked out

  int Level() const override;
  int Grade() const override;
  int ActiveSkillIdx() const override;
  int GetSkillLevel(int skillIdx) const override;
  bool canAtkAirground() const override;
  const StatusDetail& GetStats() const override;

  float Height() const override;
  float Width() const override;
  int TargetType() const override;
  int Type1() const override;
  int Type2() const override;
  BigIntegerExtend HP() const override;
  BigIntegerExtend ATK() const override;
  BigIntegerExtend DEF() const override;
  float CRIT() const override;
  float CPOW() const override;
  float HIT() const override;
  float DOD() const override;
  float ATTSPEED() const override;
  float MOVSPD() const override;
  float HP_inc() const override;
  float ATT_inc() const override;
  float DEF_inc() const override;
  float Breakrate() const override;
  float Breakrateinc() const override;
  float Breaktime() const override;
  float Breaktimeinc() const override;

  BigIntegerExtend Final_Def() const override;
  BigIntegerExtend Calc_MaxHp(int level, int grade, bool ignoreAddStatus) const override;
  BigIntegerExtend Calc_ATK(int level, int grade, bool ignoreAddStatus) const override;
  BigIntegerExtend Calc_DEF(int level, int grade, bool ignoreAddStatus) const override;
  float Calc_ATTSPEED() const override;
  float Calc_MOVSPD() const override;

 private:
  Character* character;
  std::optional<BigIntegerExtend> CustomDef;
};

/// The copy of a hero that a skill puts on the field: it stands still, and has a part of his HP.
class AppDataPcDummy : public AppDataPc {
 public:
  using AppDataPc::AppDataPc;
  void SetMultiplier(float value) { Multiplier = value; }  ///< that part

  int ActiveSkillIdx() const override { return 0; }
  float ATTSPEED() const override { return 0; }
  float MOVSPD() const override { return 0; }
  float ATT_inc() const override { return 0; }
  float Max_MOVSPD() const override { return 0; }
  BigIntegerExtend Final_MaxHp() const override { return AppDataPc::Final_MaxHp() * Multiplier; }

 private:
  float Multiplier = 1;
};
