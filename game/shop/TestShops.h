#pragma once
// For tests: the shops as players see them, with the shipped sheets, and somebody who presses their buttons.
#include "game/account/TestAccount.h"
#include "game/core/GameManager.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/stage/tutorial/QX_TutorialObject.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/TestPanels.h"
#include "game/ui/parts/ConfirmBtnControl.h"

struct TestShops : TestPanels {
  TestShops() {
    Excel::SheetList::Publish(std::make_shared<Excel::SheetList>(*ReadLocalJsonData::TotalReadJsonString));
    world.make("GameManager").add<GameManager>();
    account.emplace();
    QX_TutorialObject::isStopSaveData = true;  // there is no cloud to save in
  }
  ~TestShops() {
    QX_TutorialObject::ResetIsStopSaveData();
    Excel::SheetList::Publish(nullptr);
  }
  Account& live() { return *Account::Inst; }
  void give(REWARD_TYPE type, int count) { live().assets->Assets(type).AddCost(count, true); }
  BigIntegerExtend has(REWARD_TYPE type) { return live().assets->Assets(type).Value(); }
  void open(UI_PANEL panel, const PanelData& data = {}) { ui().ShowPanel(panel, data), run(0.3); }
  void close(UI_PANEL panel) { ui().EndPanel(panel), run(0.2); }
  void pressAndWait(const std::string& name) { click(name), run(0.3); }
  /// Presses a product and confirms it, and closes what shows the goods.
  void buy(const std::string& button, UI_PANEL confirmation = UI_PANEL::QX_BuyItemInfoPanel) {
    pressAndWait(button);
    pressAndWait(std::string(nameOf(confirmation)) + "/sprite/confirmBtn");
    for (UI_PANEL goods : {UI_PANEL::QX_RewardGetPanel, UI_PANEL::QX_RewardReceivePanel})
      if (isOpen(goods)) close(goods);
  }
  bool canPress(const std::string& name) {
    auto found = findShown(world, name);
    auto* button = found.empty() ? nullptr : found[0].node->get<ConfirmBtnControl>();
    return button && button->IsEnable();
  }
  std::optional<TestAccount> account;
};
