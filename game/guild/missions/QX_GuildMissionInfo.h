#pragma once
#include "engine/widgets/Label.h"
#include "game/guild/GuildScreens.h"
#include "game/guild/join/GuildCard.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// Beside the missions: how far the guild is, when they begin anew, and the button for all rewards at once.
class QX_GuildMissionInfo : public GuildPage {
 public:
  TabItemList Tab() const override { return TabItemList::Guild_Mission; }
  void Show() override;
  void Renew() override;
  void CheckMissionList();  ///< whether there is anything to take

  void update() override;

 private:
  engine::Task<> GetAllReward();
  static engine::Task<> Reread();

  LINK(GuildCard, card);
  LINK(Label, RemainTimeLabel);
  LINK(ConfirmBtnControl, confirmBtn);
  std::int64_t shownSecond = 0, shownDay = 0;
};
