#include "game/core/time/DateTime.h"

#include <chrono>
#include <cstdio>
#include <string_view>

using namespace std::chrono;

namespace {
sys_days dayOf(DateTime at) { return floor<days>(sys_seconds(seconds(at.Seconds))); }
int secondOfDay(DateTime at) { return int(at.Seconds - dayOf(at).time_since_epoch().count() * 86400); }
}  // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
  sys_days date = std::chrono::year(year) / month / day;
  return {date.time_since_epoch().count() * 86400LL + hour * 3600 + minute * 60 + second};
}

std::optional<DateTime> DateTime::FromHttp(const std::string& text) {
  constexpr std::string_view months = "JanFebMarAprMayJunJulAugSepOctNovDec";
  int d = 0, y = 0, h = 0, m = 0, s = 0, end = 0;
  char name[4] = "";
  std::sscanf(text.c_str(), "%*3[A-Za-z], %2d %3[A-Za-z] %4d %2d:%2d:%2d GMT%n", &d, name, &y, &h, &m, &s, &end);
  size_t month = months.find(name);
  bool whole = end > 0 && size_t(end) == text.size() && month != months.npos && month % 3 == 0;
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
