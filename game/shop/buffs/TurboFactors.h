#pragma once
#include <cmath>

#include "game/account/Account.h"
#include "game/shop/ShopBuff.h"
#include "game/stage/TurboMode.h"

/// What the turbo gives, for texts: also while it is off; 0 for what it does not raise.
struct TurboFactors {
  /// In hundredths: a float's 1.1 would read 1.10000002384186.
  static double Of(ShopBuff::Status kind, bool isNextLevel = false) {
    return std::round(Account::Inst->turboMode->TryGetValue(kind, true, isNextLevel).value_or(0) * 100.0) / 100;
  }
  /// By how many percent battles go faster.
  static double Faster(bool isNextLevel = false) {
    double speed = Of(ShopBuff::TIME_SCALE, isNextLevel);
    return speed == 0 ? 0 : std::round((speed - 1) * 100);
  }
};
