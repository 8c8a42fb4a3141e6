#pragma once
// The bosses of both raids. Neither can be stunned, and with his death the battle is won.
//
// The player's own waits in the dark with his back to the team. When they are near he turns round; from then on he
// strikes by his own clock, and stays where he is. That of a guild walks, and fights like any other between his skills.
#include "game/raid/battle/boss/RaidNpcUnitBase.h"

class ShieldEffectManager;

class RaidBoss : public RaidNpcUnitBase {
 public:
  static inline Ref<RaidBoss> Inst;  ///< none before he has come, and after his looks are gone

  // His clock, for screens: the skill that comes next, and how far he is on the way to it.
  virtual int NextSkill() const = 0;  ///< -1: none
  virtual float TimeToSkill() const = 0;
  virtual float FullTime() const = 0;
  virtual bool IsClockRunning() const = 0;

  void Spawn() override;
  void Spawn(int) override { Spawn(); }
  void ChildInit() override;
  void OnDeadEvent() override;
  void ApplyGameStats() override;
  void DestoryGameObject() override;
  bool isBuffTarget(const Excel::Projectile& desc, int skillLevel, bool bApplyEffect, Vec3 ProjectilePosition,
                    Vec3 ParentPosition, GameUnit* sender, const Excel::Active* nowSkill) override;
  bool isBuffTarget(const Excel::Buff& desc, int skillLevel, bool bApplyEffect, Vec3 ProjectilePosition,
                    Vec3 ParentPosition, GameUnit* sender, const Excel::Active* nowSkill) override;

 protected:
  void BuffHimself();  ///< what he has from the beginning
};

class RaidNpcBossUnit : public RaidBoss {
 public:
  int NextSkill() const override;
  float TimeToSkill() const override;
  float FullTime() const override;
  bool IsClockRunning() const override { return State() == UNIT_STATE::IDLE; }
  bool HasTurned() const { return aniNow != UNIT_ANI::FALL; }

  void ChildInit() override;
  void PlayNextAction() override;
  void FindTarget() override {}
  using RaidBoss::MoveTranslate;
  void MoveTranslate(float, float) override {}
  void MoveToTarget() override;
  void setRendereData() override;
  void OnAniComplete(engine::PuppetEntry& track) override;
  void AniKeyEvent(std::string_view name) override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
  void OnDeadEvent() override;

 protected:
  std::string_view BarTemplate() const override { return "UI/Character/RaidBossHPBar"; }
  void BarIsThere(HpBar& bar) override;
  BarStyle BarOf() const override { return HasTurned() ? BarStyle::boss : BarStyle::none; }
  Clip ClipOf(UNIT_ANI ani, int idx, GameUnit* Target) override;

 private:
  void Wait(std::string_view clip, bool loop);
  void TurnRound();
  void Initialize();
  void LookAfterBarrier();
  void RunClock();

  float time = 0;                          // of his own, since the last skill
  std::size_t currentIdx = 0;              // the skill that comes next
  std::optional<std::size_t> useSkillIdx;  // the one that he fired last
  bool isShieldInit = false;               // his barrier has had something to show
  Ref<ShieldEffectManager> shield;
  Ref<Node> fogObj;
};

class GuildRaidNpcBossUnit : public RaidBoss {
 public:
  int NextSkill() const override;
  float TimeToSkill() const override { return cooldownTime; }
  float FullTime() const override { return defaltTime; }
  bool IsClockRunning() const override { return isSkill; }

  void ChildInit() override;
  void PlayNextAction() override;
  void AniKeyEvent(std::string_view name) override;

 protected:
  std::string_view BarTemplate() const override { return "UI/Character/GuildRaidBossHPBar"; }

 private:
  bool isUseSkillTime();

  float cooldownTime = 0, defaltTime = 0;
  bool isSkill = false;  // the clock runs
  std::size_t aiIdx = 0;
};
