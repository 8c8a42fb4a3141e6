#pragma once
#include "game/battle/march/FollowingHero.h"
#include "game/battle/march/KnockBack.h"
#include "game/battle/party/LeapingHero.h"

class MainBattle_Raid;

/// A hero of the raid's team. He marches until somebody is in reach of his next blow; who fights hand to hand goes up
/// to his enemy. Some of the boss's skills throw him back.
class RaidPcUnit : public FollowingHero {
 public:
  void Spawn() override;
  void ReviveSpawn() override;
  void PlayNextAction() override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;

 protected:
  float Behind() const override { return 1 - SpawnMove.x; }
  bool StandsHere() const override { return CheckRange(); }
  void GoOn() override;
  bool CanStrike(const GameUnit& target) const override;
  bool StrikesFromAfar() const override;
  float SkillReach(const Excel::Active&, const Excel::ActiveDataGroup&) const override { return everywhere; }
  void OrderTargets(Targets& targets) const override;
  void SetPassive3Param(const Excel::ActiveinPassive& row) override;
  virtual bool FliesBack() const { return true; }  ///< or only reels

 private:
  MainBattle_Raid& Raid() const;
  float Reach() const;
  bool CheckRange() const;
  void ThrowBack();

  KnockBack thrown;
};

/// One who leaps: a blow that would throw him back ends his leap.
class RaidPcSpineMoveUnit : public LeapingHero<RaidPcUnit> {
 protected:
  bool FliesBack() const override { return false; }
};
