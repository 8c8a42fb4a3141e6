#include "game/combat/shots/Projectile.h"

void Projectile::CreateProjectile(GameUnit&, const Excel::Active&, const Targets&, const Excel::ActiveDataGroup*,
                                  ProjectileParam*, int) {}
void Projectile::HitAtOnce(GameUnit&, const Excel::Active&, const Targets&, const Excel::ActiveDataGroup&,
                           ProjectileParam*) {}
float Projectile::GetAtkRate(GameUnit&, const Excel::Active&, int, const ProjectileParam*) { return 1; }
float Projectile::GetAtkRate(GameUnit&, const Excel::Projectile&, const Excel::Active&, int, const ProjectileParam*) {
  return 1;
}
void Projectile::ProjectileEffectCall(MainBattle&, const Excel::Projectile&, engine::Vec3, engine::Vec3, engine::Vec3) {}
