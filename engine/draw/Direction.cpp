/*
 * Brings the letters of one line from reading order into the order in which they stand. putInOrder
 * gives each letter a depth by its own kind, then settles spaces and punctuation by their
 * neighbours, and at last turns whole runs around. The other functions classify characters by
 * fixed ranges.
 */
#include "engine/draw/Direction.h"

#include <algorithm>

namespace engine {
namespace {

bool digit(char32_t c) { return (c >= '0' && c <= '9') || (c >= 0x660 && c <= 0x669) || (c >= 0x6F0 && c <= 0x6F9); }
/// Spaces and punctuation go along with what surrounds them.
bool neutral(char32_t c) {
  bool isLetter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
  return c < 0xC0 ? !isLetter : (c >= 0x2000 && c < 0x2C00) || (c >= 0x3000 && c < 0x3040) || c >= 0x1F000;
}
bool bracket(char32_t c) {
  return c < 0x80 && c != 0 && std::u32string_view(U"()[]{}<>").find(c) != std::u32string_view::npos;
}

}  // namespace

// Includes the Arabic figures from 0x660, though numbers run to the right, so the callers here
// test digit() as well.
bool goesLeft(char32_t c) {
  return (c >= 0x590 && c <= 0x8FF) || (c >= 0xFB1D && c <= 0xFDFF) || (c >= 0xFE70 && c <= 0xFEFE);
}

bool shapedByNeighbours(char32_t c) {
  bool isIndic = (c >= 0x900 && c <= 0xDFF) || (c >= 0xE80 && c <= 0xEFF) || (c >= 0x1000 && c <= 0x109F) ||
                 (c >= 0x1780 && c <= 0x17FF);
  return (goesLeft(c) && !digit(c)) || isIndic;
}

void putInOrder(std::vector<LineLetter>& line, bool leftward) {
  // A depth of 1 goes to the left, and what stands in it to the right again has 2.
  std::vector<int> depth(line.size());
  const int base = leftward ? 1 : 0;
  int strong = base;  // the direction of the last letter: 1 for left
  for (std::size_t i = 0; i < line.size(); i++) {
    char32_t c = line[i].first;
    if (goesLeft(c) && !digit(c)) {
      depth[i] = strong = 1;
    } else if (digit(c)) {
      depth[i] = strong ? 2 : 0;
    } else if (!neutral(c)) {
      strong = 0;
      depth[i] = base ? 2 : 0;
    } else {
      // Left open until the letters on both sides have their depth.
      depth[i] = -1;
    }
  }
  for (std::size_t i = 0; i < line.size(); i++) {
    if (depth[i] >= 0) continue;
    std::size_t end = i;
    while (end < line.size() && depth[end] < 0) end++;
    int before = i > 0 ? depth[i - 1] : base, after = end < line.size() ? depth[end] : base;
    // One sign between two figures is a part of their number.
    bool isInNumber = i > 0 && end == i + 1 && end < line.size() && digit(line[i - 1].first) &&
                      digit(line[end].first) && line[i].first != ' ';
    int level = isInNumber || before == after ? before : (before > 0 && after > 0) ? 1 : base;
    // Numbers apart follow each other to the left: "12 30" among Hebrew letters ends up as 30 12,
    // while "12:30" stays whole. Level 2 needs a 2 on both sides and base is at most 1, so both
    // indexes lie within the line.
    if (!isInNumber && level == 2 && (digit(line[i - 1].first) || digit(line[end].first))) level = 1;
    std::fill(depth.begin() + std::ptrdiff_t(i), depth.begin() + std::ptrdiff_t(end), level);
    i = end - 1;
  }
  for (std::size_t i = 0; i < line.size(); i++) line[i].mirrored = depth[i] == 1 && bracket(line[i].first);
  // Runs of 2 are turned first, and again with the runs of 1 around them, so they read to the
  // right: letters A B (depth 1) and figures 1 2 (depth 2) become A B 2 1, then 1 2 B A.
  for (int level : {2, 1})
    for (std::size_t i = 0; i < line.size(); i++) {
      std::size_t end = i;
      while (end < line.size() && depth[end] >= level) end++;
      std::reverse(line.begin() + std::ptrdiff_t(i), line.begin() + std::ptrdiff_t(end));
      std::reverse(depth.begin() + std::ptrdiff_t(i), depth.begin() + std::ptrdiff_t(end));
      i = std::max(i, end);
    }
}

}  // namespace engine
