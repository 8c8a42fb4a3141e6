#pragma once
// Whoever fights: it looks for somebody to strike, walks up to him, strikes, and takes blows until it falls.
//
// What modes and heroes do differently they say by replacing one of the small steps below, not the operation around it:
//
//   search    FindTarget -> [battle work] -> FindThreadTarget: TakesAnswer
//   strike    CheckUseSkill: MayStrike, ChooseTarget (DropsTarget, IsInReach), BeginBlow | NobodyInReach
//   walk      MoveToTarget: StepTo, MoveTranslate
//   peace     StepInPeace: a frame in which the battle is IDLE
//   a blow    DisplayOnDamaged: AniDamageEffect, CapDamage, DecreaseDamage, LoseHp (shield), DisplayDamage, CheckDeath
//   a clip    SetAni: ClipOf
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Canvas.h"
#include "engine/puppets/Puppet.h"
#include "game/battle/blows/AttackTargets.h"
#include "game/battle/blows/EffectTarget.h"
#include "game/battle/blows/ProjectileParam.h"
#include "game/battle/units/BaseUnit.h"
#include "game/core/numbers/BigIntegerExtend.h"

class HpBar;
class InGameTalk;
class ShieldEffectManager;
class Status_Unit;
enum class Recount;
namespace Excel {
struct Active;
struct Ani;
struct Buff;
struct Effects;
struct Projectile;
}  // namespace Excel

/// What a puppet's file says about all units that wear it, found once.
struct PuppetMarks {
  // Fixed places, in the puppet's own measure: modes scale, mirror and move it afterwards.
  std::optional<Vec2> tpHead, eff_hit, eff_talk, fx_particle, bone_projectile;
  std::map<std::string, float, std::less<>> length;  ///< of each clip, in seconds
  static const PuppetMarks& Of(engine::Puppet& puppet);
};

class GameUnit : public BaseUnit {
 public:
  GameUnit();
  ~GameUnit() override;

  // --- Record ------------------------------------------------------------------------------------------------------

  std::shared_ptr<Status_Unit> unit;  ///< who it is and how strong
  Status_Unit& Data() const { return *unit; }
  /// Binds a new or used unit to its record and brings it to IDLE. Without `isStatusCalculateimmediately` its HP come
  /// with the battle work of this frame.
  void Init(std::shared_ptr<Status_Unit> record, MainBattle& battle, bool isStatusCalculateimmediately);
  virtual void ChildInit() = 0;  ///< the kind's own part of it: the looks stand, the stats don't
  virtual void ChildFree() {}

  // --- State -------------------------------------------------------------------------------------------------------

  UNIT_STATE State() const { return isDieUnit ? UNIT_STATE::DEAD : _state; }
  /// An ATTACK_END that comes late does not cut the pause after the blow short.
  virtual void SetState(UNIT_STATE value);
  /// The side that it strikes.
  UNIT_GENERIC AttackGroup() const;
  virtual UNIT_DUMMY_TYPE GetDummyType() const { return UNIT_DUMMY_TYPE::NONE; }
  /// Held: it neither searches nor walks nor strikes.
  virtual bool CheckDelayTime() { return false; }
  /// A newcomer may be spared for a moment. Whoever marches past it goes on meanwhile.
  virtual bool CanAttacked() const { return true; }
  float AtkDelayTime = 0;  ///< what is left of the pause after a blow

  void PlayNextAction() override;

  // --- Search and strike -------------------------------------------------------------------------------------------

  virtual void FindTarget();  ///< asks for the targets of its next skill
  bool isCallThread = false;  ///< and waits for the answer
  /// The answer. Takes over `found`, whose old list it gives in exchange. True when a blow begins.
  virtual bool FindThreadTarget(const Excel::Active* NowSkill, AttackTargets& found);
  /// Strikes the first it can reach, or sets out for the nearest. `Target`: that one, if there is any. From the battle
  /// work (`iscallThread`) the clip begins in the next frame.
  virtual bool CheckUseSkill(bool iscallThread, GameUnit*& Target);
  virtual void ClearCurrentSkill();  ///< forgets skill and targets; IDLE
  virtual void MoveToTarget();

  const Excel::Active* pSkill = nullptr;  ///< the one it is about to use
  AttackTargets attackTargets;
  bool setPassive3NextAttack = false;          ///< a passive changes the next blow:
  ProjectileParam _param;                      ///< like this
  virtual ProjectileParam* projectileParam();  ///< what changes the shots of the present blow; none: nothing
  /// Lets go what the present skill fires at a key of its clip.
  virtual void CreateProjectileHelper(std::string_view name);
  virtual void isCreateProjectileAttakEnd() {}  ///< something was fired
  void FireAlong(ProjectileParam* param);       ///< the skills that a passive fires with each shot

  // --- Place -------------------------------------------------------------------------------------------------------

  void SetPosition(Vec3 pos);  ///< z follows y: who stands lower is drawn in front
  virtual void MoveTranslate(float x, float y);
  virtual void MoveSpawObj() {}  ///< the step of walking in and out
  virtual void LookAt(Vec3 target);
  virtual void TurnUnit() {}
  bool LastLookAt = false;           ///< faces to the right
  bool IsCollision(Vec3 pos) const;  ///< within its box, whose edges count
  void SetUnitRaidDeportOn();        ///< vanishes until the raid boss lets it come back
  void SetUnitRaidDeportOff();
  float raidDeportBeforPosX = 0;

  // --- Looks -------------------------------------------------------------------------------------------------------

  Ref<engine::Puppet> aniMgr;
  const PuppetMarks* marks = nullptr;  ///< of its puppet; none without one
  /// A mark as a step from where the unit stands, as large, turned and moved as it is now; 0 when it has none.
  Vec3 MarkOf(std::optional<Vec2> PuppetMarks::* mark) const;
  Vec3 MarkInside(std::optional<Vec2> PuppetMarks::* mark) const;  ///< the same for what hangs on the unit
  UNIT_ANI aniNow = UNIT_ANI::NONE;
  std::string aniName;  ///< the clip that plays
  /// Plays what belongs to a kind. `idx`: which skill, from 1. What plays already is not started again.
  virtual void SetAni(UNIT_ANI ani, int idx = 0, GameUnit* Target = nullptr);
  virtual void OnAniComplete(engine::PuppetEntry& track);
  virtual void AniKeyEvent(std::string_view name);
  virtual void SetSkinSystem();  ///< puts its looks on
  void SetSkin(std::shared_ptr<const engine::Skin> skin);
  std::shared_ptr<const engine::Skin> LastSetSkin;
  virtual void setRendereData();  ///< the outline: bosses have one
  virtual engine::Layer BaseLayer() const { return engine::Layer::Unit; }
  void SetLayer(engine::Layer layer);
  /// The pictures of its weapon, which its shots may wear.
  virtual std::array<const engine::Picture*, 2> GetWeaponSprites() const { return {}; }
  virtual bool ShootsHigh() const { return false; }  ///< its shots rise steeply and come down the same way

  // --- HP ----------------------------------------------------------------------------------------------------------

  BigIntegerExtend NowHP;
  virtual BigIntegerExtend MaxHP() const { return maxHP; }  ///< 0 is possible even in a fight
  virtual void SetMaxHP(const BigIntegerExtend& value) { maxHP = value; }
  bool FirstCallHpSet = false;  ///< it has had HP since its last reset; until then nobody finds it
  float HpShare() const;        ///< NowHP by MaxHP, also where both have hundreds of digits
  virtual void setNowHp(const BigIntegerExtend& newHp);
  void setNowHpBlank() { NowHP = {}; }
  virtual void ApplyGameStats();
  virtual void UpdateSalcHpStatus();  ///< the first stats have come
  void InGameUpdateStatusCall();      ///< later ones
  virtual void RecoverHpValue(const BigIntegerExtend& value, const EffectTarget* effectTarget);

  // --- Blows -------------------------------------------------------------------------------------------------------

  /// Takes one blow, whose damage has been worked out.
  virtual void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                const EffectTarget& effectTarget, bool isIgnoreProtect);
  virtual void TryStealLife(const BigIntegerExtend& damage, GameUnit& target);  ///< as the one who struck
  void AniDamageEffect(const EffectTarget& effectTarget);
  virtual void DisplayDamage(bool IsSkill, const BigIntegerExtend& value, bool bCritical);
  void DisplayText(std::string_view color, std::string text, float fontScale, bool bCritical);
  void SetUnitDieStatus();  ///< it falls
  virtual void OnDeadEvent() {}
  /// Puts a buff on it; false when it is refused.
  virtual bool isBuffTarget(const Excel::Projectile& desc, int skillLevel, bool bApplyEffect, Vec3 ProjectilePosition,
                            Vec3 ParentPosition, GameUnit* sender, const Excel::Active* nowSkill);
  virtual bool isBuffTarget(const Excel::Buff& desc, int skillLevel, bool bApplyEffect, Vec3 ProjectilePosition,
                            Vec3 ParentPosition, GameUnit* sender, const Excel::Active* nowSkill);
  /// What a blow of `damage` takes from somebody whose blows are capped at `rate` of his highest HP.
  static BigIntegerExtend CappedDamage(const BigIntegerExtend& damage, const BigIntegerExtend& MaxHP, float rate,
                                       Recount recount);

  // --- Bar, bubble, effects ------------------------------------------------------------------------------------------

  HpBar* GetHpBar();  ///< made when it is first asked for; none when it has none
  void ReleaseHpBar();
  void UpdateHpBarApplyBuffIcon();
  void SetAttackFlag(bool OnOff);  ///< the mark of whom the player has chosen
  void ShowDialogue(std::string text);
  bool ResetDialogue();  ///< takes the bubble away; false when there is none
  /// Shows an effect of the tables where its row wants it.
  static void CreateEffectSetPosition(MainBattle& manager, const Excel::Effects& desc, Vec3 ProjectilePosition,
                                      Vec3 TargetPosition, Vec3 ParentPosition, Vec3 ParentScale);
  void CreateEffectActiveinPassive(const std::string& name);

  // --- Life ----------------------------------------------------------------------------------------------------------

  void ResetValue() override;
  void isDieUnitStateSet() override;
  void SetTerminated() override;
  void DestoryGameObject() override;
  void Free() override;
  void OnTimeScale() override;
  virtual void OnGameEnd() {}
  void destroyed() override;

 protected:
  // The steps of a search and a strike.
  virtual bool TakesAnswer(const Excel::Active& skill) const;  ///< or goes on with the skill that it has
  virtual bool MayStrike();
  virtual bool DropsTarget(GameUnit& target);  ///< for good: the dead, and decoys that do not deceive it
  virtual bool IsInReach(const AttackTarget& set, GameUnit& target) const;
  struct Aim {
    GameUnit* target = nullptr;
    bool inReach = false;
    std::size_t sets = 0;  ///< how many parts of the skill reach somebody
  };
  virtual Aim ChooseTarget();
  Aim FirstInReach();  ///< another way to choose: whoever comes first in reach, else the first of all
  virtual void BeginBlow(GameUnit* target, bool iscallThread);
  virtual void NobodyInReach() { SetState(UNIT_STATE::MOVE); }
  virtual Vec2 StepTo(const GameUnit& target) const;

  /// A frame in which the battle is IDLE: before it begins, and after some ends.
  virtual void StepInPeace() {}

  // The steps of a blow.
  virtual BigIntegerExtend CapDamage(const BigIntegerExtend& damage) const;
  virtual float DamageDecrease() const;
  /// Through the shield, if there is one. `damage` becomes what was left of it.
  virtual void LoseHp(BigIntegerExtend& damage);
  virtual void CheckDeath();

  // Looks.
  struct Clip {
    std::string_view name;
    bool loop = false;
    float speed = 1;
  };
  virtual Clip ClipOf(UNIT_ANI ani, int idx, GameUnit* Target);
  /// Plays a clip as it is named, or IDLE's when the puppet has none of that name.
  void Play(UNIT_ANI ani, const Clip& clip);
  virtual void InitAnimation();
  void FreeAnimation();
  void setGoUnit(Node* view);
  enum class BarStyle { none, usual, boss };
  virtual BarStyle BarOf() const;
  virtual std::string_view BarTemplate() const { return "UI/Character/HpBar"; }
  virtual void BarIsThere(HpBar&) {}                ///< it may show more than the usual one
  virtual float FirstHpShare() const { return 1; }  ///< with how much of its HP it begins

  virtual void UpdateBuff();
  virtual void UpdateBuffEffect();
  UNIT_STATE _state = UNIT_STATE::NONE;
  Ref<ShieldEffectManager> shieldNow;

 private:
  void DeadEvent();
  void OnAniEvent(engine::PuppetEntry& track, const std::string& key);
  void ArmPassive(int& idx);
  void AskForStats();
  void ShowShield();
  void BreakShieldView();
  void ShowBuffEffect(const Excel::Buff& row);
  void BuffHasCome(const Excel::Buff& row, bool showsEffect, Vec3 ProjectilePosition, Vec3 ParentPosition,
                   GameUnit* sender);

  BigIntegerExtend maxHP;
  Ref<HpBar> hpBar;
  Ref<InGameTalk> CurrentText;
  std::map<std::uint64_t, Ref<Node>> buffCreateEffect;  // by the buff's Index
  int onKey = 0, onComplete = 0;                        // of the puppet
  bool hasWarhand = false;                              // and wears it
};
