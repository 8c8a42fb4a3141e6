#pragma once

/// The game's modes. Only the logo and the title have scenes of their own; every other mode is played in the battle
/// scene, by the controller of that mode.
enum class SceneList : int {
  Logo = 0,
  AppMain = 1,  ///< the title
  Scenario_Loop = 2,
  Dungeon = 3,
  Elevator = 4,
  PvP = 5,
  Raid = 6,
  GrayScreen = 7,  ///< loads the battle scene from scratch, which goes on to Scenario_Auto at once
  GuildRaid = 8,
  DaeSoongSoong = 9,
  Scenario_Auto = 10,  ///< what the player plays of the main stage; becomes Scenario_Run or Scenario_Loop
  Scenario_Run = 11,
  Infinity = 12,
};
const char* nameOf(SceneList mode);
