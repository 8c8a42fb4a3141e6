/*
 * Declares the guild page for the shared box and the lines of its log. The page keeps no copy of
 * the box, only the versions, day and second it last drew, and update compares these with the
 * present ones to decide what to redraw.
 */
#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/guild/GuildScreens.h"
#include "game/guild/box/GuildBox.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A line of the box's log.
class QX_SupportBoxLog : public Component {
 public:
  void SetLogLabel(const GuildBox::Line& line);

 private:
  LINK(Label, logLabel);
  LINK(Label, timeLabel);
};

/// The box that the members fill together, and the player's two points a day.
class QX_GuildSupportStatus : public GuildPage {
 public:
  TabItemList Tab() const override { return TabItemList::Guild_Support; }
  void Show() override;
  // Redraws everything from what is known and asks for nothing; Show is the one that also looks
  // for news.
  void Renew() override;

  void OnClickChangeButton();
  CLICK(QX_GuildSupportStatus, OnClickChangeButton);

  void update() override;
  void destroyed() override { logs.Clear(); }

 private:
  engine::Task<> Look();
  void RefreshBoxState();
  void RefreshBtnUI();
  void RefreshLog();
  void OnClickFreeSupport();
  void OnClickCostSupport();
  // Sends a free or a paid point. The click handlers check the button first, as this does not.
  engine::Task<> Support(bool isCost);

  LINK(Node, remainObj);
  LINK(Label, remainTimeLabel);
  LINK(Sprite, boxIconSprite);
  LINK(Node, changeButton);
  LINK(Label, boxTitleLabel);
  LINK(Label, boxCountLabel);
  LINK(Label, boxDescLabel);
  LINK(Node, innerGuageSprite);
  LINK(Label, processLabel);
  LINK(ConfirmBtnControl, freeSupportBtn);
  LINK(ConfirmBtnControl, costSupportBtn);
  LINK(ScrollView, logScrollView);
  LINK(Grid, logGrid);
  LINK(QX_SupportBoxLog, logOrigin);
  LINK(Node, NothingHere);
  GuildRows<QX_SupportBoxLog> logs;
  // A new box starts at version 0, so -1 makes the first update draw both parts even before any
  // news.
  int shown = -1, shownLog = -1;  // the versions of the box
  // The day is kept as GuildRecords::NextDay gives it, and the second as TimeControl::Secs does.
  std::int64_t shownDay = 0, shownSecond = 0;
};
