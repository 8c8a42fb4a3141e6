#pragma once
#include "game/account/StatusDetail.h"

/// The stat record of a fighting unit. Stand-in until combat is built, but for how values grow: a record holds only
/// what hits compare.
class Status_Unit {
 public:
  virtual ~Status_Unit() = default;

  int AtkType = 0;    ///< attack type; 0 for monsters
  int DefType = 0;    ///< defence type
  int AreaType = -1;  ///< faction from 1 to 6; below 1: none
  virtual const StatusDetail& GetStats() const { return gameStats; }
  const StatusDetail& GameStats() const { return GetStats(); }

  /// A value that has grown `step` times by the factor `val`.
  static BigIntegerExtend calculateByLevel(const BigIntegerExtend& std, float val, int step);
  /// `val` to the power of `step`. Every result is kept, so the next level costs one multiplication.
  static BigIntegerExtend GetPow(float val, int step);
  static void ClearPow();

 protected:
  StatusDetail gameStats;
};
