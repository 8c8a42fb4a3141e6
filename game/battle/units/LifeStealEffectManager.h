#pragma once
#include "game/core/Prelude.h"
#include "game/core/numbers/BigIntegerExtend.h"

class GameUnit;

/// Stolen life flies from whom it was taken to whom it heals. It heals when it arrives, whether anybody looks or not.
class LifeStealEffectManager : public Component {
 public:
  static void Fly(Node& parent, GameUnit& to, GameUnit& from, BigIntegerExtend value);
  void update() override;

 private:
  void End();

  Vec3 fromPos;
  Ref<GameUnit> to;
  float t = 1;  // 0 to 1
  BigIntegerExtend stealedValue;
};
