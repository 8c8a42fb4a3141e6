#pragma once
#include <map>
#include <vector>

namespace Excel {
struct Active;
struct Character;
struct Monster;
}  // namespace Excel

/// The order in which a unit uses its skills, over and over. Part of every stat record.
class SeqList {
 public:
  SeqList() = default;  ///< one entry, which is no skill
  /// Those ids that are skills.
  explicit SeqList(const std::vector<int>& skillIds);
  /// The entries of the row's SkillSeq that the unit has learned. `Active`: its skills by their sequence number.
  SeqList(const std::map<int, const Excel::Active*>& Active, const Excel::Character& PlayerSheet);
  SeqList(const std::map<int, const Excel::Active*>& Active, const Excel::Monster& EnemySheet);

  void ResetIndex() { SeqIndex = 0; }
  /// The next one; every call moves on. None when there is no skill at all.
  const Excel::Active* Current();
  /// The one at an index, without moving on. An index behind the end becomes 0.
  const Excel::Active* GetSeq(int& currentIndex);
  const std::vector<const Excel::Active*>& SkillSeq() const { return skills; }

 private:
  std::vector<const Excel::Active*> skills{nullptr};
  std::size_t SeqIndex = 0;
};
