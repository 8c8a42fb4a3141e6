#pragma once
#include "engine/frame/Geometry.h"

/// A colour as painters write it: from 0 to 255.
constexpr engine::Color Rgb(int r, int g, int b) { return {float(r) / 255, float(g) / 255, float(b) / 255, 1}; }
