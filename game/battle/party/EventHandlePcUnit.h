#pragma once
// The party hero from whom every mode derives its own: he fires his skill when the player asks for it, his passive
// changes a blow now and then, and he follows what becomes of the touch hero.
#include "game/battle/party/AppUnitPc.h"

namespace Excel {
struct ActiveinPassive;
}

class EventHandlePcUnit : public AppUnitPc {
 public:
  /// Fires his skill, if it reaches somebody. Otherwise he goes on with what he does.
  void CallSkillAttack();
  bool FindThreadTarget(const Excel::Active* NowSkill, AttackTargets& found) override;

  /// Back to his place; with a touch hero on the field he walks there.
  void ReviveSpawn() override;
  /// Off the field to the left, twice as fast. Not the dead, and nobody twice.
  void RunOff();

  /// Numbers the shots of one skill, for those that need to know which they are.
  int projectileOrder() { return _projectileOrder++; }

  void ResetValue() override;
  void SetTerminated() override;
  void reSetTerminated() override;
  void ReleaseEvent() override;
  void DestoryGameObject() override;

 protected:
  /// What he hears besides what concerns his own skills.
  enum class Hears {
    nothing,
    stats,  ///< new stats
    party,  ///< and what the touch hero does
  };
  virtual Hears WhatHeHears() const { return Hears::party; }
  virtual void UNIT_TOUCHATTACK_IS_DIE(GameEvent& ge);
  virtual void PC_UNIT_END_SKILL_DARK_DISAPPEAR(GameEvent& ge);
  virtual void TryToDefaultAtk(GameEvent& ge);  ///< a normal attack begins: his passive may change it

  // His passive: which skill it is, and what it does at its level. Into `_param`, which is empty.
  virtual bool IsPassive3(const Excel::Active& skill) const;
  virtual void SetPassive3Param(const Excel::ActiveinPassive& row);
  virtual bool PassiveIsForSkill() const;  ///< it changes his skill, and not his blows
  int passiveNCount = 0;                   ///< so many attacks must lie between two of them
  /// For SetPassive3Param, where a boss's HP are larger than everybody's blows: a part of them would be worth more than
  /// all heroes together. So that blow strikes harder.
  void StrikeHarderInstead(const Excel::ActiveinPassive& row);

 private:
  struct Hearing;
  static const Hearing hearings[];
  void PC_UNIT_USE_SKILL(GameEvent& ge);
  void PC_UNIT_USE_SKILL_DARK_APPEAR(GameEvent& ge);
  void CHARACTER_STATUS_UPDATE(GameEvent& ge);
  void CHARACTER_CAR_REBATCH_POSITION(GameEvent& ge);
  bool BeginSkill(const Excel::Active& skill, AttackTargets& found);
  void Refuse(bool tooltip);
  bool FindPassive3();

  int _projectileOrder = 1;
  bool isReadSkillAction = false;  // the player has asked for the skill
  const Excel::Active* passive3 = nullptr;
  const Excel::ActiveinPassive* passive3DataSheet = nullptr;
  int passive3Lv = 0, passive3Counter = 0;
};
