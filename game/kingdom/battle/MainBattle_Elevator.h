#pragma once
// A fight in the capsule kingdom: a lift brings the party up, its door opens, and a boss waits behind it, with waves of
// his own. There are three minutes. The lobby says which floor it is, and who goes (CKStatus).
#include "engine/motion/Animator.h"
#include "game/battle/BattleClock.h"
#include "game/battle/DamageByHero.h"
#include "game/battle/MainBattle.h"
#include "game/core/SoundEnum.h"

class ElevatorBossUnit;

class MainBattle_Elevator : public MainBattle {
 public:
  const BattleClock& Clock() const { return clock; }
  bool HasStarted() const { return StartDelayTime <= 0; }  ///< until then monsters stay where they are
  const DamageByHero& Damage() const { return damage; }
  void SaveDamaged(const GameUnit& sender, const BigIntegerExtend& value) { damage.Add(sender, value); }

  void firstUpdate() override;
  void AdjustCameraScale(engine::Camera& camera) override;
  AppUnitPc* CreatePC(int idx) override;
  AppUnitNPC* CreateNPC(int idx) override;
  int GetWaveInfo() const override;

  /// How long a fight lasts, with what the account adds.
  static float FullTime();

 protected:
  int BgmSoundId() const override { return SoundEnum::BGM_Kingdom; }
  void AddHandleGameEvent() override;
  void RemoveHandleGameEvent() override;
  void BattleState_BATTLE() override;
  void BattleState_FAIL() override { SetBattleStatus(STAGE_STATE::END); }
  bool CheckClear() override;
  int LiveHeroes() const override { return isWon ? 1 : MainBattle::LiveHeroes(); }
  void OnBattleEnd(bool pcWin) override;

 private:
  void InitBoss();
  void AddWaves();
  std::shared_ptr<Status_Unit> CreateAppDataNpc(int id) const;
  void CK_EV_MOVE_START();
  void CK_EV_MOVE_STARTANI();
  void CK_EV_MOVE_END();
  void WhenRideReaches(std::string_view state, void (MainBattle_Elevator::*then)());
  void CK_EV_MOVE_ENDANI() { SetBattleStatus(STAGE_STATE::END); }
  void UNIT_TOUCHATTACK_IS_DIE(GameEvent&) { CheckClear(); }
  void CHARACTER_CAR_REBATCH_POSITION(GameEvent&) { isStartCountDown = true; }
  Hearings hearsInLift{
      {GameEventType::UNIT_TOUCHATTACK_IS_DIE, {this, &MainBattle_Elevator::UNIT_TOUCHATTACK_IS_DIE}},
      {GameEventType::CHARACTER_CAR_REBATCH_POSITION, {this, &MainBattle_Elevator::CHARACTER_CAR_REBATCH_POSITION}}};

  Ref<engine::Animator> ElevatorAni;
  BattleClock clock;
  DamageByHero damage;
  float StartDelayTime = 0;       // battle seconds until the clock may run
  bool isStartCountDown = false;  // the touch hero has arrived
  bool isWon = false;             // though the last one may still fall
};
