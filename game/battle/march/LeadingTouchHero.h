#pragma once
#include <limits>

#include "game/battle/party/TouchAttack.h"

/// The touch hero of a mode that marches. He walks on by himself until somebody is in reach, and never back. The mode
/// says up to where, from which point, and how many HP he has.
class LeadingTouchHero : public TouchAttack {
 public:
  void PlayNextAction() override;
  void ResetValue() override;
  bool TouchAttackCall(Vec3 position, bool ForceCall, bool autoAttack, bool isRealTouch) override;
  bool ReturnToSpawnPos() override { return false; }
  void SetState(UNIT_STATE value) override;  ///< his gauge outlasts the way to his place
  void MoveSpawObj() override;
  void CallHideMove() override;  ///< runs off ahead, and out of the picture

  BigIntegerExtend MaxHP() const override { return realMaxhp; }
  void SetMaxHP(const BigIntegerExtend&) override {}

 protected:
  static constexpr float noEnd = std::numeric_limits<float>::infinity();
  virtual float WalksTo() const { return noEnd; }
  virtual bool IsHeldUp() const;  ///< by somebody whom he can strike, or who is beside or behind him
  BigIntegerExtend realMaxhp;     ///< 0: he has no bar, and new stats fill his HP

  bool CanChoose(const GameUnit& monster) const override;
  bool CanAttackMelee() const;  ///< somebody is in reach of the blow that comes next
  bool CheckRange() const;      ///< or of the first one of his combo
  void GoOn();                  ///< one step to the right

 private:
  bool IsWithin(float reach, bool newcomersCount) const;
  void DropSkill();
};
