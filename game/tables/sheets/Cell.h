#pragma once
// How the text of one cell becomes a value. The C++ type of a column says what its cells may hold:
//
//   int, std::int64_t, std::uint32_t, std::uint64_t    a whole number: "42", " -7 ", "+3"
//   BigIntegerExtend                                    a whole number of any length
//   float                                               "1000.5", "1,000.5", "2e-3"
//   std::string                                         the cell as it stands
//   LocalizeString                                      a key of the language tables
//   std::vector of int, std::uint64_t, BigIntegerExtend, float, double, std::string, LocalizeString
//                                                       "[1,2,3]"; a list of numbers is never empty: write "[0]"
//
// There is no bool and no enumeration: such a column is an int.
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

class BigIntegerExtend;
struct LocalizeString;

namespace Excel {

enum class CellKind : std::uint8_t {
  Int,
  Long,
  UInt,
  ULong,
  Integer,
  Float,
  Text,
  TextKey,
  IntList,
  ULongList,
  IntegerList,
  FloatList,
  DoubleList,
  TextList,
  TextKeyList,
};

/// Only the types above have a kind; for any other the compiler stops here.
template <class T>
inline constexpr CellKind KindOf = [] { static_assert(sizeof(T) == 0, "no cell holds this type"); }();
template <>
inline constexpr CellKind KindOf<int> = CellKind::Int;
template <>
inline constexpr CellKind KindOf<std::int64_t> = CellKind::Long;
template <>
inline constexpr CellKind KindOf<std::uint32_t> = CellKind::UInt;
template <>
inline constexpr CellKind KindOf<std::uint64_t> = CellKind::ULong;
template <>
inline constexpr CellKind KindOf<BigIntegerExtend> = CellKind::Integer;
template <>
inline constexpr CellKind KindOf<float> = CellKind::Float;
template <>
inline constexpr CellKind KindOf<std::string> = CellKind::Text;
template <>
inline constexpr CellKind KindOf<LocalizeString> = CellKind::TextKey;
template <>
inline constexpr CellKind KindOf<std::vector<int>> = CellKind::IntList;
template <>
inline constexpr CellKind KindOf<std::vector<std::uint64_t>> = CellKind::ULongList;
template <>
inline constexpr CellKind KindOf<std::vector<BigIntegerExtend>> = CellKind::IntegerList;
template <>
inline constexpr CellKind KindOf<std::vector<float>> = CellKind::FloatList;
template <>
inline constexpr CellKind KindOf<std::vector<double>> = CellKind::DoubleList;
template <>
inline constexpr CellKind KindOf<std::vector<std::string>> = CellKind::TextList;
template <>
inline constexpr CellKind KindOf<std::vector<LocalizeString>> = CellKind::TextKeyList;

/// What is wrong with a cell, as the end of a sentence that begins with the cell: "is no whole number".
struct CellError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Reads a cell into a value of the type that `kind` stands for.
void ReadCell(CellKind kind, std::string_view cell, void* value);

template <class T>
T ReadCell(std::string_view cell) {
  T value{};
  ReadCell(KindOf<T>, cell, &value);
  return value;
}

}  // namespace Excel
