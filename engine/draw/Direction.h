#pragma once
// Other players write in any script. Some of these go from right to left, and in some a letter's shape depends on its
// neighbours, so that a word is drawn as one.
#include <cstdint>
#include <vector>

namespace engine {

/// Hebrew, Arabic and their kin.
bool goesLeft(char32_t character);

/// Whether letters of this script take their shapes from each other.
bool shapedByNeighbours(char32_t character);

/// A line's letters as they are read, each by its first character.
struct LineLetter {
  char32_t first;
  bool mirrored = false;  ///< a bracket that opens to the other side
  std::uint32_t place;    ///< in the text
};

/// Puts them into the order in which they stand, from left to right. `leftward`: the text as a whole goes to the left.
void putInOrder(std::vector<LineLetter>& line, bool leftward);

}  // namespace engine
