#pragma once
#include <cstddef>
#include <vector>

#include "engine/frame/Ref.h"

class GameUnit;
namespace Excel {
struct ActiveDataGroup;
}

/// Whom one part of a skill means.
struct AttackTarget {
  const Excel::ActiveDataGroup* activeGroup = nullptr;
  std::vector<engine::Ref<GameUnit>> targetList;
};

/// Whom a skill means, part by part. It keeps its room when it is emptied, so a unit that searches again and again
/// allocates nothing: swap it, don't copy it. Empty it in destroyed().
class AttackTargets {
 public:
  /// One more part, without targets.
  AttackTarget& Add(const Excel::ActiveDataGroup& group) {
    if (count == parts.size()) parts.emplace_back();
    AttackTarget& part = parts[count++];
    part.activeGroup = &group;
    return part;
  }
  void clear() {
    for (AttackTarget& part : *this) part.targetList.clear();
    count = 0;
  }

  /// Makes room for what most skills find.
  void reserve() {
    if (parts.empty()) parts.emplace_back().targetList.reserve(4);
  }

  bool empty() const { return count == 0; }
  std::size_t size() const { return count; }
  AttackTarget& operator[](std::size_t index) { return parts[index]; }
  const AttackTarget& operator[](std::size_t index) const { return parts[index]; }
  AttackTarget* begin() { return parts.data(); }
  AttackTarget* end() { return parts.data() + count; }
  const AttackTarget* begin() const { return parts.data(); }
  const AttackTarget* end() const { return parts.data() + count; }

 private:
  std::vector<AttackTarget> parts;  // those behind the first `count` are empty and wait
  std::size_t count = 0;
};
