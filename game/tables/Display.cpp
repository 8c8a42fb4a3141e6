#include "game/tables/Display.h"

TABLE(UIResource)
TABLE(rewards)
TABLE(Stone)
