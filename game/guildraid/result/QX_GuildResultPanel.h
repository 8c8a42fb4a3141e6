#pragma once
#include "game/guildraid/ready/GuildRaidBossView.h"
#include "game/hud/result/FightResultPanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A boss of the guild raid is beaten. His prize comes by letter.
class QX_GuildResultPanel : public FightResultPanel {
 public:
  void created() override;
  void InitChild(const PanelData& data) override;

 private:
  LINK(GuildRaidBossView, boss);
  LINK(GuildRaidPrize, prize);
  LINK(ConfirmBtnControl, confirmBtn);
};
