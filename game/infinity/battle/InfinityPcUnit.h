#pragma once
#include "game/battle/party/EventHandlePcUnit.h"
#include "game/core/events/Hearings.h"

class MainBattle_Infinity;

/// A hero in a fight of the infinity dungeon. He comes in with the health that he has left, and the battle knows at any
/// time what he would take out of it.
class InfinityPcUnit : public EventHandlePcUnit {
 public:
  void Spawn() override;
  void MoveSpawObj() override;
  void OnDeadEvent() override;

  /// The newest there is. So when his stats change, his health stays what it is.
  BigIntegerExtend MaxHP() const override;
  void SetMaxHP(const BigIntegerExtend&) override {}
  void setNowHp(const BigIntegerExtend& newHp) override;

  void TryBuff();        ///< what his blessings give him in each fight; once
  void GetThunderDmg();  ///< a part of the health that he has now
  void CreateProjectileHelper(std::string_view name) override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;

  void reSetTerminated() override;
  void ReleaseEvent() override;

 protected:
  Hears WhatHeHears() const override { return Hears::stats; }
  float FirstHpShare() const override;
  bool IsInReach(const AttackTarget& set, GameUnit& target) const override;
  void BeginBlow(GameUnit* target, bool iscallThread) override;

 private:
  MainBattle_Infinity& Infinity() const;
  void FireMore(std::string_view name);
  void PlayProduction(GameEvent&) { TryBuff(); }
  Hearings hearsInfinity{{GameEventType::INFINITY_ENTER_PRODUCTION, {this, &InfinityPcUnit::PlayProduction}}};
  bool isBuffOn = false;
};
