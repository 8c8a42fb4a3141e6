#pragma once
#include "game/battle/march/LeadingTouchHero.h"
#include "game/core/OrderedMap.h"
#include "game/run/RunDust.h"
#include "game/run/RunPcUnit.h"

/// The touch hero of the run mode. He runs ahead, and only he deals damage. Five heroes who stay behind lend him a
/// share of their stats, and those who run along help him when their moment comes.
class RunTouchAttackUnit final : public LeadingTouchHero {
 public:
  /// What each of those who run along does for him, by their id. As they were when the wave began.
  OrderedMap<int, std::shared_ptr<RunPcUnit::Passive4th>> passiveDic;

  void StealLife(const BigIntegerExtend& damage, GameUnit& from);  ///< with the help of one of them

  void Spawn() override;
  void update() override;
  void PlayNextAction() override;
  void SetHideUnit_ToCar() override;
  void SetAni(UNIT_ANI ani, int idx = 0, GameUnit* Target = nullptr) override;
  void ApplyGameStats() override;
  void SetAdditional() override;
  ProjectileParam* projectileParam() override;
  void CreateProjectileHelper(std::string_view name) override;
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
  void DisplayDamage(bool IsSkill, const BigIntegerExtend& value, bool bCritical) override;
  void setNowHp(const BigIntegerExtend& newHp) override;
  void reSetTerminated() override;
  void ReleaseEvent() override;
  void DestoryGameObject() override;

 protected:
  float TapDistance(const GameUnit& monster, Vec3 tap) const override;
  float SkillReach(const Excel::Active& skill, const Excel::ActiveDataGroup& part) const override;

 private:
  void TryUseSkill();
  void HealInNeed(const BigIntegerExtend& hp);
  void ShowHeal();
  void RefreshPassiveList(GameEvent&);
  void TouchHitSomebody(GameEvent&);
  void TouchBeHit(GameEvent&);
  void ResetPassive4Skill(GameEvent& ge);
  void UsePassive4SkillCallBack(GameEvent& ge);
  Hearings hearsRun{{GameEventType::CHARACTER_REPOSITION_SET, {this, &RunTouchAttackUnit::RefreshPassiveList}},
                    {GameEventType::ASSETPANEL_STAGE, {this, &RunTouchAttackUnit::RefreshPassiveList}},
                    {GameEventType::S2_TOUCH_ATTACK_HIT, {this, &RunTouchAttackUnit::TouchHitSomebody}},
                    {GameEventType::S2_TOUCH_ATTACK_BE_HIT, {this, &RunTouchAttackUnit::TouchBeHit}},
                    {GameEventType::S2_ActivateSkill_Callback, {this, &RunTouchAttackUnit::UsePassive4SkillCallBack}},
                    {GameEventType::S2_ActivateSkill, {this, &RunTouchAttackUnit::ResetPassive4Skill}}};

  ProjectileParam ofPassives;  // what they change about the shots that he lets go now
  bool isFiring = false, isHealing = false;
  float flash = 0;  // from 1 to 0 he is red, after a blow
  RunDust dust;
};
