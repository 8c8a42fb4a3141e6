#pragma once
#include "game/core/time/DateTime.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class Item_TranscendenceShop;
class TranscendenceData;

/// The day's four weapons that can go beyond their limit; others come for diamonds or an ad. A new day begins when it
/// is opened, or when something is done in it: until then its countdown stands at 0.
class QX_TranscendenceShop : public BasePanel {
 public:
  QX_TranscendenceShop() { EventTypeList = {GameEventType::GAMEINFO_UPGRADE_TRANSCENDENCE_LEVEL}; }
  void created() override;
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;

  void RefreshTranscendence();
  void UpdateAdRefreshBtn();
  void UpdatePriceRefreshBtn();
  void OnClickAdRefresh();
  void OnClickPriceRefresh();
  void OnClickToolTip();
  CLICK(QX_TranscendenceShop, OnClickToolTip);

 private:
  void UpdateAll();
  static void DrawAnew(int TranscendenceData::* counter);
  TranscendenceData& Today() const;
  std::string TimeLeft() const;
  int RefreshPrice() const;
  bool CanPayRefresh() const;
  void PayRefresh();

  LINK(Label, DailyCountLabel);
  LINKS(Item_TranscendenceShop, Card);
  LINK(Label, CountdownLabel);
  LINK(ConfirmBtnControl, AdRefreshBtn);
  LINK(ConfirmBtnControl, PriceRefreshBtn);
  LINK(Node, tooltip);

  int MaxRefreshGem = 0, InitialRefreshPrice = 100, AddRefreshPrice = 50;
  DateTime resetDate;
};
