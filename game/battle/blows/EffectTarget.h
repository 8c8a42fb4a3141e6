#pragma once
#include "engine/frame/Geometry.h"

namespace Excel {
struct Active;
struct Projectile;
}  // namespace Excel

/// One hit or heal as its target sees it: what it looks like, and how far it pushes.
struct EffectTarget {
  enum HardCode { none = 0, stolenLife = 1 };

  engine::Vec3 ParentPosition;      ///< of whoever struck
  engine::Vec3 ProjectilePosition;  ///< where the shot was
  const Excel::Active* ActiveData = nullptr;
  const Excel::Projectile* Projectile = nullptr;
  bool bApplyEffect = false;  ///< shows the effect of the shot
  float knockBackMin = 0, knockBackMax = 0;
  HardCode hardCodeType = none;
};
