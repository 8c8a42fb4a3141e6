/*
 * Does the work of NJson that needs no template: JSON text to engine::Value and back, splitting
 * and finding member names, and reading single numbers and texts. The templates of the header call
 * these while they walk a record. A value that does not fit gives an empty optional or false,
 * which FromValue passes on.
 */
#include "game/core/text/NJson.h"

#include <cmath>
#include <cstdlib>

#include <fmt/format.h>

#include "engine/value/Json.h"
#include "game/core/numbers/BigIntegerExtend.h"

namespace {

bool SameButForCase(std::string_view a, std::string_view b) {
  auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
  return std::ranges::equal(a, b, {}, lower, lower);
}

/// The whole text as one number.
template <class T>
std::optional<T> Parsed(std::string_view text) {
  T number{};
  auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (fault != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

}  // namespace

engine::Value ToJson(const BigIntegerExtend& number) { return number.ToOriginString(true); }

bool FromJson(const engine::Value& value, BigIntegerExtend& number) {
  const std::string* text = value.ifText();
  if (!text) return false;
  try {
    number = *text;
    return true;
  } catch (const std::invalid_argument&) {
    return false;
  }
}

std::string NJson::Write(const engine::Value& value) { return engine::toJson(value); }

std::optional<engine::Value> NJson::Read(std::string_view json) {
  try {
    return engine::fromJson(json);
  } catch (const engine::JsonError&) {
    return std::nullopt;
  }
}

std::vector<std::string_view> NJson::Split(std::string_view names) {
  std::vector<std::string_view> all;
  // The names come from #__VA_ARGS__, as in "ranking, nick", so the blank behind a comma is
  // skipped. The results are views into that text, which has to outlive them.
  for (std::size_t comma; (comma = names.find(',')) != names.npos;
       names.remove_prefix(names.find_first_not_of(' ', comma + 1)))
    all.push_back(names.substr(0, comma));
  all.push_back(names);
  return all;
}

int NJson::MemberOf(const std::vector<std::string_view>& names, std::string_view name, std::size_t expected) {
  if (expected < names.size() && names[expected] == name) return int(expected);
  // Exact names are tried first, so two members that differ only in letter case each find their
  // own.
  auto found = std::ranges::find(names, name);
  if (found == names.end())
    found = std::ranges::find_if(names, [&](std::string_view other) { return SameButForCase(other, name); });
  return found == names.end() ? -1 : int(found - names.begin());
}

double NJson::Shortest(float value) {
  // Widened directly, 0.1f would be about 0.1000000015; by way of the text "0.1" it becomes the
  // double 0.1.
  return std::isfinite(value) ? std::strtod(fmt::format("{}", value).c_str(), nullptr) : value;
}

std::optional<std::int64_t> NJson::Integer(const engine::Value& value) {
  // The keys of maps by number arrive here as texts, too: "12" is read, "12a" is not.
  if (const std::string* text = value.ifText()) return Parsed<std::int64_t>(*text);
  if (value.isNumber() && value == engine::Value(value.integer())) return value.integer();  // a fraction does not fit
  return std::nullopt;
}

/// "NaN" and "inf" are no numbers.
std::optional<double> NJson::Number(const engine::Value& value) {
  const std::string* text = value.ifText();
  std::optional<double> number = text               ? Parsed<double>(*text)
                                 : value.isNumber() ? std::optional(value.number())
                                                    : std::nullopt;
  return number && std::isfinite(*number) ? number : std::nullopt;
}

std::optional<std::string> NJson::Text(const engine::Value& value) {
  if (value.isNull()) return "";
  // A number is taken as its JSON text, so 5 fills a text member with "5"; a boolean does not fit.
  if (value.isNumber()) return engine::toJson(value);
  return value.isText() ? std::optional(value.text()) : std::nullopt;
}
