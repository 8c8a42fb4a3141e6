/*
 * Turns counts of seconds into short texts for the screen. ConvertSecToTimeTypeString takes the
 * time apart once, as a Duration, and its type picks a layout, either with the unit words of the
 * present language or with digits and colons. ConvertLaterTimeToLang and TimeAgo build on it,
 * while ToRichTextFmt puts a single value into a text and treats percentages by itself.
 */
#include <cmath>
#include <limits>

#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

constexpr std::int64_t minute = 60, hour = 3600, wholeDay = 86400;

template <class T>
T WholeOf(float value) {
  // Converting a float that is NaN or out of range to an integer is undefined, so such values
  // become 0 or the nearest limit first.
  if (std::isnan(value)) return 0;
  // Has to be >=, since the maximum of int rounds up to 2147483648 as a float, which no longer
  // fits.
  if (value >= float(std::numeric_limits<T>::max())) return std::numeric_limits<T>::max();
  if (value <= float(std::numeric_limits<T>::min())) return std::numeric_limits<T>::min();
  return T(value);
}

/// A duration taken apart.
struct Duration {
  // hours counts the whole time, hoursOfDay what is left after full days: 90061 seconds give 1
  // day, 25 hours, 1 hour of the day, 1 minute and 1 second. Negative times keep their sign in the
  // parts.
  explicit Duration(float seconds)
      : exact(seconds),
        total(WholeOf<std::int64_t>(seconds)),
        days(total / wholeDay),
        hours(total / hour),
        hoursOfDay(total % wholeDay / hour),
        minutes(total % hour / minute),
        seconds(WholeOf<int>(seconds) % hour % minute),
        hundredths(WholeOf<int>(seconds * 100) % 100) {}

  // The order matters: members are set up as they are declared, and days and hours are worked out
  // from total.
  float exact;
  std::int64_t total, days, hours, hoursOfDay, minutes, seconds, hundredths;
};

std::string Unit(std::int64_t count, Excel::LanguageEnum word) {
  return FormatText("{0}{1}", count, LocalizationUI::GetUiText(word));
}
std::string Days(const Duration& d) { return Unit(d.days, Excel::LanguageEnum::UI_ETC_121); }
std::string Hours(std::int64_t count) { return Unit(count, Excel::LanguageEnum::UI_ETC_122); }
std::string Minutes(std::int64_t count) { return Unit(count, Excel::LanguageEnum::UI_ETC_123); }
std::string Seconds(const Duration& d) { return Unit(d.seconds, Excel::LanguageEnum::UI_Character_024); }

/// "1d 1h", "1h 2m", "2m 5s", "5s"
std::string TwoUnits(const Duration& d) {
  // A second unit of zero is still written, so exactly one day reads "1d 0h".
  if (d.total >= wholeDay) return Days(d) + " " + Hours(d.hoursOfDay);
  if (d.total >= hour) return Hours(d.hours) + " " + Minutes(d.minutes);
  if (d.minutes >= 1) return Minutes(d.minutes) + " " + Seconds(d);
  return Seconds(d);
}

/// "1d", "1h", "2m", "5s"
std::string OneUnit(const Duration& d) {
  // Cuts off and never rounds up: 3725 seconds are "1h".
  if (d.total >= wholeDay) return Days(d);
  if (d.total >= hour) return Hours(d.hours);
  if (d.minutes >= 1) return Minutes(d.minutes);
  return Seconds(d);
}

/// "1 : 01", "01 : 02", "02 : 05", "5", "0.45"; `colon` stands between days, hours and minutes.
std::string TwoNumbers(const Duration& d, const char* colon) {
  if (d.total >= wholeDay) return FormatText("{0} {1} {2:D2}", d.days, colon, d.hoursOfDay);
  if (d.total >= hour) return FormatText("{0:D2} {1} {2:D2}", d.hours, colon, d.minutes);
  // Below an hour the colon is fixed, so these texts do not blink.
  if (d.minutes >= 1) return FormatText("{0:D2} : {1:D2}", d.minutes, d.seconds);
  // Under one second the exact value is written with two decimals.
  return d.seconds >= 1 ? FormatText("{0}", d.seconds) : FormatText("{0:F2}", d.exact);
}

}  // namespace

std::string TimeControl::ConvertSecToTimeTypeString(double sec, int type) {
  const Duration d{float(sec)};
  const char* blinking = d.seconds % 2 == 0 ? ":" : " ";  // a text that is redrawn every second blinks
  switch (type) {
    case 1:
      return TwoUnits(d);
    case 7:
      return TwoNumbers(d, ":");
    case 8:
      return TwoNumbers(d, blinking);
    case 10:
      if (d.total >= hour) return TwoUnits(d);
      // A negative time shows 0 minutes.
      return Minutes(std::max<std::int64_t>(d.minutes, 0));
    case 11:
      // Hours are left out: 3725.5 seconds give "02 : 05 : 50".
      return FormatText("{0:D2} : {1:D2} : {2:D2}", d.minutes, d.seconds, d.hundredths);
    case 13:
      if (d.total >= wholeDay)
        return FormatText("{0} {1} {2:D2} {3} {4:D2}", d.days, blinking, d.hoursOfDay, blinking, d.minutes);
      if (d.total >= hour) return TwoNumbers(d, blinking);
      return FormatText("{0:D2} : {1:D2}", std::max<std::int64_t>(d.minutes, 0), d.seconds);
    case 14:
      return d.total >= hour ? TwoUnits(d) : OneUnit(d);
    case 15:
      // Minutes join as a third unit from one day on, so 90061 gives "1d 1h 1m"; less than a
      // minute reads "0m".
      if (d.total >= wholeDay) return TwoUnits(d) + " " + Minutes(d.minutes);
      return d.total >= hour ? TwoUnits(d) : Minutes(d.minutes);
    case 16:
      // The limit is 2678400 seconds; one second less still reads "30d".
      if (d.total >= 31 * wholeDay) return LocalizationUI::GetUiText(Excel::LanguageEnum::UI_ETC_120);
      return d.total >= hour ? OneUnit(d) : Minutes(d.minutes);
    case 17:
      // Days are counted into the hours, so 90061 starts with 25.
      return FormatText("{0:D2} : {1:D2} : {2:D2}", d.hours, d.minutes, d.seconds);
    default:
      return OneUnit(d);
  }
}

std::string TimeControl::ConvertLaterTimeToLang(DateTime now, DateTime later) {
  // The order of the two moments makes no difference, as the gap is taken without its sign.
  return ConvertSecToTimeTypeString(double(std::abs(later - now)), 0);
}

std::string TimeControl::ToRichTextFmt(std::string_view place, std::string_view text, double value) {
  // Places without ":P" are left to FormatText; for the others the number is put in by hand, and a
  // percent sign has to stand in the text itself.
  if (place.find(":P") == place.npos) return FormatText(text, value);
  const double percent = value * 100;
  std::string number = FormatText("{0:F}", percent);
  // Decimals stay only below 10 and when they are not zero: 5.25 stays, 5.00 becomes 5, and 12.34
  // is cut to 12. Either separator may come, by language.
  if (percent >= 10 || number.ends_with("00")) number.resize(std::min(number.find_first_of(".,"), number.size()));
  std::string filled(text);
  // Goes on behind the number just put in, so inserted text is not searched again.
  for (std::size_t at = 0; (at = filled.find(place, at)) != filled.npos; at += number.size())
    filled.replace(at, place.size(), number);
  return filled;
}

std::string TimeAgo(double seconds, int layout) {
  // Negative times end here too, so the layout below gets at least 60 seconds.
  if (seconds < double(minute)) return LocalizationUI::GetUiText("UI_JUST_NOW");
  return FormatText(LocalizationUI::GetUiText(Excel::LanguageEnum::UI_ETC_339),
                    TimeControl::ConvertSecToTimeTypeString(seconds, layout));
}
