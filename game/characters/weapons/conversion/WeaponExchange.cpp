/*
 * Works out the price of swapping one weapon for another and whether the player can pay it. Of
 * joins two rows of the price table, one for each side, with their stones and the sum of their
 * gems, and gives nothing unless all four lookups succeed. The Held and Has checks read the
 * account anew at each call, so their answers follow the player's stock.
 */
#include "game/characters/weapons/conversion/WeaponExchange.h"

#include "game/account/Account.h"
#include "game/characters/collections/weapons/StoneInven.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

namespace {

// Compared directly with PrintType in the sheet, so the numbers have to match its rows.
enum Side { givingUp = 1, receiving = 2 };

const Excel::StoneConvert* PriceOf(int weapon, Side side) {
  for (auto& row : SheetList::Inst->dic_StoneConvert->Values())
    if (row.ArmsID == weapon && row.PrintType == side) return &row;
  return nullptr;
}

}  // namespace

std::optional<WeaponExchange> WeaponExchange::Of(int beforeWeapon, int afterWeapon) {
  auto *before = PriceOf(beforeWeapon, givingUp), *after = PriceOf(afterWeapon, receiving);
  if (!before || !after) return {};
  auto& stones = *SheetList::Inst->dic_Stone;
  auto *beforeStone = stones.TryGetValue(before->StoneID), *afterStone = stones.TryGetValue(after->StoneID);
  if (!beforeStone || !afterStone) return {};
  return WeaponExchange{before, after, beforeStone, afterStone, before->UseGemCount + after->UseGemCount};
}

bool WeaponExchange::CanGiveUp(int weapon) {
  int copies = Account::Inst->weaponInven->GetHaveWeaponCount(weapon);
  return copies > 1 || (copies == 1 && Account::Inst->weaponInven->GetHaveWeaponLevel(weapon) > 1);
}

int WeaponExchange::HeldBefore() const { return Account::Inst->stoneInven->GetHaveCount(before->StoneID); }

int WeaponExchange::HeldAfter() const {
  int held = Account::Inst->stoneInven->GetHaveCount(after->StoneID);
  // When both sides take the same stone, the first price is set aside: of 12 held with 7 to give
  // up, 5 are left for the second. Without this the same stones would count twice.
  return after->StoneID == before->StoneID ? std::max(held - before->UseStoneCount, 0) : held;
}

bool WeaponExchange::HasStones() const {
  return HeldBefore() >= before->UseStoneCount && HeldAfter() >= after->UseStoneCount;
}

bool WeaponExchange::HasDiamonds() const {
  return Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND).CheckCost(diamonds);
}
