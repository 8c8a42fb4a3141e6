#pragma once
// The files that designers edit, read into the texts that the game builds its tables from.
//
// content/sheets/NAME.tsv holds the names of the columns in its first line and then a row a line, with a tab between
// two cells. Cells stand exactly as the game reads them; the sign ↵ is a line feed inside a text. The name of
// a column or a row may say " (unused)" (see Unread.h), which the game does not get to see. content/texts/ holds
// a file for each language, with a key and its text a line, and Terms.tsv, the words that all of them agree on.
// content/recipes.txt makes the rows of long, regular sheets.
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace sheetpack {

/// Where a row was written.
struct Place {
  std::string file;
  int line = 0;
};

struct Source {
  Place first;  ///< of the column names
  std::vector<std::string> columns;
  std::vector<std::vector<std::string>> rows;
  std::vector<Place> places;         ///< of the rows
  std::vector<std::string> unused;   ///< columns and rows that say so behind their name
  std::vector<std::size_t> missing;  ///< of a language: its rows that came from English, because it has none of its own

  std::string Text() const;                                        ///< all cells with tabs between them
  static std::string Line(const std::vector<std::string>& cells);  ///< as it stands in a file
};

/// Mistakes in the content, each with its place. Every one is told, not only the first.
class Mistakes {
 public:
  void Add(const Place& place, std::string_view problem);  ///< as "content/sheets/Spwan.tsv:7: ..."
  /// In a row, which is found by its key, the text of its first cell. Without a key the sheet lacks a row.
  void Add(std::string_view sheet, const Source& source, std::string_view key, std::string_view column,
           std::string_view problem);
  const std::vector<std::string>& All() const { return all_; }

 private:
  std::vector<std::string> all_;
};

inline const std::vector<std::string> TextColumns = {"key", "text"};

using Sources = std::map<std::string, Source, std::less<>>;
/// The sheets by name, with the rows of the recipes.
Sources ReadSheets(const std::filesystem::path& content, Mistakes& mistakes);
/// The texts by language. What a language lacks it gets from English.
Sources ReadTexts(const std::filesystem::path& content, Mistakes& mistakes);

}  // namespace sheetpack
