#pragma once
#include <string>

#include "game/tables/RewardItem.h"

namespace engine {
class Sprite;
}
namespace Excel {
struct GuildBoxData;
}

/// What is in a guild's box, as its screens show it.
struct GuildBoxReward {
  explicit GuildBoxReward(const Excel::GuildBoxData& box);
  void ShowIcon(engine::Sprite& icon) const;

  RewardItem item;
  std::string title = "???", description = "???";
};
