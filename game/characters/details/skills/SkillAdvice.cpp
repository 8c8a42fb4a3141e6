// What somebody who is beaten may have overlooked on the page of a hero's skills.
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/skills/SkillPrice.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/sheets/SheetList.h"

namespace {

/// Somebody who fights has a lesson ahead that costs a thousandth of the karma that is there.
bool LessonsAreCheap() {
  constexpr int little = 1000;
  auto& karma = Account::Inst->assets->Assets(REWARD_TYPE::KARMA);
  auto& passives = *Excel::SheetList::Inst->dic_Passive;
  return std::ranges::any_of(*Account::Inst->characters, [&](auto& owned) {
    return owned.second->pos >= 0 && std::ranges::any_of(owned.second->passive, [&](auto& known) {
             auto* row = passives.TryGetValue(std::stoi(known.first));
             SkillPrice next = row ? SkillPrice::Of(*row, std::max(known.second, 0)) : SkillPrice();
             return !next.IsMax() && next.currency == REWARD_TYPE::KARMA && karma.CheckCost(next.cost * little);
           });
  });
}

const DefeatAdvice::Condition lessonsAreCheap("LessonsAreCheap", LessonsAreCheap);

}  // namespace
