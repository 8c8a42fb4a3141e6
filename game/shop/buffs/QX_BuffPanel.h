#pragma once
// The shop for boosts, a tab for each way to pay, and one for the turbo. It may be opened with a tab:
//
//   UICtrl::Inst->ShowPanel(UI_PANEL::QX_BuffPanel, {TabItemList::BUFFSHOP_TURBOMODE});
//
// With true behind it, pointers of the tutorial find its cards as "BuffShop_3021", by their product.
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/OrderedMap.h"
#include "game/shop/shelves/QX_BuyItemBtn.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

class QX_BuffPanel;

/// A boost on its shelf. It cannot be bought when the player has all of it for ever.
class QX_BuffPanelItem : public Component {
 public:
  void SetItemObj(const Excel::ShopInfo& product, TabItemList tab);
  void RefreshBtn();  ///< fills it anew while it shows
  void SetParent(QX_BuffPanel& panel) { ParentPanel = &panel; }
  void OnClick_Buy();

  void created() override;

 private:
  bool ShowTurboLevel();

  LINK(QX_BuyItemBtn, confirmBtn);
  LINK(Sprite, PriceIcon);
  LINK(Label, PriceLabel);
  LINK(Label, PriceDescription);
  Ref<QX_BuffPanel> ParentPanel;
  const Excel::ShopInfo* table = nullptr;
  TabItemList LastSelectTab{};
};

class QX_BuffPanel : public BasePanel {
 public:
  QX_BuffPanel() { EventTypeList = {GameEventType::GAMEINFO_TAP}; }
  void RefresetBuffItem();  ///< fills all cards anew

  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void OnDestroyed() override { CreatePanelItem.clear(); }

 private:
  using Products = std::vector<const Excel::ShopInfo*>;
  void SortProducts();
  void ShowTab();
  void ResetPosition();
  Routine ResetPositionSoon();

  LINK(QX_Game_TabList, TabList);
  LINK(QX_BuffPanelItem, originItem);
  LINK(Node, NormalMode);
  LINK(ScrollView, scrollView);
  LINK(Arrangement, gridItem);
  LINK(Node, TurboModeParent);
  LINK(ScrollView, TurboModeScroll);
  LINK(Arrangement, TurboModeGrid);
  LINK(Label, LBSkillInfo);

  OrderedMap<TabItemList, Products> TapItemList;
  TabItemList LastSelectTab{};
  bool isTutorialFlag = false;  // the cards that show first are targets of the tutorial's pointers
  std::vector<Ref<QX_BuffPanelItem>> CreatePanelItem;
  RoutineHandle settling;
};
