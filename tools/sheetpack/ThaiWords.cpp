/*
 * Cuts a text at the game's own words and lets libthai find the breaks in the pieces between them.
 * MarkThaiWords copies such a word whole, gives the text before it to markByDictionary and calls
 * itself for the rest. libthai counts in letters, so Letters keeps the byte at which each one
 * begins, and the marks can be put between the untouched UTF-8 bytes.
 */
#include "tools/sheetpack/ThaiWords.h"

#include <memory>
#include <vector>

#include <thai/thwbrk.h>

namespace sheetpack {
namespace {

constexpr std::string_view mark = "\u200B";

/// Each letter of a text with the place where it begins. Broken UTF-8 counts as one letter a byte.
struct Letters {
  std::vector<thwchar_t> codes;
  std::vector<std::size_t> starts;

  explicit Letters(std::string_view text) {
    for (std::size_t i = 0; i < text.size();) {
      auto first = static_cast<unsigned char>(text[i]);
      std::size_t length = first < 0xC0 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
      // Keeps the payload bits of the first byte; each further byte adds six. E0 B8 81 gives 0,
      // then 0x38, then 0x0E01.
      unsigned code = length == 1 ? first : first & (0x7F >> length);
      for (std::size_t k = 1; k < length && i + k < text.size(); k++) code = code << 6 | (text[i + k] & 0x3F);
      codes.push_back(thwchar_t(code));
      starts.push_back(i);
      i += length;
    }
    // The closing 0 lets codes[0] be read for an empty text too, and its start is the end of the
    // text. The last real letter is therefore at size() - 2.
    codes.push_back(0);
    starts.push_back(text.size());
  }
  bool thai(std::size_t at) const { return codes[at] >= 0x0E01 && codes[at] <= 0x0E5B; }
};

std::string markByDictionary(std::string_view text) {
  // Loaded once, at the first call. Without a dictionary there are no breaks, and the text comes
  // back unmarked.
  static const std::unique_ptr<ThBrk, void (*)(ThBrk*)> words(th_brk_new(nullptr), th_brk_delete);
  Letters letters(text);
  std::vector<int> breaks(letters.codes.size());
  int count = words ? th_brk_wc_find_breaks(words.get(), letters.codes.data(), breaks.data(), breaks.size()) : 0;
  std::string marked;
  std::size_t done = 0;
  for (int i = 0; i < count; i++) {
    std::size_t at = std::size_t(breaks[i]);
    // Breaks beside a space, a digit or a Latin letter are dropped.
    if (at == 0 || !letters.thai(at - 1) || !letters.thai(at)) continue;
    marked.append(text.substr(done, letters.starts[at] - done)).append(mark);
    done = letters.starts[at];
  }
  return marked.append(text.substr(done));
}

bool endsThai(std::string_view text) {
  Letters letters(text);
  return letters.codes.size() > 1 && letters.thai(letters.codes.size() - 2);
}

bool beginsThai(std::string_view text) { return Letters(text).thai(0); }

/// A vowel or tone mark that belongs to the letter before it: no word ends there.
bool beginsInsideSyllable(std::string_view text) {
  thwchar_t first = Letters(text).codes[0];
  return (first >= 0x0E30 && first <= 0x0E3A) || (first >= 0x0E45 && first <= 0x0E4E);
}

/// A vowel that is written before its letter: no word begins behind it.
bool endsInsideSyllable(std::string_view text) {
  Letters letters(text);
  thwchar_t last = letters.codes.size() > 1 ? letters.codes[letters.codes.size() - 2] : 0;
  return last >= 0x0E40 && last <= 0x0E44;
}

}  // namespace

std::string MarkThaiWords(std::string_view text, const std::vector<std::string>& own) {
  std::size_t begin = text.npos, length = 0;
  for (const std::string& word : own)
    for (std::size_t at = text.find(word); !word.empty() && at != text.npos; at = text.find(word, at + 1)) {
      // The earliest word wins, and of two at the same place the longer one: "เรดกิลด์" before
      // "เรด".
      if (at > begin || (at == begin && word.size() <= length)) break;
      // This hit cuts a syllable of another word, as "เรด" does in "เรดาร์"; a later one may still
      // fit.
      if (endsInsideSyllable(text.substr(0, at)) || beginsInsideSyllable(text.substr(at + word.size()))) continue;
      begin = at, length = word.size();
      break;
    }
  if (begin == text.npos) return markByDictionary(text);
  std::string_view before = text.substr(0, begin), word = text.substr(begin, length),
                   rest = text.substr(begin + length);
  std::string marked = markByDictionary(before);
  if (endsThai(before)) marked += mark;
  marked += word;
  if (beginsThai(rest)) marked += mark;
  return marked + MarkThaiWords(rest, own);
}

}  // namespace sheetpack
