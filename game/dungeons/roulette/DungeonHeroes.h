#pragma once
#include "game/battle/march/FollowingHero.h"
#include "game/battle/march/LeadingTouchHero.h"

/// The guest of a level. He keeps near the touch hero, and strikes whoever is in the view.
class DungeonPcUnit : public FollowingHero {
 public:
  void PlayNextAction() override;
  void FindTarget() override;

 protected:
  float Behind() const override { return closeBy; }
  bool StandsHere() const override { return !CanMoveToTouchAttack(); }
  void GoOn() override;
  bool StrikesFromAfar() const override;
  Vec3 SkillOrigin() const override;  ///< that of his leader
  bool WaitsForTouchHero() const override;
  void StepInPeace() override;
  void UNIT_TOUCHATTACK_IS_DIE(GameEvent& ge) override;

 private:
  static constexpr float closeBy = 4;
  bool CanMoveToTouchAttack() const;
};

/// The touch hero leads. He has the HP and the defence of the whole party that is placed on the road, and part of its
/// strongest hero's attack.
class DungeonTouchAttackUnit : public LeadingTouchHero {
 public:
  void ResetValue() override;
  void ApplyGameStats() override;
  void SetAdditional() override;
  void MoveTranslate(float x, float y) override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;

 protected:
  float WalksTo() const override;
  bool IsHeldUp() const override;
  bool CanChoose(const GameUnit& monster) const override { return monster.CanAttacked(); }

 private:
  void SetBaricateStatus();
  bool realMaxHpSetted = false;  // once in his life
};
