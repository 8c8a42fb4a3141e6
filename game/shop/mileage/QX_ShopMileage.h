#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/shop/tables/ShopProducts.h"
#include "game/ui/lists/TabItemList.h"
#include "game/ui/parts/ConfirmBtnControl.h"

namespace Excel {
struct Mileage;
}

/// The track that purchases of a tab fill, below its products: how far the player is, and what the level brings. Of the
/// two box tracks the button leads to the odds. Without a track, and at its end, a banner shows instead.
class QX_ShopMileage : public GameEventHandler {
 public:
  /// The track of a tab, or of a category in it. Tabs that have none of their own keep the one before.
  void SetShopBanner(TabItemList currentTap, ShopLeftTap category);
  void RefreshMileage();
  bool CanLevelUp() const;
  void OnClickConfirmBtn();

  void created() override;
  std::vector<GameEventType> EventList() override {
    return {GameEventType::RefreshMileageTap, GameEventType::SHOP_TAP_LEFT};
  }
  void HandleGameEvent(GameEvent& ge) override;

 private:
  void ShowTrack(bool isShown);
  bool IsFilledHere() const;
  void ShowGauge();
  void ShowButton();

  LINK(Node, view);
  LINK(Node, bannerObj);
  LINK(ConfirmBtnControl, confirmBtn);
  LINK(Label, titleLb);
  LINK(Node, guageTf);  ///< its scale is how full the bar is
  LINK(Label, guageLb);
  LINK(QX_RewardItemView, icon);
  LINK(Sprite, spriteIcon);
  LINK(Sprite, spriteBgIcon);
  LINK(Node, workingObj);
  LINK(Sprite, rewardSprite);
  LINK(Sprite, rewardSpriteBG);
  LINK(Node, countLabel);
  LINK(Label, mileageLevelLb);
  LINK(Sprite, shopMaster);
  LINK(Sprite, shopMasterShadow);

  TabItemList lastSelectedTap{};
  ShopLeftTap currentCategory{};
  const Excel::Mileage* sheet = nullptr;
  RewardItem rewardItem;
};
