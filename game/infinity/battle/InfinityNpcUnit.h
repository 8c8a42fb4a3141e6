#pragma once
#include "game/battle/march/MarchingMonster.h"
#include "game/battle/units/Leaping.h"

class MainBattle_Infinity;
class ShieldEffectManager;

/// Who waits on a tile. It stands where it is; a boss also leaps at somebody now and then. Its wounds stay when the
/// heroes lose.
class InfinityNpcUnit : public Leaping<MarchingMonster> {
 public:
  int uniqueIdx = 0;  ///< its number on the tile, for what attempts leave behind; 0: it comes back whole

  using MarchingMonster::Spawn;
  void Spawn(int pos) override;
  void ChildInit() override;
  void PlayNextAction() override;
  void SetState(UNIT_STATE value) override;
  void OnAniComplete(engine::PuppetEntry& track) override;
  void AniKeyEvent(std::string_view name) override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
  void DestoryGameObject() override;
  void reSetTerminated() override;
  void ReleaseEvent() override;

 protected:
  bool MayStrike() override;
  float DamageDecrease() const override;  ///< only by its own buffs

 private:
  MainBattle_Infinity& Infinity() const;
  void PlayProduction(GameEvent& ge);
  void SuicideSelf(GameEvent& ge);
  Hearings hearsInfinity{{GameEventType::INFINITY_ENTER_PRODUCTION, {this, &InfinityNpcUnit::PlayProduction}},
                         {GameEventType::DUNGEON_BOSS_KILL, {this, &InfinityNpcUnit::SuicideSelf}}};
  bool FiresSpecial();
  void ShowBarrier();
  void BreakBarrier();
  void HealByBlessing(GameUnit& Sender);
  void Guard(GameUnit& Sender);
  void Reflect(GameUnit& Sender);

  const Excel::Active* tmpSkill = nullptr;  // its special one
  float cooldownTime = 0;
  bool isStart = false;  // it has posed, and fights
  Ref<ShieldEffectManager> barrier;
};
