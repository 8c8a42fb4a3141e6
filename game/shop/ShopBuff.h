#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "game/account/StoredFields.h"
#include "game/core/time/StoredMoments.h"

/// A boost that the player owns: for some time, or for ever. It stays in the account after its end, and can be
/// extended.
class ShopBuff {
 public:
  /// What a boost does. Of each kind at most one is in force.
  enum Status : int {
    TIME_SCALE = 1,  ///< the speed of battles
    REVIVE_COOLTIME = 2,
    AUTO_SKILL = 3,
    AUTO_LEVEL_UP = 4,
    AUTO_TOUCH = 5,
    GOLD_GET_INCREASE = 6,
    SOUL_GET_INCREASE = 7,
    MONSTER_MOVESPEED_INCREASE = 8,
    MONSTER_SPAWNSPEED_INCREASE = 9,
    SKILL_COOLTIME = 10,
    TURBOMODE = 11,  ///< belongs to the turbo mode, which counts its own time
    AUTO_TOUCH_INCREASE_GUAGE = 12,
    GOLD_GET_FIVE_TIMES_INCREASE = 13,
    SOUL_GET_FIVE_TIMES_INCREASE = 14,
  };
  static std::string NameOf(Status status);
  static std::optional<Status> StatusOf(std::string_view nameOrNumber);

  ShopBuff() = default;
  ShopBuff(int index, const BigIntegerExtend& seconds) : Index(index) { apendNewTime(seconds); }

  /// From its end while it runs, from now when it has ended. 0 seconds make it last for ever.
  void apendNewTime(const BigIntegerExtend& seconds);
  bool IsRunning() const;

  int Index = 0;  ///< its row in the ShopBuff sheet
  Deadline TTL;
  bool UnLimited = false;

  void Fields(StoredFields& stored) { TTL.Fields(stored, "TTL"), stored("UnLimited", UnLimited); }
};
