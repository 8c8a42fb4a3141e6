#pragma once
// A raid: the whole team marches to a boss, through all that he sends against it. It is won when he dies, and lost when
// fewer than two of the team stand, or when the time is up. What the player's own raid and that of his guild do
// differently stands in RaidPlan.h.
#include "game/battle/BattleClock.h"
#include "game/battle/DamageByHero.h"
#include "game/battle/WideBattle.h"
#include "game/battle/march/ScrollingField.h"
#include "game/core/SoundEnum.h"
#include "game/raid/battle/RaidWaves.h"
#include "game/raid/battle/boss/RaidVanish.h"

class MainBattle_Raid : public WideBattle {
 public:
  const RaidPlan& Plan() const { return plan; }
  static void Begin(RaidPlan of);  ///< in a scene of its own; without a plan it takes the present boss
  void SetPlan(RaidPlan of) { plan = std::move(of); }

  // For units and screens.
  Vec3 BossPos() const { return bossPos; }
  float FieldEnd() const { return bossPos.x + bossUnitWidth; }  ///< nobody walks on from there
  const BattleClock& Clock() const { return clock; }
  float RemainTime() const { return clock.RemainTime(); }
  const RaidVanish& Vanish() const { return vanish; }
  const RaidWaves& Waves() const { return waves; }
  const DamageByHero& Damage() const { return damageCollector; }
  void ShowTotalHp() { UpdateNPCUNIT_HP(); }  ///< somebody has come

  /// What earlier attempts, and this one, have done to a monster.
  BigIntegerExtend Carried(int uniqueIdx) const;
  /// A blow of so much. A key of 0 counts for the heroes only.
  void SaveDamaged(int uniqueIdx, const BigIntegerExtend& damage, GameUnit& sender);
  void SaveKilled(int uniqueIdx, const BigIntegerExtend& fullHp);  ///< it does not come back
  void BossDead();
  void BossInitialized();  ///< he has turned round

  void firstUpdate() override;
  void update() override;
  AppUnitPc* CreatePC(int idx) override;
  std::shared_ptr<Status_Unit> CreateRecord(Character& character, int place) override;
  int GetWaveInfo() const override { return 1; }
  void destroyed() override;

 protected:
  int BgmSoundId() const override { return bgmNow; }
  void AddHandleGameEvent() override;
  void RemoveHandleGameEvent() override;
  void BattleState_BATTLE() override;
  void BattleState_DELAY_BATTLE_END() override { EndDelay(STAGE_STATE::END); }
  void BattleState_DELAY_BATTLE_FAIL() override { EndDelay(STAGE_STATE::FAIL); }
  bool CheckClear() override;
  bool EndWaits(bool pcWin) override;
  void OnBattleEnd(bool pcWin) override;
  void UpdateNPCUNIT_HP() override;
  std::optional<PointPlan> PlanPoint(const Excel::Spwan& row) const override;
  float PointShift(bool, float) const override { return 0; }

 private:
  bool LoadRaidStart();
  void CameraMove(bool isEnter);
  void ON_PARTICLE_SYSTEM_STOPED(GameEvent& ge);
  void RAID_BOSSNPC_ACTIVESKILL_DEPORT(GameEvent&) { vanish.Begin(); }
  void TakeHelpOfHeroes();
  void PortalEffectEnd();
  void GameTimeOut();
  void EndDelay(STAGE_STATE next);
  void Report();
  void ShowResult(std::int64_t place, std::int64_t total);
  bool ResultEnd();

  Hearings hearsRaid{
      {GameEventType::ON_PARTICLE_SYSTEM_STOPED, {this, &MainBattle_Raid::ON_PARTICLE_SYSTEM_STOPED}},
      {GameEventType::RAID_BOSSNPC_ACTIVESKILL_DEPORT, {this, &MainBattle_Raid::RAID_BOSSNPC_ACTIVESKILL_DEPORT}}};

  RaidPlan plan;
  ScrollingField field{*this};
  RaidWaves waves{*this};
  RaidVanish vanish{*this};
  BattleClock clock;
  DamageByHero damageCollector;
  int bgmNow = SoundEnum::BGM_Raid;
  Vec3 bossPos;
  float bossUnitWidth = 0;
  float waveTime = 10;  // of the flight over the field
  bool isLoaded = false;
  bool isHalfTheResultThere = false;  // the delay is over, or the server has answered
  bool isWaiting = false;             // behind the spinner, for the answer
  std::int64_t MyRank = 0, TotalRank = 0;
  Ref<Node> fxPortalObj;
};
