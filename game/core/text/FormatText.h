#pragma once
// Fills the formats that texts of the game carry: "{0} / {1:D2}", "{0:F2}%".
//
// Formats come with the downloaded texts, so a bad one must not stop anything: it is shown as it stands.
//
// A place may ask for D2 (a whole number with at least two digits), F2 (two fraction digits), N0 (with thousands
// groups), P0 (in percent), or for a pattern such as "0,0", "00", "0.##" or "0%". The digit behind F, N and P is 2 when
// it is left out. A date takes the patterns of DateText.h: "{0:yyyy-MM-dd}". A big number has no text of its own: give
// one of its forms.
//
// Numbers are written as the player's language does it: 1,234.5% is "1.234,5 %" in German. So none of these texts is
// for what is stored or read again. Only the short form of big numbers, "1.53a", is the same everywhere.
#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "game/core/time/DateTime.h"

/// What may fill a place: a whole number, a float, a double, a date or a text. It only refers to the text.
class FormatValue {
 public:
  template <std::integral T>
    requires(!std::same_as<T, bool> && !std::same_as<T, char>)
  FormatValue(T number) {
    if constexpr (std::signed_integral<T>)
      value = std::int64_t(number);
    else
      value = std::uint64_t(number);
  }
  FormatValue(float number) : value(number) {}
  FormatValue(double number) : value(number) {}
  FormatValue(DateTime date) : value(date) {}
  FormatValue(std::string_view text) : value(text) {}
  FormatValue(const std::string& text) : value(std::string_view(text)) {}
  FormatValue(const char* text) : value(std::string_view(text)) {}

  std::variant<std::int64_t, std::uint64_t, float, double, DateTime, std::string_view> value;
};

std::string FormatValues(std::string_view format, std::span<const FormatValue> values);

template <class... Values>
std::string FormatText(std::string_view format, const Values&... values) {
  return FormatValues(format, std::array<FormatValue, sizeof...(Values)>{FormatValue(values)...});
}

/// One number by what stands behind the colon: FormatNumber(1234, "0,0") is "1,234". A percent sign of its own goes
/// into the format, too: FormatText("{0:F1}%", 12.5).
std::string FormatNumber(FormatValue number, std::string_view format);
