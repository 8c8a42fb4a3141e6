#pragma once
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// A buff or debuff on a unit. What its Type, Apply_Calc and Overlap do stands with the unit's buffs.
struct Buff {
  COLUMNS((std::uint64_t, Index), (int, Type), (int, Stat_Type), (int, Apply_Calc), (float, Apply_Value),
          (float, Apply_Value_Min), (float, Apply_Value_Max), (float, Apply_Time), (float, Apply_Level),
          (float, Apply_Level_Time), (int, Overlap), (float, Overlap_Value), (int, Effect), (std::string, Icon),
          (std::string, ParticleAniBoneName), (std::string, ParticleAniPrefab),
          (std::string, ParticleAniBoneName_Baricade), (std::string, ParticleAniPrefab_Baricade),
          (std::string, DiedEffect))

  /// What Type may be. Any other kind does nothing but last.
  enum Kind : int {
    statChange = 1,
    stun = 2,
    taunt = 3,
    lifeSteal = 4,
    shield = 5,
    decrease = 6,
    fadingDecrease = 66,
    maxDamage = 7,
    fadingMaxDamage = 77,
    projectileChange = 8,
    dropGold = 9,
    dropKarma = 10,
    clearAll = 11,
    silence = 12,
    countBarrier = 13,
    skillDamage = 14,
    deadManFury = 55,
  };

  // With what has stacked up on the unit, which carries this buff.
  float GetOverlapValue(float additionalValue) const { return Bounded(Apply_Value + additionalValue); }
  float GetTotalValueWithoutOverlap() const { return Bounded(Apply_Value); }

 private:
  float Bounded(float value) const;
};
class BuffDic : public CustomDic<std::uint64_t, Buff> {};

}  // namespace Excel
