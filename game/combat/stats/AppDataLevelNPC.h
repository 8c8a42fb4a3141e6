#pragma once
#include "game/combat/stats/AppDataNPC.h"

/// A monster whose HP, attack and defence each have a level of their own, whatever its stage.
class AppDataLevelNPC : public Status_Monster {
 public:
  struct Levels {
    int HP = 1, ATK = 1, DEF = 1;
    Levels Lower(int by) const { return {HP - by, ATK - by, DEF - by}; }
  };
  AppDataLevelNPC(int npc, const Levels& of) : Status_Monster(npc, 1), levels(of) {}

  BigIntegerExtend Calc_MaxHp(int, int grade, bool ignoreAddStatus) const override {
    return Status_Monster::Calc_MaxHp(levels.HP, grade, ignoreAddStatus);
  }
  BigIntegerExtend Calc_ATK(int, int grade, bool ignoreAddStatus) const override {
    return Status_Monster::Calc_ATK(levels.ATK, grade, ignoreAddStatus);
  }
  BigIntegerExtend Calc_DEF(int, int grade, bool ignoreAddStatus) const override {
    return Status_Monster::Calc_DEF(levels.DEF, grade, ignoreAddStatus);
  }

 private:
  Levels levels;
};
