#pragma once
// The giant of the stone dungeon, who cannot fall: blows take nothing off him, they only count. He follows a script,
// one row after the other. Twice in it he is more than a monster: he sweeps the whole ring, and he rages, which makes
// him stronger.
#include "game/battle/units/AppUnitNPC.h"

class AppDataDaeSoongSoongBossNPC;
class DaeSoongSoongPcUnit;
class MainBattle_DaeSoongSoong;

class DaeSoongSoongNpcBossUnit : public AppUnitNPC {
 public:
  // What his clips are called. The sheet Ani must play them for the skills that they belong to.
  static constexpr const char *entrance = "appear", *windsUp = "skill01_cast", *spins = "skill01_idle",
                              *slowsDown = "skill01_end", *rages = "skill02";

  const AppDataDaeSoongSoongBossNPC& Record() const;

  void ChildInit() override;
  void PlayNextAction() override;
  void FindTarget() override {}
  void MoveToTarget() override {}
  void SetAni(UNIT_ANI ani, int idx = 0, GameUnit* Target = nullptr) override;
  void OnAniComplete(engine::PuppetEntry& track) override;
  void AniKeyEvent(std::string_view name) override;
  void LookAt(Vec3) override {}
  void setRendereData() override;
  void DestoryGameObject() override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
  void setNowHp(const BigIntegerExtend& newHp) override;
  bool isBuffTarget(const Excel::Projectile& desc, int skillLevel, bool bApplyEffect, Vec3 ProjectilePosition,
                    Vec3 ParentPosition, GameUnit* sender, const Excel::Active* nowSkill) override;
  bool isBuffTarget(const Excel::Buff& desc, int skillLevel, bool bApplyEffect, Vec3 ProjectilePosition,
                    Vec3 ParentPosition, GameUnit* sender, const Excel::Active* nowSkill) override;

 protected:
  std::string_view FallClip() const override { return entrance; }
  void NobodyInReach() override { ClearCurrentSkill(); }
  BarStyle BarOf() const override { return aniNow == UNIT_ANI::FALL ? BarStyle::none : BarStyle::boss; }

 private:
  MainBattle_DaeSoongSoong& Battle() const;
  void Begin();
  void RunScript();
  void Use(const Excel::Active& skill);
  void StepSweep();
  void Strike(int place);
  void MarkNext();
  void ClearMarks();
  std::vector<DaeSoongSoongPcUnit*> HeroesAt(int place) const;
  void Rage();
  void TellStats();

  float t = 0;            // since his last action, or since he began to turn
  std::size_t aiIdx = 0;  // the row that comes next
  enum class Sweep { none, windsUp, turns, slowsDown } sweep = Sweep::none;
  std::size_t atkFlow = 0;                    // how many places he has passed
  const Excel::Active* sweepSkill = nullptr;  // what he does to them
  const Excel::Projectile* sweepDamage = nullptr;
  bool isDown = false;            // from the ceiling
  std::vector<Ref<Node>> marked;  // rings under heroes
  GameUnit* striker = nullptr;    // of the blow that he takes right now
};
