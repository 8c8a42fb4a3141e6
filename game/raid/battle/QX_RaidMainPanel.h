#pragma once
#include "engine/widgets/Label.h"
#include "game/battle/view/BattleDisplay.h"

/// Over the player's own raid.
class QX_RaidMainPanel : public BattleDisplay {
 public:
  void InitChild(const PanelData& data) override;

 protected:
  Question LeaveQuestion() const override;
  void Leave() override;
  void ConnectionIsBack() override;

 private:
  LINK(Label, RaidName);
};
