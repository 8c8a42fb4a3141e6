/*
 * Writes short rows out as the full text of a sheet and reads that with TableReader, so that test
 * tables pass through the same parsing as packed ones.
 */
#pragma once
// For tests: a table whose rows name only the cells that matter.
//
//   auto heroes = TestTable<CharacterDic>({"ID=1000 CharType=2", "ID=1001 CharType=1 skill=[100001,100002]"});
#include <stdexcept>

#include "game/tables/sheets/TableReader.h"

template <class Table>
std::shared_ptr<Table> TestTable(const std::vector<std::string_view>& rows) {
  std::string text;
  for (std::string_view row : rows) {
    std::map<std::string, std::string, std::less<>> cells;
    for (std::size_t at = 0; at < row.size();) {
      // A space ends a cell, so values cannot contain one; the last cell ends with the row.
      std::size_t end = std::min(row.find(' ', at), row.size()), equals = row.find('=', at);
      cells.emplace(row.substr(at, equals - at), row.substr(equals + 1, end - equals - 1));
      at = end + 1;
    }
    for (auto& column : Excel::TableReader::Of<Table>("").columns()) {
      using enum Excel::CellKind;
      // Taking the cell out leaves behind those that match no column, which are reported below as
      // misspelt.
      auto cell = cells.extract(column.name);
      if (cell)
        text += cell.mapped();
      else if (column.kind >= TextList)
        text += "[]";
      else if (column.kind >= IntList)
        text += "[0]";
      else if (column.kind != Text && column.kind != TextKey)
        text += '0';
      text += '\t';
    }
    if (!cells.empty()) throw std::invalid_argument("there is no column " + cells.begin()->first);
  }
  // A tab stands between cells, not after the last, where it would count as one more cell.
  if (!text.empty()) text.pop_back();
  return Excel::TableReader::Read<Table>(text);
}
