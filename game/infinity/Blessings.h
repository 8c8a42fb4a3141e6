#pragma once
// The blessings of one kind that the player has, and how many of each:
//
//   for (auto [card, count] : Blessings(InfDungeonBuff::LifeSteal)) heal(card->Parameter(1) * float(count));
#include <ranges>

#include "game/account/Account.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityTables.h"
#include "game/tables/sheets/SheetList.h"

struct Blessing {
  const Excel::InfDungeonBuff* card;
  int count;
};

inline auto Blessings(const InfinityDGControl& dungeon, int kind) {
  return dungeon.ActiveBuffs | std::views::transform([](const auto& held) {
           return Blessing{Excel::SheetList::Inst->dic_InfDungeonBuff->TryGetValue(held.first), held.second};
         }) |
         std::views::filter(
             [kind](const Blessing& one) { return one.card && one.card->BuffType == kind && one.count > 0; });
}
inline auto Blessings(int kind) { return Blessings(*Account::Inst->InfinityDG, kind); }
