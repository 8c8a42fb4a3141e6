#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"
#include "game/tables/REWARD_TYPE.h"

class TicketBase;

/// One cell of the asset bar (QX_PriceAssetList.h): the icon of a currency or a ticket, and how much of it there is. A
/// ticket that grows back tells when. The cell is as wide as its text needs.
class QX_PriceAssetUpdate : public GameEventHandler {
 public:
  void SetNewRewardInfo(REWARD_TYPE type);
  void SetAssetCount();

  /// Shows the icon of a kind of reward. False, and nothing changed, when it has none.
  static bool AssetSpriteName(REWARD_TYPE type, Sprite& sprite);
  /// Offers to buy tickets of a kind, where the shop has them.
  static void ViewTicketBuyPanel(REWARD_TYPE ticketType);

  void OnClickBuyBtn();
  CLICK(QX_PriceAssetUpdate, OnClickBuyBtn);

  void update() override;
  std::vector<GameEventType> EventList() override { return {}; }  // only those of its currency
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void ChildUnregisterGameEvent() override { RemoveAssetEvent(); }

 private:
  TicketBase* CurrentTicket() const;
  std::string WithTime(std::int64_t seconds) const;
  void SetTextWidth(float width);

  LINK(Sprite, iconSprite);
  LINK(Label, iconLabel);
  LINK_OPTIONAL(Node, BuyBtn);
  SETTING(float, edge, 0);  ///< what the cell needs beside the text
  REWARD_TYPE aSSET = REWARD_TYPE::NONE;
  std::string OriginString;    // what it says without the time
  std::int64_t shownTime = 0;  // the time behind it
};
