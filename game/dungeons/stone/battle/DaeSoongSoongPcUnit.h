#pragma once
#include "game/battle/march/KnockBack.h"
#include "game/battle/party/LeapingHero.h"

class MainBattle_DaeSoongSoong;

/// A hero around the giant. His place in the day's party says where he stands, and so whether he fights hand to hand.
/// He never leaves it, unless the giant sweeps him away; then he walks back.
class DaeSoongSoongPcUnit : public EventHandlePcUnit {
 public:
  /// From 1; 0 when he does not belong to the day's party.
  int GetSpawnPos() const { return place; }
  /// The giant comes through. Whoever fights hand to hand is thrown back, and loses a skill that has begun.
  void WhirlwindDamage(const BigIntegerExtend& damage, GameUnit& boss, const EffectTarget& effectTarget);

  void Spawn() override;
  void ChildInit() override;
  void PlayNextAction() override;
  void MoveSpawObj() override;
  void LookAt(Vec3 target) override;

 protected:
  Hears WhatHeHears() const override { return Hears::stats; }
  /// Whoever is found is in reach: the giant is everywhere.
  bool IsInReach(const AttackTarget&, GameUnit&) const override { return true; }
  float SkillReach(const Excel::Active&, const Excel::ActiveDataGroup&) const override { return everywhere; }
  void SetPassive3Param(const Excel::ActiveinPassive& row) override;

 private:
  MainBattle_DaeSoongSoong& Battle() const;
  bool StandsOnTheLeft() const { return SpawnMove.x < 0; }

  int place = 0;
  KnockBack thrown;
};

/// One who leaps: any blow ends his leap.
class DaeSoongSoongPcSpineMoveUnit : public LeapingHero<DaeSoongSoongPcUnit> {
 public:
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override {
    EndDash();
    LeapingHero::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
  }
};
