#pragma once
#include "engine/widgets/Label.h"
#include "game/raid/battle/RaidDisplay.h"

/// Over the player's own raid.
class QX_RaidMainPanel : public RaidDisplay {
 public:
  void InitChild(const PanelData& data) override;

 protected:
  Question LeaveQuestion() const override;
  void Leave() override;
  void ConnectionIsBack() override;

 private:
  LINK(Label, RaidName);
};
