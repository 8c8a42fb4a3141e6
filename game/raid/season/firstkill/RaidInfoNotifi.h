#pragma once
// The news that somebody was the first in the world to kill the last boss of a raid season. The server writes it as a
// live value, which every game hears; the killer's game adds when he signs in, and where his wheel stopped.
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/text/NJson.h"

class RaidInfoNotifi {
 public:
  static constexpr const char* Record = "RaidNotifi";  ///< among the live values of the branch

  struct NotifiMsg {
    std::string EntranceText, FirstKillText;  ///< keys of formats; {0}: the nickname
    float RemainTime = 0;                     ///< seconds on the strip
    float MoveSpdChatting = 8, MoveSpdInGame = 8;
    JSON_MEMBERS(EntranceText, FirstKillText, RemainTime, MoveSpdChatting, MoveSpdInGame)
  };
  struct UserInfoData {
    std::string UID, nick;
    int iconNum = 0;
    std::int64_t LoginTime = 0;         ///< when he signed in last
    bool isRewardSetComplete = false;   ///< his prize is fixed
    std::vector<int> RewardSelectList;  ///< where the wheel stopped, each time: rows of its prizes. The last one counts
    JSON_MEMBERS(UID, nick, iconNum, LoginTime, isRewardSetComplete, RewardSelectList)
  };

  NotifiMsg UINotifiMsg;
  UserInfoData UserInfo;
  std::int64_t KillBossTime = 0;        ///< when the server heard of it
  std::int64_t EndLoginNotifiTime = 0;  ///< from then on it is no news
  JSON_MEMBERS(UINotifiMsg, UserInfo, KillBossTime, EndLoginNotifiTime)

  bool IsMine() const;
  std::int64_t WheelEnds() const;  ///< until then the killer may turn it

  // The present news of this game.
  static inline std::shared_ptr<RaidInfoNotifi> RaidNotifi;  ///< none when there is none
  static inline bool RaidNotifiSet = false;                  ///< there is one
  static inline std::int64_t LastViewKillBossTime = 0;       ///< of the kill that was announced last
  static inline std::int64_t LastViewKillBossUserLoginTime = 0;

  /// Takes what the live value holds. `isLogin`: it was read while signing in, and is no news to this player.
  static void ServerNotifiCreate(std::string_view RawJsonValue, bool isLogin);
  /// A change that came while no ticker was on the screen, for the next start of a stage.
  static inline std::string Unheard;
  static void CatchUp();

  // The killer's wheel.
  void RewardSelectCall(int Sheetidx);  ///< it has stopped here
  void RewardSelectComplete();          ///< the last stop counts: the server sends the prize
};
