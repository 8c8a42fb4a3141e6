// Boxes that never give what they promise, and prices, tickets and boosts that would not work.
#include <cmath>

#include "game/shop/ShopBuff.h"
#include "game/shop/TicketBaseMap.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/ContentPrice.h"
#include "game/shop/tables/GoldProduct.h"
#include "game/shop/tables/ShopBuffs.h"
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
  // Kinds that are not listed count as single things, so a new kind that comes in amounts has to
  // be added here, or boxes by weight may hold it unnoticed.
  switch (REWARD_TYPE(type)) {
    case REWARD_TYPE::STONE:
    case REWARD_TYPE::DIAMOND:
    case REWARD_TYPE::GOLD:
    case REWARD_TYPE::KARMA:
    case REWARD_TYPE::SCRAP:
    case REWARD_TYPE::FirstApple:
    case REWARD_TYPE::PartyPassive_Piece:
    case REWARD_TYPE::LevelUp_Ticket:
    case REWARD_TYPE::Gotcha_Ticket:
    case REWARD_TYPE::NSF_Badge:
    case REWARD_TYPE::VIP_POINT:
    case REWARD_TYPE::GOTCHA_MILEAGE_POINT:
    case REWARD_TYPE::GUILD_COIN:
    case REWARD_TYPE::RAID_COIN:
    case REWARD_TYPE::DICE_COIN:
    case REWARD_TYPE::INFINITY_STAR_POINT:
    case REWARD_TYPE::INFINITY_COIN:
    case REWARD_TYPE::ACCESSORY_COST:
    case REWARD_TYPE::S2_BOSS_COIN:
    case REWARD_TYPE::ACCOUNT_LEVEL_POINT:
      return true;
    default:
      return false;
  }
}

}  // namespace

// Goes through the boxes twice: first level by level, since weights mean something only together,
// then row by row for what each one gives.
CHECK(boxesGiveWhatTheyPromise) {
  constexpr int smallestTotal = 10000;  // below, the first row has visibly more than its share, and the last one less
  for (auto& [box, levels] : sheets.dic_ArmsBox->Boxes())
    for (auto& level : levels) {
      // The first row decides for its whole level how it is drawn; levels that do not go by weight
      // are skipped.
      auto& first = *level.rows.front();
      if (ArsmBoxRatioType(first.BoxRatioType) != ArsmBoxRatioType::TotalRandom) continue;
      // Summed in 64 bits, so that a total beyond the range of an int is seen below and does not
      // overflow here.
      std::int64_t total = 0;
      for (auto* row : level.rows) {
        total += row->Ratio;
        if (row->Ratio < 0) refuse("ArmsBox", row->EventID, "Ratio", "a weight is 0 or more");
        if (ComesInNumbers(row->EventType))
          refuse("ArmsBox", row->EventID, "EventType", "a box by weight gives 1 of it, whatever the row says");
      }
      // Weights of 5000, 3000 and 2000 add up to 10000 and pass; 50, 30 and 20 have the same
      // shares but are refused.
      if (total < smallestTotal || total > std::numeric_limits<int>::max())
        refuse("ArmsBox", first.EventID, "Ratio",
               fmt::format("the weights of a box add up to {} at least: only then they are its odds", smallestTotal));
    }
  for (auto& [id, row] : *sheets.dic_ArmsBox) {
    // Both may be equal, which gives a fixed number.
    if (row.RewardCount_Max < row.RewardCount_Min)
      refuse("ArmsBox", id, "RewardCount_Max", "lies below the least: the row would give nothing");
    switch (REWARD_TYPE(row.EventType)) {
      case REWARD_TYPE::ARMS:
      case REWARD_TYPE::ARMS_TOTAL:
        // The row names only a grade, so at least one weapon must have it.
        if (std::ranges::none_of(sheets.dic_Arms->Values(), [&](auto& arms) { return arms.Grade == row.Rarity; }))
          refuse("ArmsBox", id, "Rarity", "no weapon is of this grade");
        break;
      // These kinds pass without a look at their Class_Type.
      case REWARD_TYPE::CONVER_STONE_PACK:
      case REWARD_TYPE::S2_SKILL_CARD_SET:
      case REWARD_TYPE::MONTHLY_PRODUCT:
      case REWARD_TYPE::MONTHLY_AD_SKIP:
      case REWARD_TYPE::FloatingGold:
      case REWARD_TYPE::FloatingSoul:
        break;
      case REWARD_TYPE::SHOP_BUFF:
        // A boost needs a second number for its time; its id is then checked like that of any
        // other reward below.
        if (row.Class_Type.size() < 2) refuse("ArmsBox", id, "Class_Type", "needs the id of the boost and its seconds");
        [[fallthrough]];
      default:
        sheetpack::CheckReward(sheets, refuse, "ArmsBox", id, {"EventType", row.EventType},
                               {"Class_Type", row.Class_Type[0]});
    }
    if (!sheets.dic_ArmsBoxDesc->HasBox(row.BoxID)) refuse("ArmsBox", id, "BoxID", "ArmsBoxDesc does not know the box");
  }
  // The list is tested for being empty before its first icon is read. Only that first icon must
  // have a picture.
  for (auto& [id, row] : *sheets.dic_ArmsBoxDesc)
    if (row.ItemIcon.empty() || !HasPicture(row.ItemAtlas, row.ItemIcon[0]))
      refuse("ArmsBoxDesc", id, "ItemIcon", "there is no such picture");
}

CHECK(everyTicketHasItsRow) {
  // One row for each kind of ticket, found by the number of the kind; each missing one is told by
  // its name.
  for (REWARD_TYPE type : TicketBaseMap::kinds)
    if (!sheets.dic_ContentPrice->ContainsKey(int(type)))
      refuse("ContentPrice", "", "Index", fmt::format("without {} no account can be made", NameOf(type)));
}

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
    // What follows is only for turbo boosts, which consist of other boosts.
    if (row.BuffType != ShopBuff::TURBOMODE) continue;
    hasTurbo = true;
    std::set<int> kinds;
    for (int part : row.TurboModeBuffID) {
      auto* raised = boosts.TryGetValue(part);
      // insert fails for a kind that is there already: parts of the kinds 3, 5 and 3 are refused
      // at the third. An unknown part is refused before its kind is read.
      if (!raised || !kinds.insert(raised->BuffType).second)
        refuse("ShopBuff", id, "TurboModeBuffID",
               fmt::format("{} is no boost, or of a kind that is named twice", part));
    }
  }
  // Told without a key, since no row is at fault.
  if (!hasTurbo) refuse("ShopBuff", "", "BuffType", "without a turbo boost no account can be made");
}

constexpr float MostSomeGold = 3e38f;  // a float ends soon behind it

/// The recipe repeats the numbers of the stages.
CHECK(someGoldFollowsTheStages) {
  // Each value should be ten times the gold that all waves of its stage drop together, with one
  // percent to spare either way.
  for (auto& [stage, gold] : *sheets.dic_GoldProduct) {
    BigIntegerExtend walk;
    int first = Excel::StageDataDic::TryGetBackStageId(stage), waves = Excel::StageDataDic::TryGetWaveCout(stage);
    // The waves of a stage have consecutive numbers: with first 101 and 10 waves the sum runs from
    // 101 to 110.
    for (int wave = first; wave < first + waves; wave++) walk += sheets.dic_StageData_Gold->GetDropGold(wave);
    BigIntegerExtend ratio = gold / walk;
    // Gold close to the greatest value may fall short. If a walk gives 1e38, ten times that does
    // not fit into a float; 3e38 is then only 3 times as much and still passes. Too much gold is
    // refused at any size.
    if (ratio > 10.1 || (ratio < 9.9 && gold < MostSomeGold * 0.99f))
      refuse("GoldProduct", stage, "value",
             fmt::format("is {} times the gold of a walk through the stage, not 10", ratio.ToFloat()));
  }
}
