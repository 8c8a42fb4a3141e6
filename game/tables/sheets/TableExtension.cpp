/*
 * Keeps the answers to two lookups of battles: the events of an animation key, and the effects
 * that a blow on a unit may show. The first question about a row builds its entry from the tables,
 * and later ones read the entry. ClearList must run when tables are replaced, since the entries
 * hold pointers into the effects table.
 */
#include "game/tables/sheets/TableExtension.h"

#include <map>
#include <unordered_map>

#include "engine/frame/World.h"
#include "game/core/Game.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"

namespace {

using Events = std::map<std::string, std::vector<std::string>, std::less<>>;
using DamagedEffects = std::unordered_map<int, std::vector<const Excel::Effects*>>;

std::unordered_map<int, Events> AniKeyEventList;
DamagedEffects PlayerSheetDamagedEffect, EnemySheetDamagedEffect;
FORGET(TableExtension::ClearList);

template <class Unit>
const Excel::Effects* Draw(DamagedEffects& kept, const Unit& unit) {
  // The entry is made even if no effect is found, so a unit without effects is not searched again.
  auto [entry, isNew] = kept.try_emplace(unit.ID);
  auto& effects = entry->second;
  // Numbers that the effects table lacks are left out.
  if (isNew)
    for (int id : unit.DamagedEffect)
      if (auto* effect = Excel::SheetList::Inst->dic_Effects->TryGetValue(id)) effects.push_back(effect);
  if (effects.empty()) return nullptr;
  // Relies on range leaving out its upper end; the size itself would be one past the last effect.
  return effects[std::size_t(Game::World().random().looks.range(0, int(effects.size())))];
}

}  // namespace

const std::vector<std::string>* TableExtension::TryGetValue(const Excel::Ani& ani, std::string_view FineKey) {
  auto [entry, isNew] = AniKeyEventList.try_emplace(ani.Idx);
  Events& events = entry->second;
  // Names and events pair up by position and the shorter list sets the end. A name that occurs
  // twice gathers both events in order.
  if (isNew)
    for (std::size_t i = 0; i < std::min(ani.KeyName.size(), ani.KeyEvent.size()); i++)
      if (!ani.KeyName[i].empty() && !ani.KeyEvent[i].empty()) events[ani.KeyName[i]].push_back(ani.KeyEvent[i]);
  auto found = events.find(FineKey);
  return found == events.end() ? nullptr : &found->second;
}

const Excel::Effects* TableExtension::TryGetValue(const Excel::Character& unit) {
  return Draw(PlayerSheetDamagedEffect, unit);
}
const Excel::Effects* TableExtension::TryGetValue(const Excel::Monster& unit) {
  return Draw(EnemySheetDamagedEffect, unit);
}

void TableExtension::ClearList() {
  // Pointers handed out by TryGetValue for an Ani end here.
  AniKeyEventList.clear();
  PlayerSheetDamagedEffect.clear(), EnemySheetDamagedEffect.clear();
}
