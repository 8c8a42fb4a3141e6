#pragma once
#include <optional>

#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"
#include "game/guild/GuildMarks.h"

/// The flag of a guild over a field. Whose it is says the class that derives from this.
class FieldFlag : public Component {
 public:
  void enabled() override { hears.Open(); }
  void disabled() override { hears.Close(); }
  void firstUpdate() override { setFlag(); }

 protected:
  virtual void setFlag() = 0;                       ///< again whenever the player's guild has changed
  void Show(const std::optional<GuildFlag>& look);  ///< none: there is no guild
  LINK(Node, flag);

 private:
  void Refresh(GameEvent&) { setFlag(); }

  LINK(Sprite, flagSprite);
  LINK(Sprite, lineSprite);
  LINK(Sprite, iconSprite);
  Hearings hears{{GameEventType::Refresh_GuildFlag, {this, &FieldFlag::Refresh}}};
};
