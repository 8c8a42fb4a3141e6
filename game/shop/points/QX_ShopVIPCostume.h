#pragma once
#include "engine/widgets/controls/ScrollView.h"
#include "game/characters/team/QX_ViewSpineCharacter.h"
#include "game/characters/weapons/QX_WeaponSkillText.h"
#include "game/core/events/GameEventHandler.h"
#include "game/shop/shelves/QX_BuyItemBtn.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/TabItemList.h"

/// A costume that a shop for points sells: its hero wears it already.
class QX_ShopVIPCostume : public GameEventHandler {
 public:
  void Initialize(const Excel::ShopInfo* shop);
  void OnClickBuy();
  virtual void SetImage(TabItemList) {}  ///< what differs from tab to tab

  void created() override;
  void disabled() override { ClearStatusList(); }
  std::vector<GameEventType> EventList() override { return {GameEventType::REFRESH_SHOP_ITEM}; }
  void HandleGameEvent(GameEvent&) override {
    if (active()) Initialize(product);
  }

 private:
  void ShowCostume();
  void ClearStatusList() { QX_WeaponSkillText::Release(CreateObjList); }
  void Reposition();
  Routine RepositionSoon();

  LINK(QX_BuyItemBtn, confirmBtn);
  LINK(Label, statusTitleLabel);
  LINK(Arrangement, statusGrid);
  LINK(Widget, statusPanel);
  LINK(ScrollView, statusScroll);
  LINK(QX_ViewSpineCharacter, spineViewer);

  const Excel::ShopInfo* product = nullptr;
  QX_WeaponSkillText::Lines CreateObjList;
  RoutineHandle settling;
};
