/*
 * Keeps big numbers by kind of stat in a vector sorted by kind, at most one entry for each, so a
 * lookup is a binary search and a walk goes in the order of the kinds. Place finds the spot for
 * reading and writing alike, and Set inserts there to keep the order. A counter shared by all bags
 * rises with Set and Remove.
 */
#pragma once
#include <algorithm>
#include <utility>
#include <vector>

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/heroes/Stats.h"

/// A bag of stats. What it does not hold reads as 0.
class StatusDetail {
 public:
  using STATS = App::Enum::STATS;
  using Entry = std::pair<STATS, BigIntegerExtend>;

  virtual ~StatusDetail() = default;
  virtual BigIntegerExtend operator[](STATS stat) const {
    const BigIntegerExtend* held = TryGetValue(stat);
    return held ? *held : BigIntegerExtend();
  }
  virtual void Set(STATS stat, BigIntegerExtend value) {
    // Counts even when the same value is written again, so a new count does not prove a new value.
    changes++;
    auto place = Place(stat);
    if (place != entries.end() && place->first == stat)
      place->second = std::move(value);
    else
      entries.emplace(place, stat, std::move(value));
  }

  // Goes through the virtual read and Set, so overriding either changes this too. A stat that is
  // not held starts from 0.
  void Add(STATS stat, const BigIntegerExtend& value) { Set(stat, (*this)[stat] + value); }
  // The pointer leads into the vector: a Set that inserts or a Remove can make it invalid.
  const BigIntegerExtend* TryGetValue(STATS stat) const {  ///< none when it is not held
    auto place = Place(stat);
    return place != entries.end() && place->first == stat ? &place->second : nullptr;
  }
  bool Remove(STATS stat) {
    changes++;
    return std::erase_if(entries, [stat](const Entry& entry) { return entry.first == stat; });
  }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }
  /// While it stays the same, no bag at all has changed.
  static unsigned Changes() { return changes; }

 private:
  std::vector<Entry>::const_iterator Place(STATS stat) const {
    return std::ranges::lower_bound(entries, stat, {}, &Entry::first);
  }
  std::vector<Entry>::iterator Place(STATS stat) { return std::ranges::lower_bound(entries, stat, {}, &Entry::first); }

  std::vector<Entry> entries;  // by kind
  static inline unsigned changes = 0;
};
