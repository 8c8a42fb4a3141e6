// The one way in which a product of any shop becomes the player's.
#include "game/account/Account.h"
#include "game/account/NotifiCation.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/quests/AchievementManager.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/buffs/QX_TurboBuyResult.h"
#include "game/shop/mileage/MileageManager.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

using Excel::ShopInfo;
using Excel::ShopType;

namespace {

/// What comes out of a product, before anything is paid.
struct Goods {
  std::vector<RewardItem> items;
  bool beginsMonthly = false;  // something that pays every day has begun

  explicit Goods(const ShopInfo& product) {
    if (product.shopType >= ShopType::VIPShop) {
      items.emplace_back(product.Reward_Type, product.Reward_Value, product.Reward_Count);
      return;
    }
    for (std::size_t i = 0; i < std::min(product.ArmsBoxID.size(), product.ArmsBoxCount.size()); i++)
      for (BigIntegerExtend opened; opened < product.ArmsBoxCount[i]; opened += 1) Open(product.ArmsBoxID[i]);
    if (ShopBoxMap::IsPromo(product)) Open(product.Add_ArmsboxID);
  }
  void Open(int box) {
    auto& boxes = *Excel::SheetList::Inst->dic_ArmsBox;
    for (RewardItem& item : boxes.GetBoxReward(box)) items.push_back(std::move(item));
    if (auto* rows = boxes.GetBox(box))
      for (auto* row : *rows)
        beginsMonthly |= REWARD_TYPE(row->EventType) == REWARD_TYPE::MONTHLY_PRODUCT ||
                         REWARD_TYPE(row->EventType) == REWARD_TYPE::MONTHLY_AD_SKIP;
  }
};

/// Purchases for points can be looked up later.
void WriteLog(const ShopInfo& product) {
  auto user = FirebaseManager::Inst ? FirebaseManager::Inst->User() : std::nullopt;
  if (!user) return;
  std::int64_t now = TimeControl::Secs();
  FirebaseManager::Inst->Cloud()
      .documents()
      .set(fmt::format("{}/VIP_LOG/{}_{}_{}", *user, now, product.ProductID, AccountLevel::RandomString(5)),
           {{"time", now}, {"product_name", product.Product_Name.ToString()}, {"product_id", product.ProductID}})
      .forget();
}

/// The entries of a product's mileage belong to the tracks from 101 on. Some of them stand for others, and for quests.
void AddMileage(const ShopInfo& product) {
  constexpr int firstTrack = 101, boxes = 102, questOnly = 104, alsoQuestOnly = 105, skillBoxes = 106;
  MileageManager& tracks = *Account::Inst->mileage;
  for (int track = firstTrack; int points : product.Milige_count) {
    int of = track++;
    if (points == 0) continue;
    if (of == boxes)
      tracks.AddPoint(MileageManager::BoxLevel, points);
    else if (of != questOnly && of != alsoQuestOnly)
      tracks.AddPoint(of, points);
    if (of == skillBoxes) tracks.AddPoint(MileageManager::SkillBoxLevel, points);
    if (of == boxes || of == questOnly || of == alsoQuestOnly || of == skillBoxes)
      Account::Inst->achievement->UpdateQuestData(AchievementManager::Milage_Product_Purchase, points, of, true);
  }
}

}  // namespace

ShopBoxMap::Purchase ShopBoxMap::BuyItemRewardGet(ShopType shop, int productID) {
  Purchase purchase;
  auto refuse = [&](const char* why) {
    purchase.refusal = LocalizationUI::GetUiText(why);
    QX_NoticePanel::ViewPopupPanel(purchase.refusal);
    return std::move(purchase);
  };
  const ShopInfo* found = Excel::SheetList::Inst->dic_ShopProduct->ShopInfo->TryGetValue(shop, productID);
  if (!found) {
    purchase.refusal = fmt::format("there is no product {}", productID);
    return purchase;
  }
  const ShopInfo& product = *found;
  const REWARD_TYPE kind = product.PriceType();
  const bool isWatched = kind == REWARD_TYPE::View_Ad, isGift = kind == REWARD_TYPE::CashPayment;

  CheckResetTime(product);
  if (!isWatched && !IsToHave(product)) return refuse("Shop_SoldOut");
  bool isByGold = kind == REWARD_TYPE::BLACKTICKET_GOLD_PRICE;
  purchase.currency = isByGold ? REWARD_TYPE::GOLD : kind;
  if (!isWatched && !isGift) purchase.price = isByGold ? GetBlackTicketPrice(product) : GetBuyPrice(product);
  PriceAsset* purse = purchase.price > 0 ? &Account::Inst->assets->Assets(purchase.currency) : nullptr;
  if (purse && !purse->CheckCost(purchase.price))
    return refuse(purchase.currency == REWARD_TYPE::GOLD ? "엽전이 부족합니다" : "Shop_NotCovered");

  Goods goods(product);
  QX_RewardGetPanel::RewardKeyList rewards;
  QX_RewardGetPanel::AppendRewardList(rewards, goods.items);
  if (rewards.empty() && !goods.beginsMonthly) return refuse("Shop_NothingInside");

  // Nothing can fail any more. All of it stands in the account before anybody hears of it and saves.
  if (purse) purse->Calculator(purchase.price);
  Data[productID].UpCount(IsPromo(product));
  UpdateFlagSet();
  bool isTurboView = product.TurboShopCheck == 1 && !product.ProductPopupDesc.empty() &&
                     !product.ProductPopupDesc[0].ToString().empty();
  QX_RewardGetPanel::RewardGetComplete(rewards, product.BoxOpenIcon, isTurboView);
  if (product.shopType == ShopType::normalShop) AddMileage(product);
  if (product.shopType >= ShopType::VIPShop) WriteLog(product);
  Account::Inst->Notifi->RegisterAllNoti();
  GameEventSubject::SendGameEvent(GameEventType::FirebaseData_ForceUpdate_ShowBoxOpenResult);
  if (isTurboView)
    if (auto* result = dynamic_cast<QX_TurboBuyResult*>(UICtrl::Inst->ShowPanel(UI_PANEL::QX_TurboBuyResult)))
      result->SetTurboBuyResultData(product);
  purchase.rewards = std::move(goods.items);
  return purchase;
}
