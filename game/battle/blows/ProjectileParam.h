#pragma once
#include <array>
#include <cstdint>
#include <initializer_list>
#include <utility>

/// What a hero's passive can change about the shots of one blow.
enum class PROJECTILE_PARAM : int {
  BUFF_IDX = 0,                     ///< a buff on whoever is hit
  BUFF_To_Me_IDX = 1,               ///< a buff on the sender
  BUFF_LV = 2,                      ///< the level of either
  TARGET_HP_PERCENT_EXTRA_DMG = 3,  ///< a second blow, as a part of the target's highest HP
  ATK_RANGE_0 = 4,                  ///< widens the area
  ATK_RANGE_2 = 5,                  ///< so many more may be hit in it
  CHANGE_CURRENT_SKILL = 6,
  CHANGE_SKILL_SEQ = 7,
  MOONGLAIVE_COUNT = 8,  ///< how often a shot flies on to somebody else
  MOONGLAIVE_DMG_MUL = 9,
  MOONGLAIVE_MIN_DMG = 10,  ///< the part of its damage that is left on the last flight
  EXTRA_ATK_RATE = 11,
  PROJECTTILE_SCALE = 12,
  ANOTHER_ACTIVE = 13,  ///< skills that are fired along, each with its own row of shots
  ANOTHER_ACTIVE_PROJECTILE = 14,
  ANOTHER_ACTIVE_2 = 15,
  ANOTHER_ACTIVE_PROJECTILE_2 = 16,
  ANOTHER_ACTIVE_LV = 17,
  S2_KNOCKBACK_MIN = 18,
  S2_KNOCKBACK_MAX = 19,
  S2_DODGE_SECOND_ATK = 20,  ///< the chance to strike again whoever dodged
  S2_SECOND_ATK = 21,        ///< how many more shots follow a hit
  S2_CRIT_DMG_INC = 22,
  S2_USE_SKILL_IDX = 23,  ///< whose skill is shown as used
  S2_FIXED_TARGET = 24,   ///< everybody of this record, in place of the targets
};

/// A map from these keys to numbers that is copied without an allocation, since each shot carries one of its own.
class ProjectileParam {
 public:
  using Key = PROJECTILE_PARAM;
  ProjectileParam() = default;
  ProjectileParam(std::initializer_list<std::pair<Key, double>> entries) {
    for (auto& [key, value] : entries) Set(key, value);
  }

  bool Has(Key key) const { return held >> int(key) & 1; }
  /// None when it is absent.
  const double* TryGetValue(Key key) const { return Has(key) ? &values[std::size_t(key)] : nullptr; }
  double Get(Key key, double otherwise = 0) const { return Has(key) ? values[std::size_t(key)] : otherwise; }
  void Set(Key key, double value) {
    held |= 1u << int(key);
    values[std::size_t(key)] = value;
  }
  void Remove(Key key) { held &= ~(1u << int(key)); }
  void Clear() { held = 0; }
  int Count() const { return __builtin_popcount(held); }

 private:
  std::uint32_t held = 0;  // a bit for each key
  std::array<double, 25> values;
};
