/*
 * Turns a product's row into what its shelf shows: icons, an amount, a list of contents, and two
 * answers about whether its goods would be spent at once or are owned already. Most of it goes
 * through ForEachBox, from the product's box ids to the rows of the box sheet. Rewards that float
 * with progress are stored as multiples and become gold or karma only when a text is made, so a
 * text holds for that moment and has to be made again after progress.
 */
#include "game/shop/shelves/ProductLooks.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/LevelUpPrice.h"
#include "game/core/MyExtensions.h"
#include "game/core/OrderedMap.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/TurboMode.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

using Excel::SheetList;
using Excel::ShopInfo;

namespace {

using Rows = Excel::ArmsBoxDic::Rows;

// Pairs ids and counts by position and ignores what the longer list has over. Unknown and empty
// boxes are skipped, so use may rely on rows.front().
template <class Use>
void ForEachBox(const ShopInfo& product, Use use) {
  for (std::size_t i = 0; i < std::min(product.ArmsBoxID.size(), product.ArmsBoxCount.size()); i++)
    if (const Rows* rows = SheetList::Inst->dic_ArmsBox->GetBox(product.ArmsBoxID[i]); rows && !rows->empty())
      use(*rows, product.ArmsBoxCount[i]);
}

/// Others are told by the product's name and text.
bool IsCounted(REWARD_TYPE kind) {
  switch (kind) {
    using enum REWARD_TYPE;
    case COSTUME:
    case CHARACTER:
    case TurboMode_Update:
    case MONTHLY_PRODUCT:
    case MONTHLY_AD_SKIP:
      return false;
    default:
      return true;
  }
}

/// Karma that follows the player's gold, as the shop found it.
BigIntegerExtend FloatingKarma() {
  auto& reference = Account::Inst->assets->Assets(REWARD_TYPE::BLACKTICKET_GOLD_PRICE).Value();
  return SheetList::Inst->dic_CONST->GetProductSoul(reference);
}

/// As much as it is now of what follows the player's progress.
std::pair<REWARD_TYPE, BigIntegerExtend> AsItComes(REWARD_TYPE kind, const BigIntegerExtend& count) {
  // The count is a multiple here: 3 becomes three times the gold that this stage drops. The kind
  // changes with it, so callers go on with the returned one.
  if (kind == REWARD_TYPE::FloatingGold)
    return {REWARD_TYPE::GOLD, Account::Inst->loopStageNum->GetThisStageDropGold() * count};
  if (kind == REWARD_TYPE::FloatingSoul) return {REWARD_TYPE::KARMA, FloatingKarma() * count};
  return {kind, count};
}

std::string NumberText(const BigIntegerExtend& count) {
  constexpr int shortFrom = 1000000;
  return count < shortFrom ? FormatText("{0:N0}", count.ToLong()) : count.ToDisplay();
}

/// Whatever is drawn from them, it is one of the same kind.
bool IsOneOfAKind(const Rows& rows) {
  return Excel::ArsmBoxRatioType(rows.front()->BoxRatioType) == Excel::ArsmBoxRatioType::TotalRandom &&
         std::ranges::all_of(rows, [first = rows.front()](auto* row) {
           // Needs the same smallest count too, since Contents multiplies the first row's count
           // for all of them.
           return row->EventType == first->EventType && row->RewardCount_Min == first->RewardCount_Min;
         });
}

// 0 stands for no particular one, which Contents also uses for a draw among several.
int WhichOne(const Excel::ArmsBox& row) { return row.Class_Type.empty() ? 0 : row.Class_Type.front(); }

/// Of a boost its seconds.
BigIntegerExtend CountOf(const Excel::ArmsBox& row) {
  bool isBoost = REWARD_TYPE(row.EventType) == REWARD_TYPE::SHOP_BUFF && row.Class_Type.size() > 1;
  return isBoost ? BigIntegerExtend(row.Class_Type[1]) : row.RewardCount_Min;
}

}  // namespace

void ProductLooks::SetIcon(Sprite& icon, const ShopInfo& product, Sprite* bigIcon) {
  // The big icon is used only if the caller has a place for it and the product names no small one.
  bool isBig = bigIcon && product.Product_Icon.empty();
  icon.node().setActive(!isBig);
  if (bigIcon) bigIcon->node().setActive(isBig);
  if (isBig)
    MyExtensions::SetNewImg(*bigIcon, product.Big_Product_Icon_Atlas, product.Big_Product_Icon);
  else
    MyExtensions::SetNewImg(icon, product.Product_Icon_Atlas, product.Product_Icon);
}

void ProductLooks::SetOptional(Sprite& sprite, const std::string& atlas, const std::string& name) {
  // The sheet may say none with an empty name or with 0; both hide the sprite.
  bool isSet = !name.empty() && name != "0";
  sprite.node().setActive(isSet);
  if (isSet) MyExtensions::SetNewImg(sprite, atlas, name);
}

void ProductLooks::SetAmount(Label& label, const ShopInfo& product) {
  // The sheet's own text is only the fallback. Each sum below that is not 0 replaces it, and the
  // last one wins: plain karma goes before floating karma, and that before floating gold.
  std::string text = product.Product_FlyCount;
  BigIntegerExtend gold, karma, plainKarma;
  ForEachBox(product, [&](const Rows& rows, const BigIntegerExtend& boxes) {
    for (auto* row : rows) {
      if (REWARD_TYPE(row->EventType) == REWARD_TYPE::FloatingGold) gold += boxes;
      if (REWARD_TYPE(row->EventType) == REWARD_TYPE::FloatingSoul) karma += boxes;
      // Only plain karma has an amount of its own in the row: 100 in each of 3 boxes is 300. The
      // floating kinds above just count boxes.
      if (REWARD_TYPE(row->EventType) == REWARD_TYPE::KARMA) plainKarma += row->RewardCount_Min * boxes;
    }
  });
  if (gold != 0) text = "x" + (Account::Inst->loopStageNum->GetThisStageDropGold() * gold).ToDisplay();
  if (karma != 0) text = "x" + (FloatingKarma() * karma).ToDisplay();
  if (plainKarma != 0) text = "x" + plainKarma.ToDisplay();
  // Without text the whole node is hidden, not just left blank.
  label.node().setActive(!text.empty());
  label.setText(text);
}

std::string ProductLooks::Contents(const ShopInfo& product) {
  constexpr int always = 1000000;
  // Adding up by key puts the same goods from several boxes on one line.
  OrderedMap<std::pair<int, int>, BigIntegerExtend> counts;  // by kind, and by which one of the kind; 0: any of them
  if (product.Reward_Type) counts[{product.Reward_Type, product.Reward_Value}] += product.Reward_Count;
  ForEachBox(product, [&](const Rows& rows, const BigIntegerExtend& boxes) {
    if (IsOneOfAKind(rows)) {
      // A draw among several rows is told as any of the kind, a single row by its name. Three
      // boxes of 5 make 15 either way.
      counts[{rows.front()->EventType, rows.size() == 1 ? WhichOne(*rows.front()) : 0}] +=
          CountOf(*rows.front()) * boxes;
      return;
    }
    // In a mixed box only what is certain is promised: rows that always come and whose count is
    // fixed. Rows left to chance go untold.
    for (auto* row : rows)
      if (row->Ratio >= always && row->RewardCount_Min == row->RewardCount_Max)
        counts[{row->EventType, WhichOne(*row)}] += CountOf(*row) * boxes;
  });
  std::string text;
  for (auto& [of, boxed] : counts) {
    auto [kind, count] = AsItComes(REWARD_TYPE(of.first), boxed);
    // Tested after AsItComes, so floating gold is looked up and named as gold.
    if (!IsCounted(kind) || !SheetList::Inst->dic_rewards->ContainsKey(int(kind))) continue;
    if (!text.empty()) text += "\n";
    text +=
        FormatText(LocalizationUI::GetUiText("Shop_Contains"), QX_RewardItemView::NameOf(kind, of.second),
                   kind == REWARD_TYPE::SHOP_BUFF ? TimeControl::ConvertSecToTimeTypeString(double(count.ToLong()), 0)
                                                  : NumberText(count));
  }
  return text;
}

bool ProductLooks::IsSpentAtOnce(const ShopInfo& product) {
  bool hasGold = false;
  ForEachBox(product, [&](const Rows& rows, const BigIntegerExtend&) {
    // Looks at the first row of a box only, so floating gold further down is not noticed.
    hasGold |= REWARD_TYPE(rows.front()->EventType) == REWARD_TYPE::FloatingGold;
  });
  return hasGold && std::ranges::any_of(*Account::Inst->characters, [](auto& owned) {
           // One hero is enough: it has to level up by itself, and the price has to be what ends
           // its steps.
           const Character& hero = *owned.second;
           return hero.isAutoLevelUp &&
                  LevelUpPrice::Of(hero.Level, LevelUpPrice::Steps::Basic, 0).end == LevelUpPrice::End::price;
         });
}

bool ProductLooks::IsOwnedForEver(const ShopInfo& product) {
  bool isOwned = false;
  for (int box : product.ArmsBoxID) {
    // Goes by the ids alone, so a box without an entry in ArmsBoxCount is looked at too.
    auto* rows = SheetList::Inst->dic_ArmsBox->GetBox(box);
    if (!rows) continue;
    for (auto* row : *rows) {
      bool isBoost = REWARD_TYPE(row->EventType) == REWARD_TYPE::SHOP_BUFF;
      // The first entry of Class_Type names the boost; a boost row without entries makes at throw.
      auto* boost = isBoost ? SheetList::Inst->dic_ShopBuff->TryGetValue(row->Class_Type.at(0)) : nullptr;
      if (isBoost && !boost) continue;
      if (auto* owned = boost ? Account::Inst->shops->TryGetValue(boost->BuffID) : nullptr) {
        isOwned |= owned->UnLimited;
        continue;
      }
      // Turbo mode keeps its own unlimited state, which is asked when the shops hold no entry for
      // the boost.
      isOwned = boost && boost->BuffType == ShopBuff::TURBOMODE && Account::Inst->turboMode->IsUnlimited();
      if (!isOwned) break;
    }
  }
  return isOwned;
}
