#pragma once
// The hero in the player's hand, and the party's car. He drives in before the others and takes them along in the end.
// A tap chooses whom he goes to and strikes; with a full gauge he fires his charged skill.
//
//   if (hero.TouchAttackCall(place, false, false, true) && hero.CheckNormalAttack()) hero.NormalAttackCall(false);
//
// Taps and blows are in TouchAttack.cpp, driving in TouchCar.cpp, charged skills in TouchSkills.cpp, the way into a
// raid in RaidEntry.cpp. Modes answer the small questions below; he may also own his MaxHP, and run on his own.
#include <optional>

#include "game/battle/party/AppUnitPc.h"

class AppDataTouchAttack;

class TouchAttack : public AppUnitPc {
 public:
  static inline Ref<TouchAttack> Ins;  ///< none in modes without one
  static UNIT_STATE TouchAttackState() { return Ins ? Ins->_state : UNIT_STATE::NONE; }

  // --- Taps and blows ------------------------------------------------------------------------------------------------

  /// A tap on the field chooses a target. True when he may strike. `ForceCall`: whatever he does at the moment.
  /// `autoAttack`: the game taps for the player; then a real tap only counts for the gauge.
  virtual bool TouchAttackCall(Vec3 position, bool ForceCall, bool autoAttack, bool isRealTouch);
  bool CheckNormalAttack();                  ///< the target is in reach, and he is free
  bool NormalAttackCall(bool iscallThread);  ///< strikes it
  bool CheckUseSkill(bool iscallThread, GameUnit*& Target) override;
  Ref<GameUnit> TouchAttackTarget;  ///< whom the last tap has chosen
  float autoSkillGauge = 0;         ///< 0 to 1; the touch pad fills it

  void CheckAttackSeq();  ///< after a pause the combo begins anew
  bool FindThreadTarget(const Excel::Active* NowSkill, AttackTargets& found) override;
  void FindTarget() override;
  void ClearCurrentSkill() override;
  void MoveToTarget() override;
  /// Whether he is busy; otherwise he sets out for his target, or back when nobody is left.
  virtual bool CheckMainCharMove(bool iscallThread, const AttackTargets& targets);
  virtual bool ReturnToSpawnPos();

  // --- Charged skills ------------------------------------------------------------------------------------------------

  virtual void StartChargingAttack(int skillIdx);
  const Excel::Active* AutoActionSkill = nullptr;  ///< the one fired last
  std::optional<float> ActiveAutoSkillAction;      ///< seconds left of it; none: none runs
  float ActiveAutoSkillMaxTime = 0;                ///< of how many, for the gauge
  bool IsEnemyInCamera(bool isFull) const;         ///< `isFull`: also ahead of him
  // The steps of the two that carry him through the field, for the mode that has them.
  void PlayDumpAction();
  void PlayDashAction();

  // --- The car -------------------------------------------------------------------------------------------------------

  Vec3 CarDoorPosition() const { return TargetPosition - Vec3{1.1f, 0, 0}; }
  virtual void CallHideMove();  ///< drives off
  void SetHideUnit_ToCar() override;
  void setBaseState(UNIT_STATE state);  ///< also while he drives, when he refuses SetState
  void ForceDie();
  bool isDead = false;  ///< he has died in this battle

  // --- Stats ---------------------------------------------------------------------------------------------------------

  virtual void SetAdditional();  ///< part of his attack comes from the strongest hero on the field
  void ApplyGameStats() override;
  void setNowHp(const BigIntegerExtend& newHp) override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;

  void ChildInit() override;
  void Spawn() override;
  void SetState(UNIT_STATE value) override;
  void PlayNextAction() override;
  void MoveSpawObj() override;
  using AppUnitPc::MoveTranslate;
  void MoveTranslate(float x, float y) override { GameUnit::MoveTranslate(x, y); }
  void OnDeadEvent() override;
  void OnAniComplete(engine::PuppetEntry& track) override;
  void AniKeyEvent(std::string_view name) override;
  void isCreateProjectileAttakEnd() override;
  void setRendereData() override;
  bool EquipWeapon(int) override { return false; }
  void ResetValue() override;
  void SetTerminated() override;
  void reSetTerminated() override;
  void ReleaseEvent() override;
  void DestoryGameObject() override;

 protected:
  // Whom a tap can choose; he can strike the same. Nearest to what, and up to where.
  virtual bool CanChoose(const GameUnit& monster) const;
  virtual float TapDistance(const GameUnit& monster, Vec3 tap) const;
  virtual float TapLimit() const;
  virtual Vec3 RaidGate() const;

  float SkillReach(const Excel::Active& skill, const Excel::ActiveDataGroup& part) const override;
  float Reach() const;  ///< of the blow that comes next
  void Face(bool right);
  bool IsInReachOfBlow(const GameUnit& target) const;
  void Choose(GameUnit* monster);      ///< as a tap does; none lets the last one go
  void AimAtTarget();                  ///< the blow means the target, nobody else
  bool IsDriving() const;              ///< in or out
  void SetWidthThresholdEnd(bool on);  ///< the outline of one whose charged skill is armed
  bool isInSpawnPosition = false;
  bool isRaidIdle = false;  ///< waits for the raid gate
  void GoToGate();
  void StopLooping();  ///< his clip plays to its end
  AppDataTouchAttack* DataUnit = nullptr;

  double LastAttackTime = 0, LastRealTouchTime = 0;  ///< in real time
  float RetreatWaitTime = 0;                         ///< how long nobody has been left to strike
  bool ReservedAttack = false;                       ///< strikes when he arrives
  int attackSeqIndex = 0;                            ///< in the combo

 private:
  struct Hearing;
  static const Hearing hearings[];
  void PC_UNIT_END_SKILL_DARK_DISAPPEAR(GameEvent& ge);
  void PC_UNIT_USE_SKILL_DARK_APPEAR(GameEvent& ge);
  void UNIT_TOUCHATTACK_IS_DIE(GameEvent& ge);
  void COSTUME_IS_SET(GameEvent& ge);
  void DumpKill(GameEvent& ge);
  void RaidEnterStaging(GameEvent& ge);

  void SetHideOpenCall();
  void ArriveInPlace();

  void Arm();
  void Tell(bool success, int skillIdx);
  bool BuffHimself(const AttackTargets& found);
  void TimeByClip();
  bool ChargeAttackCall();
  bool SetDumpSkill();
  bool SetDashSkill();
  bool SetDumpAni();
  GameUnit* FindNearestNpc() const;
  GameUnit* LastFound();

  void Staging();

  Ref<GameUnit> dumpTarget;
  int dumpCount = 0;
  bool dumpKillFlag = false;  // a kill has brought one more jump since the last landing
  float dashTargetX = 0;

  float t = 0.1f;  // on the way through the gate
  Vec3 destination;
};
