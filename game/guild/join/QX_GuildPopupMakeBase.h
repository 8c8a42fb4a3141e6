#pragma once
#include "game/guild/join/GuildSettings.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// Founds a guild.
class QX_GuildPopupMakeBase : public BasePanel {
 public:
  QX_GuildPopupMakeBase() { EventTypeList = {GameEventType::Confirm_Guild_Flag}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  bool isTerminated() const override { return true; }

  void OnClick_ChangeFlag();
  CLICK(QX_GuildPopupMakeBase, OnClick_ChangeFlag);

  /// What is wrong with the name of a guild, as the key of a text; empty for a good one.
  static std::string FaultOf(const std::string& name);

 private:
  engine::Task<> OnClick_MakeGuildBase();
  void Tell(int outcome);

  LINK(ConfirmBtnControl, MakeConfirBtn);
  LINK(InputField, GuildName);
  LINK(GuildSettings, settings);
  LINK(GuildFlagView, flagView);
  GuildFlag flag;
};
