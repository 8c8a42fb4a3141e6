#pragma once
#include <memory>

#include "game/guildraid/ready/GuildRaidBossView.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class Account;

/// A boss of the guild raid is beaten. Whoever closes this, in whatever way, books the win, and once.
class QX_GuildResultPanel : public BasePanel {
 public:
  void created() override;
  void InitChild(const PanelData& data) override;
  void ChildClearObj() override;
  void EndPanel() override;  ///< back to the road

 private:
  LINK(GuildRaidBossView, boss);
  LINK(GuildRaidPrize, prize);
  LINK(ConfirmBtnControl, confirmBtn);
  std::weak_ptr<Account> winner;  // whose win is still to be booked
};
