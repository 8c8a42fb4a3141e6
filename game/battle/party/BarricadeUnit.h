#pragma once
// What the heroes defend. It stands hidden until the touch hero has come; when it falls, the battle is lost. Its
// strength is that of the party.
#include <optional>

#include "game/battle/party/AppUnitPc.h"
#include "game/core/events/Hearings.h"

class BarricadeUnit : public AppUnitPc {
 public:
  static inline Ref<BarricadeUnit> inst;  ///< none in modes without one

  void ForceDie();           ///< the time is up
  void SetBaricateOpen();    ///< it rises
  void SetBaricateStatus();  ///< defence and HP follow those of the heroes on the field
  void FollowParty();        ///< the heroes, or their stats, have changed

  void ChildInit() override;
  void Spawn() override;
  void ReviveSpawn() override {}
  void SetHideUnit_ToCar() override;  ///< the battle is over: sinks into the ground
  void FindTarget() override {}
  using AppUnitPc::MoveTranslate;
  void MoveTranslate(float, float) override {}
  void PlayNextAction() override;
  void OnDeadEvent() override;

  bool EquipWeapon(int) override { return false; }
  void setUnitSkinData() override {}
  void SetSkinSystem() override;
  engine::Layer BaseLayer() const override { return engine::Layer::BottomUnit; }
  void SetAni(UNIT_ANI ani, int idx = 0, GameUnit* target = nullptr) override;
  void OnAniComplete(engine::PuppetEntry& track) override;

  void ApplyGameStats() override { SetBaricateStatus(); }
  void RecoverHpValue(const BigIntegerExtend& value, const EffectTarget* effectTarget) override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;

  void ResetValue() override;
  void reSetTerminated() override;
  void SetTerminated() override;
  void ReleaseEvent() override;
  void DestoryGameObject() override;

 protected:
  // What a mode adds.
  virtual BigIntegerExtend Lessened(const BigIntegerExtend& damage) const { return damage; }  ///< a blow on it
  virtual void HasFallen() {}

  BigIntegerExtend damagedValue = 5;  ///< below one part in so many it looks nearly broken

 private:
  void Show(std::string_view clip, bool loop);
  void SetIdleAni();
  void EffectStealer(const EffectTarget& effectTarget);
  void UNIT_TOUCHATTACK_IS_DIE(GameEvent& ge);
  void CHARACTER_STATUS_UPDATE(GameEvent& ge);
  void CHARACTER_CAR_REBATCH_POSITION(GameEvent& ge);
  void RaidEnterStaging(GameEvent& ge);
  Hearings hears{
      {GameEventType::UNIT_TOUCHATTACK_IS_DIE, {this, &BarricadeUnit::UNIT_TOUCHATTACK_IS_DIE}},
      {GameEventType::CHARACTER_STATUS_UPDATE, {this, &BarricadeUnit::CHARACTER_STATUS_UPDATE}},
      {GameEventType::CHARACTER_CAR_REBATCH_POSITION, {this, &BarricadeUnit::CHARACTER_CAR_REBATCH_POSITION}},
      {GameEventType::RAID_ENTER_STAGING, {this, &BarricadeUnit::RaidEnterStaging}}};

  std::optional<bool> isSpawnstart;  // none: hidden; false: it rises; true: it stands
  bool setDamaged = false;           // a blow that has not been shown yet
};
