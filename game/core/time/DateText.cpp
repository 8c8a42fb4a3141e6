/*
 * Writes dates by patterns of letters and moves moments onto the player's clock. FormatDate cuts
 * the pattern into runs of one repeated sign, copies quoted and escaped parts, and lets PartOf
 * turn each other run into a number, a name or itself. Names come from Culture, which looks them
 * up in the localized texts and falls back to en-US, then to plain numbers.
 */
#include "game/core/time/DateText.h"

#include <fmt/format.h>

#include "engine/device/Device.h"
#include "engine/frame/World.h"
#include "game/core/Game.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

/// How a culture writes dates: texts whose keys carry its name.
class Culture {
 public:
  explicit Culture(std::string_view name)
      : name_(name.empty() ? LocalizationUI::GetUiText(Excel::LanguageEnum::StandbyScreenText_011) : name) {}

  /// One of the names in a list; its number from 1 where there is no such list.
  std::string Name(std::string_view list, int place) const {
    // The names are parted by commas: place 1 in "AM,PM" drops "AM," and returns "PM". An empty
    // list gives place + 1, so month names turn into 1 to 12.
    std::string names = Text(list);
    std::string_view rest = names;
    for (int i = 0; i < place && !rest.empty(); i++) rest.remove_prefix(std::min(rest.find(',') + 1, rest.size()));
    return rest.empty() ? fmt::format("{}", place + 1) : std::string(rest.substr(0, rest.find(',')));
  }
  std::string ShortDate() const {
    std::string pattern = Text("Short");
    // A text of one sign or none does not count as a pattern.
    return pattern.size() > 1 ? pattern : "yyyy-MM-dd";
  }

 private:
  std::string Text(std::string_view what) const {
    for (std::string_view name : {std::string_view(name_), std::string_view("en-US")}) {
      // A text equal to its own key counts as missing, and the next culture is tried.
      std::string key = fmt::format("Date_{}_{}", name, what), text = LocalizationUI::GetUiText(key);
      if (text != key) return text;
    }
    return {};
  }
  std::string name_;
};

std::string PartOf(DateTime at, char letter, std::size_t count, const Culture& culture) {
  // The length of the run is the least number of digits, filled up with zeros and capped at 9:
  // "mm" turns 7 into "07".
  auto number = [count](int value) { return fmt::format("{:0{}}", value, std::min<std::size_t>(count, 9)); };
  switch (letter) {
    case 'y':
      return count < 3 ? number(at.Year() % 100) : number(at.Year());
    case 'M':
      return count < 3 ? number(at.Month()) : culture.Name(count == 3 ? "ShortMonths" : "Months", at.Month() - 1);
    case 'd':
      return count < 3 ? number(at.Day()) : culture.Name(count == 3 ? "ShortDays" : "Days", at.DayOfWeek());
    case 'H':
      return number(at.Hour());
    case 'h':
      // Hour 0 gives 11 % 12 + 1 = 12, and hour 13 gives 24 % 12 + 1 = 1.
      return number((at.Hour() + 11) % 12 + 1);
    case 'm':
      return number(at.Minute());
    case 's':
      return number(at.Second());
    case 't':
      return culture.Name("Halves", at.Hour() / 12);
    default:
      // Signs beyond ASCII come here byte by byte and leave in the same order, so "월" passes
      // through whole.
      return std::string(count, letter);
  }
}

}  // namespace

std::string FormatDate(DateTime at, std::string_view pattern, std::string_view culture) {
  const Culture names(culture);
  // Has to outlive the loop, since pattern becomes a view of it.
  const std::string shortDate = pattern == "d" ? names.ShortDate() : "";
  if (pattern == "d") pattern = shortDate;
  std::string text;
  while (!pattern.empty()) {
    char letter = pattern[0];
    std::size_t count = std::min(pattern.find_first_not_of(letter), pattern.size());
    if (letter == '\'') {
      // A quote that is never closed runs to the end of the pattern.
      std::size_t end = std::min(pattern.find('\'', 1), pattern.size());
      text += pattern.substr(1, end - 1);
      count = std::min(end + 1, pattern.size());
    } else if (letter == '\\') {
      text += pattern.substr(1, 1);
      count = std::min<std::size_t>(2, pattern.size());
    } else {
      text += PartOf(at, letter, count, names);
    }
    pattern.remove_prefix(count);
  }
  return text;
}

DateTime OwnTime(std::int64_t moment) {
  return DateTime{}.AddSeconds(moment).AddSeconds(Game::World().device().zoneMinutes() * 60);
}

std::string CalendarMark() {
  // OwnTime(0) holds nothing but the player's offset from UTC, so comparing it with BaseTime
  // compares the two clocks.
  return OwnTime(0) == TimeControl::BaseTime ? std::string() : fmt::format(" (UTC+{})", TimeControl::TZ);
}
