#include "tools/sheetpack/Unread.h"

#include <sstream>
#include <utility>

#include "engine/device/Files.h"
#include "game/tables/sheets/TableReader.h"

namespace sheetpack {
namespace {

/// A file without its comments, and without the columns that it declares.
std::string codeOf(const std::filesystem::path& file) {
  std::string code;
  int open = 0;          // parentheses around the columns of a row type
  bool isMacro = false;  // which names columns that several row types have
  std::istringstream text(engine::readFile(file).value_or(""));
  for (std::string line; std::getline(text, line); code += '\n') {
    isMacro = isMacro || (line.starts_with("#define ") && line.find("_COLUMNS") != line.npos);
    if (isMacro) {
      isMacro = line.ends_with('\\');
      continue;
    }
    for (std::size_t i = 0; i < line.size(); i++) {
      std::string_view rest = std::string_view(line).substr(i);
      if (rest.starts_with("// ") || rest.starts_with("///")) break;
      if (open) {
        open += (line[i] == '(') - (line[i] == ')');
      } else if (rest.starts_with("COLUMNS(")) {
        open = 1;
        i += 7;
      } else {
        code += line[i];
      }
    }
  }
  return code;
}

/// Every word in the code. Lists (.inc) only name things, and tests read nothing for the player.
std::set<std::string, std::less<>> wordsOf(const std::filesystem::path& folder) {
  std::set<std::string, std::less<>> words;
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    std::string name = entry.path().filename().string(), word;
    if (!(name.ends_with(".h") || name.ends_with(".cpp")) || name.ends_with("_test.cpp") || name.starts_with("Test"))
      continue;
    for (char letter : codeOf(entry.path())) {
      if (std::isalnum(static_cast<unsigned char>(letter)) || letter == '_')
        word += letter;
      else if (!word.empty())
        words.insert(std::exchange(word, {}));
    }
  }
  return words;
}

}  // namespace

std::set<std::string> FindUnread(const std::filesystem::path& code) {
  const auto words = wordsOf(code);
  std::set<std::string> unread;
  for (std::string_view name : {
#define CONSTANT(name) #name,
#include "game/tables/sheets/Constants.inc"
       })
    if (!words.contains(name)) unread.insert(fmt::format("CONST {}", name));
  for (std::string_view name : {
#define CONSTANT(name) #name,
#define GRADE_COLOR(name)
#include "game/tables/sheets/TextConstants.inc"
       })
    if (!words.contains(name)) unread.insert(fmt::format("CONST_STRING {}", name));
  for (std::string_view name : {
#define SHEET(name) #name,
#include "game/tables/sheets/SheetNames.inc"
       }) {
    auto* table = Excel::TableReader::Find(name);
    if (!table) continue;
    auto columns = table->columns();
    bool isRead = words.contains(fmt::format("dic_{}", name));
    // The first column is the key, by which the rows are found.
    for (std::size_t i = isRead ? 1 : 0; i < columns.size(); i++)
      if (!isRead || !words.contains(std::string_view(columns[i].name)))
        unread.insert(fmt::format("{} {}", name, columns[i].name));
  }
  return unread;
}

std::set<std::string> FindMarked(const Sources& sheets) {
  std::set<std::string> marked;
  for (auto& [sheet, source] : sheets)
    for (auto& name : source.unused) marked.insert(fmt::format("{} {}", sheet, name));
  return marked;
}

}  // namespace sheetpack
