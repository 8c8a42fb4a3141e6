#pragma once
// The corners of the main screen: ways to other screens, each with the number of what waits there.
#include "engine/motion/Particles.h"
#include "engine/widgets/Label.h"
#include "game/hud/QX_AssetPanelContent.h"

/// The right edge: letters, achievements, boxes and the calendar. The calendar opens by itself once a day.
class QX_AssetPanelRightTop : public QX_AssetPanelContent {
 public:
  void OnClick_PostOffice();
  void OnClick_Achivement();
  void OnClick_Inventory();
  CLICK(QX_AssetPanelRightTop, OnClick_PostOffice);
  CLICK(QX_AssetPanelRightTop, OnClick_Achivement);
  CLICK(QX_AssetPanelRightTop, OnClick_Inventory);

  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void enabled() override { AddNewInventory->stop(); }

 private:
  void ShowPostOffice();
  void ShowAchive();
  void ShowInventory();
  void ShowEventNotice();
  void ShowCalendar();
  void OpenCalendarSoon();
  Routine OpenCalendar();
  void UserEventUpdate();
  RoutineHandle calendarOpens;

  LINK(Node, PostOfficeNoti);
  LINK(Label, PostOfficeCount);
  LINK(Node, AchiveNoti);
  LINK(Label, AchiveCount);
  LINK(Node, InventoryNoti);
  LINK(Label, InventoryCount);
  LINK(Node, CalendarNoti);
  LINK(Label, CalendarCount);
  LINK(Node, EventNoticeLabel);      ///< a gift for the time played can be taken
  LINK(Node, InventoryTF);           ///< boxes fly here
  LINK(Particles, AddNewInventory);  ///< and one has arrived
};

/// The menu below, with the number of offers that cost nothing at present.
class QX_AssetPanelRightBottom : public QX_AssetPanelContent {
 public:
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 private:
  LINK(Node, heroesNoti);  ///< their pages have something ready
  LINK(Node, switchNoti);  ///< those who rise by themselves wait for somebody
  LINK(Node, notiObj);
  LINK(Label, notiLb);
};

/// What only shows and hides.
class QX_AssetPanelLeftBottom : public QX_AssetPanelContent {};
