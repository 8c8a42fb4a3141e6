/*
 * Declares the stone list, which keeps references to the cards it has made so that each refresh
 * can reuse them.
 */
#pragma once
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/events/GameEventHandler.h"

class BasePanel;
class QX_Item_WeaponConversion;

/// All stones that weapons are exchanged for.
class QX_Game_RightWeaponConversion : public GameEventHandler {
 public:
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void OnDestroyed() override { CreateSlotList.clear(); }

 private:
  // Pass true to lay the grid out again and scroll to the top, false to update the cards in place.
  void SetScrollSetting(bool toStart);

  OWNER(BasePanel, parentPanel);
  LINK(ScrollView, scrollView);
  LINK(Arrangement, grid);
  std::vector<Ref<QX_Item_WeaponConversion>> CreateSlotList;
};
