#pragma once
// Every product of every shop in one form, and the index that finds it:
//
//   auto* product = Excel::SheetList::Inst->dic_ShopProduct->ShopInfo->TryGetValue(Excel::ShopType::normalShop, 1301);
#include <deque>
#include <unordered_map>
#include <vector>

#include "game/core/OrderedMap.h"
#include "game/shop/tables/ShopProducts.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/ui/lists/TabItemList.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace Excel {

class SheetList;

enum class ShopType : int {
  normalShop = 0,
  BuffShop = 1,
  VIPShop = 2,  ///< from here on: shops for points, of which all answer to this one
  CKShop = 3,
  GuildShop = 4,
  RaidShop = 5,
  InfShop = 6,
};

/// A product. It has all columns of the main shop; those that its own shop lacks are empty or 0.
struct ShopInfo : ShopProduct {
  explicit ShopInfo(const ShopProduct& row);
  explicit ShopInfo(const BuffProduct& row);
  template <class PointRow>
  ShopInfo(ShopType shop, const PointRow& row);

  /// A tab by its name or number; NONE for any other text.
  static TabItemList GetTab(const std::string& text);

  REWARD_TYPE PriceType() const { return REWARD_TYPE(Product_Price2_Type); }
  /// Fills the picture in the corner of a card, whose place and kind the product chooses, and hides the others.
  void SetNewImg(engine::Sprite& rightBottom, engine::Sprite& leftTop, engine::Sprite& bigIcon,
                 engine::Label& rightBottomText) const;

  ShopType shopType;
  TabItemList Tab = TabItemList::NONE;

  // The boost shop's.
  int TurboShopCheck = 0;
  std::vector<LocalizeString> ProductPopupDesc;

  // Those of the shops for points: what comes, since they open no boxes.
  int Star_Count = 0, Card_ColorType = 0, Template_positionType = 0;
  int Reward_Type = 0, Reward_Value = 0, Reward_Count = 0;
  int TribeGradeRequired = 0;
};

/// Made with the registry, on the loader's thread. Lists and maps are in the order of the sheets.
class ShopInfoList {
 public:
  using Products = std::vector<const ShopInfo*>;

  explicit ShopInfoList(const SheetList& sheets);

  /// None when there is no such product. The shops for points share their ids.
  const ShopInfo* TryGetValue(ShopType shop, int productID) const;

  // The main shop.
  std::vector<TabItemList> ProductList() const;                    ///< its tabs
  std::vector<ShopLeftTap> GetLeftTapList(TabItemList tab) const;  ///< the categories of a tab
  const std::vector<int>& GetProductList(TabItemList tab, ShopLeftTap category) const;
  std::vector<REWARD_TYPE> assetList;     ///< what it is paid with
  OrderedMap<int, Products> seriesLists;  ///< offers that take turns, by their series

  /// The products of a tab of the shops for points, as they are shown.
  const Products& GetVipTabList(TabItemList tab) const;

  // All products of the main shop, then those of the boost shop.
  auto begin() const { return AllData.begin(); }
  auto end() const { return AllData.end(); }

 private:
  void AddMain(const ShopProduct& row);
  template <class Table>
  void AddPoints(ShopType shop, const Table& table);

  std::deque<ShopInfo> AllData, points;
  std::unordered_map<int, const ShopInfo*> mainShop, buffShop, vipShopDic;
  OrderedMap<TabItemList, Products> vipShopList;
  OrderedMap<TabItemList, OrderedMap<ShopLeftTap, std::vector<int>>> productIdList;
};

}  // namespace Excel
