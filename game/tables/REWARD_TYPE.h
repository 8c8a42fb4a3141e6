#pragma once
#include <optional>
#include <string>
#include <string_view>

/// What can be won, owned or paid with. The numbers stand in sheets, the names in stored accounts.
enum class REWARD_TYPE : int {
#define REWARD(name, value) name = value,
#include "game/tables/RewardTypes.inc"
};

/// The member's name; the decimal number of a value that is none.
std::string NameOf(REWARD_TYPE type);
/// The member of this name or number, if there is one.
std::optional<REWARD_TYPE> RewardTypeOf(std::string_view nameOrNumber);
/// So that template files may say currency="GOLD".
bool readSetting(std::string_view text, REWARD_TYPE& type);
