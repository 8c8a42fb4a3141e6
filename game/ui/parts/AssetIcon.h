#pragma once
#include "game/tables/REWARD_TYPE.h"

namespace engine {
class Sprite;
}

/// Shows the icon of a kind of reward. False, and nothing changed, when it has none.
bool SetAssetIcon(engine::Sprite& sprite, REWARD_TYPE type);
