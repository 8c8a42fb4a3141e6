/*
 * Turns machine numbers into decimal digits and a point position, which Round then shortens and
 * Whole and Fraction cut into text. The digits stand behind the point, so 125 is "125" with point
 * 3 and 0.00005 is "5" with point -4. Zeros between the digits and the point are not stored; Whole
 * and Fraction put them in.
 */
#include "game/core/numbers/WrittenNumber.h"

#include <cmath>
#include <cstdlib>

#include <fmt/format.h>

// The cast comes before the minus, so the smallest int64 gets its magnitude of 2^63 without signed
// overflow.
WrittenNumber::WrittenNumber(std::int64_t value)
    : WrittenNumber(value < 0 ? -std::uint64_t(value) : std::uint64_t(value)) {
  negative = value < 0;
}

WrittenNumber::WrittenNumber(std::uint64_t value) : digits(fmt::format_int(value).str()) { point = int(digits.size()); }

WrittenNumber::WrittenNumber(double value, int significant) : negative(std::signbit(value)) {
  // No float or double lies so near to a half that this many digits could not tell.
  digits = fmt::format("{:.40e}", std::fabs(value));
  point = std::atoi(digits.c_str() + digits.find('e') + 1) + 1;
  digits.erase(1, 1);  // the point of "1.25e+02"
  digits.resize(digits.find('e'));
  RoundTo(significant);
}

void WrittenNumber::Round(int fractionDigits) { RoundTo(point + fractionDigits); }

// A negative count leaves no digits, which is zero. With count 0 a first digit of 5 or more still
// rounds up: 0.00005 to four decimals becomes "1" with point -3, or 0.0001. A carry drops the
// nines it passes, so "29999|9" becomes "3".
void WrittenNumber::RoundTo(int count) {
  if (count >= int(digits.size())) return;
  bool up = count >= 0 && digits[std::size_t(count)] >= '5';
  digits.resize(std::size_t(std::max(count, 0)));
  if (!up) return;
  std::size_t last = digits.find_last_not_of('9');
  if (last == digits.npos) {
    digits.assign(1, '1');
    point++;
  } else {
    digits.resize(last + 1);
    digits[last]++;
  }
}

std::string WrittenNumber::Whole() const {
  if (point <= 0 || digits.empty()) return "0";
  std::string whole = digits.substr(0, std::size_t(point));
  whole.resize(std::size_t(point), '0');
  return whole;
}

std::string WrittenNumber::Fraction() const {
  std::string fraction = point < 0 ? std::string(std::size_t(-point), '0') + digits
                                   : digits.substr(std::min(std::size_t(point), digits.size()));
  fraction.resize(fraction.find_last_not_of('0') + 1);
  return fraction;
}
