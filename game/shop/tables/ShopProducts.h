#pragma once
// What the main shop and the boost shop sell. The point shops: PointShops.h.
#include <memory>

#include "game/core/Icon.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

/// The categories on the left of the main shop. A product may name a number without a member, too.
enum class ShopLeftTap : int {
  Package = 1,
  Gem = 2,
  Gacha = 3,
  Upgrade = 4,
  Convenience = 5,
  Ads_Asset = 6,
  Ads_Buff = 7,
  Fixed_Charge = 11,
};

/// When the purchases of a product are counted anew.
enum class SaleType : int {
  UnLimited = 0,
  Limite_Account = 1,  ///< never
  Limite_Day = 2,
  Limite_Month = 3,
  Limite_SpecialDay = 4,
  Limite_SpecialType = 5,
  Limite_Weekly = 6,
  Thirty_Days = 7,
  Limit_N_Time = 8,  ///< every Reset_CoolTime seconds
};

namespace Excel {

/// A product of the main shop. Its price is in the REWARD_TYPE Product_Price2_Type: 37 is watching an ad, 150 gold at
/// the price that follows the player's gold, 999 costs nothing. A ConditionLimit below 1 is none. Lists that begin with
/// ProductIntro_ have an entry for each line of the product's content. Columns named Unused_ keep the place of others.
struct ShopProduct {
  COLUMNS((int, ProductID), (int, Unused_1), (int, Product_Price2_Type), (BigIntegerExtend, Product_Price2_Value),
          (LocalizeString, Product_Name), (LocalizeString, Description),
          (std::vector<LocalizeString>, PopupDescription), (std::string, Product_Icon_Atlas),
          (std::string, Product_Icon), (std::string, Big_Product_Icon_Atlas), (std::string, Big_Product_Icon),
          (LocalizeString, Product_FlyCount), (std::string, Box_effect_color), (int, Product_Icon_Type),
          (std::string, Product_Right_Icon_Atlas), (std::string, Product_Right_Icon),
          (LocalizeString, Product_Icon_calendar), (int, ProductIntro_ViewType),
          (std::vector<std::string>, ProductIntro_Atlas), (std::vector<std::string>, ProductIntro_Icon),
          (std::vector<std::string>, ProductIntro_Icon_Face_Atlas), (std::vector<std::string>, ProductIntro_Icon_face),
          (std::vector<std::string>, ProductIntro_Count), (std::vector<int>, ProductIntro_Dailyimage),
          (LocalizeString, ProductPopupDesc_bottom), (std::vector<int>, Milige_count), (int, ProductPopupBoxRatioIndex),
          (std::vector<int>, ArmsBoxID), (std::vector<BigIntegerExtend>, ArmsBoxCount), (int, ProductHideCondition),
          (std::string, Product_Outline_image), (std::string, Product_CoverImage), (std::string, Product_LeftTop_badge),
          (std::string, Product_LeftTop_Percent), (int, Label_appear_Type), (int, Add_ArmsboxID),
          (LocalizeString, Description2), (LocalizeString, Product_LeftTop_TextLabel),
          (std::string, Product_LeftTop_TextLabel_BannerColor), (int, Sale_period), (std::int64_t, Sale_Start),
          (std::int64_t, Sale_End), (LocalizeString, Sale_String), (std::string, BoxOpenIcon),
          (int, BoxOpenPresentation), (std::string, Unused_45), (std::string, Unused_46), (std::string, Unused_47),
          (std::string, Unused_48), (std::string, Tab), (int, Category), (std::string, Category_Desc), (int, Sorting),
          (int, Series_Condition), (int, SeriesID), (int, Series_Sequence), (int, Sale_Type), (int, Reset_CoolTime),
          (int, ReSaleCoolTime), (int, Price_Inc), (std::int64_t, Max_Price), (int, Price_Delay), (int, ConditionGroup),
          (int, ConditionCount), (int, ConditionLimit), (int, Condition_NoneChar), (std::vector<int>, Condition_Char),
          (int, Condition_NonCostume), (int, Condition_Reborn), (int, Condition_Stage_Min), (int, Condition_Stage_Max),
          (int, Condition_AccLv_Min), (int, Condition_AccLv_Max), (int, Condition_UserType), (int, LocalPushKey),
          (int, BoxLevel_Min), (int, BoxLevel_Max), (int, SkillBoxLevel_Min), (int, SkillBoxLevel_Max))
};
class ShopProductDic : public CustomDic<int, ShopProduct> {
 public:
  std::shared_ptr<const class ShopInfoList> ShopInfo;  ///< the products of all shops (ShopInfo.h)
};

/// A product of the boost shop. Google and Apple are its ids in their stores.
struct BuffProduct {
  COLUMNS((int, ProductID), (int, Product_Price), (int, Product_Price2_Type), (int, Product_Price2_Value),
          (LocalizeString, Product_Name), (LocalizeString, Description), (std::string, Product_Icon_Atlas),
          (std::string, Product_Icon), (std::vector<LocalizeString>, ProductPopupDesc),
          (LocalizeString, ProductPopupDesc_bottom), (std::vector<int>, ArmsBoxID), (std::vector<int>, ArmsBoxCount),
          (int, ProductHideCondition), (int, Sale_Icon_Type), (int, Sale_period), (std::int64_t, Sale_Start),
          (std::int64_t, Sale_End), (LocalizeString, Sale_String), (std::string, Google), (std::string, Apple),
          (std::string, OneStore), (std::string, Tab), (int, Sorting), (int, Sale_Type), (int, ReSaleCoolTime),
          (int, Price_Inc), (std::int64_t, Max_Price), (int, Price_Delay), (int, ConditionGroup), (int, ConditionCount),
          (int, ConditionLimit), (int, Condition_NoneChar), (std::vector<int>, Condition_Char),
          (int, Condition_NonCostume), (int, Condition_Reborn), (int, Condition_Stage), (int, Condition_AccLv_Min),
          (int, Condition_AccLv_Max), (int, LocalPushKey), (int, TurboShopCheck))
};
class BuffProductDic : public CustomDic<int, BuffProduct> {};

/// The caption of a ShopLeftTap. The pictures may be empty or "0".
struct ShopCategoryTitle {
  COLUMNS((int, ID), (LocalizeString, ContentName), (std::string, Category_LeftTop_Label),
          (std::string, Category_text_Atlas), (std::string, Category_text_Icon))
};
class ShopCategoryTitleDic : public CustomDic<int, ShopCategoryTitle> {};

/// Nobody reads this sheet; it keeps its place among the others.
struct Shop {
  COLUMNS((int, ID), (std::string, Unused_1), (std::string, Unused_2), (std::string, Unused_3), (std::string, Unused_4),
          (std::string, Unused_5), (std::string, Unused_6), (std::string, Unused_7), (std::string, Unused_8),
          (std::string, Unused_9), (std::string, Unused_10), (std::string, Unused_11), (std::string, Unused_12),
          (std::string, Unused_13), (std::string, Unused_14), (std::string, Unused_15), (std::string, Unused_16),
          (std::string, Unused_17), (std::string, Unused_18), (std::string, Unused_19), (std::string, Unused_20),
          (std::string, Unused_21), (std::string, Unused_22), (std::string, Unused_23), (std::string, Unused_24))
};
class ShopDic : public CustomDic<int, Shop> {};

}  // namespace Excel
