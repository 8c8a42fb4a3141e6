#pragma once
#include "engine/frame/Geometry.h"

/// A curve from p0 to p3, drawn towards p1 and p2 on its way.
struct Bezier {
  engine::Vec3 p0, p1, p2, p3;
  /// Beyond 1 the curve goes on.
  engine::Vec3 GetPointAtTime(float t) const {
    float u = 1 - t;
    return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
  }
};
