#pragma once

namespace Excel {
struct Active;
}

/// The copy of a hero that a skill puts on the field. The decoys of the modes derive from it.
class SkillPuppet {
 public:
  virtual ~SkillPuppet() = default;
  /// What it does there: a number that the row of the skill's shots states.
  virtual void SetSkillIdx(const Excel::Active& skill, int idx) = 0;
};
