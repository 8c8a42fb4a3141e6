#pragma once
// How grades are named and coloured: one set for cards, lists and weapon pages.
#include <string_view>

#include "engine/frame/Geometry.h"

namespace App::Enum {

enum class WEAPON_GRADE : int {
  Normal = 1,
  High = 2,
  Rare = 3,
  Hero = 4,
  Legend = 5,
  Holy = 6,
  Mythic = 7,
  Collectibles = 99,
};

/// Each grade has four fine ones (Excel::Arms::RealGrade), which count through: Normal has 1 to 4, Legend 17 to 20.
constexpr int FirstFineGrade(WEAPON_GRADE grade) { return (int(grade) - 1) * 4 + 1; }

}  // namespace App::Enum

/// As texts and colours are named: "Hero"; empty for a number that is no grade.
std::string_view NameOf(App::Enum::WEAPON_GRADE grade);

/// A colour of a grade by its part: "BgColor", "TextColor", "OutLine". Answers whether there is one; else `color`
/// stays.
bool TakeGradeColor(int grade, std::string_view part, engine::Color& color);
