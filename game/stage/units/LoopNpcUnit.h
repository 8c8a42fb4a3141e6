#pragma once
#include "game/battle/march/Hovering.h"
#include "game/battle/units/AppUnitNPC.h"

class Status_Monster;

/// A monster of the main stages. It pays for its death, flyers hover, and a boss has a line, buffs and shots of its
/// own.
class LoopNpcUnit : public AppUnitNPC {
 public:
  void Spawn() override;
  using AppUnitNPC::Spawn;
  void ChildInit() override;
  void PlayNextAction() override;
  void MoveTranslate(float x, float y) override;
  void CreateProjectileHelper(std::string_view name) override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
  void OnDeadEvent() override;

 protected:
  void UpdateBuff() override;
  float FirstHpShare() const override;

 private:
  void PayOut();

  Status_Monster* appDataNPC = nullptr;  // its record, which lives as long as it
  bool isTalk = false;                   // the boss has had its say
  Hovering hovering;
};
