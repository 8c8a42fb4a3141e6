/*
 * Hands a reward to the part of the live account that keeps its kind. ApplyRewardItem picks the
 * owner by type, with helpers for the two kinds that need a row of the boost sheet first;
 * currencies go through the default case. Whatever is handed on ends in raising UpdateCall on the
 * account. Account::Inst and the sheets must exist before the first call.
 */
#include "game/hud/rewards/RewardAddControl.h"

#include "engine/frame/Log.h"
#include "game/account/Account.h"
#include "game/characters/collections/Counts.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/characters/collections/heroes/Season2SkillCard.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/characters/collections/weapons/StoneInven.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/TicketBaseMap.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/stage/TurboMode.h"
#include "game/tables/Currencies.h"
#include "game/tables/RewardItem.h"
#include "game/tables/sheets/SheetList.h"

namespace {

// A turbo boost goes to turboMode and never enters the shop map. Others are kept under their id: a
// second one of 600 seconds adds its time to the entry that is there instead of making another.
void GiveBoost(Account& account, const RewardItem& item) {
  auto* row = Excel::SheetList::Inst->dic_ShopBuff->TryGetValue(item.value);
  if (!row) return;
  if (row->BuffType == ShopBuff::TURBOMODE) return account.turboMode->SetNewTurboModeData(item.count);
  if (ShopBuff* owned = account.shops->TryGetValue(item.value))
    owned->apendNewTime(item.count);
  else
    account.shops->Add(item.value, item.count);
  // Runs after either branch, so that the reset sees the new or lengthened boost.
  account.shops->ResetShopBuff();
}

// Here the count is passed on as levels to raise, not as seconds.
void RaiseTurbo(Account& account, const RewardItem& item) {
  auto* row = Excel::SheetList::Inst->dic_ShopBuff->TryGetValue(item.value);
  if (row) account.turboMode->UpgradeBuffLevel(*row, item.count);
}

}  // namespace

bool RewardAddControl::ApplyRewardItem(const RewardItem& rewardItem) {
  Account& account = *Account::Inst;
  int id = rewardItem.value;
  const BigIntegerExtend& count = rewardItem.count;
  switch (rewardItem.Type()) {
    using enum REWARD_TYPE;
    case DUNGEON_TICKET:
    case PVP_TICKET:
    case CK_Ticket:
    case Raid_Ticket:
    case DaeSoongSoong_Ticket:
      // The ticket map must hold an entry for each of these kinds, since the result is used
      // directly.
      account.ticket->TryGetValue(rewardItem.Type())->AddTicket(count);
      break;
    case SHOP_BUFF:
      GiveBoost(account, rewardItem);
      break;
    case TurboMode_Update:
      RaiseTurbo(account, rewardItem);
      break;
    case CHARACTER:
      account.characters->AddPC(id, nullptr, true);
      break;
    case COSTUME:
      account.costumeMap->Set(id);
      break;
    case ARMS:
    // Both kinds share one inventory, so equal ids add up whichever of the two was given.
    case WEAPON:
      account.weaponInven->AddWeaponInven(id, count, false, true);
      break;
    case CONVER_STONE_PACK:
    case CONVER_STONE:
      account.stoneInven->AddStoneInven(id, count, true);
      break;
    case ARMS_BOX:
      account.boxInven->AddBoxInven(id, count);
      break;
    case PartyPassive_Piece:
      account.accountSkill->UpdatePartyPassiveShard(rewardItem);
      break;
    case ACCESSORY_COST:
      // The owner counts in plain integers, so the big number goes through ToCount first.
      account.Accessory->AddMoney(id, ToCount(count));
      break;
    case S2_SKILL_CARD:
      account.s2SkillCard->AddCount(id, count);
      break;
    case INFINITY_STAR_POINT:
      account.InfinityDG->AddStarPoint(ToCount(count));
      break;
    default:
      // A kind with an owner of its own needs a case above. Without one it is taken for a currency
      // or refused here, as S2_SKILL_CARD_SET is.
      if (!IsCurrency(rewardItem.Type())) {
        engine::log::warning("nobody can be given {} {}", count.ToOriginString(true), NameOf(rewardItem.Type()));
        // Leaves before UpdateCall is raised, so a refused kind does not mark the account as
        // changed.
        return false;
      }
      account.assets->SetAsset(rewardItem);
  }
  account.UpdateCall = true;  // not every owner says that he has changed
  // True means that the kind has an owner, not that anything was added: a boost with an unknown id
  // gets here too.
  return true;
}

void RewardAddControl::ApplyRewardList(const std::vector<RewardItem>& rewardList) {
  // The answers are dropped, so one refused entry does not hold up those behind it. An entry that
  // is in the list twice is given twice.
  for (const RewardItem& item : rewardList) ApplyRewardItem(item);
}
