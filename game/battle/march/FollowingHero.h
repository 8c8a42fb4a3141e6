#pragma once
// The party of a mode that marches: each follows the touch hero at his pace, stops where he can strike somebody, and
// hurries back into the picture when he has fallen behind.
#include "game/battle/party/EventHandlePcUnit.h"

class FollowingHero : public EventHandlePcUnit {
 public:
  void PlayNextAction() override;
  void ResetValue() override;

 protected:
  // What the mode says.
  virtual float Behind() const = 0;                       ///< how far behind the touch hero he belongs
  virtual bool StandsHere() const = 0;                    ///< he has come where he strikes; otherwise he goes on
  virtual void GoOn();                                    ///< by himself to the right
  virtual float CatchesUpBy() const { return 0.5f; }      ///< of the touch hero's pace, beyond it
  virtual bool CanStrike(const GameUnit& target) const;   ///< at all, as soon as it is near enough
  virtual bool StrikesFromAfar() const { return false; }  ///< however far away it is
  void GoTo(float x, float pace);                         ///< one step

  static float TouchPace();  ///< of the touch hero; 0 when there is none
  float Pace() const { return additionalSpeed + 0.98f * TouchPace(); }

  bool WaitsForTouchHero() const override;
  bool DropsTarget(GameUnit& target) override;
  bool IsInReach(const AttackTarget& set, GameUnit& target) const override;
  Aim ChooseTarget() override;
  void BeginBlow(GameUnit* target, bool iscallThread) override;

 private:
  bool CatchesUp();
  void UpdateSpeedAdder();

  bool isOutOfCamera = false;
  float additionalSpeed = 0, speedTimer = 0;  // his pace differs a little, and changes
};
