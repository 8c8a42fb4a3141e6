#pragma once
// The shops of the modes, each paid in points of its own, and what is told about the odds of boxes.
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

#define POINT_SHOP_COLUMNS                                                                                             \
  (int, ProductID), (int, Product_Price2_Type), (int, Product_Price2_Value), (int, Star_Count),                        \
      (LocalizeString, Product_Name), (std::vector<LocalizeString>, PopupDescription),                                 \
      (std::string, Product_Icon_Atlas), (std::string, Product_Icon), (int, Card_ColorType),                           \
      (std::string, Box_effect_color), (int, Reward_Type), (int, Reward_Value), (int, Reward_Count), (int, Sale_Type), \
      (int, ConditionLimit), (std::string, Tab), (int, Sorting), (int, Prefab_positionType),                           \
      (std::string, Product_Right_Icon_Atlas), (std::string, Product_Right_Icon)

namespace Excel {

struct Vipshop {
  COLUMNS(POINT_SHOP_COLUMNS)
};
class VipshopDic : public CustomDic<int, Vipshop> {};

struct CKshop {
  COLUMNS(POINT_SHOP_COLUMNS)
};
class CKshopDic : public CustomDic<int, CKshop> {};

/// The guild's.
struct TribeShop {
  COLUMNS(POINT_SHOP_COLUMNS, (int, TribeGradeRequired))
};
class TribeShopDic : public CustomDic<int, TribeShop> {};

struct RaidShop {
  COLUMNS(POINT_SHOP_COLUMNS)
};
class RaidShopDic : public CustomDic<int, RaidShop> {};

struct InfShop {
  COLUMNS(POINT_SHOP_COLUMNS)
};
class InfShopDic : public CustomDic<int, InfShop> {};

/// The odds of a box, line by line: ProductPopupDesc holds a title and a value for each. The lines whose numbers, from
/// 1, stand in OverrayGreed are headings, with the next text of OverrayText.
struct BoxRatio {
  COLUMNS((int, idx), (std::vector<LocalizeString>, ProductPopupDesc), (std::vector<int>, OverrayGreed),
          (std::vector<LocalizeString>, OverrayText))
};
class BoxRatioDic : public CustomDic<int, BoxRatio> {};

}  // namespace Excel

#undef POINT_SHOP_COLUMNS
