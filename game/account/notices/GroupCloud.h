#pragma once
// What the player reads when his cloud is in trouble depends on whose it is: his own disk, or the cloud of his group.
#include <string>

bool IsInGroup();

/// Nothing can be saved.
std::string NoRoomText();

/// Nobody gets in. `reason`: what the cloud says, in English. Of the player's own disk it tells him, or our support,
/// what is broken; of a group's cloud its keeper finds it in his log.
std::string NoEntryText(const std::string& reason);
