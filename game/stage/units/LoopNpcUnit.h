#pragma once
#include "game/battle/march/Hovering.h"
#include "game/stage/units/RoadMonster.h"

class Status_Monster;

/// A monster of the main stages. Its kill counts for quests, and the turbo raises what it pays.
class LoopNpcUnit : public RoadMonster<AppUnitNPC> {
 public:
  void ChildInit() override;
  void PlayNextAction() override;
  using RoadMonster::MoveTranslate;
  void MoveTranslate(float x, float y) override;
  void OnDeadEvent() override;

 protected:
  void UpdateBuff() override;
  float FirstHpShare() const override;

 private:
  Status_Monster* appDataNPC = nullptr;  // its record, which lives as long as it
  Hovering hovering;
};
