/*
 * Tells what the gold and karma that came in since the object was made could buy. The constructor
 * notes what EverEarned returns, and Told works with the difference to its present value.
 * LevelsFor turns gold into levels, CheapestForKarma finds the prices by which karma is measured;
 * both look only at the heroes from Fighters and buy nothing.
 */
#include "game/stage/play/GiftWorth.h"

#include <fmt/format.h>

#include <algorithm>
#include <vector>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/hero/GradeUp.h"
#include "game/characters/details/skills/SkillInterFace.h"
#include "game/core/Game.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

namespace {

std::vector<Character*> Fighters() {
  std::vector<Character*> found;
  // A place whose id has no hero is skipped, so the list may be shorter than the party, or empty.
  for (int id : Account::Inst->characters->S1_SpawnPosition)
    if (Character* hero = Account::Inst->characters->TryGetValue(id)) found.push_back(hero);
  return found;
}

/// Levels as the sheet counts them, for whoever of them is lowest each time.
int LevelsFor(BigIntegerExtend purse) {
  constexpr int many = 1000;
  // Copies, so the heroes keep their own levels while the purse is spent.
  std::vector<int> levels;
  for (Character* hero : Fighters()) levels.push_back(hero->Level);
  for (int bought = 0; bought < many; bought++) {
    auto lowest = std::ranges::min_element(levels);
    // Levels 3 and 5 become 4 and 5, then 5 and 5; at a tie the earlier hero goes first. Without
    // fighters, or at a level that has no row, the count ends whatever is left in the purse.
    auto* step = lowest == levels.end() ? nullptr : SheetList::Inst->dic_CharLvUp->TryGetValue(*lowest);
    if (!step || step->needGold > purse) return bought;
    purse -= step->needGold;
    ++*lowest;
  }
  return many;
}

/// The next grade, and the next level of a skill, that cost least of those who fight.
struct CheapestForKarma {
  // -1 means that no price has been found yet; Told then leaves that part out.
  BigIntegerExtend grade = -1, skill = -1;

  CheapestForKarma() {
    for (Character* hero : Fighters()) {
      Offer(grade, GradeUp::Of(*hero).cost);
      auto learn = [&](const SkillInterFace& one) {
        // Skills with a negative level, or with a price in another currency, are passed over.
        if (SkillPrice price = one.Price(); one.level() >= 0 && price.currency == REWARD_TYPE::KARMA)
          Offer(skill, price.cost);
      };
      for (auto& [key, level] : hero->active)
        if (auto* row = SheetList::Inst->dic_Active->TryGetValue(std::stoi(key)))
          learn({hero->shared_from_this(), row, nullptr});
      for (auto& [key, level] : hero->passive)
        if (auto* row = SheetList::Inst->dic_Passive->TryGetValue(std::stoi(key)))
          learn({hero->shared_from_this(), nullptr, row});
    }
  }
  static void Offer(BigIntegerExtend& cheapest, const BigIntegerExtend& price) {
    // A price of zero or less is no offer. Of 50, 30 and 40 the 30 stays.
    if (price > 0 && (cheapest < 0 || price < cheapest)) cheapest = price;
  }
};

}  // namespace

BigIntegerExtend EverEarned(REWARD_TYPE currency) { return Purse(currency).GetAllData()["freeValue"].text(); }

GiftWorth::GiftWorth() : gold(EverEarned(REWARD_TYPE::GOLD)), karma(EverEarned(REWARD_TYPE::KARMA)) {}

std::string GiftWorth::Told() const {
  std::string told;
  if (BigIntegerExtend more = EverEarned(REWARD_TYPE::GOLD) - gold; more > 0)
    told = fmt::format("{} gold, {} levels", more.ToDisplay(), LevelsFor(more));
  if (BigIntegerExtend more = EverEarned(REWARD_TYPE::KARMA) - karma; more > 0) {
    const CheapestForKarma price;
    told += fmt::format("{}{} karma", told.empty() ? "" : "; ", more.ToDisplay());
    if (price.grade > 0) told += fmt::format(", {:.1f} of the next grade", (more / price.grade).ToFloat());
    if (price.skill > 0) told += fmt::format(", {:.1f} of the cheapest skill", (more / price.skill).ToFloat());
  }
  return told;
}
