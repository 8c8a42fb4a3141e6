#pragma once
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"

/// The flag of the player's guild, on the field. It tells the button above it where it stands.
class QX_GuildFlag : public Component {
 public:
  void enabled() override { hears.Open(); }
  void disabled() override { hears.Close(); }
  void firstUpdate() override { setFlag(); }

 private:
  void setFlag();
  void Refresh(GameEvent&) { setFlag(); }
  void Restore(GameEvent&) { flag->setActive(isShown); }  // effects of the field may have hidden it

  LINK(Node, flag);
  LINK(Sprite, flagSprite);
  LINK(Sprite, lineSprite);
  LINK(Sprite, iconSprite);
  bool isShown = false;
  Hearings hears{{GameEventType::Refresh_GuildFlag, {this, &QX_GuildFlag::Refresh}},
                 {GameEventType::ON_PARTICLE_SYSTEM_STOPED, {this, &QX_GuildFlag::Restore}}};
};
