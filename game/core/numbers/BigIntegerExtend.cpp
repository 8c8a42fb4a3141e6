/*
 * Calculates with, reads and writes decimal numbers kept as whole numbers of ten-thousandths, so
 * 1.5 is stored as 15000. Machine numbers and texts are first turned into that scaled form, long
 * ones through OfScaledDigits. Arithmetic takes a short way in 64 or 128 bits when both operands
 * are small enough and calls GMP's mpn functions otherwise. A long result is written into space
 * from Reserve and becomes valid only with Finish, which strips empty top limbs and sets size;
 * comparing and hashing rely on that form.
 */
#include "game/core/numbers/BigIntegerExtend.h"

#include <gmp.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <memory>
#include <stdexcept>

#include <fmt/format.h>

#include "game/core/numbers/WrittenNumber.h"

// Limb arrays are handed to GMP as they are, so its limb must be the same type with all 64 bits in
// use.
static_assert(std::is_same_v<mp_limb_t, std::uint64_t> && GMP_NUMB_BITS == 64);

constinit const BigIntegerExtend BigIntegerExtend::OneBigInt{1};
constinit const BigIntegerExtend BigIntegerExtend::ZeroBigInt{};

namespace {

using Limb = std::uint64_t;
using Wide = unsigned __int128;
constexpr Limb Scale = BigIntegerExtend::AddDumy;

/// Room for a result in the making; only numbers of more than a thousand digits allocate it.
class Scratch {
 public:
  explicit Scratch(std::size_t count) : far(count > near.size() ? new Limb[count] : nullptr) {}
  operator Limb*() { return far ? far.get() : near.data(); }

 private:
  std::array<Limb, 64> near;
  std::unique_ptr<Limb[]> far;
};

/// Divides by the scale in place, from the top: two halves of a limb each fit into one division by a constant.
void DivideByScale(Limb* limbs, std::size_t count) {
  if (count > 8) {
    mpn_divrem_1(limbs, 0, limbs, mp_size_t(count), Scale);
    return;
  }
  Limb rest = 0;
  for (std::size_t i = count; i-- > 0;) {
    // rest is below 10,000, so high stays under 46 bits and each half of the quotient fits into
    // its 32 bits.
    Limb high = rest << 32 | limbs[i] >> 32;
    Limb low = (high % Scale) << 32 | (limbs[i] & 0xFFFFFFFF);
    limbs[i] = (high / Scale) << 32 | low / Scale;
    rest = low % Scale;
  }
}

std::string_view Trimmed(std::string_view text) {
  constexpr std::string_view white = " \t\n\v\f\r";
  text.remove_prefix(std::min(text.find_first_not_of(white), text.size()));
  return text.substr(0, text.find_last_not_of(white) + 1);
}

constexpr double Tens[] = {1e0,  1e1,  1e2,  1e3,  1e4,  1e5,  1e6,  1e7,  1e8,  1e9,  1e10, 1e11,
                           1e12, 1e13, 1e14, 1e15, 1e16, 1e17, 1e18, 1e19, 1e20, 1e21, 1e22};

}  // namespace

BigIntegerExtend::BigIntegerExtend(float value) : BigIntegerExtend() {
  if (!std::isfinite(value)) return;
  const double magnitude = std::fabs(value);
  if (magnitude < 1e-5) return;
  if (magnitude < 1e7 && magnitude == double(Limb(magnitude))) {  // most factors are 1
    *this = BigIntegerExtend(value < 0, Wide(Limb(magnitude) * Scale));
    return;
  }
  if (magnitude < 10) {  // two digits more than stay: unless the value lies halfway, they decide nothing
    // Rounding to seven digits moves scaled by at most 0.005 here, too little to cross a half that
    // is more than 0.01 away.
    const double scaled = magnitude * double(Scale), nearest = double(Limb(scaled + 0.5));
    if (std::fabs(scaled - nearest) < 0.49) {
      *this = BigIntegerExtend(value < 0, Wide(Limb(nearest)));
      return;
    }
  }
  // The bound keeps the result in one limb: shift is at least -8, so rounded ends at 1e7 * 1e12 =
  // 1e19 at most. For 1234.5678f point is 4 and shift 3; digits is about 1234567.75, rounded
  // becomes 1234568 and, times 10, 12345680, which is 1234.568.
  if (magnitude < 1e15) {
    int point = magnitude < 1 ? -4 : 1;  // magnitude = 0.DIGITS times ten to this power
    while (magnitude >= (point < 0 ? 1 / Tens[-point] : Tens[point])) point++;
    int shift = 7 - point;
    double digits = shift < 0 ? magnitude / Tens[-shift] : magnitude * Tens[shift], below = double(Limb(digits));
    if (std::fabs(digits - below - 0.5) > 1e-6) {  // else the product's own rounding might decide
      Limb rounded = Limb(digits + 0.5);
      if (shift <= Divide)
        rounded *= Limb(Tens[Divide - shift]);
      else
        rounded = (rounded + Limb(Tens[shift - Divide]) / 2) / Limb(Tens[shift - Divide]);
      *this = BigIntegerExtend(value < 0, Wide(rounded));
      return;
    }
  }
  WrittenNumber written(value);
  written.Round(Divide);
  written.point += Divide;
  *this = OfScaledDigits(value < 0, written.Whole());
}

BigIntegerExtend::BigIntegerExtend(double value) : BigIntegerExtend() {
  if (!std::isfinite(value)) return;
  const double scaled = std::fabs(value) * double(Scale);
  if (scaled < 0.1) return;
  // A product just beside a whole number, closer than 15 digits can tell, becomes that number;
  // otherwise the rest is cut. For 1.23456 scaled is 12345.6, digits 5 and unit 1e-10; the gap of
  // 0.4 is far more than half a unit, so 12345 stays. From 1e14 on a unit would be as large as 1.
  if (scaled < 1e14) {
    int digits = 0;
    while (scaled >= Tens[digits]) digits++;
    // One in the last of 15 digits; what the product above may be off by is a tenth of it.
    const double unit = Tens[digits] / 1e15, nearest = std::nearbyint(scaled), gap = std::fabs(scaled - nearest);
    if (std::fabs(gap - unit / 2) > 0.15 * unit) {
      *this = BigIntegerExtend(value < 0, Wide(gap < unit / 2 ? nearest : std::floor(scaled)));
      return;
    }
  }
  WrittenNumber written(value);
  written.point += Divide;
  *this = OfScaledDigits(value < 0, written.Whole());
}

BigIntegerExtend BigIntegerExtend::OfScaledDigits(bool negative, std::string digits) {
  // Nineteen digits fit into a limb, as 10^19 - 1 is below 2^64; twenty may not.
  if (digits.size() <= 19) {
    Limb scaled = 0;
    for (char digit : digits) scaled = scaled * 10 + Limb(digit - '0');
    return BigIntegerExtend(negative, Wide(scaled));
  }
  for (char& digit : digits) digit = char(digit - '0');
  BigIntegerExtend result;
  // One of the two extra limbs is for digits left over by the division, the other is the spare
  // that mpn_set_str asks for.
  const std::size_t room = digits.size() / 19 + 2;  // a limb holds at least 19 digits
  Limb* limbs = result.Reserve(room);
  auto count =
      std::size_t(mpn_set_str(limbs, reinterpret_cast<const unsigned char*>(digits.data()), digits.size(), 10));
  std::fill(limbs + count, limbs + room, 0);
  // Finish must get the count that Reserve got, because it tells from it whether held[0] is an
  // address.
  result.Finish(negative, room);
  return result;
}

bool BigIntegerExtend::ReadWhole(std::string_view text, BigIntegerExtend& whole) {
  text = Trimmed(text);
  bool negative = text.starts_with('-');
  if (negative || text.starts_with('+')) text.remove_prefix(1);
  if (text.empty() || !std::all_of(text.begin(), text.end(), [](char c) { return c >= '0' && c <= '9'; })) return false;
  whole = OfScaledDigits(negative, std::string(text) + "0000");
  return true;
}

BigIntegerExtend::BigIntegerExtend(std::string_view text) : BigIntegerExtend() {
  if (ReadWhole(text, *this)) return;
  text = Trimmed(text);
  bool negative = text.starts_with('-');
  // The sign waits until the end, so that the fraction of "-12.5" adds to 12 and both are negated
  // together. The 5 is filled up to 5000, ReadWhole scales that once more, and dividing by the
  // scale leaves 5000 to add to 120000.
  if (negative) text.remove_prefix(1);
  std::size_t point = text.find('.');
  BigIntegerExtend whole, fraction;
  if (point == text.npos || text.find('.', point + 1) != text.npos || !ReadWhole(text.substr(0, point), whole)) return;
  std::string digits(text.substr(point + 1, Divide));
  if (text.size() - point - 1 <= Divide) {
    if (!ReadWhole(digits, fraction))
      throw std::invalid_argument(fmt::format("\"{}\" has no number after its point", text));
    digits.resize(Divide, '0');
  }
  if (ReadWhole(digits, fraction)) whole += BigIntegerExtend(fraction.size < 0, Wide(fraction.held[0] / Scale));
  *this = negative ? -whole : whole;
}

// Until Finish sets size, the destructor does not free an array made here, so nothing between the
// two calls may throw or return.
Limb* BigIntegerExtend::Reserve(std::size_t count) {
  if (count <= Held) return held.data();
  auto* far = new Limb[count];
  held[0] = reinterpret_cast<Limb>(far);
  return far;
}

// Empty top limbs are dropped because Compare takes a higher count as a larger magnitude. A value
// that shrank to four limbs or fewer moves back into the object.
void BigIntegerExtend::Finish(bool negative, std::size_t count) {
  const bool isFar = count > Held;
  const Limb* limbs = isFar ? reinterpret_cast<const Limb*>(held[0]) : held.data();
  while (count > 0 && limbs[count - 1] == 0) count--;
  if (isFar && count <= Held) {
    held = {};
    std::copy_n(limbs, count, held.data());
    delete[] limbs;
  }
  size = negative ? -int(count) : int(count);
}

void BigIntegerExtend::CopyFar() {
  // held[0] is still the address of the other object's array, so Limbs reads from there until the
  // last line; without a copy both would free it.
  auto* copy = new Limb[Count()];
  std::copy_n(Limbs(), Count(), copy);
  held[0] = reinterpret_cast<Limb>(copy);
}

void BigIntegerExtend::FreeFar() { delete[] Limbs(); }

BigIntegerExtend BigIntegerExtend::Sum(const BigIntegerExtend& a, const BigIntegerExtend& b) {
  // Small magnitudes are below 2^126, so their sum stays below 2^127 and fits into a signed
  // 128-bit integer.
  return a.IsSmall() && b.IsSmall() ? BigIntegerExtend(a.Small() + b.Small(), Scaled{}) : LongSum(a, b, b.size < 0);
}

BigIntegerExtend BigIntegerExtend::Difference(const BigIntegerExtend& a, const BigIntegerExtend& b) {
  return a.IsSmall() && b.IsSmall() ? BigIntegerExtend(a.Small() - b.Small(), Scaled{}) : LongSum(a, b, b.size > 0);
}

BigIntegerExtend BigIntegerExtend::LongSum(const BigIntegerExtend& a, const BigIntegerExtend& b, bool negativeB) {
  bool negativeA = a.size < 0;
  const Limb *x = a.Limbs(), *y = b.Limbs();
  std::size_t m = a.Count(), n = b.Count();
  // x has to be the larger magnitude, since mpn_sub cannot go below zero, and its sign is the sign
  // of the result. For 3 + -5 the two are swapped, 5 - 3 is taken and the result is negative.
  if (m < n || (m == n && mpn_cmp(x, y, mp_size_t(n)) < 0)) {
    std::swap(x, y);
    std::swap(m, n);
    std::swap(negativeA, negativeB);
  }
  BigIntegerExtend result;
  Limb* limbs = result.Reserve(m + 1);
  if (n == 0) {
    limbs[m] = 0;
    std::copy_n(x, m, limbs);
  } else if (negativeA == negativeB)
    limbs[m] = mpn_add(limbs, x, mp_size_t(m), y, mp_size_t(n));
  else
    limbs[m] = mpn_sub(limbs, x, mp_size_t(m), y, mp_size_t(n));
  result.Finish(negativeA, m + 1);
  return result;
}

BigIntegerExtend operator*(const BigIntegerExtend& a, const BigIntegerExtend& b) {
  bool negative = (a.size < 0) != (b.size < 0);
  const Limb *x = a.Limbs(), *y = b.Limbs();
  std::size_t m = a.Count(), n = b.Count();
  if (m < n) {
    std::swap(x, y);
    std::swap(m, n);
  }
  if (m <= 1) {
    // Both factors carry the scale, so it is divided out once: 1.5 * 2.5 is 15000 * 25000 / 10000
    // = 37500.
    Wide product = Wide(a.held[0]) * b.held[0];
    if (product >> 64 == 0) return BigIntegerExtend(negative, Wide(Limb(product) / Scale));
    Limb limbs[] = {Limb(product), Limb(product >> 64)};
    DivideByScale(limbs, 2);
    return BigIntegerExtend(negative, Wide(limbs[1]) << 64 | limbs[0]);
  }
  if (n == 0) return {};
  BigIntegerExtend result;
  Limb* limbs = result.Reserve(m + n);
  if (n == 1)
    limbs[m] = mpn_mul_1(limbs, x, mp_size_t(m), y[0]);
  else
    mpn_mul(limbs, x, mp_size_t(m), y, mp_size_t(n));
  DivideByScale(limbs, m + n);
  result.Finish(negative, m + n);
  return result;
}

BigIntegerExtend operator/(const BigIntegerExtend& a, const BigIntegerExtend& b) {
  std::size_t m = a.Count(), n = b.Count();
  if (n == 0) throw std::domain_error("a big number was divided by zero");
  bool negative = (a.size < 0) != (b.size < 0);
  // The dividend is scaled once more, since the scale cancels out in a division: 1 / 3 is 10000 *
  // 10000 / 30000 = 3333.
  if (m <= 1 && n <= 1) return BigIntegerExtend(negative, Wide(a.held[0]) * Scale / b.held[0]);
  Scratch dividend(m + 1);
  dividend[m] = m ? mpn_mul_1(dividend, a.Limbs(), mp_size_t(m), Scale) : 0;
  // The top limb counts only when the scaling carried into it. With fewer limbs than the divisor
  // the quotient is 0, which also covers a dividend of 0.
  m += dividend[m] != 0;
  if (m < n) return {};
  Scratch remainder(n);
  BigIntegerExtend quotient;
  mpn_tdiv_qr(quotient.Reserve(m - n + 1), remainder, 0, dividend, mp_size_t(m), b.Limbs(), mp_size_t(n));
  quotient.Finish(negative, m - n + 1);
  return quotient;
}

std::strong_ordering BigIntegerExtend::Compare(const BigIntegerExtend& a, const BigIntegerExtend& b) {
  // Finish leaves no empty limb on top, so the signed sizes already order by sign and then by
  // length.
  if (a.size != b.size) return a.size <=> b.size;
  const Limb *x = a.Limbs(), *y = b.Limbs();
  for (std::size_t i = a.Count(); i-- > 0;)
    if (x[i] != y[i]) return a.size < 0 ? y[i] <=> x[i] : x[i] <=> y[i];
  return std::strong_ordering::equal;
}

float BigIntegerExtend::ToFloat() const {
  std::size_t count = Count();
  if (count == 0) return 0;
  const Limb* limbs = Limbs();
  // The two top limbs hold at least 65 bits, more than a double keeps; ldexp makes up for the
  // limbs below.
  double scaled = count == 1 ? double(held[0])
                  : count == 2
                      ? double(Wide(held[1]) << 64 | held[0])
                      : std::ldexp(double(Wide(limbs[count - 1]) << 64 | limbs[count - 2]), int(count - 2) * 64);
  return float(size < 0 ? -scaled : scaled) / float(Scale);
}

namespace {
[[noreturn]] void Overflow(const char* type) {
  throw std::overflow_error(fmt::format("a big number is out of the range of {}", type));
}
}  // namespace

int BigIntegerExtend::ToInt() const {
  if (!IsSmall() || Small() != int(Small())) Overflow("ToInt");
  return int(Small()) / int(Scale);
}

std::int64_t BigIntegerExtend::ToLong() const {
  if (!IsSmall() || Small() != std::int64_t(Small())) Overflow("ToLong");
  return std::int64_t(Small()) / std::int64_t(Scale);
}

std::uint64_t BigIntegerExtend::ToULong() const {
  if (size < 0 || size > 1) Overflow("ToULong");
  return held[0] / Scale;
}

BigIntegerExtend BigIntegerExtend::ToOrigin() const { return OfScaledDigits(size < 0, WholeDigits() + "0000"); }

std::string BigIntegerExtend::Digits() const {
  if (Count() <= 1) return fmt::format_int(held[0]).str();
  Scratch limbs(Count());
  std::copy_n(Limbs(), Count(), static_cast<Limb*>(limbs));  // they are used up
  std::string digits(Count() * 20 + 1, '\0');                // a limb has at most 20
  auto* to = reinterpret_cast<unsigned char*>(digits.data());
  digits.resize(mpn_get_str(to, 10, limbs, mp_size_t(Count())));
  for (char& digit : digits) digit = char(digit + '0');
  return digits;
}

std::string BigIntegerExtend::WholeDigits() const {
  std::string digits = Digits();
  if (digits.size() <= Divide) return "0";
  digits.resize(digits.size() - Divide);
  return digits;
}

std::string BigIntegerExtend::ToOriginString(bool removeDumy) const {
  std::string whole = WholeDigits();
  std::string fraction;
  if (!removeDumy) {
    fraction = Digits();
    // Small values lack leading zeros: 0.0012 has the digits "12" and is filled up to "0012".
    fraction.insert(0, Divide - std::min<std::size_t>(Divide, fraction.size()), '0');
    fraction.erase(0, fraction.size() - Divide);
    if (fraction.ends_with("00"))
      fraction.clear();
    else if (fraction.ends_with('0'))
      fraction.pop_back();
  }
  // A number cut to 0 has no sign.
  const char* sign = size < 0 && (whole != "0" || !fraction.empty()) ? "-" : "";
  return fraction.empty() ? sign + whole : fmt::format("{}{}.{}", sign, whole, fraction);
}

std::string BigIntegerExtend::ToBaseString() const {
  std::string text = ToOriginString(true);
  if (size < 0) return text;
  for (std::size_t at = text.size(); at > 3;) text.insert(at -= 3, 1, ',');
  return text;
}

std::string BigIntegerExtend::ToDisplay() const {
  std::string text = ToOriginString(true);
  if (size < 0 || text.size() <= 3) return text;
  // unit picks the letter, first counts the digits before the point. 1234 gives 0 and 1, so
  // "1.23a"; 15000000 gives 1 and 2, and its "00" is dropped for "15b". Digits are cut, so 1999 is
  // "1.99a".
  std::size_t unit = (text.size() - 1) / 3 - 1, first = text.size() - 3 * (unit + 1);
  std::string decimals = text.substr(first, 2);
  while (decimals.ends_with('0')) decimals.pop_back();
  text.resize(first);
  if (!decimals.empty()) text += "." + decimals;
  constexpr std::size_t letters = 26;
  if (unit < letters) return text + char('a' + unit);
  // Unit 26 is "aa" and 701 is "zz"; anything larger is shown as "zz" too.
  if (unit / letters > letters) return text + "zz";
  return text + char('a' + unit / letters - 1) + char('a' + unit % letters);
}

std::size_t BigIntegerExtend::Hash() const {
  std::size_t hash = std::size_t(size);
  // Goes through Limbs, because held[0] may be an address, which differs between equal values.
  for (std::size_t i = 0; i < Count(); i++) {
    hash = (hash ^ Limbs()[i]) * 0x9E3779B97F4A7C15u;
    hash ^= hash >> 32;
  }
  return hash;
}
