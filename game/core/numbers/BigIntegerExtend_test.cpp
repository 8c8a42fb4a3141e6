/*
 * Checks BigIntegerExtend in two ways: against tables of results written by hand, and against GMP
 * on random values. Both lean on the scaled integer, the value times 10000, in which four decimals
 * become whole digits: 1.5 is 15000. The tables fix how values are read, written, cut and refused.
 * The random tests then repeat the arithmetic with mpz_class, and the reading of floats and
 * doubles with exact mpq_class fractions. No generator is seeded from the clock, so a failure
 * comes back in the next run.
 */
#include "game/core/numbers/BigIntegerExtend.h"

#include <gtest/gtest.h>

#include <bit>
#include <limits>
#include <random>

#include <gmpxx.h>

using Big = BigIntegerExtend;

/// Every digit that a value holds, so that a failed comparison can be read.
void PrintTo(const Big& value, std::ostream* out) { *out << (value * 10000).ToOriginString(true) << " / 10000"; }

namespace {

std::string Ten(int power) { return "1" + std::string(std::size_t(power), '0'); }

/// A value given by its scaled integer.
Big Scaled(const std::string& scaled) { return Big(scaled) / 10000; }

TEST(BigIntegerExtend, ReadsNumbersAndTexts) {
  const float infinite = std::numeric_limits<float>::infinity();
  struct Case {
    const char* name;
    // Each row converts implicitly, so the type of its literal picks the constructor under test.
    // The same number may end differently: 2.99999f is rounded to 30000, while the double 2.99999
    // is cut to 29999.
    Big value;
    std::string scaled;
  };
  const Case cases[] = {
      {"nothing", Big(), "0"},
      {"smallest 64-bit", std::numeric_limits<std::int64_t>::min(), "-92233720368547758080000"},
      {"largest unsigned", std::numeric_limits<std::uint64_t>::max(), "184467440737095516150000"},

      {"12", "12", "120000"},
      {"+12 between spaces", " +12 ", "120000"},
      {"1.5", "1.5", "15000"},
      {"-0.5", "-0.5", "-5000"},
      {"cut, not rounded", "1.23456", "12345"},
      {"1.0", "1.0", "10000"},
      {"nothing before the point", ".5", "0"},
      {"comma", "1,5", "0"},
      {"exponent", "1e5", "0"},
      {"two points", "1.2.3", "0"},
      {"word", "abc", "0"},
      {"empty", "", "0"},
      {"word in a long fraction", "7.12ab5", "70000"},
      {"a space before the sign", " -1.5", "-15000"},
      {"long", "-" + Ten(300) + ".0003", "-" + Ten(300) + "0003"},

      {"float 1.5", 1.5f, "15000"},
      {"float 0.00005", 0.00005f, "1"},
      {"float 0.00004", 0.00004f, "0"},
      {"float 123456789", 123456789.f, "1234568000000"},
      {"float -2.5", -2.5f, "-25000"},
      {"float 2.99999", 2.99999f, "30000"},
      {"float halfway in the seventh digit", 1234566.5f, "12345670000"},
      {"float 1e30", 1e30f, Ten(34)},
      {"float infinite", infinite, "0"},
      {"float that is no number", infinite - infinite, "0"},

      {"double 1.23456", 1.23456, "12345"},
      {"double 2.99999", 2.99999, "29999"},
      {"double 1/3", 1.0 / 3, "3333"},
      {"double 1e20", 1e20, Ten(24)},
      {"double -1.99999", -1.99999, "-19999"},
      {"double 0.00005", 0.00005, "0"},
      {"double just below 0.3", 0.1 + 0.2 - 1e-16, "3000"},
      {"double infinite", double(infinite), "0"},
  };
  for (auto& [name, value, scaled] : cases) EXPECT_EQ(value, Scaled(scaled)) << name;
  // A point without a digit right behind it throws, whereas the malformed texts in the table are
  // read without an exception: "1.2.3" as 0 and "7.12ab5" as 7.
  EXPECT_THROW(Big("1."), std::invalid_argument);
  EXPECT_THROW(Big("1.x"), std::invalid_argument);
}

TEST(BigIntegerExtend, WritesItsFourForms) {
  struct Case {
    Big value;
    // In these rows `carried` keeps a fraction only if the third or fourth decimal is not zero:
    // 1.01 gives "1", but 1.011 gives "1.011". `shown` cuts to two decimals of its unit instead of
    // rounding, so 999999 is "999.99a" and 1005000 is "1b"; negative values get no unit.
    std::string stored, carried, grouped, shown;
  };
  const Case cases[] = {
      {0, "0", "0", "0", "0"},
      {"0.75", "0", "0", "0", "0"},
      {"0.9", "0", "0", "0", "0"},
      {"-0.1234", "0", "-0.1234", "0", "0"},
      {"-0.0005", "0", "-0.0005", "0", "0"},
      {"0.0005", "0", "0.0005", "0", "0"},
      {"1.5", "1", "1", "1", "1"},
      {"1.25", "1", "1", "1", "1"},
      {"1.01", "1", "1", "1", "1"},
      {"1.011", "1", "1.011", "1", "1"},
      {"1.001", "1", "1.001", "1", "1"},
      {"1.234", "1", "1.234", "1", "1"},
      {"1.2345", "1", "1.2345", "1", "1"},
      {"-1.2345", "-1", "-1.2345", "-1", "-1"},
      {"999.99", "999", "999", "999", "999"},
      {1000, "1000", "1000", "1,000", "1a"},
      {"1234.5", "1234", "1234", "1,234", "1.23a"},
      {"1234.5678", "1234", "1234.5678", "1,234", "1.23a"},
      {"-1234.5678", "-1234", "-1234.5678", "-1234", "-1234"},
      {-5000, "-5000", "-5000", "-5000", "-5000"},
      {12345, "12345", "12345", "12,345", "12.34a"},
      {999999, "999999", "999999", "999,999", "999.99a"},
      {1000000, "1000000", "1000000", "1,000,000", "1b"},
      {1005000, "1005000", "1005000", "1,005,000", "1b"},
      {1050000, "1050000", "1050000", "1,050,000", "1.05b"},
      {"1234567.89", "1234567", "1234567", "1,234,567", "1.23b"},
      {1500000000, "1500000000", "1500000000", "1,500,000,000", "1.5c"},
  };
  for (auto& [value, stored, carried, grouped, shown] : cases) {
    EXPECT_EQ(value.ToOriginString(true), stored);
    EXPECT_EQ(value.ToOriginString(false), carried);
    EXPECT_EQ(value.ToBaseString(), grouped);
    EXPECT_EQ(value.ToDisplay(), shown);
  }
  // A unit stands for three powers of ten, counted like the columns of a spreadsheet: 78 / 3 = 26
  // is z, 27 is aa, 53 is ba and 26 + 26 * 26 = 702 is zz. Beyond that the text stays "1zz", so it
  // no longer tells the size.
  const std::pair<int, const char*> units[] = {{78, "1z"},       {81, "1aa"},      {159, "1ba"},
                                               {3 * 702, "1zz"}, {3 * 703, "1zz"}, {3 * 5000, "1zz"}};
  for (auto& [power, shown] : units) EXPECT_EQ(Big(Ten(power)).ToDisplay(), shown) << power;
  EXPECT_EQ((Big(Ten(84)) * 2.5f).ToDisplay(), "2.5ab");
}

TEST(BigIntegerExtend, CutsTowardZeroAndRefusesWhatDoesNotFit) {
  const Big tiny = "0.0001";
  EXPECT_EQ(tiny * tiny, 0);
  // The exact product is -0.00005. Cutting toward zero gives 0, where rounding down would give
  // -0.0001.
  EXPECT_EQ(-tiny * "0.5", 0);
  EXPECT_EQ(Big(1) / 3, "0.3333");
  EXPECT_EQ(Big(-1) / 3, "-0.3333");
  EXPECT_EQ(Big(1.5f) * 1.5f, 2.25f);
  EXPECT_THROW(Big(1) / 0, std::domain_error);

  EXPECT_EQ(Big("3.99").ToInt(), 3);
  EXPECT_EQ(Big("-3.99").ToInt(), -3);
  EXPECT_EQ(Big("-1.5").ToFloor(), -1);
  // The limit applies to the scaled integer, not to the whole part: 214748.3647 is 2147483647
  // ten-thousandths, the largest int, and one more throws although 214748 itself would fit. ToLong
  // and ToULong have the same kind of limit at 64 bits.
  EXPECT_EQ(Big("214748.3647").ToInt(), 214748);
  EXPECT_THROW(Big("214748.3648").ToInt(), std::overflow_error);
  EXPECT_EQ(Big("-214748.3648").ToInt(), -214748);
  EXPECT_EQ(Big("922337203685477.5807").ToLong(), 922337203685477);
  EXPECT_THROW(Big("922337203685477.5808").ToLong(), std::overflow_error);
  EXPECT_THROW(Big(Ten(30)).ToLong(), std::overflow_error);
  EXPECT_EQ(Big("1844674407370955.1615").ToULong(), 1844674407370955u);
  EXPECT_THROW(Big("1844674407370955.1616").ToULong(), std::overflow_error);
  // Even the smallest negative value is refused, though cutting it would leave 0.
  EXPECT_THROW((-tiny).ToULong(), std::overflow_error);
  EXPECT_EQ((Big(Ten(200)) + tiny).ToOrigin(), Ten(200));

  EXPECT_EQ(Big("-2.5").ToFloat(), -2.5f);
  EXPECT_FLOAT_EQ(Big(Ten(30)).ToFloat(), 1e30f);
  // Unlike the integer conversions, ToFloat does not throw on a value beyond its range but answers
  // infinity with the sign kept.
  EXPECT_EQ(Big("-" + Ten(400)).ToFloat(), -std::numeric_limits<float>::infinity());
}

/// Scaled integers from one digit to some 300, those around the limits of a limb among them.
class RandomScaled {
 public:
  mpz_class operator()() {
    // Three in four values have fewer than 140 bits, the others fewer than 1000, which is about
    // 301 digits.
    mpz_class value = digits.get_z_bits(unsigned(random() % (random() % 4 ? 140 : 1000)));
    // One in eight is replaced by a power of 2^64, from the zeroth to the fifth, or by a neighbour
    // one above or below it. Carries and borrows between limbs happen there, and plain random bits
    // would hardly ever hit them.
    if (random() % 8 == 0) value = (mpz_class(1) << unsigned(64 * (random() % 6))) - int(random() % 3) + 1;
    return random() & 1 ? value : mpz_class(-value);
  }

 private:
  std::mt19937 random{1};
  gmp_randclass digits{gmp_randinit_default};
};

// The same calculations on GMP's own class.
TEST(BigIntegerExtend, AgreesWithAnotherArithmetic) {
  RandomScaled next;
  auto big = [](const mpz_class& scaled) {
    // The sign is set aside while zeros are put in front: -42 becomes "42", "00042", "0.0042" and
    // then "-0.0042".
    std::string digits = mpz_class(abs(scaled)).get_str();
    digits.insert(0, 5 - std::min<std::size_t>(5, digits.size()), '0');
    return Big((scaled < 0 ? "-" : "") + digits.insert(digits.size() - 4, 1, '.'));
  };
  auto text = [](const mpz_class& scaled) { return mpz_class(scaled / 10000).get_str(); };
  mpz_class a = next(), b;
  Big x = big(a), y;
  for (int i = 0; i < 20000; i++) {
    // The former left operand becomes the right one, so each new number is converted once and
    // serves in two pairs. Both exchanges must stay in step, or x and y would no longer be the
    // values of a and b.
    b = std::exchange(a, next());
    y = std::exchange(x, big(a));
    const Big sum = x + y, difference = x - y, product = x * y, quotient = y == 0 ? Big() : x / y;
    // Multiplying before dividing keeps the four decimals: 1 / 3 is 10000 * 10000 / 30000 = 3333.
    // A zero divisor is left out on both sides, since Big throws on it and GMP cannot divide by
    // it.
    const mpz_class expected = b == 0 ? mpz_class() : mpz_class(a * 10000 / b);
    // The comparison by text does without Big's equality and its reading of decimals, so a fault
    // in those two cannot hide a wrong result.
    bool agrees = x.ToOriginString(true) == text(a) && (x <=> y) == (cmp(a, b) <=> 0) && (x == y) == (a == b) &&
                  // Each fourth pair compares by text, the rest by the value read from the other's digits.
                  (i % 4 ? sum == big(a + b) && difference == big(a - b) && product == big(a * b / 10000) &&
                               quotient == big(expected)
                         : (sum * 10000).ToOriginString(true) == mpz_class(a + b).get_str() &&
                               (difference * 10000).ToOriginString(true) == mpz_class(a - b).get_str() &&
                               (product * 10000).ToOriginString(true) == mpz_class(a * b / 10000).get_str() &&
                               (quotient * 10000).ToOriginString(true) == expected.get_str());
    ASSERT_TRUE(agrees) << a.get_str() << " and " << b.get_str();
  }
}

// Floats and doubles have a quick way in; their own decimal text must lead to the same value.
TEST(BigIntegerExtend, ReadsFloatsAsTheirText) {
  std::mt19937_64 random(1);
  auto digitsOf = [](double value, int significant) {  // exact, then rounded by hand: halves away from zero
    mpq_class exact(value), ten(10);
    mpq_class limit = mpz_class("1" + std::string(std::size_t(significant), '0'));
    int power = 0;
    // Scales the value until it has `significant` digits before the point, so that it equals
    // digits / 10^power: 0.15 with seven digits ends as 1500000 and power 7. Zero would never
    // leave this loop; the values drawn below are all positive.
    for (; exact * 10 < limit; power++) exact *= 10;
    for (; exact >= limit; power--) exact /= 10;
    // This is the whole part of exact + 1/2, calculated in integers. Rounding up may add a digit,
    // as from 9999999.6 to 10000000, but digits / 10^power still holds.
    mpz_class digits = mpz_class((2 * exact.get_num() + exact.get_den()) / (2 * exact.get_den()));
    return std::pair(digits, power);
  };
  auto scaledOf = [&](double value, int significant, bool rounds) {
    auto [digits, power] = digitsOf(value, significant);
    mpz_class scaled = digits * 10000, ten = 10, by;
    mpz_pow_ui(by.get_mpz_t(), ten.get_mpz_t(), unsigned(std::abs(power)));
    if (power < 0) return mpz_class(scaled * by);
    // Floats are rounded a second time at the fourth decimal and doubles are cut. For 2.99999 the
    // float has digits 2999990 and power 6, and 29999900000 + 500000 divided by 10^6 gives 30000;
    // the double gives 29999.
    if (rounds) scaled += by / 2;
    return mpz_class(scaled / by);
  };
  for (int i = 0; i < 20000; i++) {
    // Half of them are short decimals, as tables hold them; the others are any bits up to 1e18.
    double size = std::pow(10.0, double(random() % 240) / 10 - 6);
    double any = double(random() % 100000 + 1) / std::pow(10.0, double(random() % 7));
    double value = i % 2 ? any : size * (1 + double(random() % 1000003) / 1e6);
    // The expected text is derived from `single` after this narrowing, not from `value`, since the
    // float may be a different number.
    auto single = float(value);
    ASSERT_EQ((Big(single) * 10000).ToOriginString(true), scaledOf(single, 7, true).get_str())
        << fmt::format("{}", single);
    ASSERT_EQ((Big(value) * 10000).ToOriginString(true), scaledOf(value, 15, false).get_str())
        << fmt::format("{}", value);
  }
}

}  // namespace
