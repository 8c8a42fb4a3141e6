#pragma once
#include "game/battle/march/MarchingMonster.h"
#include "game/core/events/Hearings.h"

class MainBattle_Raid;

/// Whoever fights for a raid boss. It tells the battle who did it how much, and falls with him.
class RaidNpcUnitBase : public MarchingMonster {
 public:
  float baseXPos = 0;  ///< so far to the right of its point it appears
  int uniqueIdx = 0;   ///< its key in what attempts leave behind; 0: it comes back whole

  using MarchingMonster::Spawn;
  void Spawn(int pos) override;
  void ChildInit() override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
  void OnDeadEvent() override;
  void reSetTerminated() override;
  void ReleaseEvent() override;

 protected:
  MainBattle_Raid& Raid() const;

 private:
  void SuicideSelf(GameEvent& ge);
  Hearings hearsRaid{{GameEventType::DUNGEON_BOSS_KILL, {this, &RaidNpcUnitBase::SuicideSelf}}};
};
