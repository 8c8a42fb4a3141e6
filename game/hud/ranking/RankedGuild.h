#pragma once
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"

/// The guild of whoever is chosen on a ranking: flag and name, or nothing.
class RankedGuild : public Component {
 public:
  void Show(const std::string& name, int flag);  ///< as rankings carry it; 0: he has none
  void Hide() { node().setActive(false); }

 private:
  LINK(Sprite, flagSprite);
  LINK(Sprite, lineSprite);
  LINK(Sprite, iconSprite);
  LINK(Label, nameLabel);
};
