/*
 * Cuts a sheet's text into cells from the front and converts each into a member of a row. A cell
 * that cannot be converted ends in a SheetError with its place, whose row is right only if the
 * caller calls NextRow after each row.
 */
#include "game/tables/sheets/SheetText.h"

#include <fmt/format.h>

namespace Excel {

SheetError::SheetError(std::string_view sheetName, std::size_t rowNumber, std::string_view columnName, std::string what)
    : std::runtime_error(rowNumber ? fmt::format("{}, row {}, column {}: {}", sheetName, rowNumber, columnName, what)
                                   : fmt::format("{}: {}", sheetName, what)),
      sheet(sheetName),
      row(rowNumber),
      column(columnName),
      problem(std::move(what)) {}

std::size_t SheetText::CellCount() const {
  return rest_.empty() ? 0 : 1 + std::size_t(std::count(rest_.begin(), rest_.end(), '\t'));
}

void SheetText::ReadRow(std::span<const Column> columns, void* row) {
  // Offsets count bytes, hence the char pointer; row must point to the type that the columns
  // describe.
  for (const Column& column : columns) ReadCell(column.name, column.kind, static_cast<char*>(row) + column.offset);
}

std::string_view SheetText::Take() {
  std::string_view cell = rest_.substr(0, rest_.find('\t'));
  // The last cell has no tab behind it, so the step is capped at what is left.
  rest_.remove_prefix(std::min(cell.size() + 1, rest_.size()));
  return cell;
}

void SheetText::ReadCell(const char* column, CellKind kind, void* value) {
  std::string_view cell = Take();
  try {
    Excel::ReadCell(kind, cell, value);
  } catch (const CellError& error) {
    Fail(column, fmt::format("\"{}\" {}", cell, error.what()));
  }
}

void SheetText::Fail(std::string_view column, std::string problem) const {
  // Row 0 makes SheetError leave the place out of its message.
  throw SheetError(sheet_, column.empty() ? 0 : row_, column, std::move(problem));
}

}  // namespace Excel
