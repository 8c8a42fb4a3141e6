#pragma once
#include "game/stage/units/LoopPcUnit.h"

/// A hero whose skill throws him at a place: only his puppet flies there, strikes, and is back.
class LoopPcSpineMoveUnit : public LoopPcUnit {
 public:
  static bool Leaps(int character);

  void PlayNextAction() override;
  void ChildInit() override;
  void AniKeyEvent(std::string_view name) override;
  void OnAniComplete(engine::PuppetEntry& track) override;
  void SetAni(UNIT_ANI ani, int idx = 0, GameUnit* Target = nullptr) override;
  void ClearCurrentSkill() override;
  void ResetPC() override;
  void SetHideUnit_ToCar() override;

 protected:
  void PC_UNIT_END_SKILL_DARK_DISAPPEAR(GameEvent& ge) override;
  void CHARACTER_REPOSITION_SET(GameEvent& ge) override;

 private:
  /// The clips of his row's skills, counted from 1.
  enum E_Skill_Name : int { skill_cast = 3, skill_end = 4, skill_hit = 5, skill_idle = 6 };
  void PlayPart(E_Skill_Name part);
  bool ChooseEnd();
  void Strike();
  void EndDash(bool tellsTouchPad);

  const Excel::Active* tmpSkill = nullptr;  // the one under way
  bool isEndSkill = true, isFlying = false;
  Vec3 startPos, endPos;
  float lerpT = 0;  // from one to the other
};
