#pragma once
#include "game/guild/GuildScreens.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// Beside the guilds to choose from: one of his own, for a price.
class QX_GuildMakeInfo : public GuildPage {
 public:
  TabItemList Tab() const override { return TabItemList::Guild_Make; }
  void Show() override;

 private:
  void OnClick_MakeGuild();
  LINK(ConfirmBtnControl, MakeConfirBtn);
};
