#pragma once
// The game clock: what every subsystem stores and compares. It starts on the device's clock; once the server's time is
// known it runs on from there by real time, and changing the device's clock has no effect.
//
// Measure short spans with RealtimeSinceStartup: the clock jumps when the first answer of the server comes.
#include <cstdint>
#include <string>
#include <string_view>

#include "game/core/time/DateTime.h"

class TimeControl {
 public:
  static constexpr int TZ = 9;              ///< hours by which the game's calendar runs ahead of UTC
  static constexpr double GapTime = 32400;  ///< the same in seconds
  /// Where the game's calendar begins: a stored second count becomes a date by adding it to this.
  static constexpr DateTime BaseTime{32400};

  // Written by UpdateTime only.
  static inline float CurrentDeltaTime = 0;       ///< seconds that the last frame took
  static inline double RealtimeSinceStartup = 0;  ///< real seconds since the start
  static inline double CurTime = 0;               ///< seconds since 1970-01-01 00:00 UTC

  static void UpdateTime();  ///< once a frame, by whoever is in charge of the scene
  static std::int64_t Secs() { return std::int64_t(CurTime); }
  static double toSecs() { return CurTime; }
  /// Now on the game's calendar: days, weekdays and weeks turn at 15:00 UTC.
  static DateTime UTCNOW() { return BaseTime.AddSeconds(Secs()); }

  static double ServerTime();  ///< the last stamp, as seconds since 1970-01-01 00:00 UTC
  static void SetServerTime(
      double sinceBaseTime);  ///< counts from BaseTime, so 32,400 less than what ServerTime answers

  /// A duration as text, in one of the layouts that screens ask for by number.
  static std::string ConvertSecToTimeTypeString(double sec, int type);
  static std::string ConvertLaterTimeToLang(DateTime now, DateTime later);
  /// Fills the one place of a text, given as it stands there. A place with ":P" takes the value in percent, without a
  /// sign.
  static std::string ToRichTextFmt(std::string_view place, std::string_view text, double value);

 private:
  static inline double serverTime = 0;  // counted from BaseTime
  static inline double clientTime = 0;  // RealtimeSinceStartup when it was stored
  static inline bool isSetServerTime = false;
  friend struct TimeControlReset;
};
