#pragma once
#include "game/guild/join/GuildCard.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A guild, and the way in: opened with its GuildControl::GuildInfo. Who has applied can withdraw here.
class QX_GuildPopupInfo : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  bool isTerminated() const override { return true; }

 private:
  engine::Task<> OnClick_GuildJoin();
  engine::Task<> OnClick_RemoveGuild();

  LINK(GuildCard, card);
  LINK(ConfirmBtnControl, JoinConfirBtn);
  GuildControl::GuildInfo shown;
};
