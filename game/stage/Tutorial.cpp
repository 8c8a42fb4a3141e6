/*
 * Applies the TABLE macro to Tutorial, the row type of the tutorial steps.
 */
#include "game/stage/Tutorial.h"

TABLE(Tutorial)
