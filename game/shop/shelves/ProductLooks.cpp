#include "game/shop/shelves/ProductLooks.h"

#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/TurboMode.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;
using Excel::ShopInfo;

void ProductLooks::SetIcon(Sprite& icon, const ShopInfo& product, Sprite* bigIcon) {
  bool isBig = bigIcon && product.Product_Icon.empty();
  icon.node().setActive(!isBig);
  if (bigIcon) bigIcon->node().setActive(isBig);
  if (isBig)
    MyExtensions::SetNewImg(*bigIcon, product.Big_Product_Icon_Atlas, product.Big_Product_Icon);
  else
    MyExtensions::SetNewImg(icon, product.Product_Icon_Atlas, product.Product_Icon);
}

void ProductLooks::SetOptional(Sprite& sprite, const std::string& atlas, const std::string& name) {
  bool isSet = !name.empty() && name != "0";
  sprite.node().setActive(isSet);
  if (isSet) MyExtensions::SetNewImg(sprite, atlas, name);
}

void ProductLooks::SetAmount(Label& label, const ShopInfo& product) {
  std::string text = product.Product_FlyCount;
  BigIntegerExtend gold, karma, plainKarma;
  for (std::size_t i = 0; i < std::min(product.ArmsBoxID.size(), product.ArmsBoxCount.size()); i++)
    if (auto* rows = SheetList::Inst->dic_ArmsBox->GetBox(product.ArmsBoxID[i]))
      for (auto* row : *rows) {
        if (REWARD_TYPE(row->EventType) == REWARD_TYPE::FloatingGold) gold += product.ArmsBoxCount[i];
        if (REWARD_TYPE(row->EventType) == REWARD_TYPE::FloatingSoul) karma += product.ArmsBoxCount[i];
        if (REWARD_TYPE(row->EventType) == REWARD_TYPE::KARMA)
          plainKarma += row->RewardCount_Min * product.ArmsBoxCount[i];
      }
  if (gold != 0) text = "x" + (Account::Inst->loopStageNum->GetThisStageDropGold() * gold).ToDisplay();
  if (karma != 0) {
    auto& reference = Account::Inst->assets->Assets(REWARD_TYPE::BLACKTICKET_GOLD_PRICE).Value();
    text = "x" + (SheetList::Inst->dic_CONST->GetProductSoul(reference) * karma).ToDisplay();
  }
  if (plainKarma != 0) text = "x" + plainKarma.ToDisplay();
  label.node().setActive(!text.empty());
  label.setText(text);
}

bool ProductLooks::IsOwnedForEver(const ShopInfo& product) {
  bool isOwned = false;
  for (int box : product.ArmsBoxID) {
    auto* rows = SheetList::Inst->dic_ArmsBox->GetBox(box);
    if (!rows) continue;
    for (auto* row : *rows) {
      bool isBoost = REWARD_TYPE(row->EventType) == REWARD_TYPE::SHOP_BUFF;
      auto* boost = isBoost ? SheetList::Inst->dic_ShopBuff->TryGetValue(row->Class_Type.at(0)) : nullptr;
      if (isBoost && !boost) continue;
      if (auto* owned = boost ? Account::Inst->shops->TryGetValue(boost->BuffID) : nullptr) {
        isOwned |= owned->UnLimited;
        continue;
      }
      isOwned = boost && boost->BuffType == ShopBuff::TURBOMODE && Account::Inst->turboMode->IsUnlimited();
      if (!isOwned) break;
    }
  }
  return isOwned;
}
