/*
 * Reads the sheets, recipes and texts of the content folder and remembers for each row the file
 * and line it came from. ReadSheets adds the rows of the recipes behind those of the files;
 * ReadTexts lays each language over the English rows. Rows and their places are added together, so
 * one index serves both. Problems are collected in Mistakes and reading goes on, so that one run
 * tells as many as it can.
 */
#include "tools/sheetpack/Sources.h"

#include <set>
#include <sstream>

#include <fmt/format.h>

#include "engine/device/Files.h"
#include "game/tables/texts/LanguageList.h"
#include "tools/sheetpack/Recipes.h"
#include "tools/sheetpack/ThaiWords.h"

namespace sheetpack {
namespace {

// Stands for a line break inside a cell, as a row must stay on one line of its file.
constexpr std::string_view lineFeed = "↵";
constexpr std::string_view unusedMark = " (unused)";
constexpr const char* terms = "Terms.tsv";          // for those who write texts; the game has no use for it
constexpr const char* thaiWords = "ThaiWords.txt";  // names and the like, one a line, that no Thai dictionary has

std::vector<std::string> cellsOf(std::string_view line) {
  // Starts with one cell and adds one for each tab, so even an empty line has a first cell.
  std::vector<std::string> cells(1);
  while (!line.empty()) {
    // The sign takes several bytes in UTF-8 and must be matched as a whole before single bytes are
    // copied.
    if (line.starts_with(lineFeed)) {
      cells.back() += '\n';
      line.remove_prefix(lineFeed.size());
      continue;
    }
    if (line[0] == '\t')
      cells.emplace_back();
    else
      cells.back() += line[0];
    line.remove_prefix(1);
  }
  return cells;
}

void addRow(Source& source, Place place, std::vector<std::string> cells, Mistakes& mistakes) {
  // The columns must be set before the first row. A row of another length is left out, so later
  // code can index each row by the columns.
  if (cells.size() != source.columns.size())
    return mistakes.Add(place,
                        fmt::format("the row has {} cells, the first line {}", cells.size(), source.columns.size()));
  source.rows.push_back(std::move(cells));
  source.places.push_back(std::move(place));
}

void takeMark(std::string& name, Source& source) {
  // "gold (unused)" becomes "gold", and the name is noted as unused. Everything after this sees
  // only the plain name.
  if (!name.ends_with(unusedMark)) return;
  name.resize(name.size() - unusedMark.size());
  source.unused.push_back(name);
}

Source readFile(const std::filesystem::path& file, Mistakes& mistakes) {
  // A file that cannot be read counts as an empty one.
  std::string text = engine::readFile(file).value_or("");
  Source source;
  source.first = {file.string(), 1};
  std::string_view rest = text;
  for (int line = 1; !rest.empty(); line++) {
    // The last line may lack its line feed; then it ends with the text, and nothing is removed
    // beyond that.
    std::size_t end = std::min(rest.find('\n'), rest.size());
    std::string_view content = rest.substr(0, end);
    rest.remove_prefix(std::min(end + 1, rest.size()));
    // Files with Windows line ends would otherwise keep a stray sign in their last cell.
    if (content.ends_with('\r')) content.remove_suffix(1);
    auto cells = cellsOf(content);
    if (line == 1) {
      for (auto& name : cells) takeMark(name, source);
      source.columns = std::move(cells);
    } else {
      takeMark(cells[0], source);
      addRow(source, {file.string(), line}, std::move(cells), mistakes);
    }
  }
  return source;
}

std::vector<std::filesystem::path> tsvFiles(const std::filesystem::path& folder) {
  // A directory is listed in no fixed order; the set makes mistakes come in the same order each
  // time. Other kinds of files are kept, so that the callers can refuse them.
  std::set<std::filesystem::path> files;  // sorted
  for (auto& entry : std::filesystem::directory_iterator(folder)) files.insert(entry.path());
  return {files.begin(), files.end()};
}

std::vector<std::string> linesOf(const std::filesystem::path& file) {
  std::istringstream text(engine::readFile(file).value_or(""));
  std::vector<std::string> lines;
  for (std::string line; std::getline(text, line);) lines.push_back(line);
  return lines;
}

/// Numbers, addresses, and the names and dates of one language read the same in all of them.
bool staysAsItIs(const std::vector<std::string>& row) {
  const std::string &key = row[0], &text = row[1];
  if (key.starts_with("Language_") || key.starts_with("Date_ko") || text == "en-US") return true;
  if (text.starts_with("https://") || text.find('@') != text.npos) return true;
  bool place = false, word = false;
  for (char letter : text) {
    // Letters within braces belong to a format, not to a word: "{0:N0} / {1}" reads the same
    // everywhere, "Lv. {0}" does not.
    if (letter == '{' || letter == '}') place = letter == '{';
    word = word || (!place && std::isalpha(static_cast<unsigned char>(letter)));
  }
  return !word;
}

}  // namespace

std::string Source::Text() const {
  // Puts all rows into one long row without the header: (1, 2) and (3, 4) become 1, 2, 3, 4 with
  // tabs between them. The reader has to know the number of columns to part them again.
  std::string text;
  for (auto& row : rows)
    for (auto& cell : row) text.append(cell) += '\t';
  if (!text.empty()) text.pop_back();
  return text;
}

std::string Source::Line(const std::vector<std::string>& cells) {
  std::string line;
  for (auto& cell : cells) {
    if (!line.empty()) line += '\t';
    // The way back from cellsOf: line breaks become the sign again.
    for (char letter : cell) letter == '\n' ? line.append(lineFeed) : line.append(1, letter);
  }
  return line + '\n';
}

void Mistakes::Add(const Place& place, std::string_view problem) {
  all_.push_back(fmt::format("{}:{}: {}", place.file, place.line, problem));
}

void Mistakes::Add(std::string_view sheet, const Source& source, std::string_view key, std::string_view column,
                   std::string_view problem) {
  // Without a key, or with one that no row has, the mistake points at the first line.
  Place place = source.first;
  for (std::size_t i = 0; i < source.rows.size(); i++)
    if (source.rows[i][0] == key) place = source.places[i];
  Add(place, fmt::format("{}{}{}, column {}: {}", sheet, key.empty() ? "" : " ", key, column, problem));
}

Sources ReadSheets(const std::filesystem::path& content, Mistakes& mistakes) {
  // The list of names is included with SHEET turned into a quoted name, so the known sheets follow
  // that list.
  std::set<std::string_view> known = {
#define SHEET(name) #name,
#include "game/tables/sheets/SheetNames.inc"
  };
  Sources sheets;
  for (auto& file : tsvFiles(content / "sheets")) {
    // A misspelt file is told twice: here as unknown, and below as missing under its right name.
    if (file.extension() != ".tsv" || !known.contains(file.stem().string()))
      mistakes.Add({file.string(), 1}, "the game has no such sheet");
    else
      sheets[file.stem()] = readFile(file, mistakes);
  }
  for (auto name : known)
    if (!sheets.contains(name))
      mistakes.Add({(content / "sheets" / name).string() + ".tsv", 1}, "the file is missing; it may be empty");

  std::string recipes = (content / "recipes.txt").string();
  try {
    // MakeRows gives its rows only after all recipes have worked, so a mistake in one of them
    // leaves every sheet with just the rows of its file. The files must be read first, because
    // addRow compares with their columns.
    for (auto& [name, rows] : MakeRows(engine::readFile(recipes).value_or(""))) {
      auto sheet = sheets.find(name);
      if (sheet == sheets.end()) {
        mistakes.Add({recipes, rows.empty() ? 1 : rows[0].line}, fmt::format("there is no sheet {}", name));
        continue;
      }
      for (auto& row : rows) addRow(sheet->second, {recipes, row.line}, row.cells, mistakes);
    }
  } catch (const RecipeError& error) {
    mistakes.Add({recipes, error.line}, error.what());
  }
  return sheets;
}

Sources ReadTexts(const std::filesystem::path& content, Mistakes& mistakes) {
  Sources languages;
  for (auto& file : tsvFiles(content / "texts")) {
    if (file.filename() == terms || file.filename() == thaiWords) continue;
    auto language = Excel::LanguageFrom(file.stem().string());
    // The file must bear the very name that the game gives the language, since the text is stored
    // under it.
    if (file.extension() != ".tsv" || !language || file.stem() != Excel::AttributeOf(*language).name)
      mistakes.Add({file.string(), 1}, "the game has no such language");
    else
      languages[file.stem()] = readFile(file, mistakes);
  }
  // A copy, because the entries change below. Without an English file this makes an empty entry,
  // which the test of the columns then refuses.
  const Source english = languages["EN"];
  for (auto& [name, source] : languages) {
    if (source.columns != TextColumns) mistakes.Add(source.first, "the first line must be: key\ttext");
    if (source.columns != TextColumns || english.columns != TextColumns) {
      // Without both headers the rows cannot be matched by key, and dropping them keeps later code
      // from reading a text cell that is not there.
      source.rows.clear();
      continue;
    }
    if (name == "EN") continue;
    std::map<std::string, std::size_t> own;
    // The first row of a key counts; each later one is told.
    for (std::size_t i = 0; i < source.rows.size(); i++)
      if (!own.emplace(source.rows[i][0], i).second)
        mistakes.Add(source.places[i], source.rows[i][0] + " stands here twice");
    // Starts with all English rows and replaces those that the language has. If English has a, b,
    // c and the language c, a, x, the result is a, b, c with b in English; 1 goes into missing if
    // b holds words, and x is told.
    Source filled = english;
    for (std::size_t i = 0; i < filled.rows.size(); i++) {
      auto found = own.find(filled.rows[i][0]);
      if (found == own.end()) {
        if (!staysAsItIs(filled.rows[i])) filled.missing.push_back(i);
        continue;
      }
      filled.rows[i] = source.rows[found->second];
      filled.places[i] = source.places[found->second];
      // What is left in the map at the end are keys that English does not have.
      own.erase(found);
    }
    if (name == "TH") {
      // Runs after the filling, so rows taken over from English pass through it too.
      auto whole = linesOf(content / "texts" / thaiWords);
      for (auto& row : filled.rows) row[1] = MarkThaiWords(row[1], whole);
    }
    // Must come before the move, since these places belong to the language's own file and are
    // replaced by it.
    for (auto& [key, place] : own) mistakes.Add(source.places[place], fmt::format("EN.tsv has no {}", key));
    source = std::move(filled);
  }
  return languages;
}

}  // namespace sheetpack
