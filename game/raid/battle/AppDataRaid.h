#pragma once
// The records of both raids.
#include "game/raid/battle/RaidPlan.h"

/// A hero of the raid's team.
class AppDataRaidPc : public AppDataPlacedPc {
 public:
  AppDataRaidPc(Character& unit, const Place& place, const RaidForm& of) : AppDataPlacedPc(unit, place), form(of) {}

  float Calc_HIT() const override;
  float Calc_ATTSPEED() const override;

 protected:
  BigIntegerExtend ModeBonus(STATS of) const override;

 private:
  float TeamBonus(STATS costumes, int passive) const;
  const RaidForm& form;
};

/// Whoever fights for a guild's boss. When the account slows them, no two walk equally fast.
class AppDataGuildRaidNormalNPC : public AppDataLevelNPC {
 public:
  using AppDataLevelNPC::AppDataLevelNPC;
  float Calc_MOVSPD() const override;
};

/// The boss. No buff and no bonus touches his HP.
class AppDataRaidBossNPC : public AppDataLevelNPC {
 public:
  explicit AppDataRaidBossNPC(const RaidPlan& plan);

  bool IsAirGround() const override { return false; }
  float CRIT() const override { return AppDataLevelNPC::CRIT() + CRI; }
  float CPOW() const override { return AppDataLevelNPC::CPOW() + CPow; }
  float DOD() const override { return AppDataLevelNPC::DOD() + Dod; }
  float ATTSPEED() const override { return AppDataLevelNPC::ATTSPEED() + AttSpeed; }
  float Calc_EVDCRIT() const override { return AppDataLevelNPC::Calc_EVDCRIT() + CRIEVADE; }
  float Calc_CPOWDEF() const override { return AppDataLevelNPC::Calc_CPOWDEF() + CRIDEF; }
  BigIntegerExtend Final_MaxHp() const override { return MaxHp; }
  BigIntegerExtend Calc_MaxHp(int, int, bool) const override { return MaxHp; }

 private:
  BigIntegerExtend MaxHp;
  float CRI, CPow, Dod, AttSpeed, CRIEVADE, CRIDEF;
};
