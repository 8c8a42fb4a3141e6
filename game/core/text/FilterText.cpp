/*
 * Masks listed words in a UTF-8 text with asterisks. TableParseEnd turns table rows into a list of
 * distinct lower-case words. Filter decodes its input into characters and runs Mask over them
 * twice: first EndAlone finds words between word edges, then EndInside finds them anywhere in what
 * is left. Until TableParseEnd has run, the list is empty and a text comes back as it went in.
 */
#include "game/core/text/FilterText.h"

#include <algorithm>
#include <optional>

#include "engine/draw/Breaks.h"

namespace {

using Text = std::u32string_view;

std::u32string Characters(std::string_view text) {
  std::u32string characters;
  while (!text.empty()) characters += engine::takeCharacter(text);
  return characters;
}

/// For the alphabets of the game's languages.
char32_t Lower(char32_t c) {
  auto within = [c](char32_t first, char32_t last) { return c >= first && c <= last; };
  // One character always gives one, so places in a text stay valid. Capitals here lie 32 before
  // their small letters, as A (65) and a (97); 0xD7 is the multiplication sign.
  if (within('A', 'Z') || (within(0xC0, 0xDE) && c != 0xD7) || within(0x391, 0x3A9) || within(0x410, 0x42F))
    return c + 32;
  if (within(0x400, 0x40F)) return c + 80;
  if (within(0x139, 0x148) || within(0x179, 0x17E)) return c + (c & 1);  // pairs that begin with an odd number
  if (within(0x100, 0x137) || within(0x14A, 0x177) || within(0x1A0, 0x1A5) || within(0x1E00, 0x1EFF)) return c | 1;
  return c == 0x1AF ? 0x1B0 : c;
}

bool IsSpace(char32_t c) {
  return c == ' ' || (c >= '\t' && c <= '\r') || c == 0x85 || c == 0xA0 || (c >= 0x2000 && c <= 0x200A) || c == 0x3000;
}

/// Letters, digits and "_", which together make a word.
bool IsWordCharacter(char32_t c) {
  if (c < 0x80) return (c >= '0' && c <= '9') || (Lower(c) >= 'a' && Lower(c) <= 'z') || c == '_';
  bool punctuation = c < 0xC0 || c == 0xD7 || c == 0xF7 || (c >= 0x2000 && c <= 0x2BFF) ||
                     (c >= 0x3000 && c <= 0x3004) || (c >= 0x3008 && c <= 0x3020) || (c >= 0xFF00 && c <= 0xFF0F) ||
                     c >= 0x1F000;
  return !punctuation;
}

bool IsWordEdge(Text text, std::size_t at) {
  return (at > 0 && IsWordCharacter(text[at - 1])) != (at < text.size() && IsWordCharacter(text[at]));
}

/// Where a word that begins at `at` ends. Spaces between its letters may belong to the word itself, so the longest gap
/// is only the first that is tried.
std::optional<std::size_t> EndAlone(Text text, std::size_t at, Text word, bool first = true) {
  if (word.empty()) return IsWordEdge(text, at) ? std::optional(at) : std::nullopt;
  std::size_t letter = at;
  while (!first && letter < text.size() && IsSpace(text[letter])) letter++;
  // For "ab" in "A  B now" the gap moves letter from 1 to 3, where B fits, and the end is 4. A
  // word with a space of its own needs the steps back: its space is found only after the letter
  // behind the gap has failed.
  for (;; letter--) {
    if (letter < text.size() && Lower(text[letter]) == word[0])
      if (auto end = EndAlone(text, letter + 1, word.substr(1), false)) return end;
    if (letter == at) return std::nullopt;
  }
}

std::optional<std::size_t> EndInside(Text text, std::size_t at, Text word) {
  bool same = std::ranges::equal(text.substr(at, word.size()), word, {}, Lower);
  return same ? std::optional(at + word.size()) : std::nullopt;
}

/// `endOf` says where a word that begins at a place of a text ends, if it stands there. The first such word counts.
template <class F>
void Mask(std::u32string& text, const std::vector<std::u32string>& words, F&& endOf) {
  // Words are sought in this copy, so stars written for one word do not change the edges seen for
  // the next.
  const std::u32string before = text;
  for (std::size_t at = 0; at < text.size();) {
    std::optional<std::size_t> end;
    for (std::size_t i = 0; i < words.size() && !end; i++) end = endOf(Text(before), at, Text(words[i]));
    if (end) std::fill(text.begin() + std::ptrdiff_t(at), text.begin() + std::ptrdiff_t(*end), U'*');
    at = end.value_or(at + 1);
  }
}

}  // namespace

void FilterText::TableParseEnd(std::span<const std::pair<int, std::vector<std::string>>> basedic) {
  words.clear();
  for (auto& [key, row] : basedic)
    for (const std::string& word : row) {
      // An empty word would end where it begins, and Mask could stay at that place without end.
      if (word.empty() || word == BlankString) continue;
      std::u32string characters = Characters(word);
      std::ranges::transform(characters, characters.begin(), Lower);
      // Compared in lower case, so "ab" and "AB" are kept once, at the place of the first. Mask
      // tries the words in this order.
      if (std::ranges::find(words, characters) == words.end()) words.push_back(std::move(characters));
    }
}

std::string FilterText::Filter(std::string_view input) const {
  const std::u32string original = Characters(input);
  std::u32string text = original;
  Mask(text, words,
       [](Text in, std::size_t at, Text word) { return IsWordEdge(in, at) ? EndAlone(in, at, word) : std::nullopt; });
  Mask(text, words, EndInside);

  std::string masked;
  for (std::size_t i = 0; i < text.size(); i++) {
    std::string_view from = input;
    // This shortens input by one character, so the difference to from is its length in bytes.
    // Unmasked bytes are copied as they were, even one such as 0xFF that is no UTF-8.
    engine::takeCharacter(input);
    if (text[i] == original[i])
      masked += from.substr(0, from.size() - input.size());
    else
      masked += '*';
  }
  return masked;
}
