/*
 * Keeps the list of table readers that the TABLE lines fill, and finds one by its sheet's name.
 */
#include "game/tables/sheets/TableReader.h"

#include "game/core/start/AppMain.h"

namespace Excel {
namespace {
// A static inside the function exists from its first use, so TABLE lines in other sources may run
// in any order.
std::vector<TableReader>& Entered() {
  static std::vector<TableReader> all;
  return all;
}
}  // namespace

bool TableReader::Enter(TableReader reader) {
  Entered().push_back(reader);
  return true;
}

const TableReader* TableReader::Find(std::string_view sheet) {
  for (const TableReader& reader : Entered())
    if (sheet == reader.sheet) return &reader;
  return nullptr;
}

void TableReader::Finished() { AppMain::GenerateTableParse(); }

}  // namespace Excel
