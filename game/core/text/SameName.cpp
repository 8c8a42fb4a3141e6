#include "game/core/text/SameName.h"

#include <algorithm>
#include <vector>

namespace {

/// The small letter for a capital one, of those alphabets that have both.
char32_t Small(char32_t letter) {
  auto in = [&](char32_t first, char32_t last) { return letter >= first && letter <= last; };
  if (in('A', 'Z') || (in(0xC0, 0xDE) && letter != 0xD7) || in(0x410, 0x42F)) return letter + 32;
  if (in(0x400, 0x40F)) return letter + 80;
  if (letter == 0x178) return 0xFF;  // Ÿ
  // In these the two stand side by side. 0x1A0 and 0x1AF are the Vietnamese O and U with a horn.
  bool isOddCapital = in(0x139, 0x148) || in(0x179, 0x17E) || letter == 0x1AF;
  bool isEvenCapital = in(0x100, 0x137) || in(0x14A, 0x177) || letter == 0x1A0 || in(0x1E00, 0x1EFF);
  return (isOddCapital && letter % 2 == 1) || (isEvenCapital && letter % 2 == 0) ? letter + 1 : letter;
}

/// What is no sound text is taken byte by byte.
std::vector<char32_t> Letters(std::string_view text) {
  std::vector<char32_t> all;
  for (std::size_t i = 0; i < text.size();) {
    auto first = static_cast<unsigned char>(text[i++]);
    int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
    char32_t letter = more ? first & (0x3F >> more) : first;
    for (; more > 0 && i < text.size(); more--) letter = letter << 6 | (static_cast<unsigned char>(text[i++]) & 0x3F);
    all.push_back(Small(letter));
  }
  return all;
}

}  // namespace

bool SameName(std::string_view one, std::string_view other) { return Letters(one) == Letters(other); }
