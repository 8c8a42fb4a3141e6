#pragma once
#include "game/battle/units/GameUnit.h"
#include "game/core/events/Hearings.h"

class GameEvent;

/// Somebody's force against the footing of others, and his own footing against theirs. One blow may strike forty, so it
/// is worked out anew only for another record, or when bonuses or level have changed.
class BreakChance {
 public:
  float Of(const Status_Unit& unit);

 private:
  struct Inputs {
    std::uint64_t record;
    int level;
    unsigned bags;
    bool operator==(const Inputs&) const = default;
  };
  std::optional<Inputs> known;
  float chance = 0;
};

/// A monster. Each mode derives its own, which pays out what it carries.
class AppUnitNPC : public GameUnit {
 public:
  BigIntegerExtend DropGold, DropExp, DropSoul;  ///< what it yields; its wave says so

  UNIT_GENERIC GENERIC() const override { return UNIT_GENERIC::NPC_UNIT; }
  virtual void Spawn(int pos);  ///< at a point of the monsters
  void Spawn() override;        ///< there again

  void ChildInit() override { staggeredAt.reset(); }
  void SetState(UNIT_STATE value) override;
  void SetAni(UNIT_ANI ani, int idx = 0, GameUnit* Target = nullptr) override;
  void OnAniComplete(engine::PuppetEntry& track) override;
  void MoveTranslate(float x, float y) override;
  void LookAt(Vec3 target) override;
  bool CheckDelayTime() override;  ///< staggered, in real time
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override;
  void OnDeadEvent() override;
  void UpdateSalcHpStatus() override;
  void DestoryGameObject() override;
  void SetTerminated() override;
  void reSetTerminated() override;
  void ReleaseEvent() override;

 protected:
  virtual std::string_view FallClip() const { return "fall"; }
  void TellKill(GameUnit& Sender);  ///< the touch hero's kills count for his skills
  void Stagger(GameUnit& Sender);   ///< maybe: it depends on both and on chance

  Vec3 SpawnPosition;
  std::optional<Vec3> JumpPosition;  ///< where it lands with its first step

 private:
  void RetargetBarricadeUnit(GameEvent& ge);
  void CreateDummyPuppet(GameEvent& ge);
  Hearings hears{{GameEventType::CHARACTER_BARRICADE_SPAWN_COMPLETE, {this, &AppUnitNPC::RetargetBarricadeUnit}},
                 {GameEventType::CREATE_DUMMY_PUPPET, {this, &AppUnitNPC::CreateDummyPuppet}}};

  BreakChance footing;
  float DamagedDelay = 0.25f;
  std::optional<double> staggeredAt;  // in real time
};
