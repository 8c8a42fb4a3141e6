#pragma once
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/guild/join/GuildCard.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A guild that may be joined.
class QX_GuildTotalListI_tem : public Component {
 public:
  void SetItem(const GuildControl::GuildInfo& guild);

 private:
  LINK(GuildCard, card);
  LINK(ConfirmBtnControl, ConfirmBtn);
};

/// Guilds to choose from: those in which somebody was active last, or what a search has found.
class QX_GuildTotalList : public GuildPage {
 public:
  TabItemList Tab() const override { return TabItemList::Guild_Make; }
  void Show() override;

  void OnClick_SearchBtn();
  void OnClickRefresh();
  CLICK(QX_GuildTotalList, OnClick_SearchBtn);
  CLICK(QX_GuildTotalList, OnClickRefresh);

  void update() override;
  void destroyed() override { rows.Clear(); }

 private:
  engine::Task<> Search(std::string name);

  LINK(Grid, GridObj);
  LINK(ScrollView, scrollView);
  LINK(QX_GuildTotalListI_tem, OriginItem);
  LINK(Sprite, refreshSprite);
  LINK(Button, refreshBtn);
  LINK(Node, NothingHere);
  SETTING(Color, disableColor, (Color{60 / 255.f, 60 / 255.f, 60 / 255.f, 1}));
  SETTING(float, refreshPause, 10);  ///< seconds until the list may be asked for again
  float coolTime = 0;
  GuildRows<QX_GuildTotalListI_tem> rows;
};
