#pragma once
#include "game/hud/result/BattleResultPanel.h"

/// The end of a battle in the stone dungeon: who dealt how much, and the day's stones. It opens with
/// {std::map<int, BigIntegerExtend> by hero, BigIntegerExtend total, the key of the text above the stones}.
class QX_DaeSoongSoongResultPanel : public BattleResultPanel {
 public:
  void InitChild(const PanelData& data) override;

 private:
  LINK(Label, totalLabel);
  LINK(Label, prizeLabel);
};
