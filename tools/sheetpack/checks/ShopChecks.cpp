// Boxes that never give what they promise, and prices, tickets and boosts that would not work.
#include <cmath>

#include "game/services/ads/AdPlaces.h"
#include "game/shop/ShopBuff.h"
#include "game/shop/TicketBaseMap.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/ContentPrice.h"
#include "game/shop/tables/GoldProduct.h"
#include "game/shop/tables/PointShops.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/Currencies.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageIncome.h"
#include "tools/sheetpack/Rewards.h"

using Excel::ArsmBoxRatioType;
using sheetpack::HasPicture;

namespace {

/// What a box by weight cannot give, since it always gives 1.
bool ComesInNumbers(int type) {
  // These count as numbers although they are listed apart from the currencies.
  // BLACKTICKET_GOLD_PRICE is the reverse case: it does not count, whatever IsCurrency says.
  constexpr REWARD_TYPE others[] = {REWARD_TYPE::PartyPassive_Piece, REWARD_TYPE::INFINITY_STAR_POINT,
                                    REWARD_TYPE::ACCESSORY_COST};
  auto reward = REWARD_TYPE(type);
  return (IsCurrency(reward) && reward != REWARD_TYPE::BLACKTICKET_GOLD_PRICE) || std::ranges::count(others, reward);
}

}  // namespace

CHECK(boxesGiveWhatTheyPromise) {
  constexpr int smallestTotal = 10000;  // below, the first row has visibly more than its share, and the last one less
  for (auto& [box, levels] : sheets.dic_ArmsBox->Boxes())
    for (auto& level : levels) {
      // The first row decides for its whole level whether the box draws by weight. Levels of
      // another kind are skipped, so their weights may add up to anything.
      auto& first = *level.rows.front();
      if (ArsmBoxRatioType(first.BoxRatioType) != ArsmBoxRatioType::TotalRandom) continue;
      // Wider than int, so that a sum beyond the range of int can be noticed below instead of
      // wrapping around.
      std::int64_t total = 0;
      for (auto* row : level.rows) {
        total += row->Ratio;
        if (row->Ratio < 0) refuse("ArmsBox", row->EventID, "Ratio", "a weight is 0 or more");
        if (ComesInNumbers(row->EventType) && row->RewardCount_Min != 1)
          refuse("ArmsBox", row->EventID, "EventType", "a box by weight gives 1 of it, whatever the row says");
      }
      // Weights of 7000 and 3000 just reach the least total and pass, while 70 and 30 are refused
      // although their shares are the same. A total that does not fit into an int is refused, too.
      if (total < smallestTotal || total > std::numeric_limits<int>::max())
        refuse("ArmsBox", first.EventID, "Ratio",
               fmt::format("the weights of a box add up to {} at least: only then they are its odds", smallestTotal));
    }
  for (auto& [id, row] : *sheets.dic_ArmsBox) {
    // Equal numbers are fine: the row then gives a fixed count.
    if (row.RewardCount_Max < row.RewardCount_Min)
      refuse("ArmsBox", id, "RewardCount_Max", "lies below the least: the row would give nothing");
    // Decides what the row's reward has to point to. Weapons are drawn by grade, so Rarity must
    // match at least one of them. The next group passes without a look at Class_Type, and whatever
    // is not named here goes to CheckReward with the first entry of Class_Type as its value.
    switch (REWARD_TYPE(row.EventType)) {
      case REWARD_TYPE::ARMS:
      case REWARD_TYPE::ARMS_TOTAL:
        if (std::ranges::none_of(sheets.dic_Arms->Values(), [&](auto& arms) { return arms.Grade == row.Rarity; }))
          refuse("ArmsBox", id, "Rarity", "no weapon is of this grade");
        break;
      case REWARD_TYPE::CONVER_STONE_PACK:
      case REWARD_TYPE::S2_SKILL_CARD_SET:
      case REWARD_TYPE::MONTHLY_PRODUCT:
      case REWARD_TYPE::MONTHLY_AD_SKIP:
      case REWARD_TYPE::FloatingGold:
      case REWARD_TYPE::FloatingSoul:
        break;
      case REWARD_TYPE::SHOP_BUFF:
        // Only the number of entries is special for a boost. It falls through so that its id is
        // checked like the value of any other reward.
        if (row.Class_Type.size() < 2) refuse("ArmsBox", id, "Class_Type", "needs the id of the boost and its seconds");
        [[fallthrough]];
      default:
        sheetpack::CheckReward(sheets, refuse, "ArmsBox", id, {"EventType", row.EventType},
                               {"Class_Type", row.Class_Type[0]});
    }
    if (!sheets.dic_ArmsBoxDesc->HasBox(row.BoxID)) refuse("ArmsBox", id, "BoxID", "ArmsBoxDesc does not know the box");
  }
  // Only the first icon is looked up. An empty list is caught before it is read.
  for (auto& [id, row] : *sheets.dic_ArmsBoxDesc)
    if (row.ItemIcon.empty() || !HasPicture(row.ItemAtlas, row.ItemIcon[0]))
      refuse("ArmsBoxDesc", id, "ItemIcon", "there is no such picture");
}

CHECK(everyTicketHasItsRow) {
  for (REWARD_TYPE type : TicketBaseMap::kinds)
    if (!sheets.dic_ContentPrice->ContainsKey(int(type)))
      refuse("ContentPrice", "", "Index", fmt::format("without {} no account can be made", NameOf(type)));
}

// The first tests hold for every boost, those after the continue only for a turbo boost, which
// raises several others at once. At least one turbo boost must exist, which is known only after
// the whole loop.
CHECK(boostsWork) {
  auto& boosts = *sheets.dic_ShopBuff;
  bool hasTurbo = false;
  for (auto& [id, row] : boosts) {
    if (!ShopBuff::StatusOf(std::to_string(row.BuffType)))
      refuse("ShopBuff", id, "BuffType", "there is no such kind of boost");
    if (!HasPicture(row.BuffIconAtlas, row.BuffIcon)) refuse("ShopBuff", id, "BuffIcon", "there is no such picture");
    if (!HasPicture(row.BuffIconAtlas_UI, row.BuffIcon_UI))
      refuse("ShopBuff", id, "BuffIcon_UI", "there is no such picture");
    if (row.BuffType == ShopBuff::TIME_SCALE && row.BuffParameter <= 0)
      refuse("ShopBuff", id, "BuffParameter", "battles would stand still");
    if (row.BuffType != ShopBuff::TURBOMODE) continue;
    hasTurbo = true;
    // Starts empty for each turbo boost, so two turbo boosts may raise the same kinds.
    std::set<int> kinds;
    for (int part : row.TurboModeBuffID) {
      auto* raised = boosts.TryGetValue(part);
      // The kind is noted only if the boost exists. When two different ids lead to the same
      // BuffType, the second one is refused, since insert then reports that nothing was added.
      if (!raised || !kinds.insert(raised->BuffType).second)
        refuse("ShopBuff", id, "TurboModeBuffID",
               fmt::format("{} is no boost, or of a kind that is named twice", part));
    }
  }
  if (!hasTurbo) refuse("ShopBuff", "", "BuffType", "without a turbo boost no account can be made");
}

constexpr float MostSomeGold = 3e38f;  // a float ends soon behind it

/// The recipe repeats the numbers of the stages.
CHECK(someGoldFollowsTheStages) {
  for (auto& [stage, gold] : *sheets.dic_GoldProduct) {
    // Adds up the drops of each wave of the stage, from its first to its last, as a number that
    // may grow beyond a float.
    BigIntegerExtend walk;
    int first = Road::main.FirstWaveOf(stage), waves = Road::main.WavesOf(stage);
    for (int wave = first; wave < first + waves; wave++) walk += sheets.dic_StageData_Gold->GetDropGold(wave);
    BigIntegerExtend ratio = gold / walk;
    // One percent of rounding is allowed either way: 1.005 passes, 1.02 does not. Too little gold
    // is accepted from about 2.97e38 on, because the recipe is a float and must stop near
    // MostSomeGold even where the walk through the stage yields more.
    if (ratio > 1.01 || (ratio < 0.99 && gold < MostSomeGold * 0.99f))
      refuse("GoldProduct", stage, "value",
             fmt::format("is {} times the gold of a walk through the stage", ratio.ToFloat()));
  }
}

namespace {

/// The columns of all shops that lead to something else.
void CheckProduct(const Excel::SheetList& sheets, const sheetpack::Refuse& refuse, const char* sheet,
                  const Excel::ShopInfo& product) {
  int id = product.ProductID;
  // Reports and goes on, so a product with three mistakes shows all three in one run.
  auto needs = [&](bool isSound, const char* column, const char* problem) {
    if (!isSound) refuse(sheet, id, column, problem);
  };
  needs(product.Tab != TabItemList::NONE, "Tab", "there is no such tab");
  needs(product.ConditionCount == 1, "ConditionCount", "the card counts purchases: only 1 agrees with it");
  // One of the two pictures is enough.
  needs(HasPicture(product.Product_Icon_Atlas, product.Product_Icon) ||
            HasPicture(product.Big_Product_Icon_Atlas, product.Big_Product_Icon),
        "Product_Icon", "there is no such picture");
  // Each way to pay has its own rule. An ad needs a row under ShopBuyItem with the id of this
  // product, CashPayment needs a limit of at least 1, and any other type is left to CheckPrice.
  if (product.PriceType() == REWARD_TYPE::View_Ad)
    needs(sheets.dic_AdManager->TryGetValue(Excel::ADType::ShopBuyItem, id), "Product_Price2_Type",
          "no ad starts without a row of AdManager for this product");
  else if (product.PriceType() != REWARD_TYPE::CashPayment)
    sheetpack::CheckPrice(refuse, sheet, id, {"Product_Price2_Type", product.Product_Price2_Type});
  else
    needs(product.ConditionLimit >= 1, "ConditionLimit", "a gift without a limit would be taken for ever");
  // Relies on the order of ShopType: from VIPShop on a product carries a single reward in its own
  // columns. The return keeps these shops away from the tests of boxes below.
  if (product.shopType >= Excel::ShopType::VIPShop)
    return sheetpack::CheckReward(sheets, refuse, sheet, id, {"Reward_Type", product.Reward_Type},
                                  {"Reward_Value", product.Reward_Value});
  // The two lists belong together by position, so a box without a count, or a count without a box,
  // is refused.
  needs(product.ArmsBoxID.size() == product.ArmsBoxCount.size(), "ArmsBoxCount", "needs an entry for each box");
  for (int box : product.ArmsBoxID) needs(sheets.dic_ArmsBox->ContainsBox(box), "ArmsBoxID", "there is no such box");
}

/// Each grade stands before its odds: "Odds_147" is the text "14.7 %".
void CheckOdds(const Excel::SheetList& sheets, const sheetpack::Refuse& refuse, const Excel::ShopInfo& product) {
  auto* odds = sheets.dic_BoxRatio->TryGetValue(product.ProductPopupBoxRatioIndex);
  if (!odds) return refuse("ShopProduct", product.ProductID, "ProductPopupBoxRatioIndex", "BoxRatio has no such row");
  // For a box with levels of skills only the number of texts is checked. They are not compared
  // with any weights.
  if (product.SkillBoxLevel_Min) {
    if (odds->ProductPopupDesc.size() < 10)
      refuse("BoxRatio", odds->idx, "ProductPopupDesc", "five lines are shown: it needs ten texts");
    return;
  }
  // Only the first box of the product is compared, and of it only the first level.
  auto& rows = sheets.dic_ArmsBox->Boxes().at(product.ArmsBoxID[0]).front().rows;
  std::int64_t total = 0;
  for (auto* row : rows) total += row->Ratio;
  std::vector<std::string> told, real;
  for (auto& text : odds->ProductPopupDesc) told.push_back(text.Text);
  for (auto* row : rows) {
    real.push_back(fmt::format("Odds_Grade_{}", row->Rarity));
    // The share in thousandths, cut off and not rounded: a weight of 1470 in 10000 gives 147 and
    // so "Odds_147", and 1479 gives the same text.
    real.push_back(fmt::format("Odds_{}", row->Ratio * 1000 / total));
  }
  // The lists must agree in order and length, too: a grade and its odds for each row of the box,
  // in the order of the rows. The refusal prints the full list, ready to be compared with the
  // sheet.
  if (told != real)
    refuse("BoxRatio", odds->idx, "ProductPopupDesc",
           fmt::format("the box of product {} has the odds {}", product.ProductID, fmt::join(real, ", ")));
}

}  // namespace

CHECK(productsCanBeBought) {
  // From each ProductID to the sheet where it was met first. All shops share this one map, so a
  // number may not return in another shop, nor in the same one.
  std::map<int, const char*> known;
  auto check = [&](const char* sheet, const Excel::ShopInfo& product) {
    // When the number is taken, emplace leaves the old entry alone, so other->second still names
    // the first sheet.
    if (auto [other, isNew] = known.emplace(product.ProductID, sheet); !isNew)
      refuse(sheet, product.ProductID, "ProductID",
             fmt::format("stands in {}, too: purchases are kept by this number alone", other->second));
    CheckProduct(sheets, refuse, sheet, product);
  };
  for (auto& row : sheets.dic_ShopProduct->Values()) {
    Excel::ShopInfo product(row);
    check("ShopProduct", product);
    // 0 means that the product shows no odds.
    if (product.ProductPopupBoxRatioIndex) CheckOdds(sheets, refuse, product);
  }
  for (auto& row : sheets.dic_BuffProduct->Values()) check("BuffProduct", Excel::ShopInfo(row));
  for (auto& row : sheets.dic_Vipshop->Values()) check("Vipshop", Excel::ShopInfo(Excel::ShopType::VIPShop, row));
  for (auto& row : sheets.dic_CKshop->Values()) check("CKshop", Excel::ShopInfo(Excel::ShopType::CKShop, row));
  for (auto& row : sheets.dic_TribeShop->Values()) check("TribeShop", Excel::ShopInfo(Excel::ShopType::GuildShop, row));
  for (auto& row : sheets.dic_RaidShop->Values()) check("RaidShop", Excel::ShopInfo(Excel::ShopType::RaidShop, row));
  for (auto& row : sheets.dic_InfShop->Values()) check("InfShop", Excel::ShopInfo(Excel::ShopType::InfShop, row));

  for (auto& [series, offers] : sheets.dic_ShopProduct->ShopInfo->seriesLists)
    for (int place = 1; auto* offer : offers) {
      // The counter goes on after a refusal as well. With 1, 2, 4 the third offer is refused
      // because 3 was due.
      if (offer->Series_Sequence != place++)
        refuse("ShopProduct", offer->ProductID, "Series_Sequence", "offers take turns from 1 on without a gap");
      if (ShopLeftTap(offer->Category) != ShopLeftTap::Gacha)
        refuse("ShopProduct", offer->ProductID, "Category", "the next turn leads the player to category 3");
    }
  // A Product_Index of 0 means that no product is linked, and is fine.
  for (auto& [id, row] : *sheets.dic_ContentPrice)
    if (row.Product_Index &&
        !sheets.dic_ShopProduct->ShopInfo->TryGetValue(Excel::ShopType::normalShop, row.Product_Index))
      refuse("ContentPrice", id, "Product_Index", "the shop has no such product");
}

/// Without them weapons, abilities, accessories and skills would stay as they are for ever.
CHECK(whatIsSpentIsSoldToo) {
  // Pairs of a reward type and its value, such as a piece and the id of its ability. Both must
  // match, so pieces of one ability do not stand in for those of another.
  std::set<std::pair<int, int>> given;
  // Collects what the rows of all boxes in ShopProduct can give, at every level. A box that does
  // not exist is passed over here, since CheckProduct refuses it. The other shops do not count.
  for (auto& product : *sheets.dic_ShopProduct->ShopInfo)
    for (int box : product.ArmsBoxID)
      if (auto levels = sheets.dic_ArmsBox->Boxes().find(box); levels != sheets.dic_ArmsBox->Boxes().end())
        for (auto& level : levels->second)
          for (auto* row : level.rows) given.emplace(row->EventType, row->Class_Type[0]);
  auto wants = [&](REWARD_TYPE type, int value) {
    if (!given.contains({int(type), value}))
      refuse("ShopProduct", "", "ArmsBoxID",
             fmt::format("{} {} is spent, but no product gives it", NameOf(type), value));
  };
  // These are looked for with the value 0, so a row that gives one of them must have 0 as the
  // first entry of Class_Type.
  for (REWARD_TYPE type : {REWARD_TYPE::STONE, REWARD_TYPE::DIAMOND, REWARD_TYPE::DICE_COIN,
                           REWARD_TYPE::ACCOUNT_LEVEL_POINT, REWARD_TYPE::CONVER_STONE_PACK})
    wants(type, 0);
  wants(REWARD_TYPE::S2_SKILL_CARD_SET, 1);
  // Here the tables themselves say what is needed: a new ability or a new cost of an accessory
  // needs a box that gives it, or this check refuses the sheets.
  for (auto& row : sheets.dic_PartyPassive->Values()) wants(REWARD_TYPE::PartyPassive_Piece, row.ID);
  for (auto& row : sheets.dic_AccessoryCost->Values())
    wants(REWARD_TYPE(row.ReinforceCostType), row.ReinforceCostValue);
}
