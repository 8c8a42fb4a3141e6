#pragma once
// Everybody of the party: the heroes of all modes (EventHandlePcUnit.h), the barricade and the touch hero. He comes in
// at `spawn`, walks to his place `SpawnMove`, fights from there, and in the end walks off.
//
// A mode answers small questions about his shots by replacing the protected operations below.
#include <limits>
#include <memory>

#include "game/battle/units/GameUnit.h"

class AppDataPc;
class Character;
class GameEvent;

class AppUnitPc : public GameUnit {
 public:
  AppUnitPc();
  ~AppUnitPc() override;

  UNIT_GENERIC GENERIC() const override { return UNIT_GENERIC::PC_UNIT; }
  AppDataPc* DataPc = nullptr;           ///< his record, when it is a hero's
  std::shared_ptr<Character> character;  ///< whom it belongs to

  // --- Coming and going --------------------------------------------------------------------------------------------

  void ChildInit() override;
  void Spawn() override;             ///< finds out where he comes from and where he stands
  virtual void MoveSpawn();          ///< walks in
  virtual void ReviveSpawn();        ///< stands there at once
  virtual void ResetPC();            ///< as a newcomer, for one who stands on the field already
  void RecoverHp();                  ///< between two battles
  virtual void SetHideUnit_ToCar();  ///< the battle is over: walks to the touch hero
  Vec3 spawn, SpawnMove;
  void MoveSpawObj() override;
  virtual void MoveTranslate();  ///< a step to SpawnMove
  void MoveTranslate(float x, float y) override;
  void TurnUnit() override;

  // --- Skills ------------------------------------------------------------------------------------------------------

  void AniKeyEvent(std::string_view name) override;
  /// Lets his skill be over, with the slow motion and the darkness around it: it costs its cooldown. Answers whether
  /// one was under way. Nobody needs to call it for one who is killed, stunned or removed.
  bool SkillEnd();
  void CreateProjectileHelper(std::string_view name) override;
  bool isBuffTarget(const Excel::Projectile& desc, int skillLevel, bool bApplyEffect, Vec3 ProjectilePosition,
                    Vec3 ParentPosition, GameUnit* sender, const Excel::Active* nowSkill) override;
  using GameUnit::isBuffTarget;

  // --- Looks -------------------------------------------------------------------------------------------------------

  virtual bool EquipWeapon(int idx);  ///< false when there is no such weapon
  virtual void setUnitSkinData();     ///< his costume and weapon, as they are now
  void SetSkinSystem() override;
  std::array<const engine::Picture*, 2> GetWeaponSprites() const override { return weaponSprite; }

  void SetState(UNIT_STATE value) override;
  void PlayNextAction() override;
  void MoveToTarget() override;
  void OnDeadEvent() override;
  void ResetValue() override;
  void DestoryGameObject() override;

 protected:
  // Whom the shots of his skill mean. When a key lets them go the field is searched anew.
  using Targets = std::vector<Ref<GameUnit>>;
  static constexpr float everywhere = std::numeric_limits<float>::infinity();
  virtual Vec3 SkillOrigin() const { return TargetPosition; }  ///< from where its reach counts
  virtual float SkillReach(const Excel::Active& skill, const Excel::ActiveDataGroup& part) const;
  virtual void OrderTargets(Targets& targets) const;

  bool MayStrike() override;    ///< not on his way in or out
  void StepInPeace() override;  ///< walks in and out, where the rules say so; who has arrived stands
  /// Party heroes stand still while the touch hero brings them along.
  virtual bool WaitsForTouchHero() const;
  /// Whether an id means him. The same character may stand on the other side, too.
  bool IsMe(int id) const;
  void AskForFade();  ///< the screen goes black behind whoever walks off; once

  bool HideStage = false;
  int spawnMoveX = 0, spawnMoveY = 0;  // where SpawnMove lies from here; both 0: he has arrived

 private:
  std::array<const engine::Picture*, 2> weaponSprite{};
  Ref<Node> hollyArmsEffectObj;
};
