/*
 * Holds the master's unsaved choices: the settings widget has the texts and limits, this panel the
 * flag.
 */
#pragma once
#include "game/guild/join/GuildSettings.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// What the master may change about his guild.
class QX_GuildManagerPanel : public BasePanel {
 public:
  QX_GuildManagerPanel() { EventTypeList = {GameEventType::Confirm_Guild_Flag}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  bool isTerminated() const override { return true; }

  void OnClick_ChangeFlag();
  CLICK(QX_GuildManagerPanel, OnClick_ChangeFlag);

 private:
  engine::Task<> OnClickBtn();

  LINK(ConfirmBtnControl, MakeConfirBtn);
  LINK(GuildSettings, settings);
  LINK(GuildFlagView, flagView);
  // At first the guild's own, then whichever a Confirm_Guild_Flag event brings; stored with the
  // guild on confirming.
  GuildFlag flag;
};
