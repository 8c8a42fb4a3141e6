/*
 * Converts reward types to names and back, with one table built from the same list as the enum, so
 * both stay in step.
 */
#include "game/tables/REWARD_TYPE.h"

#include "game/core/text/MemberNames.h"

namespace {
constexpr NamedMember<REWARD_TYPE> members[] = {
#define REWARD(name, value) {REWARD_TYPE::name, #name},
#include "game/tables/RewardTypes.inc"
};
}  // namespace

std::string NameOf(REWARD_TYPE type) { return MemberName<REWARD_TYPE>(members, type); }
std::optional<REWARD_TYPE> RewardTypeOf(std::string_view nameOrNumber) {
  return FindMember<REWARD_TYPE>(members, nameOrNumber);
}

bool readSetting(std::string_view text, REWARD_TYPE& type) {
  auto found = RewardTypeOf(text);
  // Unknown text leaves type as it was, so a default set by the caller survives.
  if (found) type = *found;
  return found.has_value();
}
