#pragma once
// The base of the two tables whose sheets name single values: each value is a member of its own.
#include <span>

#include "game/tables/sheets/Columns.h"
#include "game/tables/sheets/SheetText.h"
#include "game/tables/sheets/TableReader.h"

class CustomExcel {
 public:
  CustomExcel(const CustomExcel&) = delete;
  virtual ~CustomExcel() = default;

 protected:
  CustomExcel() = default;
  /// Fills what the table derives from its values.
  virtual void GenerateTableParse() {}
  /// Reads the members of `table`, which all have the same kind. Each must stand in the sheet; names that the table
  /// does not know are ignored.
  void FillNamed(Excel::SheetText text, std::span<const Excel::Column> members, void* table);
};
