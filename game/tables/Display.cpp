/*
 * Applies TABLE to the row types of tabs, rewards, titles and stones.
 */
#include "game/tables/Display.h"

TABLE(UIResource)
TABLE(rewards)
TABLE(UserTitle)
TABLE(Stone)
TABLE(StoneConvert)
