#pragma once
#include "game/combat/stats/AppDataNPC.h"
#include "game/dungeons/stone/StoneTables.h"

/// The giant's record. Each of his rages puts another row in force, whose levels are his stats; no bonus of the account
/// changes how he evades critical hits.
class AppDataDaeSoongSoongBossNPC : public Status_Monster {
 public:
  AppDataDaeSoongSoongBossNPC(const Excel::StoneDungeonBossStat& row, int npc)
      : Status_Monster(npc, 1), bossSheet(&row) {}

  const Excel::StoneDungeonBossStat& Stat() const { return *bossSheet; }
  /// His final stats change with it.
  void ChangeBattleGrade(const Excel::StoneDungeonBossStat& row) {
    bossSheet = &row;
    SetChanged();
    CalcFinalStatus(0, 0);
  }

  BigIntegerExtend Calc_MaxHp(int, int grade, bool ignoreAddStatus) const override {
    return Status_Monster::Calc_MaxHp(bossSheet->HPLv, grade, ignoreAddStatus);
  }
  BigIntegerExtend Calc_ATK(int, int grade, bool ignoreAddStatus) const override {
    return Status_Monster::Calc_ATK(bossSheet->AtkLv, grade, ignoreAddStatus);
  }
  BigIntegerExtend Calc_DEF(int, int grade, bool ignoreAddStatus) const override {
    return Status_Monster::Calc_DEF(bossSheet->DefLv, grade, ignoreAddStatus);
  }
  float DOD() const override { return bossSheet->DOD; }
  float Calc_EVDCRIT() const override { return bossSheet->CRIDOD; }
  float Calc_CPOWDEF() const override { return bossSheet->CRIDEF; }

 private:
  const Excel::StoneDungeonBossStat* bossSheet;
};
