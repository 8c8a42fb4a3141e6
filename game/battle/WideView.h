#pragma once
/// How much of the field a mode shows that needs more room than the road: as much on every screen.
constexpr float wideView = 29.333332f;
