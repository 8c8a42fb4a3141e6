#pragma once
// Who differs in the main stage from the party that all modes share.
#include "game/battle/party/BarricadeUnit.h"
#include "game/battle/party/TouchAttack.h"

/// The account may lessen what it takes; its fall is when a new player learns how to grow stronger.
class LoopBarricadeUnit : public BarricadeUnit {
 protected:
  BigIntegerExtend Lessened(const BigIntegerExtend& damage) const override;
  void HasFallen() override;
};

/// On very wide screens he stays near the barricade.
class LoopTouchAttack : public TouchAttack {
 protected:
  float TapLimit() const override;
};
