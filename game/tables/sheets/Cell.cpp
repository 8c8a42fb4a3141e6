/*
 * Turns the text of one cell into a value, or throws CellError. ReadCell picks a reader by kind.
 * Single whole numbers go through Whole, which takes plain digits only, while whole numbers in
 * lists go through Written, which also takes a point and an exponent as long as the result is
 * whole. Fractions are checked by Written before from_chars converts them. Single numbers are
 * trimmed, list elements are not.
 */
#include "game/tables/sheets/Cell.h"

#include <charconv>

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {
namespace {

constexpr std::string_view white = " \n\v\f\r";

bool digit(char c) { return c >= '0' && c <= '9'; }

// For a cell of nothing but white, find_last_not_of gives npos, and npos + 1 wraps to 0, so the
// result is empty.
std::string_view Trimmed(std::string_view cell) {
  cell.remove_prefix(std::min(cell.find_first_not_of(white), cell.size()));
  return cell.substr(0, cell.find_last_not_of(white) + 1);
}

/// A number as it is written, taken apart.
struct Written {
  bool negative = false;
  std::string_view whole, fraction;
  long exponent = 0;

  /// Refuses what is no number. Digits must stand on one side of the point at least.
  explicit Written(std::string_view text) {
    std::size_t at = 0;
    if (at < text.size() && (text[at] == '+' || text[at] == '-')) negative = text[at++] == '-';
    auto digits = [&] {
      std::size_t from = at;
      while (at < text.size() && digit(text[at])) at++;
      return text.substr(from, at - from);
    };
    whole = digits();
    if (at < text.size() && text[at] == '.') {
      at++;
      fraction = digits();
    }
    if (whole.empty() && fraction.empty()) throw CellError("is no number");
    if (at < text.size() && (text[at] == 'e' || text[at] == 'E')) {
      at++;
      bool down = false;
      if (at < text.size() && (text[at] == '+' || text[at] == '-')) down = text[at++] == '-';
      auto power = digits();
      if (power.empty()) throw CellError("is no number");
      // No cell means more than this, and a longer exponent would not fit.
      if (std::from_chars(power.data(), power.data() + power.size(), exponent).ec != std::errc() || exponent > 5000)
        exponent = 5000;
      if (down) exponent = -exponent;
    }
    if (at != text.size()) throw CellError("is no number");
  }

  /// Where the first digit that is not 0 stands, counted from the point: 0 for 0.5, 1 for 5, 2 for 50.
  long magnitude() const {
    if (auto first = whole.find_first_not_of('0'); first != whole.npos) return long(whole.size() - first) + exponent;
    return -long(std::min(fraction.find_first_not_of('0'), fraction.size())) + exponent;
  }

  /// The digits of a whole number ("3.0" and "3e2" are whole).
  std::string wholeDigits() const {
    // The digits without their point, and where the point falls in them. For -50e-1 that is 50 and
    // 1: the 0 behind the point may go, which leaves -5. For 3e2 it is 3 and 3, filled up to 300.
    // For 3.5 the 5 behind the point is refused.
    std::string digits = std::string(whole) + std::string(fraction);
    long point = long(whole.size()) + exponent;
    // The point can fall before the first digit, as in 5e-3, where it is -2; the check then starts
    // at 0.
    for (long i = std::max(point, 0L); i < long(digits.size()); i++)
      if (digits[std::size_t(i)] != '0') throw CellError("is no whole number");
    if (digits.find_first_not_of('0') == digits.npos || point <= 0) return "0";
    if (point > 5000) throw CellError("is out of range");
    digits.resize(std::size_t(point), '0');
    return (negative ? "-" : "") + digits;
  }
};

template <class T>
T WholeFromDigits(std::string_view digits) {
  T value{};
  // from_chars takes no minus for an unsigned type, so -0 is answered here; -1 goes on and is
  // refused below.
  if (std::is_unsigned_v<T> && digits.starts_with('-') && digits.find_first_not_of("-0") == digits.npos) return 0;
  auto [end, fault] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
  if (fault != std::errc() || end != digits.data() + digits.size()) throw CellError("is out of range");
  return value;
}

template <>
BigIntegerExtend WholeFromDigits(std::string_view digits) {
  return digits;
}

template <class T>
T Whole(std::string_view cell) {
  std::string_view text = Trimmed(cell), digits = text;
  if (digits.starts_with('+') || digits.starts_with('-')) digits.remove_prefix(1);
  // Only one sign was taken off, so +-3 fails here. Empty needs its own check, because all_of
  // holds when there are no digits at all.
  if (digits.empty() || !std::all_of(digits.begin(), digits.end(), digit)) throw CellError("is no whole number");
  return WholeFromDigits<T>(text.starts_with('+') ? digits : text);
}

template <class T>
T Floating(std::string_view text) {
  Written written(text);  // from_chars alone would take "nan" and "inf"
  if (text.starts_with('+')) text.remove_prefix(1);
  T value{};
  auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), value);
  // from_chars reports too large and too small alike. 1e39 has the magnitude 40 and is refused;
  // 1e-60 has -59 and becomes 0.
  if (fault == std::errc::result_out_of_range) {
    if (written.magnitude() > 0) throw CellError("is out of range");
    return 0;
  }
  return value;
}

/// Commas may stand between the digits before the point.
float Grouped(std::string_view cell) {
  std::string_view text = Trimmed(cell);
  if (text.find(',') == text.npos) return Floating<float>(text);
  std::string plain;
  bool before = true, digits = false;
  for (char c : text) {
    if (c == '.' || c == 'e' || c == 'E') before = false;
    // A comma before the first digit or after the point is kept, so that Floating refuses it:
    // 1,000.5 becomes 1000.5, but 1.0,5 fails. Groups of three are not required.
    if (c == ',' && before && digits) continue;
    digits |= digit(c);
    plain += c;
  }
  return Floating<float>(plain);
}

/// The elements between the two brackets. Whatever stands in the place of a bracket is dropped.
template <class T, class F>
void List(std::string_view cell, void* value, F&& element) {
  auto continues = [](char c) { return (c & 0xC0) == 0x80; };  // the rest of a character of several bytes
  auto& list = *static_cast<std::vector<T>*>(value);
  std::size_t first = 1, last = cell.size();
  while (first < cell.size() && continues(cell[first])) first++;
  // Steps back at least once, over the closing bracket, and further while it stands on a later
  // byte of a character. In éaé, 5 bytes in UTF-8, first is 2 and last becomes 3, which leaves a.
  while (last > 0 && continues(cell[--last])) {
  }
  if (cell.empty() || last < first) throw CellError("is no list: write [1,2,3]");
  cell = cell.substr(first, last - first);
  list.reserve(1 + std::size_t(std::count(cell.begin(), cell.end(), ',')));
  for (std::size_t comma; (comma = cell.find(',')) != cell.npos; cell.remove_prefix(comma + 1))
    list.push_back(element(cell.substr(0, comma)));
  // What follows the last comma is an element even when it is empty. So [] gives one empty text,
  // while a list of numbers refuses it.
  list.push_back(element(cell));
}

template <class T>
T WholeElement(std::string_view text) {
  return WholeFromDigits<T>(Written(text).wholeDigits());
}

}  // namespace

void ReadCell(CellKind kind, std::string_view cell, void* value) {
  // The type comes from what the reader returns and is not compared with the kind, so value must
  // point to just that type. A refused cell leaves a single value as it was, since reading comes
  // first; List appends in place and expects an empty vector.
  auto set = [value]<class T>(T read) { *static_cast<T*>(value) = std::move(read); };
  switch (kind) {
    case CellKind::Int:
      return set(Whole<int>(cell));
    case CellKind::Long:
      return set(Whole<std::int64_t>(cell));
    case CellKind::UInt:
      return set(Whole<std::uint32_t>(cell));
    case CellKind::ULong:
      return set(Whole<std::uint64_t>(cell));
    case CellKind::Integer:
      return set(Whole<BigIntegerExtend>(cell));
    case CellKind::Float:
      return set(Grouped(cell));
    case CellKind::Text:
      return set(std::string(cell));
    case CellKind::TextKey:
      return set(LocalizeString(std::string(cell)));
    case CellKind::IntList:
      return List<int>(cell, value, WholeElement<int>);
    case CellKind::ULongList:
      return List<std::uint64_t>(cell, value, WholeElement<std::uint64_t>);
    case CellKind::IntegerList:
      return List<BigIntegerExtend>(cell, value, WholeElement<BigIntegerExtend>);
    case CellKind::FloatList:
      return List<float>(cell, value, Floating<float>);
    case CellKind::DoubleList:
      return List<double>(cell, value, Floating<double>);
    case CellKind::TextList:
      return List<std::string>(cell, value, [](auto text) { return std::string(text); });
    case CellKind::TextKeyList:
      return List<LocalizeString>(cell, value, [](auto text) { return LocalizeString(std::string(text)); });
  }
}

}  // namespace Excel
