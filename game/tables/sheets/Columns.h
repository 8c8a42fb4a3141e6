#pragma once
// A row type states its columns once, in the order of the sheet; the first is the key:
//
//   struct Reborn {
//     COLUMNS((int, Grade), (BigIntegerExtend, Cost), (int, Karma_Init_Price), (int, CarUpgradeCost))
//   };
//
// Reading, the column count, the texts of errors and the check of the sheet's first line follow from that. Members
// that are no columns stand beside it. A column that is named like a row type hides that type inside the struct: write
// the type as Excel::Name there.
#include <cstddef>
#include <span>

#include "game/tables/sheets/Cell.h"

namespace Excel {

struct Column {
  const char* name;
  std::uint32_t offset;
  CellKind kind;
};

template <class T>
concept RowType = requires { T::template ColumnsOf<T>(); };
template <RowType T>
std::span<const Column> ColumnsOf() {
  return T::template ColumnsOf<T>();
}

}  // namespace Excel

#define COLUMNS(...)                                                                                          \
  EACH_COLUMN(COLUMN_MEMBER, __VA_ARGS__)                                                                     \
  const auto& Key() const { return COLUMN_KEY(__VA_ARGS__, ); }                                               \
  template <class Row>                                                                                        \
  static std::span<const ::Excel::Column> ColumnsOf() {                                                       \
    _Pragma("clang diagnostic push")                                                                          \
        _Pragma("clang diagnostic ignored \"-Winvalid-offsetof\"") static constexpr ::Excel::Column all[] = { \
            EACH_COLUMN(COLUMN_ENTRY, __VA_ARGS__)};                                                          \
    _Pragma("clang diagnostic pop") return all;                                                               \
  }

#define COLUMN_MEMBER(type, name) type name{};
#define COLUMN_KEY(first, ...) COLUMN_NAME first
#define COLUMN_NAME(type, name) name
#define COLUMN_ENTRY(type, name) {#name, offsetof(Row, name), ::Excel::KindOf<type>},

// Applies a macro to each "(type, name)". The preprocessor has no loop: every COLUMN_AGAIN rescans what is left.
#define EACH_COLUMN(macro, ...) __VA_OPT__(COLUMN_SCAN(COLUMN_STEP(macro, __VA_ARGS__)))
#define COLUMN_STEP(macro, column, ...) macro column __VA_OPT__(COLUMN_AGAIN COLUMN_PARENS(macro, __VA_ARGS__))
#define COLUMN_AGAIN() COLUMN_STEP
#define COLUMN_PARENS ()
#define COLUMN_SCAN(...) COLUMN_SCAN3(COLUMN_SCAN3(COLUMN_SCAN3(COLUMN_SCAN3(COLUMN_SCAN3(__VA_ARGS__)))))
#define COLUMN_SCAN3(...) COLUMN_SCAN2(COLUMN_SCAN2(COLUMN_SCAN2(COLUMN_SCAN2(COLUMN_SCAN2(__VA_ARGS__)))))
#define COLUMN_SCAN2(...) COLUMN_SCAN1(COLUMN_SCAN1(COLUMN_SCAN1(COLUMN_SCAN1(COLUMN_SCAN1(__VA_ARGS__)))))
#define COLUMN_SCAN1(...) __VA_ARGS__
