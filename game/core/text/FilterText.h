#pragma once
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// Masks forbidden words with asterisks, whatever their letter case. A derived class gives it the words.
class FilterText {
 public:
  static constexpr const char* BlankString = "0";  ///< stands for an empty word in the sheets

  /// First every forbidden word that stands alone, even with spaces between its letters; then those inside of others.
  std::string Filter(std::string_view input) const;

 protected:
  FilterText() = default;
  ~FilterText() = default;
  /// The rows of a table of words, when that table is ready.
  void TableParseEnd(std::span<const std::pair<int, std::vector<std::string>>> basedic);

 private:
  std::vector<std::u32string> words;  // in lower case
};
