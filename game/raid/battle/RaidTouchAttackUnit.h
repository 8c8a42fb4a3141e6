#pragma once
#include "game/battle/march/LeadingTouchHero.h"

/// The touch hero of both raids. He leads the team up to the boss. Part of his attack comes from the strongest hero
/// whom the player owns, wherever that one is.
class RaidTouchAttackUnit : public LeadingTouchHero {
 public:
  void Spawn() override;
  void ResetValue() override;
  void SetAdditional() override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;

 protected:
  float WalksTo() const override;
};
