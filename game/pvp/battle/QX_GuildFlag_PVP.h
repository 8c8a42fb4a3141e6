#pragma once
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"

/// The flag of the opponent's guild, over the arena. Without a guild there is none.
class QX_GuildFlag_PVP : public Component {
 public:
  void enabled() override { hears.Open(); }
  void disabled() override { hears.Close(); }
  void firstUpdate() override { setFlag(); }

 private:
  void setFlag();
  void Refresh(GameEvent&) { setFlag(); }

  LINK(Node, flag);
  LINK(Sprite, flagSprite);
  LINK(Sprite, lineSprite);
  LINK(Sprite, iconSprite);
  Hearings hears{{GameEventType::Refresh_GuildFlag, {this, &QX_GuildFlag_PVP::Refresh}}};
};
