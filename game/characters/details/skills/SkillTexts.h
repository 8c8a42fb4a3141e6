#pragma once
// What skills say about themselves at a level.
#include <string>

namespace Excel {
struct Active;
struct Passive;
}  // namespace Excel

class SkillTexts {
 public:
  /// Its strength, with the unit that its row asks for; nothing for a row without one.
  static std::string Value(const Excel::Active& skill, int level);
  static std::string Value(const Excel::Passive& skill, int level);
  /// With the number of this level in it, where the skill has one.
  static std::string Description(const Excel::Active& skill, int level);
};
