#pragma once
#include "game/guild/flag/FieldFlag.h"

/// The flag of the opponent's guild, over the arena. Without a guild there is none.
class QX_GuildFlag_PVP : public FieldFlag {
  void setFlag() override;
};
