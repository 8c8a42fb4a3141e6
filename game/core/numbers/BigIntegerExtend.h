#pragma once
// The number of every currency, stat, damage and reward: four fraction digits and no upper end. A product or quotient
// is cut to four fraction digits, toward zero.
//
// Values never change in place; up to some 70 digits they live in the object itself. Machine numbers and texts turn
// into it by themselves: `hp - damage * 1.5f > 0`.
#include <array>
#include <compare>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

class BigIntegerExtend {
 public:
  static constexpr int Divide = 4;                 ///< fraction digits
  static constexpr std::uint64_t AddDumy = 10000;  ///< what the scaled integer inside is a multiple of
  static const BigIntegerExtend OneBigInt, ZeroBigInt;

  constexpr BigIntegerExtend() noexcept : held{} {}
  template <std::integral T>
    requires(!std::same_as<T, bool> && !std::same_as<T, char>)
  constexpr BigIntegerExtend(T value) noexcept
      : BigIntegerExtend(value < 0, (value < 0 ? -Wide(value) : Wide(value)) * AddDumy) {}
  BigIntegerExtend(float value);   ///< rounded to 7 digits, then to 4 fraction digits; 0 when it is no number
  BigIntegerExtend(double value);  ///< rounded to 15 digits, then cut to 4 fraction digits; 0 when it is no number
  /// "-12" or "12.5". What is neither reads as 0; a point without a number behind it throws std::invalid_argument.
  BigIntegerExtend(std::string_view text);
  BigIntegerExtend(const std::string& text) : BigIntegerExtend(std::string_view(text)) {}
  BigIntegerExtend(const char* text) : BigIntegerExtend(std::string_view(text)) {}

  BigIntegerExtend(const BigIntegerExtend& other) : size(other.size), held(other.held) {
    if (IsFar()) CopyFar();
  }
  BigIntegerExtend(BigIntegerExtend&& other) noexcept : size(other.size), held(other.held) { other.size = 0; }
  BigIntegerExtend& operator=(BigIntegerExtend other) noexcept {
    std::swap(size, other.size);
    std::swap(held, other.held);
    return *this;
  }
  constexpr ~BigIntegerExtend() {
    if (IsFar()) FreeFar();
  }

  friend BigIntegerExtend operator+(const BigIntegerExtend& a, const BigIntegerExtend& b) {
    return AreUsual(a, b) ? BigIntegerExtend(false, Wide(a.held[0]) + b.held[0]) : Sum(a, b);
  }
  friend BigIntegerExtend operator-(const BigIntegerExtend& a, const BigIntegerExtend& b) {
    if (!AreUsual(a, b)) return Difference(a, b);
    bool negative = a.held[0] < b.held[0];
    return BigIntegerExtend(negative, Wide(negative ? b.held[0] - a.held[0] : a.held[0] - b.held[0]));
  }
  friend BigIntegerExtend operator*(const BigIntegerExtend& a, const BigIntegerExtend& b);
  friend BigIntegerExtend operator/(const BigIntegerExtend& a, const BigIntegerExtend& b);  ///< std::domain_error by 0
  BigIntegerExtend operator-() const { return ZeroBigInt - *this; }
  BigIntegerExtend& operator+=(const BigIntegerExtend& other) { return *this = *this + other; }
  BigIntegerExtend& operator-=(const BigIntegerExtend& other) { return *this = *this - other; }
  BigIntegerExtend& operator*=(const BigIntegerExtend& other) { return *this = *this * other; }
  BigIntegerExtend& operator/=(const BigIntegerExtend& other) { return *this = *this / other; }

  friend std::strong_ordering operator<=>(const BigIntegerExtend& a, const BigIntegerExtend& b) {
    return AreUsual(a, b) ? a.held[0] <=> b.held[0] : Compare(a, b);
  }
  friend bool operator==(const BigIntegerExtend& a, const BigIntegerExtend& b) { return (a <=> b) == 0; }
  int isSigned() const { return (size > 0) - (size < 0); }  ///< -1, 0 or 1

  float ToFloat() const;
  // The whole part; std::overflow_error when the value times 10,000 does not fit into the type of the result.
  int ToInt() const;  ///< so only below 214,748.3648: for counts and levels
  std::int64_t ToLong() const;
  std::uint64_t ToULong() const;
  BigIntegerExtend ToFloor() const { return ToInt(); }  ///< cut toward zero, with the limit of ToInt
  BigIntegerExtend ToOrigin() const;                    ///< the whole part, without a limit

  // There is no text without choosing its form.
  /// With `removeDumy` what is stored: the whole part. Without it what events carry: with the fraction, but only when
  /// it has a third or fourth digit, so 1.5 gives "1".
  std::string ToOriginString(bool removeDumy) const;
  std::string ToBaseString() const;  ///< the whole part as "1,234,567"
  std::string ToDisplay() const;     ///< what screens show: "999", "1.23a", "15b"

  std::size_t Hash() const;

 private:
  using Limb = std::uint64_t;
  using Wide = unsigned __int128;
  struct Scaled {};
  static constexpr int Held = 4;  // limbs that fit into the object

  constexpr BigIntegerExtend(bool negative, Wide scaled) noexcept
      : size(scaled >> 64 ? 2
             : scaled     ? 1
                          : 0),
        held{Limb(scaled), Limb(scaled >> 64)} {
    if (negative) size = -size;
  }
  constexpr BigIntegerExtend(__int128 scaled, Scaled) noexcept
      : BigIntegerExtend(scaled < 0, scaled < 0 ? -Wide(scaled) : Wide(scaled)) {}

  /// Most are 0 or more and have one limb at most.
  static bool AreUsual(const BigIntegerExtend& a, const BigIntegerExtend& b) {
    return (unsigned(a.size) | unsigned(b.size)) <= 1;
  }
  // Small: leaves room for a sum inside of 128 bits.
  bool IsSmall() const { return unsigned(size + 2) <= 4 && held[1] >> 62 == 0; }
  __int128 Small() const {
    auto value = __int128(Wide(held[1]) << 64 | held[0]);
    return size < 0 ? -value : value;
  }
  constexpr bool IsFar() const { return size > Held || size < -Held; }
  // A result in the making: room for so many limbs, then what it has become.
  Limb* Reserve(std::size_t count);
  void Finish(bool negative, std::size_t count);
  void CopyFar();
  void FreeFar();
  std::size_t Count() const { return std::size_t(size < 0 ? -size : size); }
  const Limb* Limbs() const { return IsFar() ? reinterpret_cast<const Limb*>(held[0]) : held.data(); }

  static BigIntegerExtend Sum(const BigIntegerExtend& a, const BigIntegerExtend& b);
  static BigIntegerExtend Difference(const BigIntegerExtend& a, const BigIntegerExtend& b);
  static BigIntegerExtend LongSum(const BigIntegerExtend& a, const BigIntegerExtend& b, bool negativeB);
  static std::strong_ordering Compare(const BigIntegerExtend& a, const BigIntegerExtend& b);
  static BigIntegerExtend OfScaledDigits(bool negative, std::string digits);
  static bool ReadWhole(std::string_view text, BigIntegerExtend& whole);
  std::string Digits() const;       // of the scaled magnitude
  std::string WholeDigits() const;  // of the magnitude's whole part

  // The value times 10,000: its sign is the sign of `size`, its magnitude has as many limbs, the lowest first. Unused
  // ones of the first two are 0. More than `Held` of them stand elsewhere, and held[0] is their address.
  int size = 0;
  std::array<Limb, Held> held;
};

template <>
struct std::hash<BigIntegerExtend> {
  std::size_t operator()(const BigIntegerExtend& value) const { return value.Hash(); }
};
