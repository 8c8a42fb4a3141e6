#pragma once
// The text of a sheet: one run of cells with a tab between each two, without a header and without line ends.
#include <cstddef>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

#include "game/tables/sheets/Columns.h"

namespace Excel {

/// Bad data, with its place. `row` counts from 1; 0 when the fault is the whole sheet's.
struct SheetError : std::runtime_error {
  SheetError(std::string_view sheet, std::size_t row, std::string_view column, std::string problem);
  std::string sheet;
  std::size_t row;
  std::string column;
  std::string problem;
};

/// Walks the cells of a sheet.
class SheetText {
 public:
  SheetText(std::string_view sheet, std::string_view text) : sheet_(sheet), rest_(text) {}

  std::size_t CellCount() const;  ///< of what is left; an empty text has none
  /// The row's cells into the members that the columns name.
  void ReadRow(std::span<const Column> columns, void* row);
  template <class T>
  void ReadCell(const char* column, T& value) {
    ReadCell(column, KindOf<T>, &value);
  }
  void ReadCell(const char* column, CellKind kind, void* value);
  void SkipCell() { Take(); }
  void NextRow() { row_++; }
  /// Without a column the fault is the whole sheet's.
  [[noreturn]] void Fail(std::string_view column, std::string problem) const;

 private:
  std::string_view Take();

  std::string_view sheet_, rest_;
  std::size_t row_ = 1;
};

}  // namespace Excel
