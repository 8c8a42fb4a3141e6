#include "game/tables/Sounds.h"

TABLE(Sound)
