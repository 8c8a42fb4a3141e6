/*
 * Shows a guild's name and its flag, unpacked from one number into three sprites, or hides the
 * whole node for 0.
 */
#include "game/hud/ranking/RankedGuild.h"

#include "game/guild/GuildMarks.h"

REGISTER_COMPONENT(RankedGuild);

void RankedGuild::Show(const std::string& name, int flag) {
  node().setActive(flag != 0);
  if (flag == 0) return;
  nameLabel->setText(name);
  GuildFlag::Unpack(flag).Show(*flagSprite, *lineSprite, *iconSprite);
}
