// sheetpack CONTENT [OUT]: checks the sheets and texts of a content folder with the game's own tables, and packs them:
// OUT/storage/LIVE is what the local cloud serves, OUT/export what the game is shipped with. Equal content gives equal
// bytes, and a file that would not change is not touched. Without OUT it prints what the stages ask for and give.
#include <charconv>
#include <iostream>
#include <set>

#include "engine/device/Files.h"
#include "engine/value/Json.h"
#include "game/core/text/Base64Zip.h"
#include "game/tables/sheets/TableReader.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LocalizeString.h"
#include "tools/sheetpack/Checks.h"
#include "tools/sheetpack/Sources.h"
#include "tools/sheetpack/StageReport.h"

namespace {

using namespace sheetpack;
using engine::Map;

using Keys = std::set<std::string, std::less<>>;

/// Every key in a column of text keys must have a text.
void checkKeys(const Source& source, const std::vector<Excel::Column>& columns, const Keys& keys, Mistakes& mistakes) {
  for (std::size_t r = 0; r < source.rows.size(); r++) {
    for (std::size_t c = 0; c < columns.size(); c++) {
      std::vector<LocalizeString> cell;
      if (columns[c].kind == Excel::CellKind::TextKey) cell.emplace_back(source.rows[r][c]);
      if (columns[c].kind == Excel::CellKind::TextKeyList)
        cell = Excel::ReadCell<std::vector<LocalizeString>>(source.rows[r][c]);
      for (auto& [key] : cell)
        if (!key.empty() && key != "0" && !keys.contains(key))
          mistakes.Add(source.places[r], fmt::format("column {}: EN.tsv has no {}", columns[c].name, key));
    }
  }
}

std::string joined(const auto& columns, auto&& name) {
  std::string line;
  for (auto& column : columns) line.append(line.empty() ? "" : "\t").append(name(column));
  return line;
}

void checkTable(const std::string& name, const Source& source, const Keys& keys, Mistakes& mistakes) {
  const Excel::TableReader* reader = Excel::TableReader::Find(name);
  if (!reader || (source.columns.empty() && source.rows.empty())) return;
  std::vector<Excel::Column> columns = reader->columns();
  std::string header = joined(columns, [](auto& column) { return column.name; });
  if (joined(source.columns, [](auto& column) { return column; }) != header)
    return mistakes.Add(source.first, "the first line must be:\n" + header);
  try {
    reader->read(name, source.Text());
    checkKeys(source, columns, keys, mistakes);
  } catch (const Excel::SheetError& error) {
    Place place = error.row ? source.places[error.row - 1] : source.first;
    mistakes.Add(place,
                 error.column.empty() ? error.problem : fmt::format("column {}: {}", error.column, error.problem));
  }
}

void writeChanged(const std::filesystem::path& file, const std::string& content) {
  if (engine::readFile(file) != content) engine::replaceFile(file, content);
}

void write(const std::filesystem::path& out, const Map& pack) {
  Map md5;
  for (auto& [name, text] : pack) md5.set(name, Base64Zip::MD5Hash(text.text()));
  // The version only has to differ when the sheets do, and to fit into every reader's numbers.
  std::string digest = Base64Zip::MD5Hash(engine::toJson(md5));
  std::uint64_t version = 0;
  std::from_chars(digest.data(), digest.data() + 13, version, 16);

  std::filesystem::path live = out / "storage" / "LIVE";
  std::filesystem::create_directories(live);
  for (auto& entry : std::filesystem::directory_iterator(live))
    if (!pack.contains(entry.path().filename().string())) std::filesystem::remove_all(entry.path());
  for (auto& [name, text] : pack) writeChanged(live / name, text.text());
  writeChanged(live / "SheetVersion", engine::toJson(Map{{"Version", version}, {"SheetList", md5}}));
  writeChanged(out / "export", Base64Zip::Zip(engine::toJson(pack)) + "\n");
}

int run(const char* out) {
  Mistakes mistakes;
  Sources sheets = ReadSheets(content, mistakes), texts = ReadTexts(content, mistakes);
  Keys keys;
  for (auto& row : texts["EN"].rows) keys.insert(row[0]);
  for (auto& [name, source] : sheets) checkTable(name, source, keys, mistakes);
  for (auto& [name, source] : texts) {
    try {
      Excel::TableReader::Read<Excel::LanguageDic>(source.Text(), name);
    } catch (const Excel::SheetError& error) {
      mistakes.Add(source.places[error.row - 1], error.problem);
    }
  }
  if (mistakes.Count()) return 1;

  Map pack;
  for (auto* all : {&sheets, &texts})
    for (auto& [name, source] : *all) pack.set(name, Base64Zip::Zip(source.Text()));
  auto tables = std::make_shared<Excel::SheetList>(pack);
  Excel::SheetList::Publish(tables);
  RunChecks(*tables, Refuse([&](auto sheet, auto key, auto column, auto problem) {
              mistakes.Add(sheet, sheets.find(sheet)->second, key, column, problem);
            }));
  if (mistakes.Count()) return 1;
  if (out) write(out, pack);
  else PrintStages(*tables);
  return 0;
}

}  // namespace

int main(int count, char** words) {
  if (count != 2 && count != 3) {
    std::cerr << "usage: sheetpack CONTENT [OUT]\n";
    return 2;
  }
  try {
    content = words[1];
    return run(count == 3 ? words[2] : nullptr);
  } catch (const std::exception& error) {
    std::cerr << "sheetpack: " << error.what() << '\n';
    return 1;
  }
}
