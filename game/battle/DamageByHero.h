#pragma once
// Who did how much in a battle, for its result. The monsters of a mode report what they take.
#include <map>
#include <utility>
#include <vector>

#include "game/core/numbers/BigIntegerExtend.h"

class GameUnit;

class DamageByHero {
 public:
  void Clear() { all.clear(); }
  void Await(int hero) { all.try_emplace(hero); }  ///< he is listed also when he hits nobody
  void Add(const GameUnit& sender, const BigIntegerExtend& damage);
  BigIntegerExtend Of(int hero) const;
  BigIntegerExtend Total() const;
  const std::map<int, BigIntegerExtend>& All() const { return all; }  ///< by the character's id

 private:
  std::map<int, BigIntegerExtend> all;
};

/// The same for a screen: who did the most comes first.
struct DamageRanking {
  explicit DamageRanking(const std::map<int, BigIntegerExtend>& damage);
  /// Without the touch hero, who is the player's own hand.
  static DamageRanking OfHeroes(std::map<int, BigIntegerExtend> damage);
  /// The shares as whole percents, which make a hundred together: what is missing goes to those who were cut most.
  std::vector<int> Percents() const;

  std::vector<std::pair<int, BigIntegerExtend>> heroes;
  BigIntegerExtend total;  ///< of all who are listed
};
