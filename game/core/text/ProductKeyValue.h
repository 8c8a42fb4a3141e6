#pragma once

namespace Excel {

enum class ShopType : int { normalShop, BuffShop, VIPShop, CKShop, GuildShop, RaidShop, InfShop };

/// Where a product of the store stands: its row in the table of one shop.
struct ProductKeyValue {
  ShopType shopType{};
  int idx = 0;
};

}  // namespace Excel
