#pragma once
#include <string>
#include <string_view>

#include "game/core/time/DateTime.h"

/// A date by a pattern of letters, such as "dddd, MMMM d", "yyyy-MM-dd HH:mm" or "yyyy'.'MM'.'dd'T'":
///
///   yyyy yy          the year                 HH H hh h   the hour, of 24 and of 12
///   MMMM MMM MM M    the month                mm m ss s   minute and second
///   dddd ddd dd d    the day                  tt          which half of the day
///
/// What stands between ' or behind \ stays as it is, and so does every other sign. A single "d" is the whole short
/// date. The names come from the texts of a culture ("Date_en-US_Days"); without one, from that of the present
/// language.
std::string FormatDate(DateTime at, std::string_view pattern, std::string_view culture = {});

/// A moment, in seconds since 1970, on the player's own clock: so screens show when something was or will be. What the
/// game counts by its days stays on its own calendar (TimeControl).
DateTime OwnTime(std::int64_t moment);

/// What stands behind weekdays that the game's calendar rules: " (UTC+9)", or nothing for a player whose clock runs
/// with it.
std::string CalendarMark();

/// How long ago something was: "3m ago", in one of the layouts of TimeControl::ConvertSecToTimeTypeString. Within the
/// first minute, and for a clock that runs behind: "Just now".
std::string TimeAgo(double seconds, int layout);
