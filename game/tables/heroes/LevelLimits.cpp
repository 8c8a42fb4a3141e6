/*
 * Finds the owned hero who holds others back: the lowest one below the highest limit step that a
 * level or grade has reached. The switch functions narrow this to heroes who would rise by
 * themselves but wait for one who does not. They all read the global account and sheets, and the
 * heroes they return stay owned by the account.
 */
#include "game/tables/heroes/LevelLimits.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

using Excel::LvUpLimit;

template <class Measure>
static const Character* LowestBelow(int at, int LvUpLimit::* step, Measure of) {
  // Rows may stand in any order: with steps 10, 30 and 20, level 25 reaches 20. Below the first
  // step this stays 0, and nobody is behind.
  int reached = 0;
  for (auto& row : Excel::SheetList::Inst->dic_LvUpLimit->Values())
    if (row.*step <= at) reached = std::max(reached, row.*step);
  const Character* lowest = nullptr;
  for (auto& [id, owned] : *Account::Inst->characters)
    if (id != Excel::CharacterDic::BarricadeIndex && of(*owned) < reached && (!lowest || of(*owned) < of(*lowest)))
      lowest = owned.get();
  return lowest;
}

const Character* WhoIsBehindInLevel(int level) {
  // Both sides are compared as shown levels, since the steps are given in those and not in stored
  // levels.
  auto shown = [](const Character& hero) { return QX_TeamLevelUp_Upgrade::UnitLevel(hero.Level); };
  return LowestBelow(QX_TeamLevelUp_Upgrade::UnitLevel(level), &LvUpLimit::LvLimit_Char, shown);
}
const Character* WhoIsBehindInGrade(int grade) {
  return LowestBelow(grade, &LvUpLimit::LvLimit_CharGrade, [](const Character& hero) { return hero.OriginGrade; });
}

const Character* WhoHoldsUpTheSwitchOf(const Character& hero) {
  if (!hero.isAutoLevelUp || !Excel::SheetList::Inst->dic_LvUpLimit->IsLockLevel(hero.Level)) return nullptr;
  const Character* behind = WhoIsBehindInLevel(hero.Level);
  return behind && !behind->isAutoLevelUp ? behind : nullptr;
}
const Character* WhoHoldsUpTheSwitches() {
  for (auto& [id, hero] : *Account::Inst->characters)
    if (const Character* behind = WhoHoldsUpTheSwitchOf(*hero)) return behind;
  return nullptr;
}
