#pragma once
// Who fights against the party in the capsule kingdom. All of them tell the battle who did how much.
#include "game/battle/units/AppUnitNPC.h"
#include "game/battle/units/Leaping.h"

class MainBattle_Elevator;
namespace Excel {
struct Active;
}

/// One of a wave.
class ElevatorNpcUnit : public AppUnitNPC {
 public:
  using AppUnitNPC::MoveTranslate;
  void MoveTranslate(float x, float y) override;  ///< waits until the party has looked around
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
};

/// The boss of a floor. He stands where he is while he has company, and is announced whenever he is left alone.
class ElevatorBossUnit : public AppUnitNPC {
 public:
  using AppUnitNPC::Spawn;
  void Spawn(int pos) override;
  void MoveTranslate(float x, float y) override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
  void DisplayDamage(bool IsSkill, const BigIntegerExtend& value, bool bCritical) override;
  void OnDeadEvent() override {}  ///< no quest counts him

 protected:
  MainBattle_Elevator& Lift() const;
  virtual bool CanBossMove();
  void Announce();
  bool bossAlert = true;  // he has been announced

 private:
  GameUnit* striker = nullptr;  // while a blow lands
};

/// A boss with a special power: he comes at once, and has a skill that is counted from the first blow on him.
class ElevatorSkillBossUnit : public ElevatorBossUnit {
 public:
  void ChildInit() override;
  void Spawn(int pos) override;
  void PlayNextAction() override;
  void AniKeyEvent(std::string_view name) override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
  float TimeToSkill() const { return cooldownTime; }
  bool HasClock() const { return isStart; }

 protected:
  bool CanBossMove() override;
  bool UsesSkill() const { return pSkill && pSkill == tmpSkill; }

 private:
  const Excel::Active* tmpSkill = nullptr;
  float cooldownTime = 0;
  bool isStart = false;  // somebody has struck him
};

/// The one in the cellar: for his skill he leaps at whom he means.
class ElevatorSpecialBossUnit : public Leaping<ElevatorSkillBossUnit> {};
