#pragma once
#include "game/combat/stats/AppDataPc.h"

/// The hero in the player's hand. Part of his attack and of his hit come from those who fight beside him.
class AppDataTouchAttack : public AppDataPc {
 public:
  using AppDataPc::AppDataPc;

  void ChangeToSeason2Seq();                             ///< to the skills of the run mode
  void SetAdditionalATK(BigIntegerExtend ATK);           ///< what his unit adds from the others' attack
  void ReplaceCrit(float value) { CustomCrit = value; }  // from now on his final values, whatever is worked out
  void ReplaceCPow(float value) { CustomCpow = value; }
  float distanceCorrector = 0;  ///< widens his reach

  // For screens.
  const BigIntegerExtend& Final_Origin_ATK() const { return originAtk; }  ///< without what others add
  std::string CalcAdditionATK() const;                                    ///< what others add
  float GetSkillAddVal_BorrowMaxHit() const;  ///< of his hit, what he borrows from the weapons of the party
  float GetSkillAddVal_ActiveCollection() const;

  float addDistance() const override { return AppDataPc::addDistance() + distanceCorrector; }
  BigIntegerExtend Final_ATK() const override { return combinedAtk; }
  float Final_Crit() const override { return CustomCrit ? *CustomCrit : AppDataPc::Final_Crit(); }
  float Final_CPOW() const override { return CustomCpow ? *CustomCpow : AppDataPc::Final_CPOW(); }
  float Calc_HIT() const override;
  float Calc_MOVSPD() const override;

 protected:
  void SetFinal_ATK(BigIntegerExtend value) override;

 private:
  BigIntegerExtend Combined() const;

  BigIntegerExtend AdditionalATK, originAtk, combinedAtk;
  std::optional<float> CustomCrit, CustomCpow;
};
