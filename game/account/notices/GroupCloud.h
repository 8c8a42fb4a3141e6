#pragma once
// What the player reads when his cloud is in trouble depends on whose it is: his own disk, or the cloud of his group.
#include <cstdint>
#include <string>

bool IsInGroup();

/// Nothing can be saved.
std::string NoRoomText();

/// Nobody gets in. `reason`: what the cloud says, in English. Of the player's own disk it tells him, or our support,
/// what is broken; of a group's cloud its keeper finds it in his log.
std::string NoEntryText(const std::string& reason);

/// Whether the last account that was saved on this device was more than a beginning: it had a name, or a wave won.
bool HasPlayedHere();
void NotePlayed(bool has);

/// The account names another sign-in than the game's own. One that is earlier (both in seconds, 0 for none) is no other
/// device: whoever runs the group's cloud has put its folder back.
std::string OtherSignInText(std::int64_t other, std::int64_t own);
