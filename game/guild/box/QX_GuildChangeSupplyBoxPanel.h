/*
 * Declares the panel for choosing the next box and the rows it lists. A row knows only the id of
 * its box and finds the panel through the node tree when clicked; the panel holds the choice and
 * tells the rows which of them to colour.
 */
#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/guild/GuildScreens.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

namespace Excel {
struct GuildBoxData;
}

/// A box that may come next.
class QX_ItemGuildChange : public Component {
 public:
  void Initialize(const Excel::GuildBoxData& box);
  void Mark(int chosen);
  void OnClick();
  CLICK(QX_ItemGuildChange, OnClick);

 private:
  LINK(Sprite, leftTopGradeSprite);
  LINK(Label, leftTopGradeLabel);
  LINK(Sprite, selectSprite);
  LINK(Sprite, boxIcon);
  LINK(Sprite, rightIconSprite);
  LINK(Label, rightBotLabel);
  SETTING(Color, selectColor, *Color::parse("#FFC44D"));
  SETTING(Color, defaultColor, *Color::parse("#8A78B8"));
  // The Idx of the row's box, which Mark compares with the choice and OnClick hands to the panel.
  int box = 0;
};

/// The master chooses the box behind the present one.
class QX_GuildChangeSupplyBoxPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  // Selects a box and shows its details. It needs the sheets to be loaded, and closes the panel if
  // they lack the id.
  void SetLeftBox(int id);
  void OnDestroyed() override { rows.Clear(); }

 private:
  engine::Task<> OnClick();

  LINK(Sprite, boxIconSprite);
  LINK(Label, boxTitleLabel);
  LINK(Label, boxDescLabel);
  LINK(Sprite, boxDescSprite);
  LINK(Label, boxNeedLvLabel);
  LINK(Label, needCount);
  LINK(ConfirmBtnControl, confirmBtn);
  LINK(ConfirmBtnControl, cancleBtn);
  LINK(ScrollView, scrollView);
  LINK(Grid, grid);
  LINK(QX_ItemGuildChange, origin);
  GuildRows<QX_ItemGuildChange> rows;
  // The id that SetLeftBox last accepted, and the one that confirming sends.
  int chosen = 0;
};
