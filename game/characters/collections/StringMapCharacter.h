#pragma once
#include <map>
#include <memory>
#include <string>

#include "game/account/FireBaseStorageControl.h"

class Status_Unit;

class Character {
 public:
  int ID = 0;
  int Level = 1;                      ///< in steps that are bought; screens show QX_TeamLevelUp_Upgrade::UnitLevel
  int OriginGrade = 1;                ///< without bonuses
  std::map<std::string, int> active;  ///< the level of each learned skill, by its id
  std::shared_ptr<Status_Unit> Tag;   ///< the hero's stat record
};

/// Stand-in until the roster is built: it is not stored.
class StringMapCharacter : public FireBaseStorageControl {
 public:
  Character* TryGetValue(int id) {  ///< none when the player does not own the character
    auto found = Data.find(id);
    return found == Data.end() ? nullptr : &found->second;
  }
  auto begin() { return Data.begin(); }
  auto end() { return Data.end(); }

  std::map<int, Character> Data;
};
REGISTER_PART(StringMapCharacter);
