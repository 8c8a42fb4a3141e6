#pragma once
// What a shot does to whoever it meets, and what strikes without any flight does at once.
#include <array>

#include "engine/frame/Geometry.h"
#include "game/battle/blows/EffectTarget.h"
#include "game/battle/blows/ProjectileParam.h"
#include "game/combat/search/BattleSides.h"
#include "game/core/numbers/BigIntegerExtend.h"

class MainBattle;
class Status_Unit;
enum class TARGET_INDICATOR : int;

/// Everything about a blow but whom it hits. Made for the moment in which it lands.
struct Blow {
  MainBattle& manager;
  GameUnit& sender;  ///< it may have fallen or left meanwhile: its record stays readable
  const Excel::Projectile& desc;
  const Excel::Active& NowSkill;
  int skillLevel;
  TARGET_INDICATOR indicator;
  ProjectileParam* param;  ///< none: nothing changes it

  /// The side that it hits.
  UNIT_GENERIC AttackGroup() const;

  /// Lands: on `pTarget`, if there is one, and on whoever stands in the area around `targetPosition`.
  /// `ProjectilePosition`: where the shot is. The first who takes the blow shows its effect; when nobody does, it shows
  /// where the shot is, and the answer is false. Without `applyEffect` nothing shows, and the answer is true.
  bool ApplySendTargetDamage(GameUnit* pTarget, engine::Vec3 targetPosition, engine::Vec3 ProjectilePosition,
                             const BattleSides& units, bool applyEffect) const;

 private:
  struct Area;
  /// What part of the sender's attack it has. Turned into an amount once, however many it strikes.
  struct Rate {
    Rate(float part) : value(part), amount(part) {}
    float value;
    BigIntegerExtend amount;
    // What that makes of his attack against a defence type. Forty of two kinds may stand in the way.
    struct Usual {
      int defType = -1;
      unsigned stats = 0;  ///< StatusDetail::Changes
      BigIntegerExtend damage;
    };
    mutable std::array<Usual, 2> usual{};
  };
  /// Whether the target takes it.
  bool OnDamaged(GameUnit& Target, const Rate& rate, engine::Vec3 at, bool bApplyEffect, bool isOnlyBaricade) const;
  bool PutBuffs(GameUnit& Target, engine::Vec3 at, bool bApplyEffect) const;
  bool HitsInItsOwnWay(GameUnit& Target, const Rate& rate, const EffectTarget& effect) const;
  void Miss(GameUnit& Target, bool hasBuff, EffectTarget effect) const;
  BigIntegerExtend Damage(GameUnit& Target, const Rate& rate, bool critical) const;
  const BigIntegerExtend& UsualDamage(const Status_Unit& record, const Rate& rate) const;
  void FollowCritical(engine::Vec3 at) const;
  void StrikeAgain(GameUnit& Target, int shownSkill) const;
  double Param(PROJECTILE_PARAM key) const { return param ? param->Get(key) : 0; }
  bool Has(PROJECTILE_PARAM key) const { return param && param->Has(key); }
};

/// A number of a sheet's list; 0 when the list is shorter.
inline float AtOr0(const std::vector<float>& list, std::size_t index) { return index < list.size() ? list[index] : 0; }
