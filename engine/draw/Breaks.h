#pragma once
// Where the lines of a text may break, for the scripts of the twelve languages.
#include <string_view>

namespace engine {

/// Takes the first character off the text. Bytes that are no UTF-8 come as U+FFFD, one at a time.
char32_t takeCharacter(std::string_view& text);

/// Belongs to the letter before it: accents, tone marks, the second half of a Thai vowel.
bool joinsLetterBefore(char32_t character);

/// Written without spaces, breakable nearly everywhere: Chinese and Japanese. Korean breaks at its spaces.
bool ideographic(char32_t character);

/// Whether a line may end between two neighbouring characters. `before` is the one in front of `left`, or 0.
bool mayBreak(char32_t before, char32_t left, char32_t right);

/// Whether such a line would end inside a word of Japanese, or between a number and what it counts. The rules allow it,
/// but a line that has another place to end takes that. In Japanese two ideographs are one word, in Chinese nobody
/// knows.
bool breaksWord(char32_t left, char32_t right, bool japanese);

/// Whether two letters stay together even when a word is longer than a line and has to be cut somewhere.
bool staysTogether(char32_t left, char32_t right);

constexpr char32_t zeroWidthSpace = 0x200B;

}  // namespace engine
