/*
 * Turns the sheets and texts into one packed map, provided that nothing in them is wrong. Pack
 * collects the English keys, checks each sheet against its reader and each language against
 * English, and then publishes all tables together, which shows what is wrong between them. Last,
 * the registered checks run on the published tables. Each stage relies on the one before. What
 * they find goes into the same Mistakes, and a single entry there makes the result an empty map.
 */
#include "tools/sheetpack/Packer.h"

#include <set>

#include "game/core/text/Base64Zip.h"
#include "game/core/text/FormatText.h"
#include "game/tables/sheets/TableReader.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LocalizeString.h"
#include "tools/sheetpack/Checks.h"

namespace sheetpack {
namespace {

using engine::Map;
using Keys = std::set<std::string, std::less<>>;

/// Every key in a column of text keys must have a text.
void CheckKeys(const Source& source, const std::vector<Excel::Column>& columns, const Keys& keys, Mistakes& mistakes) {
  // Rows and places share their index. CheckTable compares the header and reads the sheet first,
  // so each cell has its column here and the lists can be read.
  for (std::size_t r = 0; r < source.rows.size(); r++) {
    for (std::size_t c = 0; c < columns.size(); c++) {
      std::vector<LocalizeString> cell;
      if (columns[c].kind == Excel::CellKind::TextKey) cell.emplace_back(source.rows[r][c]);
      if (columns[c].kind == Excel::CellKind::TextKeyList)
        cell = Excel::ReadCell<std::vector<LocalizeString>>(source.rows[r][c]);
      // An empty cell or 0 asks for no text. A key whose English text is empty is not in the set
      // and is told as well.
      for (auto& [key] : cell)
        if (!key.empty() && key != "0" && !keys.contains(key))
          mistakes.Add(source.places[r], fmt::format("column {}: EN.tsv has no {}", columns[c].name, key));
    }
  }
}

std::string Joined(const auto& columns, auto&& name) {
  std::string line;
  for (auto& column : columns) line.append(line.empty() ? "" : "\t").append(name(column));
  return line;
}

void CheckTable(const std::string& name, const Source& source, const Keys& keys, Mistakes& mistakes) {
  // A sheet without a reader is passed over, and so is an empty file, which has neither columns
  // nor rows.
  const Excel::TableReader* reader = Excel::TableReader::Find(name);
  if (!reader || (source.columns.empty() && source.rows.empty())) return;
  std::vector<Excel::Column> columns = reader->columns();
  std::string header = Joined(columns, [](auto& column) { return column.name; });
  // With other columns each cell would be read as something else, so the check ends at the header.
  if (Joined(source.columns, [](auto& column) { return column; }) != header)
    return mistakes.Add(source.first, "the first line must be:\n" + header);
  try {
    reader->read(name, source.Text());
    CheckKeys(source, columns, keys, mistakes);
  } catch (const Excel::SheetError& error) {
    // The reader counts rows from 1, and 0 means no row at all: row 3 is found at places[2], row 0
    // at the first line.
    Place place = error.row ? source.places[error.row - 1] : source.first;
    mistakes.Add(place,
                 error.column.empty() ? error.problem : fmt::format("column {}: {}", error.column, error.problem));
  }
}

/// Fills the places of a text as the game would; a broken format comes back as it stands.
bool IsBrokenFormat(const std::string& text) {
  // Some formats suit only numbers and others only dates, so a text is broken only if both
  // attempts leave it unchanged. Ten values serve the places {0} to {9}.
  constexpr DateTime date{};
  return text.find_first_of("{}") != text.npos && FormatText(text, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1) == text &&
         FormatText(text, date, date, date, date, date, date, date, date, date, date) == text;
}

/// What every language must keep of an English text: the places that the game fills ("{0}", whatever their format), and
/// the colours ("[FF8800]", with eight digits, too, and "[-]").
std::multiset<std::string> MarksOf(std::string_view text) {
  // "[FF8800]{0:N0}[-]" gives the marks "[FF8800]", "{0}" and "[-]". A multiset keeps how often
  // each one comes.
  std::multiset<std::string> marks;
  for (std::size_t at = text.find_first_of("{["); at != text.npos; at = text.find_first_of("{[", at + 1)) {
    std::string_view inside = text.substr(at + 1);
    if (text[at] == '{') {
      if (!inside.empty() && std::isdigit(static_cast<unsigned char>(inside[0])))
        marks.insert(fmt::format("{{{}}}", inside[0]));
      continue;
    }
    inside = inside.substr(0, inside.find(']'));
    // Without a closing bracket the piece runs to the end of the text. For "[FF8800" that is 0 + 1
    // + 6 = 7, the whole length, so it is no mark.
    bool isClosed = at + 1 + inside.size() < text.size();
    bool isColor = (inside.size() == 6 || inside.size() == 8) &&
                   std::ranges::all_of(inside, [](unsigned char sign) { return std::isxdigit(sign); });
    if (isClosed && (isColor || inside == "-")) marks.insert(fmt::format("[{}]", inside));
  }
  return marks;
}

/// What a text lacks or has too much beside the English one. A place may be filled twice, but a colour that is opened
/// twice and closed once runs on.
std::vector<std::string> Differences(const std::string& text, const std::string& english) {
  std::vector<std::string> told;
  auto own = MarksOf(text), meant = MarksOf(english);
  // The sets name each mark once, however often it comes. Places only have to be there, colours
  // are counted: if English has "[FF8800]a[-]" and the text "[FF8800]a", it lacks "[-]".
  for (auto& mark : std::set(meant.begin(), meant.end()))
    if (mark[0] == '{' ? !own.contains(mark) : own.count(mark) < meant.count(mark)) told.push_back("it lacks " + mark);
  for (auto& mark : std::set(own.begin(), own.end()))
    if (mark[0] == '{' ? !meant.contains(mark) : own.count(mark) > meant.count(mark))
      told.push_back("the English text has no " + mark);
  // Only fewer line breaks are told; a translation may have more.
  if (std::ranges::count(text, '\n') < std::ranges::count(english, '\n')) told.push_back("it lacks a line");
  if (text.empty() && !english.empty()) told.push_back("it is empty; without a line of its own it shows in English");
  return told;
}

void CheckTexts(const std::string& language, const Source& source, const Source& english, Mistakes& mistakes) {
  try {
    Excel::TableReader::Read<Excel::LanguageDic>(source.Text(), language);
  } catch (const Excel::SheetError& error) {
    return mistakes.Add(source.places[error.row - 1], error.problem);
  }
  // ReadTexts lays every language over the English rows, so the same r means the same key in both.
  for (std::size_t r = 0; r < source.rows.size(); r++) {
    const std::string &key = source.rows[r][0], &text = source.rows[r][1], &meant = english.rows[r][1];
    if (IsBrokenFormat(text)) mistakes.Add(source.places[r], fmt::format("{}: the game cannot fill \"{}\"", key, text));
    // The format is tested before this, so that English, which always equals itself, is tested
    // too.
    if (text == meant) continue;
    for (auto& difference : Differences(text, meant))
      mistakes.Add(source.places[r], fmt::format("{}: {}", key, difference));
  }
}

}  // namespace

Map Pack(const Sources& sheets, const Sources& texts, Mistakes& mistakes) {
  const Source& english = texts.find("EN")->second;
  if (english.columns != TextColumns) return {};  // which is told already
  // The set outlives this call. Without clearing it, keys of an earlier run would still count as
  // known.
  Keys& keys = textKeys;
  keys.clear();
  for (auto& row : english.rows)
    if (!row[1].empty()) keys.insert(row[0]);
  for (auto& [name, source] : sheets) CheckTable(name, source, keys, mistakes);
  for (auto& [name, source] : texts) CheckTexts(name, source, english, mistakes);
  // Whatever was told before this call, such as by reading the files, stops the packing here as
  // well.
  if (!mistakes.All().empty()) return {};

  Map pack;
  // Sheets and languages share one map, which is why the English text is found below by its name
  // like a sheet.
  for (auto* all : {&sheets, &texts})
    for (auto& [name, source] : *all) pack.set(name, Base64Zip::Zip(source.Text()));
  try {
    Excel::SheetList::Publish(std::make_shared<Excel::SheetList>(pack));
  } catch (const Excel::SheetError& error) {  // what only shows between tables
    // All tables are read in one go here, so the error itself has to say which sheet it means.
    auto& source = sheets.find(error.sheet)->second;
    mistakes.Add(error.row ? source.places[error.row - 1] : source.first, error.problem);
    return {};
  }
  Excel::SheetList::CreateLocal("EN", pack.find("EN")->text());  // some look at what a row says
  // The checks know only sheet, key and column; Mistakes looks up the line of the file from them.
  RunChecks(*Excel::SheetList::Inst, Refuse([&](auto sheet, auto key, auto column, auto problem) {
    mistakes.Add(sheet, sheets.find(sheet)->second, key, column, problem);
  }));
  // The English texts were needed only for the checks; the tables themselves stay published.
  Excel::SheetList::Localization = nullptr;
  return mistakes.All().empty() ? pack : Map();
}

}  // namespace sheetpack
