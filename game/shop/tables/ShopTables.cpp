/*
 * Applies the TABLE macro once to each row type of the shop sheets, in alphabetical order, after
 * including the headers that declare them.
 */
#include "game/shop/tables/ContentPrice.h"
#include "game/shop/tables/GoldProduct.h"
#include "game/shop/tables/Mileage.h"
#include "game/shop/tables/PointShops.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/shop/tables/ShopProducts.h"

TABLE(BoxRatio)
TABLE(BuffProduct)
TABLE(CKshop)
TABLE(ContentPrice)
TABLE(GoldProduct)
TABLE(InfShop)
TABLE(Mileage)
TABLE(RaidShop)
TABLE(Shop)
TABLE(ShopBuff)
TABLE(ShopCategoryTitle)
TABLE(ShopProduct)
TABLE(TribeShop)
TABLE(Vipshop)
