#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"

#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

int QX_TeamLevelUp_Upgrade::UnitLevel(int Level) {
  if (Level < 1) return 1;
  int gauge = Excel::SheetList::Inst->dic_CONST->nCharacter_LevelGaugeValue;
  return (Level - 1) / gauge + 1;
}
