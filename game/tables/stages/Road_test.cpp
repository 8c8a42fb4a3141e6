/*
 * Checks both roads, first at chosen waves and then by walking through the stages, so that the two
 * formulas of a road cannot drift apart.
 */
#include "game/tables/stages/Road.h"

#include <gtest/gtest.h>

namespace {

TEST(Road, CountsStagesAndTheirWaves) {
  struct {
    // The waves sit on both sides of the points where the main road's stages grow longer: 50 and
    // 51, 120 and 121.
    int wave, stage, place, runStage, runPlace;
  } cases[] = {{1, 1, 1, 1, 1},       {6, 2, 1, 1, 6},     {50, 10, 5, 5, 10},      {51, 11, 1, 6, 1},
               {57, 11, 7, 6, 7},     {58, 12, 1, 6, 8},   {120, 20, 7, 12, 10},    {121, 21, 1, 13, 1},
               {130, 21, 10, 13, 10}, {131, 22, 1, 14, 1}, {1000, 108, 10, 100, 10}};
  for (auto& one : cases) {
    EXPECT_EQ(Road::main.StageOf(one.wave), one.stage) << "wave " << one.wave;
    EXPECT_EQ(Road::main.PlaceOf(one.wave), one.place) << "wave " << one.wave;
    EXPECT_EQ(Road::run.StageOf(one.wave), one.runStage) << "wave " << one.wave;
    EXPECT_EQ(Road::run.PlaceOf(one.wave), one.runPlace) << "wave " << one.wave;
  }
}

TEST(Road, EveryWaveBelongsToOneStage) {
  for (const Road* road : {&Road::main, &Road::run})
    for (int stage = 1, next = 1; stage < 200; stage++) {
      EXPECT_EQ(road->FirstWaveOf(stage), next);
      for (int place = 1; place <= road->WavesOf(stage); place++, next++) {
        EXPECT_EQ(road->StageOf(next), stage) << next;
        EXPECT_EQ(road->PlaceOf(next), place) << next;
      }
      EXPECT_EQ(road->LastWaveOf(stage), next - 1);
    }
}

}  // namespace
