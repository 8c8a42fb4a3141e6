#include "game/core/SceneList.h"

const char* nameOf(SceneList mode) {
  static constexpr const char* names[] = {
      "Logo",       "AppMain",   "Scenario_Loop", "Dungeon",       "Elevator",     "PvP",     "Raid",
      "GrayScreen", "GuildRaid", "DaeSoongSoong", "Scenario_Auto", "Scenario_Run", "Infinity"};
  return names[int(mode)];
}
