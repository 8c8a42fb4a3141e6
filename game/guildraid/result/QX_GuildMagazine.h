#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/guild/GuildScreens.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/ui/BasePanel.h"

/// The news: the best guild of the last guild raid, and a present a day for every reader.
///
///   UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildMagazine, {best, guild});   // CurrentGuildRaidData, GuildInfo
///
/// A guild that has ended since is shown without its own words.
class QX_GuildMagazine : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void OnClickReward();
  CLICK(QX_GuildMagazine, OnClickReward);

 private:
  static RewardItem Present();
  void RefreshRewardUI();

  LINK(Label, TitleLabel);
  LINK(Label, GuildName);
  LINK(Label, GuildRaidPoint);
  LINK(Label, MasterName);
  LINK(Sprite, MasterIcon);
  LINK(Label, GuildLevel);
  LINK(Label, DescLabel);
  LINK(Sprite, RaidAreaIconTex);
  LINK(GuildFlagView, Flag);
  LINK(Node, checkObj);  ///< today's present is taken
  LINK(QX_RewardItemView, reward);
};
