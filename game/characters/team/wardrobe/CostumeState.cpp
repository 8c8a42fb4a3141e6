/*
 * Decides from the account and the tables whether a look is worn, owned, for sale or out of reach.
 * The checks go in that order and the first that fits wins, so an owned costume does not show a
 * price.
 */
#include "game/characters/team/wardrobe/CostumeState.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"

CostumeState CostumeState::Of(int hero, const Excel::Costume* costume) {
  using enum Kind;
  Character* character = Account::Inst->characters->TryGetValue(hero);
  // The base look compares as 0 here, though lists and events carry it as baseLook.
  int id = costume ? costume->Costume_ID : 0;
  if (character && character->costume == id) return {worn};
  if (costume) {
    if (Account::Inst->costumeMap->ContainsKey(id)) return {owned};
    if (costume->Price > 0) return {price, REWARD_TYPE(costume->Price_Type), costume->Price};
    return {noSale};
  }
  // Only the base look gets this far, and it comes with the hero.
  if (character) return {owned};
  const Excel::Character* row = Excel::SheetList::Inst->dic_Character->TryGetValue(hero);
  // A price of 0 passes as a price; QX_CostumeInfo treats it as not for sale.
  if (!row || row->Price_Cash < 0) return {heroAway};
  return {price, REWARD_TYPE::DIAMOND, row->Price_Cash};
}

std::string CostumeState::CostText() const {
  return currency == REWARD_TYPE::DIAMOND ? FormatText("{0:N0}", cost.ToLong()) : cost.ToDisplay();
}
