#pragma once
// What a battle may meet on its way: buffs and debuffs that appear at random, and the stat changes in them.
#include "game/tables/CustomDic.h"
#include "game/tables/LocalizeString.h"

namespace Excel {

struct StageBuffEncounter {
  COLUMNS((int, Idx), (int, Type), (int, BuffType), (int, CountMin), (int, CountMax), (int, BuffEncounterRatio),
          (int, BuffEncounterGroup), (LocalizeString, BuffEncounterSubText))
};
class StageBuffEncounterDic : public CustomDic<int, StageBuffEncounter> {};

struct BuffEncounterGroup {
  COLUMNS((int, Idx), (int, GroupId), (int, BuffType), (float, BuffValue), (int, contains))
};
class BuffEncounterGroupDic : public CustomDic<int, BuffEncounterGroup> {};

}  // namespace Excel
