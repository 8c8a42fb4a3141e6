#pragma once
// The battle of the stone dungeon: the day's party stands around a giant who cannot fall, and has a minute. What counts
// is the damage. It ends with the time, or with the last hero.
//
// Until the giant stands it is IDLE: heroes walk in, the first to arrive calls him, and when he has appeared it begins.
#include "game/battle/BattleClock.h"
#include "game/battle/DamageByHero.h"
#include "game/battle/WideBattle.h"
#include "game/core/SoundEnum.h"

class MainBattle_DaeSoongSoong : public WideBattle {
 public:
  // For units and screens.
  const BattleClock& Clock() const { return clock; }
  const DamageByHero& Damage() const { return dmgMeter; }
  const BigIntegerExtend& TotalDamage() const { return totalDamage; }
  static int PlaceOf(int hero);                    ///< in the day's party, from 1; 0: he has none
  const CharacterSpawn* PointOf(int place) const;  ///< none when there is none
  class DaeSoongSoongNpcBossUnit* Giant() const;   ///< none before he comes
  void AddDamage(const BigIntegerExtend& dmg, const GameUnit& sender);

  void OnPcUnitSpawnMoveCompleted();       ///< a hero stands at his place: the first one calls the giant
  void OnNpcBossUnitSpawnMoveCompleted();  ///< and he stands, too

  void firstUpdate() override;
  void GetBarricadePosition() override;
  AppUnitPc* CreatePC(int idx) override;
  std::shared_ptr<Status_Unit> CreateRecord(Character& character, int place) override;
  int GetWaveInfo() const override { return 1; }
  Vec2 StrikePlace(Vec2) const override { return {0, -3}; }  ///< what comes from above falls on the giant
  float StrikeSlant() const override { return 0; }
  bool IsShotMirrored(const GameUnit& sender, const Excel::Active& skill, const GameUnit* target) const override;

 protected:
  int BgmSoundId() const override { return SoundEnum::BGM_Dungeon; }
  void BattleState_BATTLE() override;
  void BattleState_FAIL() override;
  bool CheckClear() override;
  void OnBattleEnd(bool pcWin) override;
  std::optional<PointPlan> PlanPoint(const Excel::Spwan& row) const override;
  float PointShift(bool, float) const override { return 0; }

 private:
  bool LoadDungeonStart();

  BattleClock clock;
  DamageByHero dmgMeter;
  BigIntegerExtend totalDamage;
  std::string prizeText;  // once its end is booked
  bool isGiantCalled = false;
};
