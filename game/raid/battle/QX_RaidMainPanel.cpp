#include "game/raid/battle/QX_RaidMainPanel.h"

REGISTER_COMPONENT(QX_RaidMainPanel);
