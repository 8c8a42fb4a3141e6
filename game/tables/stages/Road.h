#pragma once

/// How the waves of a road, which count on from 1, make up its stages. Both count from 1.
///
///   const Road& road = Road::Now();
///   road.StageOf(wave), road.PlaceOf(wave), road.FirstWaveOf(stage), road.LastWaveOf(stage)
class Road {
 public:
  static const Road main;  ///< of the main stage: its first stages are shorter
  static const Road run;   ///< of the run mode
  /// The one that the player is on.
  static const Road& Now();

  int StageOf(int wave) const { return stageOf(wave); }
  int PlaceOf(int wave) const { return wave - firstWaveOf(stageOf(wave)) + 1; }
  int FirstWaveOf(int stage) const { return firstWaveOf(stage); }
  int LastWaveOf(int stage) const { return firstWaveOf(stage + 1) - 1; }
  int WavesOf(int stage) const { return firstWaveOf(stage + 1) - firstWaveOf(stage); }

 private:
  using Count = int (*)(int);
  constexpr Road(Count stage, Count firstWave) : stageOf(stage), firstWaveOf(firstWave) {}
  Count stageOf, firstWaveOf;
};
