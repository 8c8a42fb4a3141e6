#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

/// The news that somebody was the first in the world to kill a raid boss. Stand-in until the raids are built: no such
/// news is ever held.
class RaidInfoNotifi {
 public:
  struct {
    std::string EntranceText, FirstKillText;  ///< keys of formats; {0}: the nickname
    float RemainTime = 10;                    ///< seconds on the strip
    float MoveSpdInGame = 8;
  } UINotifiMsg;
  struct {
    std::string UID, nick;
    int iconNum = 0;
  } UserInfo;

  static inline std::shared_ptr<const RaidInfoNotifi> RaidNotifi;
  static inline bool RaidNotifiSet = false;             ///< it is news at present
  static inline std::int64_t LastViewKillBossTime = 0;  ///< of the news shown last
  static void ServerNotifiCreate(std::string_view /*RawJsonValue*/, bool /*isLogin*/) {}
};
