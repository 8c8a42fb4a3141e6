#pragma once
#include "engine/widgets/Label.h"
#include "game/core/Prelude.h"

/// How many boxes the player has found today, and how many he still may.
class SupplyCounts : public Component {
 public:
  void update() override;

 private:
  LINK(Label, FieldSupplyBox);
  LINK(Label, BossSupplyBox);
  LINK(Label, GotchaSupplyBox);  ///< what so many kills bring
  LINK(Node, monsterKillObj);    ///< hidden when today brings no more of them
  LINK(Label, GotchaMonsterKill);
};
