/*
 * Works out the rewards of a kingdom ladder floor, with the account's bonuses on karma and gold.
 * CKRewards goes through the floor's reward rows, asks CKRewardBonus for the share to add to each,
 * and that in turn uses Sum to add up guild, account and shop.
 */
#include "game/kingdom/CKRewardBonus.h"

#include "game/account/Account.h"
#include "game/guild/GuildControl.h"
#include "game/kingdom/KingdomLadder.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/tables/ShopBuffs.h"

using STATS = App::Enum::STATS;

/// A boost says by what it multiplies, so what it adds is the part above 1.
static BigIntegerExtend Sum(STATS found, STATS byLevel, ShopBuff::Status boost) {
  const Account& account = *Account::Inst;
  BigIntegerExtend sum(account.Guild->PassiveSkillValue(int(found)));
  // Only values above 0 count, so an account stat cannot lower the sum.
  for (STATS stat : {found, byLevel})
    if (auto* value = account.AccountState.TryGetValue(stat); value && *value > 0) sum += *value;
  // Without a row for the boost nothing is added; a parameter of 1.5 adds 0.5.
  if (auto* row = account.shops->buffGroup.UpdateShopBuffControl(boost))
    sum += BigIntegerExtend(row->BuffParameter - 1);
  return sum;
}

BigIntegerExtend CKRewardBonus(REWARD_TYPE type) {
  if (type == REWARD_TYPE::KARMA)
    return Sum(STATS::AC_STAGE_KARMA_GET_UP, STATS::AC_LEVEL_KARMA_INCREASE, ShopBuff::SOUL_GET_INCREASE);
  if (type == REWARD_TYPE::GOLD)
    return Sum(STATS::AC_STAGE_GOLD_GET_UP, STATS::AC_LEVEL_GOLD_INCREASE, ShopBuff::GOLD_GET_INCREASE);
  // Only karma and gold have a bonus.
  return {};
}

std::vector<RewardItem> CKRewards(CKStatus::GAME_MODE ladder, int floor, int times) {
  std::vector<RewardItem> items;
  for (const Excel::KingdomReward* row : KingdomLadder(ladder).Rewards(floor)) {
    BigIntegerExtend count = row->RewardCount * BigIntegerExtend(times),
                     bonus = CKRewardBonus(REWARD_TYPE(row->EventType));
    // The bonus comes on top of the full count: 100 a time for 3 times is 300, and a bonus of 0.5
    // makes it 450.
    if (bonus > 0) count = (count * (BigIntegerExtend(1) + bonus)).ToOrigin();
    items.emplace_back(row->EventType, row->Class_Type, std::move(count));
  }
  return items;
}
