#pragma once
#include "game/guild/flag/FieldFlag.h"

/// The flag of the player's guild, on the field. It tells the button above it where it stands.
class QX_GuildFlag : public FieldFlag {
 public:
  void enabled() override;
  void disabled() override;

 private:
  void setFlag() override;
  void Restore(GameEvent&) { flag->setActive(isShown); }  // effects of the field may have hidden it

  bool isShown = false;
  Hearings hearsEffects{{GameEventType::ON_PARTICLE_SYSTEM_STOPED, {this, &QX_GuildFlag::Restore}}};
};
