#pragma once
#include "game/battle/march/LeadingTouchHero.h"
#include "game/run/RunDust.h"

/// The touch hero of the run mode. He runs ahead, and only he deals damage. Five heroes who stay behind lend him a
/// share of their stats.
class RunTouchAttackUnit : public LeadingTouchHero {
 public:
  void Spawn() override;
  void PlayNextAction() override;
  void SetHideUnit_ToCar() override;
  void ApplyGameStats() override;
  void SetAdditional() override;
  void DestoryGameObject() override;

 protected:
  float TapDistance(const GameUnit& monster, Vec3 tap) const override;

 private:
  RunDust dust;
};
