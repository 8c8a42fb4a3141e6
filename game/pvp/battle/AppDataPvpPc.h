#pragma once
// The record of a hero in the arena, on either side. Both sides are worked out alike: from the roster that the hero
// stands in, never from the live account.
#include "game/combat/stats/AppDataPlacedPc.h"

namespace Excel {
struct AccountLv;
struct PvPCorrect;
}  // namespace Excel

class AppDataPvpPc : public AppDataPlacedPc {
 public:
  /// `charStatus`: his bonuses. `place`: what his place in the team changes; `level`: the row whose factors lengthen
  /// the fight. Without them he is as his account shows him.
  AppDataPvpPc(Character& unit, StatusDetail charStatus, const Excel::PvPCorrect* place = nullptr,
               const Excel::AccountLv* level = nullptr);

  float moveSpeedCorrector = 0;
  float moveStartTime = 0;  ///< seconds that he waits before he acts
  BigIntegerExtend AddAdjust_Atk = 1, AddAdjust_HP = 1, AddAdjust_DEF = 1;

  int Grade() const override;
  bool canAtkAirground() const override { return true; }
  const StatusDetail& GetStats() const override { return bonuses; }
  float Max_MOVSPD() const override { return AppDataPlacedPc::Max_MOVSPD() + moveSpeedCorrector; }
  BigIntegerExtend Final_MaxHp() const override { return AppDataPlacedPc::Final_MaxHp() * AddAdjust_HP; }
  BigIntegerExtend Final_ATK() const override { return AppDataPlacedPc::Final_ATK() * AddAdjust_Atk; }
  BigIntegerExtend Final_Def() const override { return AppDataPlacedPc::Final_Def() * AddAdjust_DEF; }

 private:
  StatusDetail bonuses;
};
