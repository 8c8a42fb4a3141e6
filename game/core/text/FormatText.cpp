/*
 * Writes numbers, dates and texts into the places of a format, with the signs of the player's
 * language. FormatValues walks the format and hands each place to WriteValue, which chooses by the
 * type held. Numbers go on through WriteNumber and, for a pattern, WritePattern; both end in
 * Write, which rounds and lays out the digits. An empty optional on that way means that the format
 * does not fit, and the public functions then return the format itself.
 */
#include "game/core/text/FormatText.h"

#include <charconv>
#include <cmath>
#include <optional>
#include <utility>

#include "game/core/numbers/WrittenNumber.h"
#include "game/core/time/DateText.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

/// What the player's language writes between digits and behind them.
struct Signs {
  std::string group = ",", point = ".", percent = "%";

  /// Its texts show it by an example: the number 1234.5 in percent, with a sign between the thousands.
  static Signs OfLanguage() {
    Signs signs;
    const std::string example = LocalizationUI::GetUiText("Number_Example");
    std::size_t thousands = example.find("234"), fraction = example.find('5');
    if (!example.starts_with('1') || thousands == example.npos || fraction == example.npos) return signs;
    // With "1.234,5%" thousands is 2 and fraction is 6, so group is the one character at 1, point
    // the one at 5 and percent all from 7 on. A sign may be longer than one byte, and group may be
    // empty, as in "1234,5%".
    signs.group = example.substr(1, thousands - 1);
    signs.point = example.substr(thousands + 3, fraction - thousands - 3);
    signs.percent = example.substr(fraction + 1);
    return signs;
  }
};

struct Layout {
  std::size_t leastWhole = 1;
  std::size_t leastFraction = 0, mostFraction = 0;
  bool grouped = false;
};

std::string Write(WrittenNumber number, const Layout& layout, std::string_view before = "",
                  std::string_view behind = "") {
  // Rounding comes before the split so that a carry reaches the whole part: 9.999 with two digits
  // becomes 10.00.
  number.Round(int(layout.mostFraction));
  std::string whole = number.Whole(), fraction = number.Fraction();
  // A lone zero goes, too, so that "#.##" writes 0.5 as ".5"; leastWhole then puts back the zeros
  // that must stand.
  whole.erase(0, std::min(whole.find_first_not_of('0'), whole.size()));
  if (whole.size() < layout.leastWhole) whole.insert(0, layout.leastWhole - whole.size(), '0');
  if (fraction.size() < layout.leastFraction) fraction.resize(layout.leastFraction, '0');
  const bool hasSigns = !fraction.empty() || (layout.grouped && whole.size() > 3);
  const Signs signs = hasSigns ? Signs::OfLanguage() : Signs();
  // From the right, so that the places still to come do not shift: 1234567 gets a sign at 4 and
  // then at 1.
  if (layout.grouped)
    for (std::size_t at = whole.size(); at > 3;) whole.insert(at -= 3, signs.group);
  // Asked after rounding: -0.04 with one fraction digit is "0.0", not "-0.0".
  std::string text = number.negative && !number.IsZero() ? "-" : "";
  text.append(before).append(whole);
  if (!fraction.empty()) text.append(signs.point).append(fraction);
  return text.append(behind);
}

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

/// "0,0", "0.##", "00", "0%": digits that must stand (0) and digits that may (#), between any other text.
std::optional<std::string> WritePattern(WrittenNumber number, std::string_view pattern) {
  constexpr std::string_view places = "0#", marks = "0#,.";
  std::size_t first = pattern.find_first_of(marks), end = pattern.find_last_of(marks) + 1;
  if (first == pattern.npos) return std::nullopt;
  std::string_view body = pattern.substr(first, end - first);
  std::string_view whole = body.substr(0, body.find('.')), fraction = body.substr(whole.size());
  if (!fraction.empty()) fraction.remove_prefix(1);
  if (body.find_first_not_of(marks) != body.npos || body.find_first_of(places) == body.npos) return std::nullopt;
  if (fraction.find_first_not_of(places) != fraction.npos || whole.starts_with(',') || whole.ends_with(','))
    return std::nullopt;

  Layout layout;
  layout.grouped = whole.find(',') != whole.npos;
  std::size_t must = std::min(whole.find('0'), whole.size());
  // In "0,0" the first 0 is at place 0, and three characters less one comma make 2, so 5 becomes
  // "05".
  layout.leastWhole =
      whole.size() - must - std::size_t(std::count(whole.begin() + std::ptrdiff_t(must), whole.end(), ','));
  layout.leastFraction = fraction.rfind('0') + 1;  // none: npos + 1 is 0
  layout.mostFraction = fraction.size();
  std::string behind(pattern.substr(end));
  // Moving the point two places multiplies by 100 without floating-point arithmetic: 0.456 becomes
  // 45.6, which "0%" writes as 46%.
  if (pattern.find('%') != pattern.npos) number.point += 2;
  if (behind.starts_with('%')) behind.replace(0, 1, Signs::OfLanguage().percent);
  return Write(std::move(number), layout, pattern.substr(0, first), behind);
}

std::optional<std::string> WriteNumber(WrittenNumber number, bool isWhole, std::string_view format) {
  if (format.empty()) return Write(std::move(number), {.mostFraction = 1000});
  std::string_view count = format.substr(1);
  // One letter with up to two digits is a short form. "00" has that shape as well, so a digit or #
  // in front means a pattern.
  if (count.size() > 2 || !std::all_of(count.begin(), count.end(), IsDigit) || IsDigit(format[0]) || format[0] == '#')
    return WritePattern(std::move(number), format);
  std::size_t digits = 2;
  // With no digits behind the letter, from_chars leaves the 2 as it is.
  std::from_chars(count.data(), count.data() + count.size(), digits);
  switch (format[0]) {
    case 'D':
    case 'd': {
      if (!isWhole) return std::nullopt;
      return Write(std::move(number), {.leastWhole = count.empty() ? 1 : std::max<std::size_t>(digits, 1)});
    }
    case 'F':
    case 'f':
      return Write(std::move(number), {.leastFraction = digits, .mostFraction = digits});
    case 'N':
    case 'n':
      return Write(std::move(number), {.leastFraction = digits, .mostFraction = digits, .grouped = true});
    case 'P':
    case 'p':
      number.point += 2;
      return Write(std::move(number), {.leastFraction = digits, .mostFraction = digits, .grouped = true}, "",
                   Signs::OfLanguage().percent);
    default:
      return std::nullopt;
  }
}

std::optional<std::string> WriteValue(const FormatValue& value, std::string_view format) {
  return std::visit(
      [&]<class T>(T held) -> std::optional<std::string> {
        if constexpr (std::is_same_v<T, std::string_view>) {
          return std::string(held);
        } else if constexpr (std::is_same_v<T, DateTime>) {
          return format.empty() ? FormatDate(held, "d") + FormatDate(held, " HH:mm") : FormatDate(held, format);
        } else {
          if constexpr (std::floating_point<T>)
            if (!std::isfinite(held)) return std::isnan(held) ? "NaN" : held < 0 ? "-Infinity" : "Infinity";
          return WriteNumber(WrittenNumber(held), std::integral<T>, format);
        }
      },
      value.value);
}

}  // namespace

std::string FormatNumber(FormatValue number, std::string_view format) {
  return WriteValue(number, format).value_or(std::string(format));
}

std::string FormatValues(std::string_view format, std::span<const FormatValue> values) {
  // Whatever does not fit gives back the whole format, not the part filled so far, and format
  // itself gets shorter on the way.
  const std::string raw(format);
  std::string text;
  // A percent sign right behind a place is written as the language does it.
  bool isBehindPlace = false;
  auto add = [&](std::string_view part) {
    if (std::exchange(isBehindPlace, false) && part.starts_with('%'))
      text += Signs::OfLanguage().percent, part.remove_prefix(1);
    text += part;
  };
  while (!format.empty()) {
    std::size_t brace = std::min(format.find_first_of("{}"), format.size());
    if (brace > 0) add(format.substr(0, brace));
    format.remove_prefix(brace);
    if (format.empty()) break;
    if (format.starts_with("{{") || format.starts_with("}}")) {
      add(format.substr(0, 1));
      format.remove_prefix(2);
      continue;
    }
    std::size_t end = format.find('}'), index = 0;
    if (end == 0 || end == format.npos) return raw;
    std::string_view place = format.substr(1, end - 1);
    auto [rest, fault] = std::from_chars(place.data(), place.data() + place.size(), index);
    if (fault != std::errc() || index >= values.size()) return raw;
    place.remove_prefix(std::size_t(rest - place.data()));
    if (!place.empty() && place[0] != ':') return raw;
    // The min keeps substr inside an empty place, as in "{0}"; otherwise the colon is dropped.
    auto written = WriteValue(values[index], place.substr(std::min<std::size_t>(1, place.size())));
    if (!written) return raw;
    add(*written);
    // Set after add, which clears the flag. The next part, be it text of the format or another
    // value, may then begin with the percent sign.
    isBehindPlace = !written->empty();
    format.remove_prefix(end + 1);
  }
  return text;
}
