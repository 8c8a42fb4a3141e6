#pragma once

class Character;
namespace Excel {
struct Character;
}

/// The skills that a hero has from the start, and those that the sheets have added for him since.
class SkillHaveList {
 public:
  static void SetCharacterSkillSet(Character& character, const Excel::Character& desc);
};
