#pragma once
// What a guild has learned, in words: "Gold from stages", "+7%".
#include <string>

namespace Excel {
struct GuildPassive;
}

namespace GuildBonusText {
std::string Name(const Excel::GuildPassive& passive);
/// With two decimals where its stat has any.
std::string Value(const Excel::GuildPassive& passive, float value);
/// As the flag in the field tells it: percents are rounded, halves to the even neighbour.
std::string Rounded(const Excel::GuildPassive& passive, float value);
}  // namespace GuildBonusText
