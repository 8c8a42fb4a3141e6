#pragma once
#include "game/battle/march/Hovering.h"
#include "game/battle/units/AppUnitNPC.h"

class Status_Monster;

/// A monster on a field that scrolls: what a mode's own derive from. It counts from the camera where others count from
/// the middle of the field. Nobody strikes it in the moment in which it appears.
class MarchingMonster : public AppUnitNPC {
 public:
  bool CanAttacked() const override { return delayedTime <= 0; }

  void enabled() override { delayedTime = newcomer; }
  void ChildInit() override;
  void PlayNextAction() override;
  using AppUnitNPC::MoveTranslate;
  void MoveTranslate(float x, float y) override;

 protected:
  static constexpr float newcomer = 0.2f;
  float delayedTime = newcomer;  ///< battle seconds in which nobody strikes it

  virtual Hovering::Width HoversBy() const { return {{3, 5}, {1, 2}}; }
  std::string_view FallClip() const override { return "appear"; }
  void DropIn();  ///< two kinds hang above and let go, wherever they come

  // Whoever comes first in reach.
  bool TakesAnswer(const Excel::Active&) const override { return true; }
  Aim ChooseTarget() override { return FirstInReach(); }
  void BeginBlow(GameUnit* target, bool iscallThread) override;
  Vec2 StepTo(const GameUnit& target) const override;  ///< a flyer comes down to the touch hero's height

 private:
  Status_Monster* appDataNPC = nullptr;  // its record, which lives as long as it
  Hovering hovering;
  float yChaseDistance = 0;
  bool flies = false;
};
