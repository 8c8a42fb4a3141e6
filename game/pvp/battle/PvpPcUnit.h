#pragma once
// The heroes of the arena. Both sides are heroes; those of the opponent stand mirrored and count as the other side, so
// that searches and blows take them for enemies.
//
// They stand where they appeared until the countdown ends, and run from there. The last one of a side who falls does so
// in slow motion, and with him the fight is over: the keys "slow_start" and "slow_end" of his clip say when.
#include "game/battle/party/LeapingHero.h"

class PvpPcUnit : public EventHandlePcUnit {
 public:
  void CustomSpawn(int idx);  ///< his place in the team, from 1; before Init
  int PvPSpawnPos = -1;

  void ResetValue() override;
  void Spawn() override;
  void ChildInit() override;
  void SetState(UNIT_STATE value) override;
  void PlayNextAction() override;
  void AniKeyEvent(std::string_view name) override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
  void reSetTerminated() override;
  void ReleaseEvent() override;

 protected:
  Hears WhatHeHears() const override { return Hears::nothing; }
  void StepInPeace() override;
  void ListenToTheEnd();

 private:
  void GameEndingDelayCall(GameEvent&) { isEndingGame = true; }
  void Finish();

  std::int64_t startTime = 0;  // from this second of the game clock on he acts; 0: the fight has not begun
  bool isSlowStart = false, isEndingGame = false;
};

class PvpNpcUnit : public PvpPcUnit {
 public:
  UNIT_GENERIC GENERIC() const override { return UNIT_GENERIC::NPC_UNIT; }
  void reSetTerminated() override;
  void OnDeadEvent() override {}
  void SetHideUnit_ToCar() override {}
};

using PvpPcSpineMoveUnit = LeapingHero<PvpPcUnit>;
using PvpNpcSpineMoveUnit = LeapingHero<PvpNpcUnit>;
