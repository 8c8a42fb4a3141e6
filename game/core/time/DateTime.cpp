/*
 * Turns a count of seconds into the parts of a date and back, with the calendar of std::chrono.
 * The parts are read through onCalendar, which clamps to the years 1 to 9999, while the stored
 * count itself may lie beyond them.
 */
#include "game/core/time/DateTime.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <string_view>

using namespace std::chrono;

namespace {
// 86399 is the last second of a day, 24 * 3600 - 1.
constexpr sys_seconds firstSecond = sys_days(year(1) / January / 1),
                      lastSecond = sys_days(year(9999) / December / 31) + 86399s;

sys_seconds onCalendar(DateTime at) {
  return std::clamp(sys_seconds(std::chrono::seconds(at.Seconds)), firstSecond, lastSecond);
}
// floor rounds down before 1970 too: second -1 belongs to December 31, 1969, and is second 86399
// of that day.
sys_days dayOf(DateTime at) { return floor<days>(onCalendar(at)); }
int secondOfDay(DateTime at) { return int((onCalendar(at) - dayOf(at)).count()); }
}  // namespace

DateTime DateTime::AddSeconds(std::int64_t seconds) const {
  DateTime sum;
  // A sum too large for 64 bits becomes the calendar's first or last second, by the sign of what
  // was added.
  if (__builtin_add_overflow(Seconds, seconds, &sum.Seconds))
    sum.Seconds = (seconds < 0 ? firstSecond : lastSecond).time_since_epoch().count();
  return sum;
}

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
  sys_days date = std::chrono::year(year) / month / day;
  return {date.time_since_epoch().count() * 86400LL + hour * 3600 + minute * 60 + second};
}

std::optional<DateTime> DateTime::FromHttp(const std::string& text) {
  constexpr std::string_view months = "JanFebMarAprMayJunJulAugSepOctNovDec";
  int d = 0, y = 0, h = 0, m = 0, s = 0, end = 0;
  char name[4] = "";
  // %n sets end only once everything up to GMT has matched, so a partial match leaves 0; comparing
  // it with the size turns away trailing text. The weekday is skipped and not held against the
  // date.
  std::sscanf(text.c_str(), "%*3[A-Za-z], %2d %3[A-Za-z] %4d %2d:%2d:%2d GMT%n", &d, name, &y, &h, &m, &s, &end);
  size_t month = months.find(name);
  // Names start at multiples of 3: "Feb" at 3 gives month 3 / 3 + 1 = 2, while "anF" at 1 is
  // refused.
  bool whole = end > 0 && size_t(end) == text.size() && month != months.npos && month % 3 == 0;
  // %2d also reads signs, hence the checks below 0. Second 60, a leap second, is taken and runs
  // into the next minute.
  if (!whole || !(year(y) / int(month / 3 + 1) / d).ok() || h > 23 || m > 59 || s > 60 || h < 0 || m < 0 || s < 0)
    return {};
  return Of(y, int(month / 3 + 1), d, h, m, s);
}

int DateTime::Year() const { return int(year_month_day(dayOf(*this)).year()); }
int DateTime::Month() const { return int(unsigned(year_month_day(dayOf(*this)).month())); }
int DateTime::Day() const { return int(unsigned(year_month_day(dayOf(*this)).day())); }
int DateTime::DayOfWeek() const { return int(weekday(dayOf(*this)).c_encoding()); }
int DateTime::Hour() const { return secondOfDay(*this) / 3600; }
int DateTime::Minute() const { return secondOfDay(*this) / 60 % 60; }
int DateTime::Second() const { return secondOfDay(*this) % 60; }
DateTime DateTime::Date() const { return {Seconds - secondOfDay(*this)}; }
