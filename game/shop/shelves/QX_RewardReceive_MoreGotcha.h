#pragma once
#include <functional>

#include "engine/widgets/controls/Arrangement.h"
#include "game/core/events/GameEventHandler.h"
#include "game/shop/shelves/QX_BuyItemBtn.h"

namespace Excel {
enum class ShopType : int;
}

/// Offers to buy the box again that was just opened.
class QX_RewardReceive_MoreGotcha : public GameEventHandler {
 public:
  std::function<void()> EndPanel;  ///< closes the panel that it stands on
  bool isUsed = true;              ///< the offer is over

  void Check();  ///< shows the button while the product can be bought
  void Offer();  ///< it can be seen from now on
  void OnClick_Buy();

  void created() override;
  std::vector<GameEventType> EventList() override { return {GameEventType::GotchaInfoSender}; }
  void HandleGameEvent(GameEvent& ge) override;

 private:
  LINK(QX_BuyItemBtn, buyConfirmBtn);
  LINK_OPTIONAL(Arrangement, grid);
  Excel::ShopType shopType{};
  int buyItemIdx = -1;
  double offeredAt = 0;
  QX_BuyItemBtn::BuyType buyType{};
};
