#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>

/// A moment on a calendar, to the second. The game's calendar runs nine hours ahead of UTC (TimeControl). Whatever lies
/// beyond the years 1 to 9999 reads as the first or the last of their days.
struct DateTime {
  std::int64_t Seconds = 0;  ///< since 1970-01-01 00:00 on the same calendar

  static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

  /// The date of a web answer, in UTC: "Thu, 01 Jan 2026 00:00:00 GMT". None for anything else.
  static std::optional<DateTime> FromHttp(const std::string& text);

  int Year() const;
  int Month() const;      ///< 1 to 12
  int Day() const;        ///< 1 to 31
  int DayOfWeek() const;  ///< Sunday 0 to Saturday 6
  int Hour() const;
  int Minute() const;
  int Second() const;
  DateTime Date() const;  ///< midnight of the day
  DateTime AddDays(std::int64_t days) const { return {Seconds + days * 86400}; }
  DateTime AddSeconds(std::int64_t seconds) const;

  auto operator<=>(const DateTime&) const = default;
  friend std::int64_t operator-(DateTime a, DateTime b) { return a.Seconds - b.Seconds; }  ///< in seconds
};
