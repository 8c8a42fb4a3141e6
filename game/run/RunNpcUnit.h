#pragma once
#include "game/battle/march/KnockBack.h"
#include "game/battle/march/MarchingMonster.h"
#include "game/stage/units/RoadMonster.h"

/// A monster of the run mode. It comes from beyond the right edge, wherever the camera is, and heavy blows throw it
/// back there. Its kill counts for no quest.
class RunNpcUnit : public RoadMonster<MarchingMonster> {
 public:
  using RoadMonster::Spawn;
  void Spawn(int pos) override;
  void update() override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
  void isCreateProjectileAttakEnd() override;
  void OnDeadEvent() override;

 protected:
  Clip ClipOf(UNIT_ANI ani, int idx, GameUnit* Target) override;

 private:
  void ThrowBack(float way);
  KnockBack thrown;
  bool isCrit = false;  // the last blow was; it chooses how the monster falls
};
