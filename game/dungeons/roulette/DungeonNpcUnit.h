#pragma once
// Who stands between the heroes and the treasure: the monsters of the cave, and the gate at its end.
#include "game/battle/march/MarchingMonster.h"

class MainBattle_RouletteDungeon;

class DungeonNpcUnit : public MarchingMonster {
 public:
  void Spawn(int pos) override;
  void Spawn() override;
  void ChildInit() override;
  void PlayNextAction() override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
  void reSetTerminated() override;
  void ReleaseEvent() override;

 protected:
  MainBattle_RouletteDungeon& Dungeon() const;
  virtual Vec3 Place(Vec3 point) const { return point; }  ///< where it appears, for its point
  Vec2 StepTo(const GameUnit& target) const override;
  BarStyle BarOf() const override;

 private:
  void SuicideSelf(GameEvent&);
  Hearings hearsGate{{GameEventType::DUNGEON_BOSS_KILL, {this, &DungeonNpcUnit::SuicideSelf}}};

  float yChaseDistance = 5;  // from so near on it comes to the touch hero's height
};

/// It comes out of the gate.
class DungeonNpcBossRegenUnit : public DungeonNpcUnit {
 protected:
  Vec3 Place(Vec3 point) const override;
};

/// Its point counts from the touch hero.
class DungeonNpcAroundTouchAttackUnit : public DungeonNpcUnit {
 protected:
  Vec3 Place(Vec3 point) const override;
};

/// The gate: it stands, shakes under blows, and bursts. Its ruins stay.
class DungeonNpcBossUnit : public DungeonNpcUnit {
 public:
  bool CanAttacked() const override { return true; }
  void SetTerminated() override {}
  void SetAni(UNIT_ANI ani, int idx = 0, GameUnit* Target = nullptr) override;
  void AniKeyEvent(std::string_view name) override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
  void OnDeadEvent() override;
  void PlayNextAction() override;
  void LookAt(Vec3) override {}

 private:
  void SlowStart();
  void SlowEnd();
  bool isSlowStart = false;  // it bursts
};
