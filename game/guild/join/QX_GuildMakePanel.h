#pragma once
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/guild/GuildScreens.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class QX_GuildMakePanel;

/// A picture for the flag.
class QX_GuildMakeIcon : public Component {
 public:
  void CreateMark(int id, const std::string& picture);
  void SelectMark(bool isChosen) { selectSprite->node().setActive(isChosen); }
  void OnBtnClick();
  CLICK(QX_GuildMakeIcon, OnBtnClick);
  int index = 0;

 private:
  OWNER(QX_GuildMakePanel, parent);
  LINK(Sprite, selectSprite);
  LINK(Sprite, iconSprite);
};

/// A colour for the flag: the mark's are round, the cloth's square.
class QX_GuildMakeColor : public Component {
 public:
  static constexpr int Guild_Mark_Color = 2, Guild_Flag_Color = 3;  ///< kinds, as the table of the colours names them
  static constexpr const char *bgBoxName = "Bg_boxLine", *boxName = "Bg_Base_01", *CircleName = "Bg_Circle";

  void CreateColor(int id, const std::string& color, int type);
  void OnCheckIcon(bool isChosen) { iconCheck->setActive(isChosen); }
  void OnBtnClick();
  CLICK(QX_GuildMakeColor, OnBtnClick);
  int idx = 0;

 private:
  OWNER(QX_GuildMakePanel, parent);
  LINK(Sprite, backGround);
  LINK(Sprite, colorSprite);
  LINK(Node, iconCheck);
  int colorType = Guild_Flag_Color;
};

/// Draws a flag. Opened with anything, it changes that of the player's guild, for a price; else it only tells the
/// choice (Confirm_Guild_Flag) to whoever founds a guild.
class QX_GuildMakePanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void OnClickFlagIcon(int id);
  void OnClickIconColor(int id);
  void OnClickFlagColor(int id);
  void OnBtnClick();
  void OnDestroyed() override { marks.Clear(), markColors.Clear(), flagColors.Clear(); }

 private:
  static engine::Task<> SetConfimFlag(GuildFlag flag);
  void Show();

  LINK(Grid, iconGrid);
  LINK(ScrollView, iconScrollView);
  LINK(QX_GuildMakeIcon, originMarkIcon);
  LINK(QX_GuildMakeColor, originColor);
  LINK(ConfirmBtnControl, confirmBtn);
  LINK(Grid, bottomColorGrid);
  LINK(Grid, RightColorGrid);
  LINK(GuildFlagView, flagView);
  GuildRows<QX_GuildMakeIcon> marks;
  GuildRows<QX_GuildMakeColor> markColors, flagColors;
  GuildFlag flag;
  bool isCreate = true;
};
