#pragma once
#include "game/battle/march/FollowingHero.h"
#include "game/run/RunDust.h"
#include "game/stage/units/RoadHero.h"

/// A hero of the run mode's party. He follows the touch hero in formation, strikes at one pace for the look of it, and
/// nothing can hurt him. What he is there for is his passive, which the touch hero calls on.
class RunPcUnit : public FollowingHero {
 public:
  /// What he does for the touch hero now and then. That one keeps it, so it outlives its hero.
  struct Passive4th {
    enum Number {
      healsInNeed = 1101,
      strengthens = 1102,
      heals = 1103,
      stealsLife = 1104,  // waits for blows
      steadies = 1105,    // waits for hits
      throwsBack = 1106,
      strikesTwice = 1107,  // waits for blows
      shields = 1108,
      sharpens = 1109,  // gathers hits
      catchesBlows = 1110,
      marks = 1111,
      catchesCriticals = 1112,
      strikesDodgers = 1113
    };
    const Excel::ActiveinPassive* sheet = nullptr;  ///< none: he has learned none
    std::weak_ptr<Character> parentCharacter;
    int hitCount = 30, beHitCount = 10;  ///< of the touch hero's blows, and of those that he takes; 0: none needed

    bool isOn() const;           ///< he may do it now; it depends on chance, anew each time
    float cooldownTime() const;  ///< seconds until he may again
    bool Is(int number) const;   ///< he has learned this one
    double Value(std::size_t index) const;
  };
  std::shared_ptr<Passive4th> passive4 = std::make_shared<Passive4th>();

  void ChildInit() override;
  void Spawn() override;
  void PlayNextAction() override;
  void FindTarget() override;
  bool CheckUseSkill(bool iscallThread, GameUnit*& Target) override;
  ProjectileParam* projectileParam() override;
  void CreateProjectileHelper(std::string_view name) override;
  void AniKeyEvent(std::string_view name) override;
  void OnAniComplete(engine::PuppetEntry& track) override;
  void setNowHp(const BigIntegerExtend& newHp) override;
  void ResetValue() override;
  void SetTerminated() override;
  void reSetTerminated() override;
  void ReleaseEvent() override;
  void DestoryGameObject() override;

 protected:
  float Behind() const override { return distanceToTouch; }
  bool StandsHere() const override;
  float CatchesUpBy() const override;
  bool IsInReach(const AttackTarget& set, GameUnit& target) const override;
  Clip ClipOf(UNIT_ANI ani, int idx, GameUnit* Target) override;
  bool IsPassive3(const Excel::Active& skill) const override;
  bool PassiveIsForSkill() const override { return false; }
  void SetPassive3Param(const Excel::ActiveinPassive& row) override;

 private:
  void RefreshPassive4();
  void CHARACTER_REPOSITION_SET(GameEvent& ge);
  void UPGRADE_ACTIVE(GameEvent&) { RefreshPassive4(); }
  void UseSkill(GameEvent& ge);
  void TellSkillUsed();
  Hearings hearsRun{{GameEventType::CHARACTER_REPOSITION_SET, {this, &RunPcUnit::CHARACTER_REPOSITION_SET}},
                    {GameEventType::S2_ActivateSkill, {this, &RunPcUnit::UseSkill}},
                    {GameEventType::UPGRADE_ACTIVE, {this, &RunPcUnit::UPGRADE_ACTIVE}}};

  RoadHero road{*this, 5};
  RunDust dust;
  float distanceToTouch = 0;     // behind the middle of the view, and so behind the touch hero
  float atkT = 0;                // seconds since he last looked for somebody to strike
  bool isSkillToBeTold = false;  // his passive is called on, and has not yet taken effect
};
