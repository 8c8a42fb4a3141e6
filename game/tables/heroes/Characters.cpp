/*
 * Prepares the character table for lookup by weapon type and decides when a hero may not rise
 * further. Parsing also records the touch-controlled hero and the barricade in static fields, and
 * the limit check needs the barricade's id from there. Level checks convert bought levels to shown
 * ones before they compare; grades are compared as they are.
 */
#include "game/tables/heroes/Characters.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/core/Game.h"

TABLE(Character)
TABLE(CharLvUp)
TABLE(Reborn)
TABLE(LvUpLimit)

namespace Excel {
namespace {

// Returns the static ids to 0, their state before a table is read.
FORGET([] {
  CharacterDic::TouchAttackIdx = CharacterDic::TouchAttackUnitType = 0;
  CharacterDic::BarricadeIndex = CharacterDic::BarricadeUnitType = 0;
});

int ShownLevel(const ::Character& character) { return QX_TeamLevelUp_Upgrade::UnitLevel(character.Level); }
int Grade(const ::Character& character) { return character.OriginGrade; }

}  // namespace

void CharacterDic::GenerateTableParse() {
  for (Character& row : Rows()) {
    row.HPAmount = row.HP, row.ATKAmount = row.ATK, row.DEFAmount = row.DEF;
    if (row.CharType == 2) {
      TouchAttackIdx = row.ID;
      TouchAttackUnitType = row.UnitType;
    }
    if (row.CharType == 3) {
      BarricadeIndex = row.ID;
      BarricadeUnitType = row.UnitType;
    }
    // The first row of a weapon type wins here, whereas the static ids above take the last row of
    // their CharType.
    keyValuePairs.emplace(row.UnitType, row.ID);
  }
}

int CharacterDic::GetUnitType(int type) const {
  auto found = keyValuePairs.find(type);
  return found == keyValuePairs.end() ? 0 : found->second;
}

bool LvUpLimitDic::IsLockLevel(int level) const {
  return IsLocked(QX_TeamLevelUp_Upgrade::UnitLevel(level), &LvUpLimit::LvLimit_Char, ShownLevel);
}
bool LvUpLimitDic::IsLockLevel(const ::Character& character) const { return IsLockLevel(character.Level); }
bool LvUpLimitDic::IsLastLevel(int level) const {
  int last = 0;
  for (auto& row : Values()) last = std::max(last, row.LvLimit_Char);
  return QX_TeamLevelUp_Upgrade::UnitLevel(level) == last;
}
bool LvUpLimitDic::IsLockGrade(int grade) const { return IsLocked(grade, &LvUpLimit::LvLimit_CharGrade, Grade); }
bool LvUpLimitDic::IsLockGrade(const ::Character& character) const { return IsLockGrade(character.OriginGrade); }

// Finds the highest step that `at` has reached, then looks for an owned character still below it.
// With steps 10, 20 and 30, a hero at 25 has reached 20 and is locked while another stands at 19.
// Below 10 nothing is reached, so nobody holds the hero back.
bool LvUpLimitDic::IsLocked(int at, int LvUpLimit::* step, int (*of)(const ::Character&)) const {
  int reached = 0, top = 0;
  for (auto& row : Values()) {
    top = std::max(top, row.*step);
    if (row.*step <= at) reached = std::max(reached, row.*step);
  }
  // Standing exactly on the top step locks without a look at the others.
  if (at <= top && reached == top) return true;
  return std::ranges::any_of(*Account::Inst->characters, [&](auto& owned) {
    // The barricade is owned too, but its level must not hold the heroes back.
    return owned.first != CharacterDic::BarricadeIndex && of(*owned.second) < reached;
  });
}

}  // namespace Excel
