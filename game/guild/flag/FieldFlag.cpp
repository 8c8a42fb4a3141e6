/*
 * Switches the flag node by whether there is a look, and paints three sprites from it.
 */
#include "game/guild/flag/FieldFlag.h"

void FieldFlag::Show(const std::optional<GuildFlag>& look) {
  flag->setActive(look.has_value());
  if (look) look->Show(*flagSprite, *lineSprite, *iconSprite);
}
