/*
 * Holds the wave arithmetic of the two roads and picks the one in play.
 */
#include "game/tables/stages/Road.h"

#include "game/core/GameManager.h"

// Stages 1 to 10 have 5 waves, 11 to 20 have 7, later ones 10. Both functions must change
// together: stage 11 starts at 7 * 11 - 26 = 51.
constinit const Road Road::main{
    [](int wave) {
      return wave <= 50 ? 1 + (wave - 1) / 5 : wave <= 120 ? 11 + (wave - 51) / 7 : 21 + (wave - 121) / 10;
    },
    [](int stage) { return stage < 11   ? 5 * stage - 4
                           : stage < 21 ? 7 * stage - 26
                                        : 10 * stage - 89; }};

constinit const Road Road::run{[](int wave) { return (wave - 1) / 10 + 1; }, [](int stage) { return 10 * stage - 9; }};

const Road& Road::Now() { return GameManager::IsRun() ? run : main; }
