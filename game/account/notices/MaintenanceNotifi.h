#pragma once
// When the servers are closed: a countdown before it, and nobody plays while it lasts.
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "game/core/text/NJson.h"

class MaintenanceNotifi {
 public:
  // In seconds since 1970, both ends included.
  std::int64_t StartTime = 0;
  std::int64_t EndTime = 0;
  std::int64_t ViewStartTime = 10;  ///< how many seconds before the start the countdown begins
  float MoveSpd = 8;                ///< of its ticker
  // By the name of a language. {0}: the start or the end in the player's own time; {1}: the time that is left.
  std::map<std::string, std::string> Message, EndMessage;
  JSON_MEMBERS(StartTime, EndTime, ViewStartTime, MoveSpd, Message, EndMessage)

  static inline std::shared_ptr<const MaintenanceNotifi> resultData;  ///< the last one that came
  static inline bool isInitMaintenance = false;                       ///< it counts; false once it was withdrawn
  /// Takes a new record, or its withdrawal, and tells the screens.
  static void ServerNotifiCreate(std::string_view RawJsonValue);

  /// What every screen asks before it lets anybody play.
  static bool isMainTenanceTime() { return isInitMaintenance && resultData->isMainTenance(); }
  bool isMainTenance() const;
  bool isViewMainTenanceNotifi() const;  ///< it is still to come

  std::string RemainString() const;       ///< the countdown
  static std::string MaintenancString();  ///< why nobody plays

  // While nobody looks at the game the question is another one: only a maintenance that both began and ended meanwhile
  // counts, since the account was changed behind the game's back. One that still runs counts when the player is back.
  static void SetPauseTime();
  static void ResetPause() { isPaused = false; }
  static inline std::int64_t PauseTime = 0;
  static inline bool isPaused = false;
};
