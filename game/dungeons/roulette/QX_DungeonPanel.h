#pragma once
// The window of the roulette dungeon: one tab for its ladder, and one for the event's as long as that runs.
#include "game/dungeons/roulette/QX_RouletteDungeonEnterPanel.h"
#include "game/shop/assetbar/QX_PriceAssetList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"
#include "game/ui/screens/AnimationHooks.h"

class QX_DungeonPanel : public BasePanel, public RouletteAnimation {
 public:
  /// The tab of the ladder that the player looked at last. It outlives the window: the battle and its end ask.
  static inline TabItemList tabItem = TabItemList::DungeonEnterPanel;
  static bool IsEvent() { return tabItem == TabItemList::EventDungeonEnterPanel; }
  static bool IsEventOver();

  QX_DungeonPanel() { EventTypeList = {GameEventType::GAMEINFO_TAP}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  bool ignoreVolumeDown() const override { return true; }
  bool BackButtonControl() override;

  void StartRouletteAnimation(int slot) override { Entry().StartRouletteAnimation(slot); }
  void ShowRouletteResult(int slot) override { Entry().ShowRouletteResult(slot); }
  void ShowFinalRouletteResult() override { Entry().ShowFinalRouletteResult(); }
  /// The entry that shows.
  QX_RouletteDungeonEnterPanel& Entry() {
    return IsEvent() ? *EventRouletteDungeonEnterPanel : *RouletteDungeonEnterPanel;
  }

  void OnClickInfoBtn();
  void OnClickCloseBtn();  ///< back to the menu of modes
  CLICK(QX_DungeonPanel, OnClickInfoBtn);
  CLICK(QX_DungeonPanel, OnClickCloseBtn);

 private:
  LINK(QX_PriceAssetList, priceAssetList);
  LINK(QX_Game_TabList, TabList);
  LINK(QX_RouletteDungeonEnterPanel, RouletteDungeonEnterPanel);
  LINK(QX_EventRouletteDungeonEnterPanel, EventRouletteDungeonEnterPanel);
  LINK(Node, InfoObj);
};

/// Asks whether the heroes go on; there is no way back from it.
class QX_DungeonChoice : public BasePanel {
 public:
  bool BackButtonControl() override { return true; }
  void Onclick_Left() { Onclick_Right(); }
  void Onclick_Right();
  CLICK(QX_DungeonChoice, Onclick_Left);
  CLICK(QX_DungeonChoice, Onclick_Right);
};
