#pragma once
#include "game/guildraid/ready/GuildRaidBossView.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A boss of the guild raid is beaten: it books the win as it opens.
class QX_GuildResultPanel : public BasePanel {
 public:
  void created() override;
  void InitChild(const PanelData& data) override;
  void EndPanel() override;  ///< back to the road

 private:
  LINK(GuildRaidBossView, boss);
  LINK(GuildRaidPrize, prize);
  LINK(ConfirmBtnControl, confirmBtn);
};
