/*
 * Holds the TABLE line of each table class in Display.h.
 */
#include "game/tables/sheets/Display.h"

TABLE(UIResource)
TABLE(rewards)
TABLE(UserTitle)
TABLE(Stone)
TABLE(StoneConvert)
