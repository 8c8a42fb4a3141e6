#pragma once
// What cards and confirmations of all shops show of a product.
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"

namespace Excel {
struct ShopInfo;
}

namespace ProductLooks {

/// The picture of the product: the large one when it has no other.
void SetIcon(Sprite& icon, const Excel::ShopInfo& product, Sprite* bigIcon);
/// A picture that only some products have; hidden without one.
void SetOptional(Sprite& sprite, const std::string& atlas, const std::string& name);
inline void SetOptional(Sprite& sprite, const std::string& name) { SetOptional(sprite, "Atlas/Common", name); }
/// How much is in it, for what follows the player's progress; else what the product says. Hidden without either.
void SetAmount(Label& label, const Excel::ShopInfo& product);
/// What is sure to come out, a line each: "Weapon stones: 1,000".
std::string Contents(const Excel::ShopInfo& product);
/// Gold comes out, and heroes who rise by themselves will have spent it before the player has seen it.
bool IsSpentAtOnce(const Excel::ShopInfo& product);
/// Nothing is in it but boosts that the player has for ever.
bool IsOwnedForEver(const Excel::ShopInfo& product);

}  // namespace ProductLooks
