/*
 * Adds time to a boost, tells whether it still runs, and translates its kind to a name and back
 * through one table.
 */
#include "game/shop/ShopBuff.h"

#include <limits>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/text/MemberNames.h"

namespace {
constexpr NamedMember<ShopBuff::Status> members[] = {
    {ShopBuff::TIME_SCALE, "TIME_SCALE"},
    {ShopBuff::REVIVE_COOLTIME, "REVIVE_COOLTIME"},
    {ShopBuff::AUTO_SKILL, "AUTO_SKILL"},
    {ShopBuff::AUTO_LEVEL_UP, "AUTO_LEVEL_UP"},
    {ShopBuff::AUTO_TOUCH, "AUTO_TOUCH"},
    {ShopBuff::GOLD_GET_INCREASE, "GOLD_GET_INCREASE"},
    {ShopBuff::SOUL_GET_INCREASE, "SOUL_GET_INCREASE"},
    {ShopBuff::MONSTER_MOVESPEED_INCREASE, "MONSTER_MOVESPEED_INCREASE"},
    {ShopBuff::MONSTER_SPAWNSPEED_INCREASE, "MONSTER_SPAWNSPEED_INCREASE"},
    {ShopBuff::SKILL_COOLTIME, "SKILL_COOLTIME"},
    {ShopBuff::TURBOMODE, "TURBOMODE"},
    {ShopBuff::AUTO_TOUCH_INCREASE_GUAGE, "AUTO_TOUCH_INCREASE_GUAGE"},
    {ShopBuff::GOLD_GET_FIVE_TIMES_INCREASE, "GOLD_GET_FIVE_TIMES_INCREASE"},
    {ShopBuff::SOUL_GET_FIVE_TIMES_INCREASE, "SOUL_GET_FIVE_TIMES_INCREASE"},
};
}  // namespace

std::string ShopBuff::NameOf(Status status) { return MemberName<Status>(members, status); }
std::optional<ShopBuff::Status> ShopBuff::StatusOf(std::string_view nameOrNumber) {
  return FindMember<Status>(members, nameOrNumber);
}

void ShopBuff::apendNewTime(const BigIntegerExtend& seconds) {
  constexpr std::int64_t most = std::numeric_limits<int>::max();  // of seconds at a time: more is a lifetime
  // Less than one second means for ever. Nothing here clears UnLimited, so time added later does
  // not limit the boost again.
  if (seconds < 1) {
    UnLimited = true;
  } else {
    // Compared as a big number, before ToLong: 3000000000 seconds become 2147483647, while 1800
    // pass unchanged.
    TTL.Extend(seconds > most ? most : seconds.ToLong());
  }
  FireBaseStorageControl::UpdateFlagSet();
}

// UnLimited is asked first, because an unlimited boost may have a TTL that has run out or was
// never set.
bool ShopBuff::IsRunning() const { return UnLimited || TTL.Left() > 0; }
