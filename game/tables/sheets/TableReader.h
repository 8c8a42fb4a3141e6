#pragma once
// How the registry and the packer reach every table without knowing it. TABLE(Reborn) in a .cpp enters
// Excel::RebornDic for the sheet "Reborn".
#include <memory>
#include <string_view>
#include <vector>

#include "game/tables/sheets/Columns.h"
#include "game/tables/sheets/SheetText.h"

namespace Excel {

class TableReader {
 public:
  template <class Table>
  static TableReader Of(const char* sheet) {
    return {
        sheet, [] { return Table::Header(); },
        [](std::string_view name, std::string_view text) -> std::shared_ptr<void> { return Read<Table>(text, name); }};
  }
  /// Builds a table from the text of its sheet. Throws SheetError.
  template <class Table>
  static std::shared_ptr<Table> Read(std::string_view text, std::string_view sheet = "sheet") {
    auto table = std::make_shared<Table>();
    table->Fill(SheetText(sheet, text));
    Finished();
    return table;
  }

  const char* sheet;
  std::vector<Column> (*columns)();
  std::shared_ptr<void> (*read)(std::string_view sheet, std::string_view text);

  static bool Enter(TableReader reader);
  /// None when there is no such sheet.
  static const TableReader* Find(std::string_view sheet);

 private:
  static void Finished();  ///< moves the gauge of the title on
};

}  // namespace Excel

#define TABLE(sheet)                                        \
  [[maybe_unused]] static const bool enteredTable_##sheet = \
      ::Excel::TableReader::Enter(::Excel::TableReader::Of<::Excel::sheet##Dic>(#sheet));
