/*
 * Judges places between characters by fixed ranges and lists of code points, and keeps nothing
 * between calls. takeCharacter turns UTF-8 into the code points that the other functions compare.
 * mayBreak gives the rules proper, breaksWord marks places that they allow but that are poor, and
 * staysTogether serves where a word has to be cut.
 */
#include "engine/draw/Breaks.h"

#include <algorithm>
#include <iterator>

namespace engine {
namespace {

struct Span {
  char32_t first, last;
};
template <size_t N>
bool within(const Span (&spans)[N], char32_t c) {
  return std::any_of(std::begin(spans), std::end(spans), [c](Span span) { return c >= span.first && c <= span.last; });
}

bool opening(char32_t c) {
  return std::u32string_view(U"([{<“‘（［｛〈《「『【〔〖〘〝$€£¥￥#＃").find(c) != std::u32string_view::npos;
}

/// Never at the start of a line.
bool closing(char32_t c) {
  return std::u32string_view(
             U")]}>”’,.:;!?%‰°…~）］｝〉》」』】〕〗〙〟、。，．：；？！％～・ー々ゝゞヽヾ"
             U"ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ")
             .find(c) != std::u32string_view::npos;
}

bool letter(char32_t c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= 0xC0 && c < 0x2000) || (c >= 0xAC00 && c <= 0xD7A3);
}

}  // namespace

// The gap from 0x3130 to 0x318F leaves out Korean letters, and the syllables from 0xAC00 are
// missing too, so mayBreak does not part them.
bool ideographic(char32_t c) {
  static constexpr Span spans[] = {{0x2E80, 0x312F}, {0x3190, 0x4DBF}, {0x4E00, 0x9FFF},  {0xF900, 0xFAFF},
                                   {0xFE30, 0xFE4F}, {0xFF00, 0xFFEF}, {0x20000, 0x3FFFF}};
  return within(spans, c);
}

// The text must hold at least one byte, as remove_prefix may not go past the end.
char32_t takeCharacter(std::string_view& text) {
  auto byte = [&](size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
  unsigned first = byte(0);
  size_t length = first < 0x80                    ? 1
                  : first >= 0xC2 && first < 0xE0 ? 2
                  : first >= 0xE0 && first < 0xF0 ? 3
                  : first >= 0xF0 && first < 0xF5 ? 4
                                                  : 0;
  // Keeps the payload bits of the first byte: E2 82 AC has length 3, so 0xE2 & 0x0F gives 2, and
  // the next two bytes make it 0x82, then 0x20AC.
  char32_t c = length == 1 ? first : first & (0x7F >> length);
  for (size_t i = 1; i < length; i++) {
    if ((byte(i) & 0xC0) != 0x80)
      length = 0;
    else
      c = c << 6 | (byte(i) & 0x3F);
  }
  // The smallest value that needs each length, which turns overlong forms away: E0 80 80 gives 0,
  // below 0x800.
  static constexpr char32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
  if (length == 0 || c < least[length] || (c >= 0xD800 && c < 0xE000) || c > 0x10FFFF) {
    // Only one byte goes, so a good character behind a broken one survives: E2 82 41 comes as
    // U+FFFD, U+FFFD, A.
    text.remove_prefix(1);
    return 0xFFFD;
  }
  text.remove_prefix(length);
  return c;
}

bool joinsLetterBefore(char32_t c) {
  static constexpr Span spans[] = {{0x0300, 0x036F}, {0x0483, 0x0489}, {0x0E31, 0x0E31}, {0x0E33, 0x0E3A},
                                   {0x0E47, 0x0E4E}, {0x1AB0, 0x1AFF}, {0x1DC0, 0x1DFF}, {0x20D0, 0x20FF},
                                   {0x3099, 0x309A}, {0xFE00, 0xFE0F}, {0xFE20, 0xFE2F}, {0x1F3FB, 0x1F3FF}};
  return within(spans, c);
}

bool mayBreak(char32_t before, char32_t left, char32_t right) {
  if (right == ' ' || right == zeroWidthSpace) return false;  // the break comes behind them
  if (left == ' ' || left == 0x3000 || left == zeroWidthSpace) return true;
  if (left == 0x2060 || right == 0x2060 || closing(right) || opening(left)) return false;
  // Figures are no letters here: "well-known" may break behind its hyphen, "3-5" may not.
  if (left == '-' || left == 0x2010 || left == 0x2013) return letter(before) && letter(right);
  return ideographic(left) || ideographic(right);
}

bool breaksWord(char32_t left, char32_t right, bool japanese) {
  auto hiragana = [](char32_t c) { return c >= 0x3041 && c <= 0x309F; };
  auto katakana = [](char32_t c) { return c >= 0x30A1 && c <= 0x30FF; };
  auto ideograph = [](char32_t c) { return c >= 0x3400 && c <= 0x9FFF; };
  auto word = [&](char32_t c) { return hiragana(c) || katakana(c) || ideograph(c); };
  // Words begin with another kind of letter than the ending before them.
  if (hiragana(right)) return word(left) || letter(left);
  // The polite prefix belongs to the next word: without this line お茶, hiragana before an
  // ideograph, would pass for two words.
  if (left == U'お' || left == U'ご') return word(right);
  if (japanese && ideograph(left) && ideograph(right)) return true;
  return (katakana(left) && katakana(right)) || (left >= '0' && left <= '9' && word(right));
}

bool staysTogether(char32_t left, char32_t right) {
  bool vowelInFront = left >= 0x0E40 && left <= 0x0E44;
  bool vowelBehind = right == 0x0E30 || right == 0x0E32 || right == 0x0E45 || right == 0x0E46 || right == 0x0E2F;
  return vowelInFront || vowelBehind || closing(right);
}

}  // namespace engine
