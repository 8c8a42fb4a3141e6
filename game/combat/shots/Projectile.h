#pragma once
// What carries a blow from its sender to its targets.
//
//   Projectile::CreateProjectile(*this, *pSkill, part.targetList, part.activeGroup, projectileParam());
#include <vector>

#include "engine/frame/Geometry.h"
#include "engine/frame/Ref.h"
#include "game/battle/blows/ProjectileParam.h"

class GameUnit;
class MainBattle;
namespace Excel {
struct Active;
struct ActiveDataGroup;
struct Projectile;
}  // namespace Excel

class Projectile {
 public:
  using Targets = std::vector<engine::Ref<GameUnit>>;

  /// Fires a part of a skill at its targets: a shot for each, or at once what does not fly. The row of shots is that of
  /// the part, or the one of `projectileKey`; nothing happens when there is no such row.
  static void CreateProjectile(GameUnit& sender, const Excel::Active& NowSkill, const Targets& targetList,
                               const Excel::ActiveDataGroup* activeGroup, ProjectileParam* param,
                               int projectileKey = 0);
  /// The same without any flight, for heroes who dash into their targets.
  static void HitAtOnce(GameUnit& sender, const Excel::Active& NowSkill, const Targets& targetList,
                        const Excel::ActiveDataGroup& activeGroup, ProjectileParam* param);

  /// What a skill multiplies the sender's attack with at a level, with what buffs it; that of one row of shots.
  static float GetAtkRate(GameUnit& sender, const Excel::Active& NowSkill, int skillLevel, const ProjectileParam* param);
  static float GetAtkRate(GameUnit& sender, const Excel::Projectile& desc, const Excel::Active& NowSkill,
                          int skillLevel, const ProjectileParam* param);

  /// The sound and the effect with which a shot ends.
  static void ProjectileEffectCall(MainBattle& manager, const Excel::Projectile& projectile,
                                   engine::Vec3 ProjectilePosition, engine::Vec3 TargetPosition,
                                   engine::Vec3 ParentPosition);
};
