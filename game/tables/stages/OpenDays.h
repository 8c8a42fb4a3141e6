#pragma once
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// A run area, and the days of the week on which it is open.
struct StageData_OpenDay_S2 {
  COLUMNS((int, idx), (int, Area), (std::vector<int>, OpenDay), (std::string, AreaTabAtlas), (std::string, AreaTabName),
          (std::string, AreaImageAtlas), (std::string, AreaImageName), (LocalizeString, AreaName),
          (std::vector<int>, AreaSkillIndex), (std::vector<std::string>, BossMonsterImage),
          (LocalizeString, AreaBossName), (LocalizeString, AreaTalentText))
  /// Sunday 0 to Saturday 6.
  bool IsOpen(int dayOfWeek) const { return size_t(dayOfWeek) < OpenDay.size() && OpenDay[size_t(dayOfWeek)] != 0; }
};
class StageData_OpenDay_S2Dic : public CustomDic<int, StageData_OpenDay_S2> {};

}  // namespace Excel
