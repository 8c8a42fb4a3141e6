#include "game/raid/battle/GuildBattleCharPos.h"

TABLE(GuildBattleCharPos)
