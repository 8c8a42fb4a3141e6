/*
 * Brings the rows of the main, boost and point shop sheets into one record type and builds the
 * lookups over them. ShopInfoList is filled once, in its constructor: main rows, boost rows, point
 * shops, and the sorting last, when the lists are complete. The records live in two deques, while
 * maps and lists hold plain pointers to them; a deque does not move its elements when it grows at
 * the end, so the pointers stay valid.
 */
#include "game/shop/tables/ShopInfo.h"

#include <algorithm>
#include <charconv>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/MyExtensions.h"
#include "game/shop/tables/PointShops.h"
#include "game/tables/sheets/SheetList.h"

namespace Excel {

// The whole text has to be a number to count as one: "12" is checked against the enum's names,
// while "12a", an empty text or a number too large for an int goes to TabOf as a name.
TabItemList ShopInfo::GetTab(const std::string& text) {
  int number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (text.empty() || error != std::errc() || end != text.data() + text.size()) return TabOf(text);
  return nameOf(TabItemList(number)).empty() ? TabItemList::NONE : TabItemList(number);
}

// Tab here is the enum member, which hides the text column of the same name in ShopProduct.
ShopInfo::ShopInfo(const ShopProduct& row) : ShopProduct(row), shopType(ShopType::normalShop), Tab(GetTab(row.Tab)) {}

ShopInfo::ShopInfo(const BuffProduct& row)
    : shopType(ShopType::BuffShop),
      Tab(GetTab(row.Tab)),
      TurboShopCheck(row.TurboShopCheck),
      ProductPopupDesc(row.ProductPopupDesc) {
#define SAME(name) name = row.name
  SAME(ProductID), SAME(Product_Price2_Type), SAME(Product_Price2_Value);
  SAME(Product_Name), SAME(Description), SAME(Product_Icon_Atlas), SAME(Product_Icon), SAME(ProductPopupDesc_bottom);
  // The boost sheet counts in int, so the counts are converted one by one instead of assigning the
  // vector.
  SAME(ArmsBoxID), ArmsBoxCount.assign(row.ArmsBoxCount.begin(), row.ArmsBoxCount.end());
  SAME(ProductHideCondition), SAME(Sale_Start), SAME(Sale_End), SAME(Sale_String), SAME(Sorting), SAME(Sale_Type);
  SAME(ReSaleCoolTime), SAME(Price_Inc), SAME(Max_Price), SAME(Price_Delay), SAME(ConditionCount), SAME(ConditionLimit);
  SAME(Condition_NoneChar), SAME(Condition_Char), SAME(Condition_NonCostume);
  // The boost sheet has a single stage bound; it becomes the lower one, and no upper one is set.
  SAME(Condition_AccLv_Min), SAME(Condition_AccLv_Max), Condition_Stage_Min = row.Condition_Stage;
}

template <class PointRow>
ShopInfo::ShopInfo(ShopType shop, const PointRow& row) : shopType(shop), Tab(GetTab(row.Tab)) {
  SAME(ProductID), SAME(Product_Price2_Type), SAME(Product_Price2_Value);
  SAME(Product_Name), SAME(PopupDescription), SAME(Product_Icon_Atlas), SAME(Product_Icon), SAME(Box_effect_color);
  SAME(Sale_Type), SAME(ConditionLimit), SAME(Sorting), SAME(Product_Right_Icon_Atlas), SAME(Product_Right_Icon);
  SAME(Star_Count), SAME(Card_ColorType), Template_positionType = row.Prefab_positionType;
  SAME(Reward_Type), SAME(Reward_Value), SAME(Reward_Count);
  // The point sheets have no columns for these two, so they get fixed values instead of 0.
  ConditionCount = 1, Condition_NoneChar = -1;
  // For rows without this column the statement is dropped at compile time, so one body serves all
  // five sheets.
  if constexpr (requires { row.TribeGradeRequired; }) SAME(TribeGradeRequired);
#undef SAME
}

// The template's body stands only in this file, so other files can link just the row types listed
// here.
template ShopInfo::ShopInfo(ShopType, const Vipshop&);
template ShopInfo::ShopInfo(ShopType, const CKshop&);
template ShopInfo::ShopInfo(ShopType, const TribeShop&);
template ShopInfo::ShopInfo(ShopType, const RaidShop&);
template ShopInfo::ShopInfo(ShopType, const InfShop&);

void ShopInfo::SetNewImg(engine::Sprite& rightBottom, engine::Sprite& leftTop, engine::Sprite& bigIcon,
                         engine::Label& rightBottomText) const {
  engine::Sprite* places[] = {&rightBottom, &leftTop, &bigIcon};  // for the kinds 1 to 3
  for (int kind = 1; auto* place : places) {
    // Type 2 fails against 1, matches leftTop at 2 and fails against 3. For other shops kind stays
    // at 1, but isHere is false anyway, so all three pictures are hidden.
    bool isHere = shopType == ShopType::normalShop && Product_Icon_Type == kind++;
    place->node().setActive(isHere);
    if (isHere) MyExtensions::SetNewImg(*place, Product_Right_Icon_Atlas, Product_Right_Icon);
  }
  // Needs no check of the shop: the constructors of the other shops do not copy Product_Icon_Type.
  if (Product_Icon_Type == 1) rightBottomText.setText(Product_Icon_calendar);
}

// --- the index -------------------------------------------------------------------------------------------------------

ShopInfoList::ShopInfoList(const SheetList& sheets) {
  for (auto& row : sheets.dic_ShopProduct->Values()) AddMain(row);
  // Needs the finished mainShop: a boost row whose id the main shop already has gets no record at
  // all.
  for (auto& row : sheets.dic_BuffProduct->Values())
    if (!mainShop.contains(row.ProductID)) buffShop.emplace(row.ProductID, &AllData.emplace_back(row));
  // The order matters for ids that several point shops share: vipShopDic keeps the first, so
  // VIPShop wins over the shops below it.
  AddPoints(ShopType::VIPShop, *sheets.dic_Vipshop);
  AddPoints(ShopType::CKShop, *sheets.dic_CKshop);
  AddPoints(ShopType::GuildShop, *sheets.dic_TribeShop);
  AddPoints(ShopType::InfShop, *sheets.dic_InfShop);
  AddPoints(ShopType::RaidShop, *sheets.dic_RaidShop);
  // Stable, so products with equal Sorting stay in the order in which they were added.
  for (auto& [tab, products] : vipShopList) std::ranges::stable_sort(products, {}, &ShopInfo::Sorting);
  for (auto& [series, products] : seriesLists) std::ranges::stable_sort(products, {}, &ShopInfo::Series_Sequence);
}

void ShopInfoList::AddMain(const ShopProduct& row) {
  const ShopInfo& product = AllData.emplace_back(row);
  mainShop.emplace(product.ProductID, &product);
  if (product.SeriesID) seriesLists[product.SeriesID].push_back(&product);
  REWARD_TYPE price = product.PriceType();
  // Both kinds of gold price count as GOLD, so a sheet with both lists it once. Cash is left out.
  if (price == REWARD_TYPE::BLACKTICKET_GOLD_PRICE) price = REWARD_TYPE::GOLD;
  if (price != REWARD_TYPE::CashPayment && std::ranges::find(assetList, price) == assetList.end())
    assetList.push_back(price);
  // A product without a tab is still found by its id, but appears in no tab's list.
  if (product.Tab != TabItemList::NONE)
    productIdList[product.Tab][ShopLeftTap(product.Category)].push_back(product.ProductID);
}

template <class Table>
void ShopInfoList::AddPoints(ShopType shop, const Table& table) {
  for (auto& row : table.Values()) {
    const ShopInfo& product = points.emplace_back(shop, row);
    vipShopList[product.Tab].push_back(&product);
    vipShopDic.emplace(product.ProductID, &product);
  }
}

const ShopInfo* ShopInfoList::TryGetValue(ShopType shop, int productID) const {
  auto& products = shop == ShopType::normalShop ? mainShop : shop == ShopType::BuffShop ? buffShop : vipShopDic;
  auto found = products.find(productID);
  return found == products.end() ? nullptr : found->second;
}

std::vector<TabItemList> ShopInfoList::ProductList() const {
  std::vector<TabItemList> tabs;
  for (auto& [tab, categories] : productIdList) tabs.push_back(tab);
  return tabs;
}

std::vector<ShopLeftTap> ShopInfoList::GetLeftTapList(TabItemList tab) const {
  std::vector<ShopLeftTap> all;
  if (auto* categories = productIdList.TryGetValue(tab))
    for (auto& [category, products] : *categories) all.push_back(category);
  return all;
}

const std::vector<int>& ShopInfoList::GetProductList(TabItemList tab, ShopLeftTap category) const {
  // Static, because the caller gets a reference that must outlive the call.
  static const std::vector<int> none;
  auto* categories = productIdList.TryGetValue(tab);
  auto* products = categories ? categories->TryGetValue(category) : nullptr;
  return products ? *products : none;
}

const ShopInfoList::Products& ShopInfoList::GetVipTabList(TabItemList tab) const {
  static const Products none;
  auto* products = vipShopList.TryGetValue(tab);
  return products ? *products : none;
}

}  // namespace Excel
