#pragma once
#include <cstdint>
#include <string>

/// A number as it is written down in decimal. A float has 7 significant digits and a double 15: what stands behind them
/// in the machine's number is noise that no text shows. Halves are rounded away from zero.
struct WrittenNumber {
  explicit WrittenNumber(float value) : WrittenNumber(value, 7) {}  ///< the value must be finite
  explicit WrittenNumber(double value) : WrittenNumber(value, 15) {}
  explicit WrittenNumber(std::int64_t value);
  explicit WrittenNumber(std::uint64_t value);

  void Round(int fractionDigits);
  bool IsZero() const { return digits.find_first_not_of('0') == digits.npos; }
  std::string Whole() const;     ///< the digits before the point, "0" when there are none
  std::string Fraction() const;  ///< the digits behind it, without zeros at the end

  // Its magnitude is 0.DIGITS times ten to the power of `point`.
  bool negative = false;
  int point = 0;
  std::string digits;

 private:
  WrittenNumber(double value, int significant);
  void RoundTo(int count);
};
