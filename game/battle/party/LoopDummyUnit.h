#pragma once
#include "game/battle/party/AppUnitPc.h"
#include "game/combat/shots/SkillPuppet.h"

/// The decoy that a skill puts on the field: it fires once a second, draws the monsters to itself, and is gone after a
/// while.
class LoopDummyUnit : public AppUnitPc, public SkillPuppet {
 public:
  void SetSkillIdx(const Excel::Active& active, int projectileSkilIdx) override;
  void SetTTL(float seconds) { ttl = seconds; }

  UNIT_DUMMY_TYPE GetDummyType() const override { return UNIT_DUMMY_TYPE::PC; }
  void ChildInit() override;
  void Spawn() override { SetAni(UNIT_ANI::SPAWN); }
  void PlayNextAction() override;
  void SetSkinSystem() override;
  void SetAni(UNIT_ANI ani, int idx = 0, GameUnit* Target = nullptr) override;
  void AniKeyEvent(std::string_view) override {}
  using AppUnitPc::MoveTranslate;
  void MoveTranslate(float, float) override {}
  void OnDeadEvent() override {}

 protected:
  Clip ClipOf(UNIT_ANI ani, int idx, GameUnit* Target) override;

 private:
  void Call();  // monsters look for somebody to strike anew

  double ttl = 0, untilCall = 0;
  float t = 0;  // since its last shot
  const Excel::Active* skill = nullptr;
};

/// The same for the other side, where a hero is the opponent: it draws the player's heroes to itself.
class PvPNpcDummyUnit : public LoopDummyUnit {
 public:
  UNIT_GENERIC GENERIC() const override { return UNIT_GENERIC::NPC_UNIT; }
  UNIT_DUMMY_TYPE GetDummyType() const override { return UNIT_DUMMY_TYPE::NPC; }
  void ChildInit() override;
};
