#pragma once

namespace Excel {
struct ShopInfo;
}

/// Whether the player has come far enough for a product, and not too far, and whether it is its turn.
bool IsForPlayer(const Excel::ShopInfo& product);
