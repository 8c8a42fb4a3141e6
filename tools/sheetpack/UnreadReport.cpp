/*
 * Counts the words in the game's sources and prints the names from the sheets that turn up too
 * seldom to be read. wordsOf goes through the folder once, and PrintUnread looks up the constants
 * and sheets of the .inc lists and the columns that TableReader knows. It compares bare words, so
 * those in comments and strings count too.
 */
#include "tools/sheetpack/UnreadReport.h"

#include <iostream>
#include <unordered_map>

#include <fmt/ranges.h>

#include "engine/device/Files.h"
#include "game/tables/sheets/TableReader.h"

namespace sheetpack {
namespace {

/// How often each word stands in the code. Lists (.inc) only name things, and tests read nothing for the player.
std::unordered_map<std::string, int> wordsOf(const std::filesystem::path& code) {
  std::unordered_map<std::string, int> words;
  for (auto& entry : std::filesystem::recursive_directory_iterator(code)) {
    std::string name = entry.path().filename().string();
    if (!(name.ends_with(".h") || name.ends_with(".cpp")) || name.ends_with("_test.cpp")) continue;
    std::string text = engine::readFile(entry.path()).value_or(""), word;
    // The added space ends a word that stands at the very end of the file.
    for (char letter : text + ' ') {
      if (std::isalnum(static_cast<unsigned char>(letter)) || letter == '_') {
        word += letter;
      } else if (!word.empty()) {
        words[word]++;
        word.clear();
      }
    }
  }
  return words;
}

void print(std::string_view what, const std::vector<std::string>& names) {
  std::cout << fmt::format("{} that nobody reads ({}): {}\n", what, names.size(), fmt::join(names, ", "));
}

}  // namespace

void PrintUnread(const std::filesystem::path& code) {
  const auto words = wordsOf(code);
  auto count = [&](const std::string& word) {
    auto found = words.find(word);
    return found == words.end() ? 0 : found->second;
  };
  std::vector<std::string> constants, sheets, columns;
  for (const char* name : {
#define CONSTANT(name) #name,
#include "game/tables/sheets/Constants.inc"
       })
    if (!count(name)) constants.emplace_back(name);
  for (const char* name : {
#define SHEET(name) #name,
#include "game/tables/sheets/SheetNames.inc"
       }) {
    // Code reaches a sheet by its name behind "dic_". If that is nowhere, only the sheet is
    // listed, not its columns.
    if (!count(std::string("dic_") + name)) {
      sheets.emplace_back(name);
    } else if (auto* table = Excel::TableReader::Find(name)) {
      // A count of 1 is taken for the declaration of the column in its row type; a second one
      // counts as a use.
      for (auto& column : table->columns())
        if (count(column.name) == 1) columns.push_back(fmt::format("{}.{}", name, column.name));
    }
  }
  std::cout << '\n';
  print("Constants", constants);
  print("Columns", columns);
  print("Sheets", sheets);
}

}  // namespace sheetpack
