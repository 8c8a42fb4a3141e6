#include "game/core/DateTime.h"

#include <chrono>

using namespace std::chrono;

namespace {
sys_days dayOf(DateTime at) { return floor<days>(sys_seconds(seconds(at.Seconds))); }
int secondOfDay(DateTime at) { return int(at.Seconds - dayOf(at).time_since_epoch().count() * 86400); }
}  // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
  sys_days date = std::chrono::year(year) / month / day;
  return {date.time_since_epoch().count() * 86400LL + hour * 3600 + minute * 60 + second};
}

int DateTime::Year() const { return int(year_month_day(dayOf(*this)).year()); }
int DateTime::Month() const { return int(unsigned(year_month_day(dayOf(*this)).month())); }
int DateTime::Day() const { return int(unsigned(year_month_day(dayOf(*this)).day())); }
int DateTime::DayOfWeek() const { return int(weekday(dayOf(*this)).c_encoding()); }
int DateTime::Hour() const { return secondOfDay(*this) / 3600; }
int DateTime::Minute() const { return secondOfDay(*this) / 60 % 60; }
int DateTime::Second() const { return secondOfDay(*this) % 60; }
DateTime DateTime::Date() const { return {Seconds - secondOfDay(*this)}; }
